#pragma once

#include "matchdata/messages_screen.h"
#include "social/messages/conversation.h"
#include "ui/close_button.h"
#include "ui/tabs/tab_controller.h"

namespace game {

class OrvexFriendsService;
class OrvexMatchmakingService;

// The player's chats with others, and the messages of one of them. The menu has this screen, and so has each
// match.
class MessagesController : public TabController<MessagesController>,
                           public IMessagesScreen,
                           public IPagedDataSource<MessageRef>,
                           public FriendActionListener {
public:
    // Opens the chat with a friend. Opens the screen without a chat when they are no friend.
    void OpenWith(const std::string& friendId);
    // Opens the chat with a player. On an open screen nothing happens.
    void OpenWith(const std::shared_ptr<OrvexFriend>& player) override;

    // The number of chats with unread messages.
    int GetNotificationsCount() const override { return messagesService->GetUnreaChatsCount(); }
    void LoadCount(Action<int>, Failed) override {}
    // Loads messages for the list, the newest first.
    void LoadData(int page, int size, Action<const std::vector<MessageRef>&> success, Failed failed) override;
    // Leaves the screen with the player when they go to a lobby or a match.
    void OnFriendActionExecuted(FriendActionId id, const std::shared_ptr<OrvexFriend>& player) override;

    Action<> WayBack() override;
    void Init() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    template <class F>
    void EachListener(F&& each);
    static Task<> Load(Task<std::vector<MessageRef>> request, Action<const std::vector<MessageRef>&> success,
                       Failed failed);

    // Loads all chats anew; the selected one stays.
    void Reload();
    std::vector<ChatEntryRef> GetChats() const;
    void OnChatSelected(const ChatEntryRef& entry);
    void Deselect();
    void ShowSelectedChat();
    // Whether a chat is the one that the player is looking at.
    bool IsShown(const std::string& friendId) const { return selected && selected->Id() == friendId; }
    void MarkRead(const std::string& friendId) { messagesService->ReadFriendMsgs(friendId); }
    // Brings a chat to the top of the list.
    void NoteActivity(const std::string& friendId);
    Task<> Send(std::string friendId, std::string text);
    // Whether a message has arrived although the answer was lost. Waits until the chat can be read again, and
    // compares it with what was in it before: the messages that were loaded, or without any, the time of the
    // newest one.
    Task<bool> HasArrived(std::string friendId, std::string text, std::vector<MessageRef> before,
                          int64_t newest);
    void OnNotSent(const std::string& friendId, const std::string& text, const std::exception_ptr& failure);
    // What has been written in a chat and not sent waits there until the player looks at it again.
    void Keep(const std::string& friendId, const std::string& text);
    void GiveBack();
    // Goes back to the menu's first screen, or into the match.
    void Leave();

    void OnMessageFromFriend(const OrvexUserMessagesEventArgs& args);
    void OnChatUpdated(const OrvexChatEventArgs& args);
    void OnChatAdded(const OrvexChatEventArgs& args);
    void OnChatMemberUpdated(const OrvexChatEventArgs& args);
    void TakeUpdate(const OrvexChatEventArgs& args);
    void OnUnreadChatsCountChanged(const UnreadChatsCountChangedEventArgs&) { RaiseNewNotification(); }

    Ref<ChatScrollView> _chatScrollView;
    Ref<Social::ChatMessagesView> _messagesView;
    Ref<View> _emptyMessagesView;
    Ref<CloseButton> _closeButton;

    Ref<OrvexFriendsService> friendsService;
    Ref<OrvexMessagesService> messagesService;
    Ref<OrvexMatchmakingService> matchmakingService;

    // The player with whom the screen was opened; none without.
    std::shared_ptr<OrvexFriend> openedWith;
    // The chat that is shown; none while there is no such.
    ChatEntryRef selected;
    // The player whose chat is known to stand at the top.
    std::string lastActiveId;
    // What waits in the chats, by friend.
    std::map<std::string, std::string> unsent;
};

}  // namespace game
