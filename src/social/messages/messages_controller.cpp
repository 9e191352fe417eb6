#include "social/messages/messages_controller.h"

#include <algorithm>

#include "backend/rpc/rpc_error.h"
#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "core/log/tagged_logger.h"
#include "core/routine_await_bridge.h"
#include "net/delay.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"

namespace game {

REGISTER_CLASS(MessagesController);

static constexpr int pageSize = 20;

void MessagesController::Init() {
    TabController::Init();
    friendsService = OrvexFriendsService::Instance();
    messagesService = OrvexMessagesService::Instance();
    matchmakingService = OrvexMatchmakingService::Instance();
    _chatScrollView->ItemSelectedHandler = {this, &MessagesController::OnChatSelected};
    _messagesView->Init(Ref<IPagedDataSource<MessageRef>>(this), pageSize);
    _messagesView->SetActionListener(Ref<FriendActionListener>(this));
    _messagesView->SendMessageHandler = [this](const std::string& text) {
        if (selected) Send(selected->Id(), text);
    };
    _closeButton->CloseHandler = {this, &MessagesController::Leave};
    messagesService->UnreadChatsCountChangedEvent.AddListener(this,
                                                              &MessagesController::OnUnreadChatsCountChanged);
}

void MessagesController::OnRemoved() {
    TabController::OnRemoved();
    if (messagesService) {
        messagesService->UnreadChatsCountChangedEvent.RemoveListener(
            this, &MessagesController::OnUnreadChatsCountChanged);
    }
}

void MessagesController::OpenWith(const std::string& friendId) {
    OpenWith(friendsService->GetFriend(friendId));
}

void MessagesController::OpenWith(const std::shared_ptr<OrvexFriend>& player) {
    openedWith = player;
    // Beside a sidebar it takes the place of another screen.
    if (GetTabBar()) GetTabBar()->Select(Ref<ITabController>(this));
    Open();
}

template <class F>
void MessagesController::EachListener(F&& each) {
    each(messagesService->MessageFromFriendEvent, &MessagesController::OnMessageFromFriend);
    each(messagesService->ChatUpdatedEvent, &MessagesController::OnChatUpdated);
    each(messagesService->ChatAddedEvent, &MessagesController::OnChatAdded);
    each(messagesService->ChatMemberUpdatedEvent, &MessagesController::OnChatMemberUpdated);
}

void MessagesController::OnOpen() {
    EachListener([this](auto& event, auto listener) { event.AddListener(this, listener); });
    Reload();
}

void MessagesController::OnClose() {
    if (messagesService)
        EachListener([this](auto& event, auto listener) { event.RemoveListener(this, listener); });
    Deselect();
    openedWith = nullptr;
    lastActiveId.clear();
    // The views may have gone with the scene.
    if (_chatScrollView) _chatScrollView->SetContent({});
    if (_messagesView) _messagesView->Hide();
}

Action<> MessagesController::WayBack() {
    return [this, player = openedWith, chat = selected] {
        openedWith = player;
        selected = chat;
        Reload();
        ShowSelectedChat();
    };
}

void MessagesController::Leave() {
    if (!IsOpen()) return;
    if (GetTabBar()) GetTabBar()->SelectDefaultTab();
    Close();
}

// --- the chats ---

void MessagesController::Reload() {
    LoggerOf<MessagesController>().Info("Reload ChatScrollView");
    const std::vector<ChatEntryRef> chats = GetChats();
    _chatScrollView->SetContent(chats);
    int index = openedWith ? 0 : -1;
    if (selected) {
        const auto found =
            std::ranges::find_if(chats, [&](const ChatEntryRef& entry) { return *entry == *selected; });
        if (found == chats.end()) {
            Deselect();
        } else {
            selected = *found;
            index = int(found - chats.begin());
        }
    }
    if (index >= 0) return _chatScrollView->SetSelectedRowIndex(index);
    _messagesView->Hide();
    _emptyMessagesView->Show();
}

std::vector<ChatEntryRef> MessagesController::GetChats() const {
    std::vector<ChatEntryRef> entries;
    if (openedWith) {
        std::shared_ptr<OrvexChat> chat = messagesService->GetFriendChat(openedWith->Id);
        // The back end has none before the first message.
        if (!chat)
            chat = std::make_shared<OrvexChat>(openedWith, "", DateTimeFormatter::NowUnixMilliseconds(), 0);
        entries.push_back(std::make_shared<ChatEntry>(chat));
    }
    for (const std::shared_ptr<OrvexChat>& chat : messagesService->GetChats()) {
        const bool isFirst = openedWith && chat->Id() == openedWith->Id;
        if (!isFirst && !chat->IsGroup()) entries.push_back(std::make_shared<ChatEntry>(chat));
    }
    return entries;
}

void MessagesController::OnChatSelected(const ChatEntryRef& entry) {
    if (selected && *selected == *entry) return;
    Deselect();
    selected = entry;
    ShowSelectedChat();
}

void MessagesController::Deselect() {
    // The views may have gone with the scene.
    if (selected && _messagesView) Keep(selected->Id(), _messagesView->TakeText());
    selected = nullptr;
}

void MessagesController::ShowSelectedChat() {
    if (!selected) return;
    _emptyMessagesView->Hide();
    _messagesView->Show(selected);
    GiveBack();
    if (selected->Chat()->UnreadMsgsCount > 0) MarkRead(selected->Id());
}

void MessagesController::NoteActivity(const std::string& friendId) {
    if (lastActiveId != friendId) Reload();
    lastActiveId = friendId;
}

// --- the messages ---

void MessagesController::LoadData(int page, int size, Action<const std::vector<MessageRef>&> success,
                                  Failed failed) {
    // The list asks once more when it is emptied.
    if (!selected) return failed(std::make_exception_ptr(CanceledException()));
    Load(messagesService->GetFriendMsgs(selected->Id(), page, size), success, failed);
}

Task<> MessagesController::Load(Task<std::vector<MessageRef>> request,
                                Action<const std::vector<MessageRef>&> success, Failed failed) {
    try {
        std::vector<MessageRef> messages = co_await request;
        // Pages begin with their oldest message.
        std::ranges::reverse(messages);
        success(messages);
    } catch (...) {
        LoggerOf<MessagesController>().Error(std::current_exception());
        failed(std::current_exception());
    }
}

Task<> MessagesController::Send(std::string friendId, std::string text) {
    const std::vector<MessageRef> before = _messagesView->Messages()->Content();
    const std::shared_ptr<OrvexChat> chat = messagesService->GetFriendChat(friendId);
    const int64_t newest = chat ? chat->Timestamp.load() : 0;
    MessageRef message;
    std::exception_ptr failure;
    try {
        message = co_await messagesService->SendFriendMsg(friendId, text);
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure && BackendActionRunner::MayHaveWorked(failure) &&
        co_await HasArrived(friendId, text, before, newest))
        failure = nullptr;
    if (failure) {
        OnNotSent(friendId, text, failure);
        co_return;
    }
    // The player may look at another chat by now, or at none.
    if (IsMissing() || !IsOpen()) co_return;
    NoteActivity(friendId);
    if (!IsShown(friendId)) co_return;
    if (message) {
        _messagesView->Messages()->InsertContent(message, 0);
    } else {
        _messagesView->Reload();
    }
}

Task<bool> MessagesController::HasArrived(std::string friendId, std::string text,
                                          std::vector<MessageRef> before, int64_t newest) {
    // The player may have said the same before, also further back than they have read.
    const auto isSame = [&](const MessageRef& each) { return !each->Sender && each->Message == text; };
    const auto isFirst = [&](const MessageRef& each) {
        return before.empty() ? each->Timestamp > newest : each->Timestamp == before.back()->Timestamp;
    };
    std::exception_ptr failure;
    do {
        co_await Delay(1);
        if (IsMissing()) co_return false;
        try {
            const int size = int(before.size()) + pageSize;
            const std::vector<MessageRef> now = co_await messagesService->GetFriendMsgs(friendId, 0, size);
            auto first = std::ranges::find_if(now, isFirst);
            // All that was seen of a new chat was written here, with this device's time.
            if (first == now.end() && !before.empty()) first = now.begin();
            co_return std::count_if(first, now.end(), isSame) > std::ranges::count_if(before, isSame);
        } catch (...) {
            failure = std::current_exception();
        }
    } while (BackendActionRunner::MayHaveWorked(failure));
    co_return false;
}

void MessagesController::OnNotSent(const std::string& friendId, const std::string& text,
                                   const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const BlockedPlayerRpcException&) {
        if (!IsMissing() && IsShown(friendId)) _messagesView->Messages()->ShowBlockedMessage();
    } catch (const std::exception& other) {
        LoggerOf<MessagesController>().Error(other);
        // A lost line is there again by now.
        const bool wasLineLost = BackendActionRunner::MayHaveWorked(failure);
        Dialogs::Message(LocalizedTexts::Common::Error(),
                         wasLineLost ? LocalizedTexts::Dialogs::RequestFailed() : other.what(), nullptr);
        if (IsMissing()) return;
        Keep(friendId, text);
        GiveBack();
    }
}

