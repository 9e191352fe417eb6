#include "matchdata/player_action_registry.h"

#include <memory>
#include <vector>

#include "backend/rpc/orvex_player_api.h"
#include "backend/services/friends/orvex_friends_service.h"
#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "engine/base/client.h"
#include "matchdata/chat_manager.h"
#include "matchdata/messages_screen.h"
#include "matchdata/player_properties_extensions.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {
namespace {

Task<> Done() {
    co_return;
}

class MutePlayerAction : public IPlayerAction {
public:
    PlayerActionType Id() const override { return PlayerActionType::Mute; }
    std::string LocalizedText() const override { return LocalizedTexts::GamePlayerActions::Mute(); }
    Task<> Execute(RoomPlayer player) const override {
        ChatManager::Instance()->MutePlayer(player);
        return Done();
    }
    bool IsSupported(const RoomPlayer& player) const override {
        return !ChatManager::Instance()->IsPlayerMuted(player);
    }
};

class UnmutePlayerAction : public IPlayerAction {
public:
    PlayerActionType Id() const override { return PlayerActionType::Unmute; }
    std::string LocalizedText() const override { return LocalizedTexts::GamePlayerActions::Unmute(); }
    Task<> Execute(RoomPlayer player) const override {
        ChatManager::Instance()->UnmutePlayer(player);
        return Done();
    }
    bool IsSupported(const RoomPlayer& player) const override {
        return ChatManager::Instance()->IsPlayerMuted(player);
    }
};

// Sends a request, again if there is one already.
class AddFriendPlayerAction : public IPlayerAction {
public:
    PlayerActionType Id() const override { return PlayerActionType::AddFriend; }
    std::string LocalizedText() const override { return LocalizedTexts::FriendActions::AddFriend(); }
    Task<> Execute(RoomPlayer player) const override {
        return BackendActionRunner::AsyncComplete(
            OrvexFriendsService::Instance()->SendFriendRequest(player.UserId()));
    }
    bool IsSupported(const RoomPlayer& player) const override {
        return OrvexPlayerApi::IsInitialized() && PlayerPropertiesExtensions::IsHuman(player) &&
               !OrvexFriendsService::Instance()->GetFriend(player.UserId());
    }
};

class SendMessagePlayerAction : public IPlayerAction {
public:
    PlayerActionType Id() const override { return PlayerActionType::SendMessage; }
    std::string LocalizedText() const override { return LocalizedTexts::FriendActions::SendMessage(); }
    Task<> Execute(RoomPlayer player) const override { return Open(player.UserId()); }
    bool IsSupported(const RoomPlayer& player) const override {
        return *IMessagesScreen::Current && PlayerPropertiesExtensions::IsHuman(player);
    }

private:
    static Task<> Open(std::string userId) {
        const std::shared_ptr<OrvexFriend> found =
            co_await BackendActionRunner::AsyncComplete(OrvexFriendsService::Instance()->LoadFriend(userId));
        // The match may have been left meanwhile.
        if (found && *IMessagesScreen::Current) (*IMessagesScreen::Current)->OpenWith(found);
    }
};

using Actions = std::vector<std::unique_ptr<IPlayerAction>>;

// Makes the actions that have a caption in the language of the first use.
Actions MakeActions() {
    Actions all;
    all.push_back(std::make_unique<MutePlayerAction>());
    all.push_back(std::make_unique<UnmutePlayerAction>());
    all.push_back(std::make_unique<AddFriendPlayerAction>());
    all.push_back(std::make_unique<SendMessagePlayerAction>());
    std::erase_if(all, [](const std::unique_ptr<IPlayerAction>& action) {
        if (!action->LocalizedText().empty()) return false;
        LoggerOf<PlayerActionRegistry>().Error(
            FormatText("Action {0} is invalid (LocalizedText is null or empty)", ToText(action->Id())));
        return true;
    });
    return all;
}

ClientLocal<Actions> actions;

}  // namespace

const IPlayerAction* PlayerActionRegistry::GetAction(PlayerActionType id) {
    if (actions->empty()) *actions = MakeActions();
    for (const std::unique_ptr<IPlayerAction>& action : *actions) {
        if (action->Id() == id) return action.get();
    }
    return nullptr;
}

void PlayerActionRegistry::ExecuteAction(PlayerActionType id, const RoomPlayer& player) {
    if (const IPlayerAction* action = GetAction(id)) action->Execute(player);
}

}  // namespace game
