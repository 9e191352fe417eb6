/*
 * Tests the player service, the avatar service and the mappers against a fake back end with
 * scripted answers. The fixture answers with the player in me and with images made from the
 * requested ids, and notes the last requested ids in asked. Tests replace these answers to provoke
 * refusals, failed downloads and changes in the middle of a call. They then compare the players'
 * fields, the recorded calls and the files in a temporary folder. Queued avatars move only when a
 * test calls ProcessQueue itself, which makes the order of the events predictable.
 */
#include "backend/services/player/orvex_player_service.h"

#include <filesystem>
#include <fstream>
#include <thread>

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/rpc/remote/player_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/player/orvex_avatar_service.h"
#include "backend/services/player/player_mapper.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Bytes = std::vector<uint8_t>;

std::shared_ptr<const Bytes> Image(Bytes bytes) {
    return std::make_shared<const Bytes>(std::move(bytes));
}

// A player service and an avatar service with a folder of its own. The back end knows avatars as the bytes of
// their ids.
class PlayerServiceTest : public ServiceTest {
protected:
    PlayerServiceTest() {
        // An earlier process with the same id may have left files here, which would count as
        // cached avatars.
        std::filesystem::remove_all(temp);
        avatars = Add<OrvexAvatarService>(temp);
        players = Add<OrvexPlayerService>();
        me.set_id("7");
        me.set_name("Ann");
        // The answer reads me at the time of the call, so a test can still change it before it
        // calls Load.
        backEnd.Answer(&PlayerRemoteService::GetCurrentPlayer, [this] { return me; });
        backEnd.Answer(&FriendsRemoteService::GetAvatars, [this](const std::vector<std::string>& ids) {
            asked = ids;
            std::vector<schema::common::AvatarBinary> found;
            // Three kinds of answer: "unknown" gets no entry, "empty" gets an entry without an
            // image, and another id gets its own text as the image, so "a1" brings the bytes a1.
            for (const std::string& id : ids) {
                if (id == "unknown") continue;
                found.emplace_back().set_id(id);
                if (id != "empty") found.back().set_avatar(id);
            }
            return found;
        });
    }
    ~PlayerServiceTest() override { std::filesystem::remove_all(temp); }

