#include <gtest/gtest.h>

#include "core/assets/template_registry.h"
#include "core/coroutine_runner.h"
#include "core/rooms/photon_network_extension.h"
#include "engine/objects/component.h"
#include "engine/objects/object.h"
#include "matchdata/chat_manager.h"
#include "matchdata/messages_screen.h"
#include "matchdata/next_level_vote_keys.h"
#include "matchdata/next_level_vote_rpc_helper.h"
#include "matchdata/player_action_registry.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "room/test_room.h"

namespace game {
namespace {

class TestMessagesScreen : public Component, public IMessagesScreen {
public:
    void OpenWith(const std::shared_ptr<OrvexFriend>&) override {}
};

// Clients that chat and vote in one room.
class ChatAndVoteTest : public testing::Test {
protected:
    ChatAndVoteTest() { test.options.publishUserIds = true; }

    Guest& Enter(const std::string& name) {
        Guest& guest = test.AddConnected(name);
        guest.Do([&](RoomClient& client) {
            client.Callbacks.Add(&PhotonNetworkExtension::Deliver);
            const auto templates = std::make_shared<TemplateRegistry>();
            templates->RegisterTemplate<ChatManager>();
            templates->RegisterTemplate<NextLevelVoteRpcHelper>();
            client.Objects().SetPool(templates);
            client.JoinOrCreateRoom("Defuse_1", test.options);
        });
        test.Until([&] { return guest.Has("JoinedRoom"); });
        guest.Do([&](RoomClient&) {
            CoroutineRunner::Instance()->StartRoutine(ChatManager::Instantiate());
            CoroutineRunner::Instance()->StartRoutine(NextLevelVoteRpcHelper::Instantiate());
        });
        test.Until([&] {
            return guest.Do([](RoomClient&) {
                return ChatManager::IsInitialized() && NextLevelVoteRpcHelper::IsInitialized();
            });
        });
        return guest;
    }
    void Live(Guest& living, Team team, int health) {
        living.Do(
            [&](RoomClient& client) { PlayerPropertiesExtensions::SetTeam(client.LocalPlayer(), team); });
        for (const auto& guest : test.guests)
            guest->Do([&](RoomClient&) { PlayerProperties::SetHealth(Find(living.name), health); });
    }
    // Everything that the guest has been told: those to all, then those to the team.
    static std::string Read(Guest& guest) {
        return guest.Do([](RoomClient&) {
            std::string all;
            for (const ChatRecord& record : ChatManager::Instance()->AllMessages())
                all += record.senderName + ":" + record.text + " ";
            all += "| ";
            for (const ChatRecord& record : ChatManager::Instance()->TeammatesMessages())
                all += record.senderName + ":" + record.text + " ";
            return all;
        });
    }
    static RoomPlayer Find(const std::string& name) {
        for (const RoomPlayer& player : RoomClient::Current().Players()) {
            if (player.Nickname() == name) return player;
        }
        return nullptr;
    }
    void Say(Guest& guest, const std::string& text, bool toAll = true) {
        guest.Do([&](RoomClient&) {
            toAll ? ChatManager::Instance()->SendToAll(text) : ChatManager::Instance()->SendToTeam(text);
        });
        test.Run(300);
    }

