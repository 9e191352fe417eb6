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
    // Opens the screen without a chat when they are no friend.
    void OpenWith(const std::string& friendId);
    // On an open screen nothing happens.
    void OpenWith(const std::shared_ptr<OrvexFriend>& player) override;

    // Chats with unread messages.
    int GetNotificationsCount() const override { return messagesService->GetUnreaChatsCount(); }
    void LoadCount(Action<int>, Failed) override {}
    // The newest messages first.
    void LoadData(int page, int size, Action<const std::vector<MessageRef>&> success, Failed failed) override;
    // Leaves with the player when they go to a lobby or a match.
    void OnFriendActionExecuted(FriendActionId id, const std::shared_ptr<OrvexFriend>& player) override;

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

    // All chats anew; the selected one stays.
    void Reload();
    std::vector<ChatEntryRef> GetChats() const;
    void OnChatSelected(const ChatEntryRef& entry);
    void ShowSelectedChat();
    // Whether it is the one that the player is looking at.
    bool IsShown(const std::string& friendId) const { return selected && selected->Id() == friendId; }
    void MarkRead(const std::string& friendId) { messagesService->ReadFriendMsgs(friendId); }
    // The chat comes to the top of the list.
    void NoteActivity(const std::string& friendId);
    Task<> Send(std::string friendId, std::string text);
    // Back to the menu's first screen, or into the match.
    void Leave();

    void OnMessageFromFriend(const OrvexUserMessagesEventArgs& args);
    void OnChatUpdated(const OrvexChatEventArgs& args);
    void OnChatAdded(const OrvexChatEventArgs&) { Reload(); }
    void OnChatMemberUpdated(const OrvexChatEventArgs& args);
    void OnUnreadChatsCountChanged(const UnreadChatsCountChangedEventArgs&) { RaiseNewNotification(); }

    Ref<ChatScrollView> _chatScrollView;
    Ref<Social::ChatMessagesView> _messagesView;
    Ref<View> _emptyMessagesView;
    Ref<CloseButton> _closeButton;

    Ref<OrvexFriendsService> friendsService;
    Ref<OrvexMessagesService> messagesService;
    Ref<OrvexMatchmakingService> matchmakingService;

    // With whom the screen was opened; none without.
    std::shared_ptr<OrvexFriend> openedWith;
    // None while no chat is shown.
    ChatEntryRef selected;
    // Whose chat is known to stand at the top.
    std::string lastActiveId;
};

}  // namespace game
