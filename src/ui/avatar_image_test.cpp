/*
 * Checks AvatarImage and its framed variant on parts made from templates, with back-end services
 * set up in the fixture. Test pictures differ in width, so the width tells which one is on show.
 * Deliver plays the back end's answer, and Shows runs the main queue until the decoded picture
 * arrives. The last test is about the overload dialog instead.
 */
#include "ui/avatar_image.h"

#include <thread>

#include "backend/rpc/client_service.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/assets/avatar_service.h"
#include "core/texts/localized_texts.h"
#include "engine/assets/generated_template.h"
#include "engine/base/main_queue.h"
#include "ui/dialogs/emoji_dialog.h"
#include "ui/ui_test.h"

namespace game {
namespace {

using File = std::shared_ptr<const std::vector<uint8_t>>;

class AvatarImageTest : public UiTest {
protected:
    AvatarImageTest() {
        // The service's own player gets a picture 7 wide, which a test later expects for a "me"
        // object that has no file itself.
        OrvexPlayerApi::Init("game", "1.0", Platform::Android, [this](OrvexPlayerApi& api) {
            files = api.AddService<OrvexAvatarService>(api.ClientService(), testing::TempDir());
            api.AddService<OrvexPlayerService>(api.ClientService())->Player =
                Player("me", "mine", PictureOf(7));
        });
        part = MakePart<Mask>("Avatar");
        avatar = part->GetObject().FindInChildren<AvatarImage>();
        // Read before any SetPlayer, this is the template's own texture.
        own = Shown();
    }

    static File PictureOf(int width) {
        return std::make_shared<const std::vector<uint8_t>>(Texture::Make(width, 1)->EncodePng());
    }
    static std::shared_ptr<OrvexPlayer> Player(const char* id, const char* avatarId, File file = nullptr) {
        return std::make_shared<OrvexPlayer>(id, "", "", avatarId, std::move(file));
    }
    Ref<Texture> Shown() const { return avatar.Kept()->GetObject().Find<RawImage>()->GetTexture(); }
    bool IsWaiting() const { return Shown()->Name() == "AvatarLoading"; }
    // Soon, since another thread decodes it.
    bool Shows(int width) {
        // Tries up to 1000 times, 1 ms apart, then compares once more, so a picture that never
        // comes fails the test instead of hanging it.
        for (int i = 0; i < 1000 && Shown()->Width() != width; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            client.Queue().Run();
        }
        return Shown()->Width() == width;
    }
    // The back end has found this avatar.
    void Deliver(const char* avatarId, int width) {
        // The player's id is "any", so only the avatar id can make the batch match.
        files->AvatarsLoadedEvent.Invoke({{Player("any", avatarId, PictureOf(width))}, nullptr});
        client.Queue().Run();
    }

    Ref<OrvexAvatarService> files;
    Ref<Mask> part;
    Ref<AvatarImage> avatar;
    Ref<Texture> own;
};

TEST_F(AvatarImageTest, ShowsWhatIsAtHandAtOnce) {
    avatar->SetPlayer(Player("a", "id", PictureOf(5)));
    EXPECT_TRUE(Shows(5));
    // An empty avatar id wins over a file that is there.
    avatar->SetPlayer(Player("a", "", PictureOf(5)));
    EXPECT_EQ(Shown(), own);
    avatar->SetPlayer(Player("me", "mine"));
    EXPECT_TRUE(Shows(7));
    avatar->Clear();
    EXPECT_FALSE(Shown());
    EXPECT_THROW(avatar->SetPlayer(nullptr), ArgumentNullException);
}

TEST_F(AvatarImageTest, WaitsForItsOwnPictureOnly) {
    avatar->SetPlayer(Player("a", "old"));
    EXPECT_TRUE(IsWaiting());
    Deliver("other", 3);
    EXPECT_TRUE(IsWaiting());
    avatar->SetPlayer(Player("b", "new"));
    // The image now waits for "new", so the batch that its first player wanted passes by.
    Deliver("old", 4);
    EXPECT_TRUE(IsWaiting());
    Deliver("new", 6);
    EXPECT_TRUE(Shows(6));
    // The first match ended the subscription, so the later picture, 9 wide, isn't taken.
    Deliver("new", 9);
    EXPECT_TRUE(Shows(6));
}

TEST_F(AvatarImageTest, ADestroyedRowHearsNothing) {
    avatar->SetPlayer(Player("a", "late"));
    // Destroyed while it waits: OnRemoved has to unsubscribe, or the batch would still be logged
    // as loaded.
    Object::DestroyNow(Ref<Object>(&part->GetObject()));
    Deliver("late", 4);
    EXPECT_EQ(log.Count("successfully loaded"), 0);
    EXPECT_EQ(log.Count("error"), 0);
}

// Rows are filled before their screen is seen.
TEST_F(AvatarImageTest, AFrameShowsLoadedAvatarsOnly) {
    const Ref<Object> screen = Object::Make("Screen", canvas);
    screen->SetActive(false);
    const Ref<MaskedAvatarImage> frame = GeneratedTemplate::Make<MaskedAvatarImage>(screen);
    avatar = frame->GetObject().FindInChildren<AvatarImage>(true);
    own = Shown();
    frame->SetAvatar(Player("a", "id", PictureOf(5)));
    EXPECT_TRUE(frame->GetObject().IsActiveSelf());
    EXPECT_TRUE(Shows(5));
    // A missing file and one of zero bytes both count as no avatar.
    for (const File& none : {File(), std::make_shared<const std::vector<uint8_t>>()}) {
        frame->SetAvatar(Player("b", "other", none));
        EXPECT_FALSE(frame->GetObject().IsActiveSelf());
    }
    EXPECT_EQ(log.Count("Request avatar"), 0);
    screen->SetActive(true);
    frame->SetAvatar(Player("c", "third", PictureOf(6)));
    EXPECT_TRUE(Shows(6));
    avatar->SetPlayer(Player("d", ""));
    EXPECT_EQ(Shown(), own);
}

TEST_F(AvatarImageTest, TheOverloadedServerHasOneDialog) {
    int pressed = 0;
    // The first call brings no handler and the second does: the single dialog must still run it.
    EmojiDialog::ShowError600(nullptr);
    EmojiDialog::ShowError600([&] { ++pressed; });
    Step(20);
    const Ref<EmojiDialog> dialog = Scenes::FindComponent<EmojiDialog>();
    Tap(dialog->GetObject().FindInChildren<Button>());
    EXPECT_EQ(pressed, 1);
    EXPECT_EQ(dialog->GetObject().FindDeep("Title")->Find<Text>()->GetText(), LocalizedTexts::Common::Oops());
    EXPECT_EQ(Scenes::FindComponents<EmojiDialog>().size(), 1u);
}

}  // namespace
}  // namespace game
