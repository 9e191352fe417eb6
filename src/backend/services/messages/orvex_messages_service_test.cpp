#include "backend/services/messages/orvex_messages_service.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/chat_remote_service.h"
#include "backend/rpc/remote/friends_remote_event_listener.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/rpc/remote/messages_remote_event_listener.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/player/orvex_player_service.h"

namespace game {
namespace {

namespace proto = schema::chat;
using testing::ElementsAre;
using testing::IsEmpty;
using Remote = ChatRemoteService;
using Friends = FriendsRemoteEventListener;
using Events = MessagesRemoteEventListener;

// There is a chat with Ann, read until time 20, and one with the group "team", with something unread of
// time 10.
class MessagesServiceTest : public ServiceTest {
protected:
    MessagesServiceTest() {
        Add<OrvexPlayerService>()->Player = std::make_shared<OrvexPlayer>("me", "", "", "");
        messages = Add<OrvexMessagesService>();
        backEnd.Answer(&Remote::GetUnreadChatUsersCount, [] { return 1; });
        backEnd.Answer(&Remote::GetChatUsers, [] {
            std::vector<proto::ChatUser> chats(2);
            chats[0].mutable_group()->set_id("team");
            chats[0].set_timestamp(10);
            chats[0].set_unreadmsgscount(3);
            *chats[1].mutable_player() = Player("ann");
            chats[1].set_timestamp(20);
            return chats;
        });
        backEnd.Answer(&FriendsRemoteService::GetPlayerFriend, [](const std::string& id) {
            if (id == "nobody") throw ConnectionFailedException();
            return Player(id);
        });
        messages->UnreadChatsCountChangedEvent.AddListener(
            [this](const auto& args) { heard.push_back("unread " + std::to_string(args.UnreadChatsCount)); });
        messages->MessageFromFriendEvent.AddListener([this](const auto& args) {
            heard.push_back(args.OrvexUserMessage->Sender->Id + ": " + args.OrvexUserMessage->Message);
        });
        const auto note = [this](const char* what) {
            return [this, what](const OrvexChatEventArgs& args) {
                heard.push_back(what + args.OrvexChat->Id());
            };
        };
        messages->ChatAddedEvent.AddListener(note("new "));
        messages->ChatUpdatedEvent.AddListener(note("updated "));
        messages->ChatMemberUpdatedEvent.AddListener(note("friend "));
        messages->Load();
        messages->BindEvents();
        backEnd.TakeCalls();
    }

    static schema::friends::PlayerFriend Player(const std::string& id) {
        schema::friends::PlayerFriend player;
        player.mutable_player()->set_id(id);
        player.set_relationshipstatus(schema::friends::Friend);
        return player;
    }
    static proto::UserMessage Message(const std::string& sender, const std::string& text, int64_t timestamp) {
        proto::UserMessage message;
        message.set_senderid(sender);
        message.set_message(text);
        message.set_timestamp(timestamp);
        return message;
    }
    // "id*unread" of each, newest first.
    std::vector<std::string> Chats() const {
        std::vector<std::string> texts;
        for (const auto& chat : messages->GetChats()) {
            texts.push_back(chat->Id() + "*" + std::to_string(chat->UnreadMsgsCount));
        }
        return texts;
    }