void MessagesController::Keep(const std::string& friendId, const std::string& text) {
    if (text.empty()) return;
    std::string& kept = unsent[friendId];
    kept += (kept.empty() ? "" : " ") + text;
}

void MessagesController::GiveBack() {
    const auto text = selected ? unsent.find(selected->Id()) : unsent.end();
    if (text != unsent.end() && _messagesView->GiveBack(text->second)) unsent.erase(text);
}

// --- what others do ---

void MessagesController::OnMessageFromFriend(const OrvexUserMessagesEventArgs& args) {
    const MessageRef& message = args.OrvexUserMessage;
    const std::string& senderId = message->Sender->Id;
    NoteActivity(senderId);
    if (!IsShown(senderId)) return;
    _messagesView->Messages()->InsertContent(message, 0);
    MarkRead(senderId);
}

void MessagesController::OnChatUpdated(const OrvexChatEventArgs& args) {
    LoggerOf<MessagesController>().Info("OnChatUpdated event");
    TakeUpdate(args);
}

void MessagesController::OnChatAdded(const OrvexChatEventArgs&) {
    LoggerOf<MessagesController>().Info("OnChatAddedEvent event");
    Reload();
}

void MessagesController::TakeUpdate(const OrvexChatEventArgs& args) {
    const ChatEntryRef entry = std::make_shared<ChatEntry>(args.OrvexChat);
    if (IsShown(entry->Id())) selected = entry;
    _chatScrollView->UpdateView(entry);
}

void MessagesController::OnChatMemberUpdated(const OrvexChatEventArgs& args) {
    LoggerOf<MessagesController>().Info("OnChatMemberUpdateEvent event");
    TakeUpdate(args);
    if (IsShown(args.OrvexChat->Id())) ShowSelectedChat();
}

void MessagesController::OnFriendActionExecuted(FriendActionId id, const std::shared_ptr<OrvexFriend>&) {
    if (id == FriendActionId::JoinGameOrLobby ||
        (id == FriendActionId::InviteFriendToLobby && matchmakingService->IsInLobby())) {
        Leave();
    } else if (id == FriendActionId::DeleteMessages) {
        Deselect();
        openedWith = nullptr;
        Reload();
    }
}

void MessagesController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_chatScrollView));
    visit(FIELD(_messagesView));
    visit(FIELD(_emptyMessagesView));
    visit(FIELD(_closeButton));
}

}  // namespace game
