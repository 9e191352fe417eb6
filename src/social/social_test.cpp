#include <algorithm>
#include <atomic>

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/chat_remote_service.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/rpc/remote/messages_remote_event_listener.h"
#include "backend/rpc/rpc_error.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/messages/orvex_messages_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/backend/test_answers.h"
#include "engine/base/guarded.h"
#include "engine/base/mutex.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/widgets/canvas.h"
#include "social/actions/friend_actions.h"
#include "social/friends/player_status_text.h"
#include "social/messages/messages_controller.h"
#include "ui/dialogs/dialog.h"

namespace game {
namespace {

using testing::ElementsAre;

class SocialTest : public ServiceTest {
protected:
    SocialTest() {
        Add<OrvexPlayerService>()->Player = std::make_shared<OrvexPlayer>("me", "", "", "");
        Add<OrvexFriendsService>();
        Add<OrvexMatchmakingService>();
        Add<OrvexMessagesService>();
    }
    static std::shared_ptr<OrvexFriend> MakePlayer(const std::string& name, OnlineStatus status) {
        const auto player = std::make_shared<OrvexFriend>(name, name, name, "");
        const auto state = std::make_shared<PlayerStatus>();
        state->OnlineStatus = status;
        player->PlayerStatus = state;
        return player;
    }
};

TEST_F(SocialTest, StatusesSayWhatPlayersDo) {
    const auto room = [](const char* id) {
        return std::make_shared<const OrvexPhotonGame>(OrvexPhotonGame{"fra", id, "1"});
    };
    struct Case {
        OnlineStatus status;
        std::optional<PlayInGame> game;
        const char* text;
    };
    const Case cases[] = {
        {OnlineStatus::StateOffline, PlayInGame{"", "", "lobby", nullptr}, "Offline"},
        {OnlineStatus::StateAway, PlayInGame{"", "", "", room("Defuse_1")}, "Away"},
        {OnlineStatus::StateBusy, std::nullopt, "Online"},
        {OnlineStatus::StateOnline, PlayInGame{"", "", "", nullptr}, "In a match"},
        {OnlineStatus::StateOnline, PlayInGame{"", "", "lobby", nullptr}, "In a lobby"},
        {OnlineStatus::StateOnline, PlayInGame{"", "", "lobby", room("Defuse_1")}, "Playing \"Bomb defuse\""},
        {OnlineStatus::StateOnline, PlayInGame{"", "", "", room("defuse_1")}, "Playing \"New Mode\""}};
    for (const Case& c : cases) {
        const auto player = MakePlayer("ann", c.status);
        if (c.game) player->PlayerStatus.Get()->PlayInGame = std::make_shared<PlayInGame>(*c.game);
        EXPECT_EQ(PlayerStatusText::GetStatusText(*player), c.text);
    }
}

TEST_F(SocialTest, WhoIsOnlineComesFirst) {
    std::vector<std::shared_ptr<OrvexFriend>> players = {
        MakePlayer("offline", OnlineStatus::StateOffline), MakePlayer("alice", OnlineStatus::StateOnline),
        nullptr, MakePlayer("away", OnlineStatus::StateAway), MakePlayer("Bob", OnlineStatus::StateOnline)};
    std::ranges::stable_sort(players,
                             [](const auto& a, const auto& b) { return FriendComparer::Compare(a, b) > 0; });
    std::string order;
    for (const auto& player : players) order += player ? player->Id + " " : "none";
    EXPECT_EQ(order, "alice Bob away offline none");
}

TEST_F(SocialTest, WhatIsOfferedFollowsTheRelationship) {
    const auto offered = [](const OrvexFriend& player) {
        std::string all;
        for (const auto id :
             {FriendActionId::AddFriend, FriendActionId::RemoveFriend, FriendActionId::RevokeFriend,
              FriendActionId::IgnoreFriend, FriendActionId::BlockFriend, FriendActionId::UnblockFriend,
              FriendActionId::SendMessage, FriendActionId::DeleteMessages}) {
            if (FriendActions::GetAction(id).IsSupported(player)) all += ToText(id) + " ";
        }
        return all;
    };
    const std::pair<RelationshipStatus, const char*> cases[] = {
        {RelationshipStatus::None, "AddFriend BlockFriend SendMessage "},
        {RelationshipStatus::Blocked, "UnblockFriend SendMessage "},
        {RelationshipStatus::RequestRecipient, "RevokeFriend BlockFriend SendMessage "},
        {RelationshipStatus::Friend, "RemoveFriend SendMessage "},
        {RelationshipStatus::RequestInitiator, "AddFriend IgnoreFriend SendMessage "},
        {RelationshipStatus::Ignored, "AddFriend BlockFriend SendMessage "}};
    OrvexFriend ann("ann", "", "", ""), me("me", "", "", "");
    for (const auto& [relationship, actions] : cases) {
        ann.Relationship = relationship;
        EXPECT_EQ(offered(ann), actions);
    }
    EXPECT_EQ(offered(me), "");
}

// The screen with the player's chats.
class MessagesTest : public SocialTest {
protected:
    MessagesTest() {
        backEnd.Answer(&FriendsRemoteService::GetPlayerFriend, [](const std::string& id) {
            schema::friends::PlayerFriend player;
            player.mutable_player()->set_id(id);
            player.mutable_player()->set_name(id);
            return player;
        });
        const Ref<Object> canvas(&Object::MakeWith<Canvas>("Canvas")->GetObject());
        Scenes::LoadAdditive("MessagesController");
        Loop::Step(0.02f);
        screen = Scenes::FindComponents<MessagesController>().at(0);
        screen->GetObject().SetParent(canvas);
        screen->Init();
        field = screen->GetObject().FindInChildren<InputField>(true);
    }
    static schema::chat::UserMessage Message(const std::string& sender, const std::string& text) {
        schema::chat::UserMessage message;
        message.set_senderid(sender);
        message.set_message(text);
        message.set_timestamp(1'700'000'000'000);
        return message;
    }
    std::vector<std::string> Shown() const {
        std::vector<std::string> texts;
        for (const auto& message : screen->GetObject().FindInChildren<ChatMessagesScrollView>()->Content())
            texts.push_back(message->Message);
        return texts;
    }
    // What the one open dialog says.
    static std::string DialogText() {
        const std::vector<Ref<Dialog>> dialogs = Scenes::FindComponents<Dialog>();
        return dialogs.size() == 1 ? dialogs[0]->GetObject().FindDeep("Text")->Find<Text>()->GetText() : "";
    }
    void Write(const std::string& text) {
        field->StartEditing();
        field->SetText(text);
        field->EndEditing();
        EXPECT_EQ(field->GetText(), "");
    }