    TestRoom test;
};

TEST_F(ChatAndVoteTest, MessagesReachThoseWhoMayReadThem) {
    Guest& ann = Enter("ann");
    Guest& bob = Enter("bob");
    Guest& cat = Enter("cat");
    Live(ann, Team::Ct, 100);
    Live(bob, Team::Ct, 100);
    Live(cat, Team::Tr, 0);
    test.Run(300);

    Say(ann, "hi");
    Say(ann, "us", false);
    Say(cat, "boo");
    EXPECT_EQ(Read(ann), "ann:hi | ann:us ");
    EXPECT_EQ(Read(bob), "ann:hi | ann:us ");
    EXPECT_EQ(Read(cat), "ann:hi cat:boo | ");

    // The player who has changed sides starts anew.
    Live(bob, Team::Tr, 100);
    test.Run(300);
    Say(ann, "who", false);
    EXPECT_EQ(Read(bob), "ann:hi | ");
    EXPECT_EQ(Read(ann), "ann:hi | ann:us ann:who ");

    for (int i = 0; i < ChatManager::MaxMessages; ++i) {
        Say(bob, std::to_string(i));
        test.Run(300);
    }
    EXPECT_EQ(Read(ann).find("bob:0 "), 0);
    // Who writes faster than anybody types leaves room for what others have said.
    test.Run(10'000);
    bob.Do([](RoomClient&) {
        for (int i = 0; i < 100; ++i) ChatManager::Instance()->SendToAll("spam");
    });
    test.Run(300);
    EXPECT_EQ(Read(ann).find("bob:20 "), 0);
}

TEST_F(ChatAndVoteTest, NobodyCoversTheScreenWithWords) {
    Guest& ann = Enter("ann");
    Guest& bob = Enter("bob");
    bob.Do([](RoomClient& client) { client.SetNickname(std::string(5000, 'W') + "\n\n\n"); });
    Say(bob, std::string(900, 'W'));
    bob.Do([](RoomClient& client) { client.SetNickname("bob" + std::string(20, '\n') + "!"); });
    Say(bob, "hi" + std::string(100, '\n') + "!");
    EXPECT_EQ(Read(ann), std::string(32, 'W') + ":" + std::string(120, 'W') + " bob:hi | ");
}

TEST_F(ChatAndVoteTest, AMutedPlayerIsHeardAgainWhenTheyComeBack) {
    Guest& ann = Enter("ann");
    Guest& bob = Enter("bob");
    const auto offered = [&](PlayerActionType id) {
        return ann.Do(
            [&](RoomClient&) { return PlayerActionRegistry::GetAction(id)->IsSupported(Find("bob")); });
    };
    const auto choose = [&](PlayerActionType id) {
        ann.Do([&](RoomClient&) { PlayerActionRegistry::ExecuteAction(id, Find("bob")); });
    };
    EXPECT_TRUE(offered(PlayerActionType::Mute));
    EXPECT_FALSE(offered(PlayerActionType::Unmute));
    // There is neither a back end nor a screen for messages.
    EXPECT_FALSE(offered(PlayerActionType::AddFriend));
    EXPECT_FALSE(offered(PlayerActionType::SendMessage));
    choose(PlayerActionType::Mute);
    EXPECT_FALSE(offered(PlayerActionType::Mute));
    Say(bob, "1");
    choose(PlayerActionType::Unmute);
    Say(bob, "2");
    choose(PlayerActionType::Mute);
    bob.Do([](RoomClient& client) { client.LeaveRoom(false); });
    test.Run(500);
    Enter("bob");
    Say(*test.guests.back(), "3");
    EXPECT_EQ(Read(ann), "bob:2 bob:3 | ");
}

TEST_F(ChatAndVoteTest, NobodyWritesToPlayersOfTheComputer) {
    Guest& ann = Enter("ann");
    Guest& bob = Enter("bob");
    for (const bool isBot : {false, true}) {
        bob.Do([&](RoomClient& client) { PlayerPropertiesExtensions::SetBot(client.LocalPlayer(), isBot); });
        test.Run(300);
        ann.Do([&](RoomClient&) {
            *IMessagesScreen::Current = Object::MakeWith<TestMessagesScreen>("Messages");
            EXPECT_EQ(
                PlayerActionRegistry::GetAction(PlayerActionType::SendMessage)->IsSupported(Find("bob")),
                !isBot);
        });
    }
}

TEST_F(ChatAndVoteTest, AllCountTheSameVotesWheneverTheyCome) {
    Guest& ann = Enter("ann");
    Guest& bob = Enter("bob");
    Guest& cat = Enter("cat");
    const auto vote = [&](Guest& guest, const char* level) {
        guest.Do([&](RoomClient&) { NextLevelVoteRpcHelper::Instance()->VoteNextLevel(level); });
        test.Run(300);
    };
    const auto winners = [](Guest& guest) {
        return guest.Do([](RoomClient&) {
            std::string names;
            for (const std::string& level : NextLevelVoteRpcHelper::Instance()->GetWinnerLevels())
                names += level + " ";
            return names;
        });
    };
    ann.Do([](RoomClient& client) {
        RoomTable changes;
        NextLevelVoteKeys::SetVoteLevels(changes, {"Glacier", "Harbour", "Sandstone"});
        client.CurrentRoom()->SetProperties(changes);
    });
    test.Run(300);
    vote(cat, "Nowhere");
    EXPECT_EQ(winners(ann), "");
    vote(bob, "Sandstone");
    vote(ann, "Glacier");
    // Nobody has a second vote.
    vote(ann, "Sandstone");
    EXPECT_EQ(winners(ann), "Sandstone Glacier ");
    EXPECT_TRUE(ann.Do(
        [](RoomClient&) { return NextLevelVoteRpcHelper::Instance()->IsLocalPlayerVoted("Glacier"); }));

    // Nor has who comes back as somebody new.
    bob.Do([](RoomClient& client) { client.LeaveRoom(false); });
    test.Run(500);
    EXPECT_EQ(winners(ann), "Glacier ");
    Guest& again = Enter("bob");
    vote(again, "Sandstone");

    ann.Do([](RoomClient&) { NextLevelVoteRpcHelper::Instance()->StopVoting(); });
    test.Run(300);
    Guest& dan = Enter("dan");
    vote(dan, "Glacier");
    for (Guest* guest : {&ann, &again, &cat, &dan}) {
        EXPECT_EQ(winners(*guest), "Glacier Sandstone ") << guest->name;
        EXPECT_FALSE(
            guest->Do([](RoomClient&) { return NextLevelVoteRpcHelper::Instance()->VoteInProgress(); }));
    }
}

}  // namespace
}  // namespace game
