/*
 * Checks that batches from the back end's avatar service come out as textures, and that
 * subscriptions end with their scene. The fixture sets up the player API with a real avatar
 * service, raises that service's event by hand and writes down what AvatarService passes on as a
 * short text.
 */
#include "core/assets/avatar_service.h"

#include <gtest/gtest.h>

#include <thread>

#include "backend/rpc/client_service.h"
#include "backend/rpc/orvex_player_api.h"
#include "engine/base/main_queue.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

class AvatarServiceTest : public testing::Test {
protected:
    AvatarServiceTest() {
        // The service is made with the test's temporary folder, and a reference is kept so that
        // Raise can invoke its event directly.
        OrvexPlayerApi::Init("game", "1.0", Platform::Android, [this](OrvexPlayerApi& api) {
            files = api.AddService<OrvexAvatarService>(api.ClientService(), testing::TempDir());
        });
    }

    // Listens to the present instance only, so it has to be called again after a change of scene.
    void Listen() {
        AvatarService::Instance()->AvatarsLoadedEvent.Add(
            [this](const std::map<std::string, Ref<Texture>>& textures) {
                // The brackets tell an empty batch, "()", from an event that was never raised, "".
                heard += "(";
                for (const auto& [id, texture] : textures) {
                    heard += id + " ";
                    pictures[id] = texture;
                }
                heard += ")";
            });
    }
    // What is heard of a batch with these players.
    std::string Raise(std::vector<std::shared_ptr<OrvexPlayer>> players,
                      std::exception_ptr failure = nullptr) {
        files->AvatarsLoadedEvent.Invoke({std::move(players), failure});
        client.Queue().Run();
        // Hands the text over and leaves an empty one, so each call reports its own batch alone.
        return std::exchange(heard, "");
    }
    static std::shared_ptr<OrvexPlayer> Player(const std::string& avatarId,
                                               const std::vector<uint8_t>& file) {
        return std::make_shared<OrvexPlayer>("1", "", "", avatarId,
                                             std::make_shared<const std::vector<uint8_t>>(file));
    }

    Client client;
    Client::Scope scope{client};
    Ref<OrvexAvatarService> files;
    std::string heard;
    std::map<std::string, Ref<Texture>> pictures;
};

TEST_F(AvatarServiceTest, EachBatchBecomesTextures) {
    Listen();
    // Three bytes make no picture, so b stays a single pixel.
    const auto a = Player("a", Texture::Make(3, 2)->EncodeJpeg()), b = Player("b", {1, 2, 3});
    // 513 is one more than the longest side that Decode accepts, and the last player has no file
    // at all.
    const auto huge = Player("c", Texture::Make(513, 1)->EncodePng()),
               none = std::make_shared<OrvexPlayer>("2", "", "", "d");
    // Nothing is heard yet, because only LoadAvatar subscribes to the back end.
    EXPECT_EQ(Raise({a}), "");
    AvatarService::Instance()->LoadAvatar(a, OrvexCacheMode::Use);
    AvatarService::Instance()->LoadAvatar(b, OrvexCacheMode::Use);
    // The double a falls together in the map, and the player without a file is left out.
    EXPECT_EQ(Raise({a, a, b, huge, none}), "(a b c )");
    // Another thread decodes them.
    for (int i = 0; i < 1000 && pictures["a"]->Width() == 1; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        client.Queue().Run();
    }
    EXPECT_EQ(pictures["a"]->Width(), 3);
    EXPECT_EQ(pictures["b"]->Width(), 1);
    EXPECT_EQ(pictures["c"]->Width(), 1);
    // A good batch without pictures still raises the event, with an empty map; a failed one raises
    // nothing.
    EXPECT_EQ(Raise({none}), "()");
    EXPECT_EQ(Raise({a}, std::make_exception_ptr(Exception("lost"))), "");

    // The next scene has an instance of its own.
    Scenes::SetReader([](const std::string&) { return true; });
    Scenes::Load("next");
    Loop::Step(0.01f);
    // The old instance unsubscribed when it was removed, and no new one has asked for an avatar.
    EXPECT_EQ(Raise({a}), "");
    Listen();
    AvatarService::Instance()->LoadAvatar(a, OrvexCacheMode::Use);
    EXPECT_EQ(Raise({a}), "(a )");
}

}  // namespace
}  // namespace game
