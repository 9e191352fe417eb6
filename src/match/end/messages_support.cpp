#include "match/end/messages_support.h"

#include "backend/rpc/orvex_player_api.h"
#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/assets/scene_prefab.h"
#include "core/world/component_extensions.h"
#include "engine/widgets/canvas.h"
#include "hud/game_hud.h"
#include "hud/pause/messages_buttons.h"
#include "hud/pause/pause_button.h"
#include "hud/pause/pause_hud.h"
#include "hud/pause/pause_view.h"
#include "match/game_controller.h"
#include "matchdata/messages_screen.h"
#include "ui/canvas_utils.h"
#include "ui/tabs/tab_controller.h"

namespace game {

REGISTER_CLASS(MessagesSupport);

void MessagesSupport::OnCreate() {
    GameController::Instance()->GameInitEvent.AddListener(
        [this](const MatchRoomInfo& info) { OnGameInit(info); });
}

void MessagesSupport::OnGameInit(const MatchRoomInfo&) {
    StartRoutine(CreateUi());
}

Routine MessagesSupport::CreateUi() {
    // Nobody writes to players without an account.
    if (!OrvexPlayerApi::IsInitialized()) co_return;
    co_yield ScenePrefab::Instance()->LoadPrefab<TabControllerBase>(ResourcePaths::MessagesControllerScene);
    if (!ScenePrefab::Instance()->Has<IMessagesScreen>()) co_return;
    const Ref<Canvas> canvas = GetRequiredComponent<Canvas>(
        *ResourceLoader::Load<Object>(ResourcePaths::CanvasTemplatePath)->Clone());
    canvas->GetObject().SetName("MessagesCanvas");
    canvas->SetOrder(10);
    canvas->SetMatchHeight(0);
    const Ref<TabControllerBase> screen =
        ScenePrefab::Instance()->Singleton<TabControllerBase>(Ref<Object>(&canvas->GetObject()), false);
    screen->Init();
    *IMessagesScreen::Current = screen->Find<IMessagesScreen>();

    const Ref<GameController>& match = GameController::Instance();
    const Ref<PauseButton> pauseButton = match->GameHud()->GetView<PauseButton>();
    const Ref<PauseView> pauseView = match->GameHud()->GetView<PauseView>();
    const Ref<MessagesPauseButton> badge = GetRequiredComponent<MessagesPauseButton>(*pauseButton);
    const Ref<MessagesButton> button = pauseView->GetObject().FindInChildren<MessagesButton>(true);
    const auto showInMenu = [=] { button->SetMessageCount(screen->GetNotificationsCount()); };
    const auto showCount = [=] {
        badge->SetMessageCount(screen->GetNotificationsCount());
        if (pauseView->IsVisible()) showInMenu();
    };
    button->Show();
    pauseView->VisibleChanged.Add([=](bool isVisible) {
        if (isVisible) showInMenu();
    });
    button->OnClick = [=] {
        PauseHud::Instance()->Close();
        screen->Open();
    };
    screen->OpenStateChangedEvent.Add(match->DisableControlsHandler(screen.Get()));
    screen->OpenStateChangedEvent.Add([pauseButton](bool isOpen) { pauseButton->SetVisible(!isOpen); });
    // The rest of the match's interface would show through.
    const Ref<CanvasGroup> others = CanvasUtils::GetMainCanvas()->GetObject().FindOrAdd<CanvasGroup>();
    screen->OpenStateChangedEvent.Add([others](bool isOpen) { others->SetAlpha(isOpen ? 0.01f : 1); });
    screen->NewNotificationEvent.Add(showCount);
    showCount();
    showInMenu();
}

}  // namespace game