    Ref<OrvexMessagesService> messages;
};

TEST_F(MessagesServiceTest, MessagesArrive) {
    EXPECT_THAT(Chats(), ElementsAre("ann*0", "team*3"));
    EXPECT_TRUE(messages->GetFriendChat("team")->IsGroup());

    backEnd.Push(&Events::OnMsgFromFriend, Message("ann", "hi", 30));
    backEnd.Push(&Events::OnMsgFromFriend, Message("ann", "there", 31));
    EXPECT_THAT(Heard(), ElementsAre("unread 2", "updated ann", "ann: hi", "updated ann", "ann: there"));
    EXPECT_EQ(messages->GetFriendChat("ann")->Message, "there");
    backEnd.Push(&Events::OnMsgFromFriend, Message("bob", "yo", 40));
    EXPECT_THAT(Heard(), ElementsAre("unread 3", "new bob", "bob: yo"));
    EXPECT_THAT(Chats(), ElementsAre("bob*1", "ann*2", "team*3"));
    EXPECT_THROW(backEnd.Push(&Events::OnMsgFromFriend, Message("nobody", "", 50)),
                 ConnectionFailedException);
    EXPECT_THAT(Heard(), IsEmpty());

    messages->ReadFriendMsgs("ann").Result();
    EXPECT_THAT(Heard(), ElementsAre("unread 2", "updated ann"));
    backEnd.TakeCalls();
    messages->ReadFriendMsgs("eve").Result();
    EXPECT_THAT(backEnd.TakeCalls(), IsEmpty());
    messages->DeleteFriendMsgs("bob").Result();
    EXPECT_THAT(Chats(), ElementsAre("ann*0", "team*3"));
    EXPECT_THAT(Heard(), ElementsAre("unread 1"));
}

TEST_F(MessagesServiceTest, MessagesAreSent) {
    const auto sent = messages->SendFriendMsg("ann", "hi").Result();
    EXPECT_EQ(sent->Message, "hi");
    EXPECT_EQ(sent->Sender, nullptr);
    EXPECT_GT(sent->Timestamp, 1'600'000'000'000);
    EXPECT_EQ(messages->GetFriendChat("ann")->Timestamp, sent->Timestamp);
    messages->SendFriendMsg("bob", "yo").Result();
    EXPECT_THAT(Heard(), ElementsAre("updated ann", "new bob"));
    EXPECT_EQ(messages->GetFriendChat("bob")->UnreadMsgsCount, 0);
    EXPECT_EQ(messages->GetUnreaChatsCount(), 1);

    backEnd.Answer(&Remote::SendFriendMsg,
                   [](const std::string&, const std::string&) { throw ConnectionFailedException(); });
    EXPECT_THROW(messages->SendFriendMsg("ann", "lost").Result(), ConnectionFailedException);
    EXPECT_EQ(messages->GetFriendChat("ann")->Message, "hi");
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(MessagesServiceTest, AConversationNamesItsFriend) {
    std::vector<proto::UserMessage> page{Message("me", "a", 1), Message("ann", "b", 2)};
    backEnd.Answer(&Remote::GetFriendMsgs, [&](const std::string&, int32_t, int32_t) { return page; });
    const auto read = messages->GetFriendMsgs("ann", 0, 10).Result();
    EXPECT_EQ(read.at(0)->Sender, nullptr);
    EXPECT_EQ(read.at(1)->Sender, messages->GetFriendChat("ann")->Friend);
    page.push_back(Message("eve", "c", 3));
    EXPECT_THROW(messages->GetFriendMsgs("ann", 0, 10).Result(), KeyNotFoundException);
}

TEST_F(MessagesServiceTest, FriendsOfChatsAreFollowed) {
    const std::shared_ptr<OrvexFriend> ann = messages->GetFriendChat("ann")->Friend;
    backEnd.Push(&Friends::OnFriendNameChanged, "ann", "Anna");
    backEnd.Push(&Friends::OnFriendAvatarChanged, "ann", "a2");
    backEnd.Push(&Friends::OnFriendRemoved, "ann");
    EXPECT_EQ(ann->Name, "Anna");
    EXPECT_EQ(ann->AvatarId, "a2");
    EXPECT_EQ(ann->Relationship, RelationshipStatus::None);
    backEnd.Push(&Friends::OnFriendAdded, Player("ann"));
    EXPECT_EQ(ann->Relationship, RelationshipStatus::Friend);
    backEnd.Push(&Friends::OnFriendRemoved, "eve");
    EXPECT_THAT(Heard(), ElementsAre("friend ann", "friend ann", "friend ann", "friend ann"));
}

}  // namespace
}  // namespace game