    Ref<MessagesController> screen;
    Ref<InputField> field;
};

// What comes late belongs to the chat for which it was asked.
TEST_F(MessagesTest, MessagesStayInTheirChat) {
    Mutex slow;
    backEnd.Answer(&ChatRemoteService::GetFriendMsgs, [&](const std::string& id, int32_t, int32_t) {
        if (id == "ann") const Lock wait(slow);
        return std::vector{Message("me", "to " + id)};
    });
    backEnd.Answer(&ChatRemoteService::SendFriendMsg,
                   [&](const std::string&, const std::string&) { const Lock wait(slow); });

    Lock busy(slow);
    screen->OpenWith(MakePlayer("ann", OnlineStatus::StateOnline));
    Loop::Step(0.02f);
    Write("Hi Ann");
    screen->Close();
    screen->OpenWith(MakePlayer("bob", OnlineStatus::StateOnline));
    StepUntilAnswered([&] { return !Shown().empty(); });
    EXPECT_THAT(Shown(), ElementsAre("to bob"));
    busy.Release();
    StepUntilAnswered([&] { return OrvexMessagesService::Instance()->GetFriendChat("ann") != nullptr; });
    for (int i = 0; i < 30; ++i) Loop::Step(0.01f);
    EXPECT_THAT(Shown(), ElementsAre("to bob"));

    // What comes while one looks has been read.
    Guarded<std::string> read;
    backEnd.Answer(&ChatRemoteService::ReadFriendMsgs, [&](const std::string& id) { read = id; });
    OrvexMessagesService::Instance()->BindEvents();
    backEnd.Push(&MessagesRemoteEventListener::OnMsgFromFriend, Message("bob", "Hi"));
    EXPECT_TRUE(StepUntilAnswered([&] { return read.Get() == "bob"; }));
    EXPECT_THAT(Shown(), ElementsAre("Hi", "to bob"));

    // What couldn't be sent isn't lost.
    backEnd.Answer(&ChatRemoteService::SendFriendMsg,
                   [&](const std::string&, const std::string&) { throw InternalRpcException(1); });
    Write("Hi Bob");
    StepUntilAnswered([&] { return !field->GetText().empty(); });
    EXPECT_EQ(field->GetText(), "Hi Bob");
    EXPECT_EQ(DialogText(), InternalRpcException(1).what());
}

// Nor is it said twice: the chat itself tells what has arrived when the line breaks.
TEST_F(MessagesTest, ALostAnswerIsNoLostMessage) {
    Guarded<std::vector<schema::chat::UserMessage>> arrived;
    backEnd.Answer(&ChatRemoteService::GetFriendMsgs,
                   [&](const std::string&, int32_t, int32_t) { return arrived.Get(); });
    backEnd.Answer(&ChatRemoteService::SendFriendMsg, [&](const std::string&, const std::string& text) {
        if (arrived.Get().empty()) arrived = std::vector{Message("me", text)};
        throw ConnectionFailedException();
    });
    screen->OpenWith(MakePlayer("ann", OnlineStatus::StateOnline));
    Loop::Step(0.02f);
    Write("Hi");
    EXPECT_TRUE(StepUntilAnswered([&] { return !Shown().empty(); }));
    EXPECT_THAT(Shown(), ElementsAre("Hi"));
    EXPECT_EQ(field->GetText(), "");

    // Whoever looks elsewhere meanwhile finds it when they come back.
    Write("Hi");
    screen->Close();
    EXPECT_TRUE(StepUntilAnswered([] { return !Scenes::FindComponents<Dialog>().empty(); }));
    screen->OpenWith(MakePlayer("bob", OnlineStatus::StateOnline));
    EXPECT_EQ(field->GetText(), "");
    for (int i = 0; i < 2; ++i) {
        screen->Close();
        screen->OpenWith(MakePlayer("ann", OnlineStatus::StateOnline));
        EXPECT_EQ(field->GetText(), "Hi");
    }
    EXPECT_TRUE(StepUntilAnswered([&] { return !Shown().empty(); }));
    EXPECT_THAT(Shown(), ElementsAre("Hi"));
}

// What was written here has this device's time, not the back end's.
TEST_F(MessagesTest, ALostAnswerIsNoLostMessageInANewChat) {
    Guarded<std::vector<schema::chat::UserMessage>> arrived;
    backEnd.Answer(&ChatRemoteService::GetFriendMsgs,
                   [&](const std::string&, int32_t, int32_t) { return arrived.Get(); });
    backEnd.Answer(&ChatRemoteService::SendFriendMsg, [&](const std::string&, const std::string& text) {
        std::vector<schema::chat::UserMessage> chat = arrived;
        chat.push_back(Message("me", text));
        arrived = chat;
        if (chat.size() == 2) throw ConnectionFailedException();
    });
    screen->OpenWith(MakePlayer("ann", OnlineStatus::StateOnline));
    Loop::Step(0.02f);
    for (const size_t count : {1, 2}) {
        Write("Hi");
        EXPECT_TRUE(StepUntilAnswered([&] { return Shown().size() == count; }));
    }
    EXPECT_EQ(field->GetText(), "");
}

// The line breaks before the chat has come.
TEST_F(MessagesTest, AnOldMessageIsNotTakenForALostOne) {
    const schema::chat::UserMessage old = Message("me", "ok");
    backEnd.Answer(&ChatRemoteService::GetUnreadChatUsersCount, [] { return 0; });
    backEnd.Answer(&ChatRemoteService::GetChatUsers, [&] {
        std::vector<schema::chat::ChatUser> chats(1);
        chats[0].mutable_player()->mutable_player()->set_id("ann");
        chats[0].set_timestamp(old.timestamp());
        return chats;
    });
    OrvexMessagesService::Instance()->Load();
    std::atomic<bool> isBroken = true;
    backEnd.Answer(&ChatRemoteService::GetFriendMsgs, [&](const std::string&, int32_t, int32_t) {
        if (isBroken) throw ConnectionFailedException();
        return std::vector{old};
    });
    backEnd.Answer(&ChatRemoteService::SendFriendMsg, [&](const std::string&, const std::string&) {
        isBroken = false;
        throw ConnectionFailedException();
    });
    screen->OpenWith(MakePlayer("ann", OnlineStatus::StateOnline));
    Loop::Step(0.02f);
    Write("ok");
    EXPECT_TRUE(StepUntilAnswered([&] { return field->GetText() == "ok"; }));
}

// Somebody who often says "ok" learns of the one that was lost.
TEST_F(MessagesTest, WhatWasSaidLongAgoHasNotArrivedNow) {
    std::vector<schema::chat::UserMessage> chat;
    for (int i = 0; i < 200; ++i) {
        chat.push_back(Message("me", i < 180 ? "ok" : "and then"));
        chat.back().set_timestamp(1'700'000'000'000 + i);
    }
    // Pages begin with their oldest message, and the first one has the newest.
    backEnd.Answer(&ChatRemoteService::GetFriendMsgs, [&](const std::string&, int32_t page, int32_t size) {
        const auto end = chat.end() - std::min<int>(page * size, 200);
        return std::vector(end - std::min<int>(size, int(end - chat.begin())), end);
    });
    backEnd.Answer(&ChatRemoteService::SendFriendMsg,
                   [&](const std::string&, const std::string&) { throw ConnectionFailedException(); });
    screen->OpenWith(MakePlayer("ann", OnlineStatus::StateOnline));
    EXPECT_TRUE(StepUntilAnswered([&] { return !Shown().empty(); }));
    Write("ok");
    EXPECT_TRUE(StepUntilAnswered([&] { return field->GetText() == "ok"; }));
    EXPECT_EQ(DialogText(), LocalizedTexts::Dialogs::RequestFailed());
}

// Nor does it go to somebody else.
TEST_F(MessagesTest, WhatWasNotSentStaysInItsChat) {
    backEnd.Answer(&ChatRemoteService::SendFriendMsg,
                   [](const std::string&, const std::string&) { throw InternalRpcException(1); });
    const auto open = [&](const char* name) {
        screen->Close();
        screen->OpenWith(MakePlayer(name, OnlineStatus::StateOnline));
        return field->GetText();
    };
    open("ann");
    Write("Hi Ann");
    ASSERT_TRUE(StepUntilAnswered([&] { return field->GetText() == "Hi Ann"; }));
    screen->OnFriendActionExecuted(FriendActionId::DeleteMessages, nullptr);
    EXPECT_EQ(open("bob"), "");
    EXPECT_EQ(open("ann"), "Hi Ann");
}

}  // namespace
}  // namespace game
