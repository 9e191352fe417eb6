/*
 * Runs the friends service against a scripted back end. The fixture scripts the first lists, hooks
 * a listener to each event of the service, then loads and binds. Tests push events or call the
 * service, and Heard gives the texts that the listeners noted, which shows at once which events
 * came, how often and in what order. The state is read back through GetFriend, GetFriends and the
 * request count.
 */
#include "backend/services/friends/orvex_friends_service.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/friends_remote_event_listener.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/services/fake_back_end.h"

namespace game {
namespace {

namespace proto = schema::friends;
using testing::ElementsAre;
using testing::IsEmpty;
using Events = FriendsRemoteEventListener;
using Remote = FriendsRemoteService;
using Statuses = std::vector<proto::RelationshipStatus>;

// Ann is a friend; Bob has asked to be one.
class FriendsServiceTest : public ServiceTest {
protected:
    FriendsServiceTest() {
        friends = Add<OrvexFriendsService>();
        // The answers must be scripted before Load, which asks for them at once; a method without
        // one gives null.
        backEnd.Answer(&Remote::GetPlayerFriendsIds, [](const Statuses& statuses) {
            EXPECT_THAT(statuses, ElementsAre(proto::RequestInitiator));
            return std::vector<std::string>{"bob"};
        });
        backEnd.Answer(&Remote::GetPlayerFriends, [](const Statuses& statuses, int32_t page, int32_t size) {
            EXPECT_THAT(statuses, ElementsAre(proto::Friend));
            EXPECT_EQ(page, 0);
            // 0x7fffffff is 2147483647, the largest int32_t: the whole list in one page.
            EXPECT_EQ(size, 0x7fffffff);
            // Ann comes twice and must end up as one friend.
            return std::vector{Player("ann", proto::Friend), Player("ann", proto::Friend)};
        });
        const auto note = [this](const char* what) {
            return [this, what](const auto& player) { heard.push_back(what + (" " + player->Id)); };
        };
        friends->FriendAddedEvent.AddListener(note("added"));
        friends->FriendRemovedEvent.AddListener(note("removed"));
        friends->FriendUpdatedEvent.AddListener(note("updated"));
        friends->NewFriendshipRequestEvent.AddListener(note("request of"));
        friends->RevokeFriendshipEvent.AddListener(
            [this](const std::string& id) { heard.push_back("revoked " + id); });
        friends->FriendshipRequestCountChangedEvent.AddListener([this](const auto& args) {
            heard.push_back("requests " + std::to_string(args.FriendshiptRequestCount));
        });
        friends->FriendNameChangedEvent.AddListener(
            [this](const auto& args) { heard.push_back("name " + args.NewName); });
        friends->FriendOnlineStatusChangeEvent.AddListener([this](const auto& args) {
            heard.push_back("status " + ToText(args.NewPlayerStatus->OnlineStatus.load()));
        });
        friends->FriendAvatarChangeEvent.AddListener(
            [this](const auto& args) { heard.push_back("avatar " + args.AvatarId); });
        // Load raises no events, so each test starts with nothing heard.
        friends->Load();
        friends->BindEvents();
    }

    static proto::PlayerFriend Player(const std::string& id, proto::RelationshipStatus status) {
        proto::PlayerFriend player;
        player.mutable_player()->set_id(id);
        player.set_relationshipstatus(status);
        return player;
    }
    // Somebody found by a search.
    static std::shared_ptr<OrvexFriend> Found(const std::string& id) {
        return std::make_shared<OrvexFriend>(id, "", "", "");
    }