    static std::string FileOf(const std::filesystem::path& path) {
        std::ifstream in(path, std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }
    static std::shared_ptr<OrvexPlayer> Player(const std::string& id, const std::string& avatarId) {
        return std::make_shared<OrvexPlayer>(id, "", "", avatarId);
    }
    // The quotes tell an image without bytes, '', from a missing image, none.
    static std::string ImageOf(const OrvexPlayer& player) {
        const std::shared_ptr<const Bytes> image = player.Avatar;
        return image ? "'" + std::string(image->begin(), image->end()) + "'" : "none";
    }

    // The process id keeps test runs apart that go on at the same time.
    const std::filesystem::path temp =
        std::filesystem::temp_directory_path() / ("orvex_player_test_" + std::to_string(getpid()));
    // Built from temp, so it has to be declared after it.
    const std::filesystem::path folder = temp / "orvex_avatars";
    Ref<OrvexAvatarService> avatars;
    Ref<OrvexPlayerService> players;
    schema::player::Player me;
    std::vector<std::string> asked;
};

TEST_F(PlayerServiceTest, LoadsThePlayerWithHisAvatar) {
    EXPECT_THROW(Player("7", "")->IsLocal(), NullReferenceException);
    me.set_uid("100");
    me.set_avatarid("a1");
    me.set_timeingame(90);
    auto* game = me.mutable_playerstatus()->mutable_playingame();
    game->mutable_photongame()->set_region("eu");
    me.mutable_playerstatus()->set_onlinestatus(schema::player::StateAway);
    players->Load();
    const std::shared_ptr<OrvexPlayer> player = players->Player;
    EXPECT_EQ(player->Id + player->Uid + player->Name.Get(), "7100Ann");
    EXPECT_EQ(player->TimeInGame, 90);
    EXPECT_EQ(player->OnlineStatus(), OnlineStatus::StateAway);
    EXPECT_EQ(player->PlayInGame()->PhotonGame->Region, "eu");
    EXPECT_EQ(ImageOf(*player), "'a1'");
    EXPECT_EQ(FileOf(folder / "a1.jpg"), "a1");

    EXPECT_TRUE(Player("7", "")->IsLocal());
    EXPECT_FALSE(Player("8", "")->IsLocal());

    // The next session finds the image on disk.
    players->Load();
    // The second Load makes a new player object without an image, yet asks for no avatar: a1.jpg
    // from the first one fills it.
    EXPECT_THAT(backEnd.TakeCalls(), ElementsAre("getPlayer", "getAvatars", "getPlayer"));
    EXPECT_EQ(ImageOf(*players->Player.Get()), "'a1'");
}

TEST_F(PlayerServiceTest, ChangesReachThePlayerOnceTheyAreAccepted) {
    players->Load();
    const std::shared_ptr<OrvexPlayer> player = players->Player;
    EXPECT_EQ(player->OnlineStatus(), OnlineStatus::StateOffline);
    EXPECT_EQ(player->PlayInGame(), nullptr);
    // The message had no status, so this call makes the first one. SetOnlineStatus below then
    // changes that same object.
    players->SetAwayStatus().Wait();
    EXPECT_EQ(player->OnlineStatus(), OnlineStatus::StateAway);
    players->SetOnlineStatus().Wait();
    EXPECT_EQ(player->OnlineStatus(), OnlineStatus::StateOnline);

    backEnd.Answer(&PlayerRemoteService::SetPlayerName, [&](const std::string& name) {
        // Runs inside the remote call and still finds the old name, which proves that the local
        // change waits for the back end.
        EXPECT_EQ(player->Name, "Ann");
        if (name == "refused") throw ConnectionFailedException();
    });
    players->SetName("Bea").Wait();
    EXPECT_EQ(player->Name, "Bea");
    // Puts the old name back, since the check inside the answer expects it again and a refused
    // change must leave it.
    player->Name = "Ann";
    EXPECT_THROW(players->SetName("refused").Result(), ConnectionFailedException);
    EXPECT_EQ(player->Name, "Ann");

    // The id comes from the back end: an image of two bytes gets "new2", which then also names the
    // file on disk.
    backEnd.Answer(&PlayerRemoteService::SetPlayerAvatar,
                   [](const Bytes& image) { return "new" + std::to_string(image.size()); });
    players->SetAvatar(Image({'x', 'y'})).Wait();
    EXPECT_EQ(player->AvatarId, "new2");
    EXPECT_EQ(ImageOf(*player), "'xy'");
    EXPECT_EQ(FileOf(folder / "new2.jpg"), "xy");
    // Empties the record of calls, so that the check below sees only what SetAvatar without an
    // image causes.
    backEnd.TakeCalls();
    EXPECT_THROW(players->SetAvatar(nullptr), ArgumentNullException);
    EXPECT_THAT(backEnd.TakeCalls(), IsEmpty());
}

TEST_F(PlayerServiceTest, QueuedAvatarsComeInBatches) {
    // Writes each event as one line: "failed" if it failed, then each player's id and image, and
    // last the number of images. Players 1 and 2 share one image, so the first line ends in 1.
    avatars->AvatarsLoadedEvent.AddListener([this](const AvatarLoadedEventArgs& args) {
        std::string text = args.Success() ? "" : "failed";
        for (const auto& player : args.Players) text += player->Id + ImageOf(*player) + " ";
        heard.push_back(text + std::to_string(args.Images().size()));
    });
    // The twin equals a in id and avatar, and the event names player 1 only once for both.
    const auto a = Player("1", "a"), twin = Player("1", "a"), sameImage = Player("2", "a"),
               none = Player("3", "");
    const auto unknown = Player("4", "unknown"), empty = Player("5", "empty"), passing = Player("6", "p");
    for (const auto& player : {a, twin, sameImage, none, unknown, empty}) {
        avatars->LoadAvatarAsync(player, OrvexCacheMode::Use);
    }
    for (const auto& player : {a, passing}) avatars->LoadAvatarAsync(player, OrvexCacheMode::ByPass);
    // The two calls give two events in all, one for each cache mode.
    avatars->ProcessQueue();
    avatars->ProcessQueue();
    EXPECT_THAT(Heard(), ElementsAre("1'a' 2'a' 3none 4none 5none 1", "1'a' 6'p' 2"));
    EXPECT_THAT(backEnd.TakeCalls(), ElementsAre("getAvatars", "getAvatars"));
    // Only the last request is kept here. It asks for p alone, because the first batch has already
    // stored a; ByPass uses what is cached but doesn't store p.
    EXPECT_THAT(asked, ElementsAre("p"));
    EXPECT_TRUE(avatars->IsCached("a"));
    EXPECT_FALSE(avatars->IsCached("p"));
    EXPECT_FALSE(avatars->IsCached("empty"));

    // A failed download ends one batch; what is on disk arrives all the same.
    backEnd.Answer(&FriendsRemoteService::GetAvatars, [](const std::vector<std::string>& ids) {
        // Only "lost" is requested in the first batch, as a is on disk. That batch fails but still
        // delivers a, while the empty answer for b counts as a success with no images.
        if (ids[0] == "lost") throw ConnectionFailedException();
        return std::vector<schema::common::AvatarBinary>();
    });
    avatars->LoadAvatarAsync(Player("1", "lost"), OrvexCacheMode::Use);
    avatars->LoadAvatarAsync(Player("2", "a"), OrvexCacheMode::Use);
    avatars->LoadAvatarAsync(Player("3", "b"), OrvexCacheMode::ByPass);
    avatars->ProcessQueue();
    EXPECT_THAT(Heard(), ElementsAre("failed1none 2'a' 1", "3none 0"));
}

TEST_F(PlayerServiceTest, AnAvatarThatChangedDuringItsDownloadIsNotReplacedByTheOldOne) {
    const auto player = Player("1", "old");
    backEnd.Answer(&FriendsRemoteService::GetAvatars, [&](const std::vector<std::string>& ids) {
        // Changes the avatar while the image of "old" is on its way. The image that arrives no
        // longer fits the player's id, so it must be dropped.
        player->AvatarId = "new";
        std::vector<schema::common::AvatarBinary> found(1);
        found[0].set_id(ids[0]);
        found[0].set_avatar("old image");
        return found;
    });
    avatars->LoadAvatar({player}, OrvexCacheMode::Use);
    EXPECT_EQ(ImageOf(*player), "none");
}

TEST_F(PlayerServiceTest, IdsThatAreNoFileNamesNeverReachTheDisk) {
    // Lies one level above the avatar folder, just where "../secret" with ".jpg" added would lead.
    // If the id were used as a path, the player would get "secret" as the image instead of the
    // downloaded "../secret".
    std::ofstream(temp / "secret.jpg") << "secret";
    // The length 3 is needed for the id with a zero byte; without it the string would end after
    // the a.
    for (const std::string& id :
         std::initializer_list<std::string>{"../secret", "/etc/a", "a\\b", "C:x", {"a\0b", 3}, ".."}) {
        const auto player = Player("1", id);
        avatars->LoadAvatar({player}, OrvexCacheMode::Use);
        EXPECT_EQ(ImageOf(*player), "'" + id + "'");
    }
    // The same rule for writing: neither call may create a file in the folder or overwrite
    // secret.jpg.
    avatars->SaveToCache(std::string("a\0b", 3), {1});
    avatars->SaveToCache("../secret", {1});
    EXPECT_EQ(FileOf(temp / "secret.jpg"), "secret");
    std::vector<std::string> files;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        files.push_back(file.path().filename());
    }
    EXPECT_THAT(files, IsEmpty());
}