    Ref<OrvexFriendsService> friends;
};

TEST_F(FriendsServiceTest, ChangesOfFriendsAreFollowed) {
    const std::shared_ptr<OrvexFriend> ann = friends->GetFriend("ann");
    EXPECT_THAT(friends->GetFriends(), ElementsAre(ann));
    // An image to lose, so that its removal by the avatar event can be seen.
    ann->Avatar = std::make_shared<std::vector<uint8_t>>();

    backEnd.Push(&Events::OnFriendNameChanged, "ann", "Anna");
    schema::player::PlayerStatus away;
    away.set_onlinestatus(schema::player::StateAway);
    backEnd.Push(&Events::OnPlayerStatusChanged, "ann", away);
    backEnd.Push(&Events::OnFriendAvatarChanged, "ann", "a2");
    EXPECT_EQ(ann->Name, "Anna");
    EXPECT_EQ(ann->OnlineStatus(), OnlineStatus::StateAway);
    EXPECT_EQ(ann->AvatarId, "a2");
    EXPECT_EQ(ann->Avatar, nullptr);
    EXPECT_THAT(Heard(), ElementsAre("name Anna", "updated ann", "status StateAway", "updated ann",
                                     "avatar a2", "updated ann"));

    // Strangers don't matter.
    backEnd.Push(&Events::OnFriendNameChanged, "eve", "Eva");
    backEnd.Push(&Events::OnPlayerStatusChanged, "eve", away);
    backEnd.Push(&Events::OnFriendAvatarChanged, "eve", "a2");
    backEnd.Push(&Events::OnFriendRemoved, "eve");
    EXPECT_THAT(Heard(), IsEmpty());

    // The friend that screens hold already stays.
    backEnd.Push(&Events::OnFriendAdded, Player("ann", proto::Friend));
    // The push brings another object for ann. The service keeps the first, but "added" is still
    // heard below.
    EXPECT_EQ(friends->GetFriend("ann"), ann);
    backEnd.Push(&Events::OnFriendRemoved, "ann");
    EXPECT_THAT(friends->GetFriends(), IsEmpty());
    EXPECT_THAT(Heard(), ElementsAre("added ann", "removed ann"));
}

TEST_F(FriendsServiceTest, RequestsAreCountedOnce) {
    EXPECT_EQ(friends->GetFriendshipRequestCount(), 1);
    backEnd.Push(&Events::OnNewFriendshipRequest, Player("carl", proto::RequestInitiator));
    backEnd.Push(&Events::OnNewFriendshipRequest, Player("carl", proto::RequestInitiator));
    // Bob is counted from the start, so carl makes two. His second request is heard without a new
    // count, and the count comes before the request because the id is stored first.
    EXPECT_THAT(Heard(), ElementsAre("requests 2", "request of carl", "request of carl"));
    backEnd.Push(&Events::OnRevokeFriendshipRequest, "carl");
    backEnd.Push(&Events::OnRevokeFriendshipRequest, "carl");
    // The other way round for revocations: the count follows, and just for the first, which
    // removed the id.
    EXPECT_THAT(Heard(), ElementsAre("revoked carl", "requests 1", "revoked carl"));
    EXPECT_EQ(friends->GetFriend("carl"), nullptr);
    // The empty message has no player, so the mapper throws and the push passes it on; the count
    // stays at 1.
    EXPECT_THROW(backEnd.Push(&Events::OnNewFriendshipRequest, {}), ArgumentNullException);

    // Whoever hears of it finds the request gone.
    backEnd.Push(&Events::OnNewFriendshipRequest, Player("carl", proto::RequestInitiator));
    Heard();
    // Of bob and carl just bob is left when the event is heard. A listener that runs inside the
    // push takes the service's mutex a second time here.
    friends->RevokeFriendshipEvent.AddListener(
        [this](const std::string&) { EXPECT_EQ(friends->GetFriendshipRequestCount(), 1); });
    OrvexPlayerApi::Instance().SyncContextEnabled = false;
    backEnd.Push(&Events::OnRevokeFriendshipRequest, "carl");
    Heard();
    // Load puts back {bob} silently: one request and no events.
    friends->Load();
    EXPECT_EQ(friends->GetFriendshipRequestCount(), 1);
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(FriendsServiceTest, AnswersOfTheBackEndDecideOverRelationships) {
    using Change = Task<> (OrvexFriendsService::*)(const std::shared_ptr<OrvexFriend>&);
    struct Case {
        RpcMethod<proto::RelationshipStatus(std::string)> Remote::* method;
        // This type picks the overload of SendFriendRequest that takes a player; the other one
        // takes an id.
        Change change;
        std::string player;
        std::vector<std::string> heard;
    };
    // Bob's request is the only one, so its end is announced as 0. Accepting ann changes nothing
    // held, as she is a friend with no request; removing bob changes nothing either, as he is no
    // friend, and his request stays.
    const Case cases[] = {
        {&Remote::SendFriendRequest, &OrvexFriendsService::SendFriendRequest, "bob", {}},
        {&Remote::RevokeFriendRequest, &OrvexFriendsService::RevokeFriendRequest, "bob", {}},
        {&Remote::UnblockFriend, &OrvexFriendsService::UnblockFriend, "bob", {}},
        {&Remote::IgnoreFriendRequest, &OrvexFriendsService::IgnoreFriendRequest, "bob", {"requests 0"}},
        {&Remote::AcceptFriendRequest,
         &OrvexFriendsService::AcceptFriendRequest,
         "bob",
         {"added bob", "requests 0"}},
        {&Remote::AcceptFriendRequest, &OrvexFriendsService::AcceptFriendRequest, "ann", {}},
        {&Remote::BlockFriend, &OrvexFriendsService::BlockFriend, "ann", {"removed ann"}},
        {&Remote::BlockFriend, &OrvexFriendsService::BlockFriend, "bob", {"requests 0"}},
        {&Remote::RemoveFriend, &OrvexFriendsService::RemoveFriend, "ann", {"removed ann"}},
        {&Remote::RemoveFriend, &OrvexFriendsService::RemoveFriend, "bob", {}},
    };
    for (const Case& test : cases) {
        // Earlier cases have changed the service; loading puts ann and bob back.
        friends->Load();
        const std::shared_ptr<OrvexFriend> player = Found(test.player);
        // The return type is spelled out because a body that only throws would deduce void.
        backEnd.Answer(test.method, [](const std::string&) -> proto::RelationshipStatus {
            throw ConnectionFailedException();
        });
        EXPECT_THROW(((*friends).*test.change)(player).Result(), ConnectionFailedException);
        EXPECT_EQ(player->Relationship, RelationshipStatus::None);
        EXPECT_THAT(Heard(), IsEmpty());

        backEnd.Answer(test.method, [&](const std::string& id) {
            EXPECT_EQ(id, test.player);
            // The same status for every method shows that Relationship comes from the answer and
            // isn't derived from the call.
            return proto::Ignored;
        });
        ((*friends).*test.change)(player).Result();
        EXPECT_EQ(player->Relationship, RelationshipStatus::Ignored);
        EXPECT_EQ(Heard(), test.heard);
        // No Result here: the null check throws from the call itself, before there is a task.
        EXPECT_THROW(((*friends).*test.change)(nullptr), ArgumentNullException);
    }
}

TEST_F(FriendsServiceTest, OtherPlayersAreAskedForByPage) {
    backEnd.Answer(&Remote::GetPlayerFriends, [](const Statuses& statuses, int32_t page, int32_t size) {
        EXPECT_THAT(statuses, ElementsAre(proto::Blocked, proto::Ignored));
        // Checks both numbers: page 1 and size 10 give 1 * 100 + 10 = 110, while swapped they
        // would give 1001.
        EXPECT_EQ(page * 100 + size, 110);
        return std::vector{Player("eve", proto::Blocked)};
    });
    const auto found =
        friends->GetFriendsByStatus({RelationshipStatus::Blocked, RelationshipStatus::Ignored}, 1, 10)
            .Result();
    EXPECT_EQ(found.at(0)->Id, "eve");
    EXPECT_EQ(found.at(0)->Relationship, RelationshipStatus::Blocked);
    // What a page brings isn't added to the friends held.
    EXPECT_EQ(friends->GetFriend("eve"), nullptr);
}

}  // namespace
}  // namespace game