// What a power cut may leave of a new file.
TEST_F(PlayerServiceTest, AnEmptyFileIsNoAvatar) {
    // The file exists but has no bytes. It has to count as missing, so that the image is
    // downloaded and the file replaced.
    std::ofstream(folder / "a.jpg").close();
    const auto player = Player("1", "a");
    avatars->LoadAvatar({player}, OrvexCacheMode::Use);
    EXPECT_EQ(ImageOf(*player), "'a'");
    EXPECT_EQ(FileOf(folder / "a.jpg"), "a");
}

TEST_F(PlayerServiceTest, AnUnreadableFileGivesAnEmptyImageAndNoDownload) {
    // A directory in the file's place exists but can be neither read nor written as a file. Unlike
    // an empty file, it leads to an empty image and no request.
    std::filesystem::create_directories(folder / "a.jpg");
    const auto player = Player("1", "a");
    avatars->LoadAvatar({player}, OrvexCacheMode::Use);
    EXPECT_EQ(ImageOf(*player), "''");
    EXPECT_THAT(backEnd.TakeCalls(), IsEmpty());
    // Nor can it be written, which leaves nothing behind.
    avatars->SaveToCache("a", {1});
    // The one entry is the directory a.jpg itself.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1);
    const std::string file = folder / "a.jpg";
    EXPECT_THAT(log->Take(), ElementsAre("Can't read " + file, "Can't write " + file));
}

TEST_F(PlayerServiceTest, TheMainThreadReadsWhileWorkersWrite) {
    players->Load();
    const std::shared_ptr<OrvexPlayer> player = players->Player;
    std::vector<Task<>> changes;
    for (int i = 0; i < 50; i++) {
        // Each name repeats one letter, so a read that mixed two names would show different
        // letters: i = 27 gives 40 times b. At 40 characters the text doesn't fit into the string
        // object itself in the common standard libraries, so a bad read would touch freed memory
        // too.
        changes.push_back(players->SetName(std::string(40, 'a' + i % 26)));
        changes.push_back(players->SetAwayStatus());
        changes.push_back(Task<>::Run([this] { players->Load(); }));
        const std::string name = players->Player.Get()->Name;
        // "Ann" is what a Load that has just finished brings back.
        EXPECT_TRUE(name == "Ann" || name == std::string(40, name[0])) << name;
        // The value doesn't matter; the read only has to happen while workers change the status.
        player->OnlineStatus();
    }
    // The tasks use the fixture's services, so they have to end before it is destroyed.
    for (const Task<>& change : changes) change.Wait();
}

TEST(PlayerMapperTest, FillsAPlayerThatIsThere) {
    schema::player::Player message;
    message.set_id("1");
    // A class of its own, to show that the mapper fills derived players and that equality looks at
    // the class.
    struct Known : OrvexPlayer {};
    Known known;
    known.Avatar = Image({1});
    known.PlayerStatus = std::make_shared<PlayerStatus>();
    PlayerMapper().ToOriginal(message, known);
    EXPECT_EQ(known.Id, "1");
    EXPECT_EQ(known.Avatar, nullptr);
    EXPECT_NE(known.PlayerStatus, nullptr);
    EXPECT_FALSE(known == OrvexPlayer("1", "", "", ""));
    EXPECT_TRUE(OrvexPlayer("1", "", "x", "") == OrvexPlayer("1", "", "", ""));

    // A friend without a player.
    EXPECT_THROW(PlayerMapper().ToOriginal(schema::friends::PlayerFriend().player()), ArgumentNullException);
}

TEST(PlayerMapperTest, TheRoomTravelsWithoutItsProperties) {
    schema::common::PhotonGame message;
    message.set_region("eu");
    auto* entry = message.add_customproperties();
    entry->set_key("map");
    entry->set_value("dunes");
    const auto game = PhotonGameMapper().ToOriginal(message);
    EXPECT_EQ(game->CustomProperties.at("map"), "dunes");
    EXPECT_EQ(PhotonGameMapper().ToProto(*game).region(), "eu");
    EXPECT_EQ(PhotonGameMapper().ToProto(*game).customproperties_size(), 0);
}

}  // namespace
}  // namespace game
