#include "hud/pause/pause_hud.h"

#include "core/assets/resource_paths.h"
#include "engine/widgets/control.h"
#include "hud/game_hud.h"
#include "hud/pause/pause_side_bar.h"
#include "hud/pause/pause_tab_controller.h"
#include "hud/pause/pause_view.h"
#include "matchdata/messages_screen.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(PauseHud);

Routine PauseHud::InitYield() {
    // By their names: they belong to the menu, which matches know nothing of.
    const std::pair<const char*, Ref<TabControllerBase>*> screens[] = {
        {ResourcePaths::MessagesControllerScene, &messagesController},
        {ResourcePaths::SettingsScene, &settingsController}};
    for (const auto& [scene, screen] : screens) {
        co_yield ScenePrefab::Instance()->LoadPrefab<TabControllerBase>(scene);
        if (ScenePrefab::Instance()->Has<TabControllerBase>())
            *screen = ScenePrefab::Instance()->Singleton<TabControllerBase>(_contentTransform, false);
    }
}

void PauseHud::Init() {
    Hud::Init();
    _pauseSideBar->SetPauseTabController(_pauseTabController);
    _pauseSideBar->SettingsTabButton()->GetObject().SetActive(bool(settingsController));
    if (settingsController) _pauseSideBar->SetSettingsController(settingsController);
    const Action<> back = [this] { Leave({this, &PauseHud::Close}); };
    _pauseSideBar->BackToGameButton()->BackKeyHandler = back;
    _pauseSideBar->BackToGameButton()->BackClickHandler = back;
    _pauseSideBar->ChangeTeamButton()->GetButton()->Clicked.Add(this, &PauseHud::OnChangeTeamClick);
    _pauseTabController->ExitGameHandler = {this, &PauseHud::OnExitGame};
    if (messagesController && NewMessageHandler)
        messagesController->NewNotificationEvent.Add(NewMessageHandler);
    header = GameHud::Instance()->GetView<PauseView>();
    header->GetObject().SetParent(Ref<Object>(&_pauseTabController->GetObject()));
}

void PauseHud::OnOpen() {
    Hud::OnOpen();
    for (const Ref<TabControllerBase>& screen : {settingsController, messagesController})
        if (screen) screen->GetObject().SetActive(false);
    _pauseSideBar->Select(_pauseTabController);
    header->Show();
    SoundManager::Instance()->PlayPauseMusic();
}

void PauseHud::OnClose() {
    Hud::OnClose();
    _pauseSideBar->Unselect();
    header->Hide();
    if (SoundManager::IsInitialized()) SoundManager::Instance()->StopPauseMusic();
}

void PauseHud::Leave(Action<> next) {
    if (!IsOpen()) return;
    _pauseSideBar->CurrentController()->CanClose([self = Ref(this), next](bool canClose) {
        // The match may have closed it meanwhile.
        if (canClose && self && self->IsOpen()) next();
    });
}

void PauseHud::OnExitGame() {
    ExitGameHandler();
    Close();
}

void PauseHud::Refresh() {
    _pauseTabController->Refresh();
}

void PauseHud::OpenChat(const std::shared_ptr<OrvexFriend>& player) {
    // The side bar does that for its tabs, and the messages are none so far.
    if (!messagesController->IsInitialized()) messagesController->Init();
    messagesController->Find<IMessagesScreen>()->OpenWith(player);
}

void PauseHud::SetTeamChangeEnabled(bool enabled) {
    _pauseSideBar->ChangeTeamButton()->GetObject().SetActive(enabled);
}

void PauseHud::VisitFields(FieldVisitor& visit) {
    HudBase::VisitFields(visit);
    visit(FIELD(_pauseSideBar));
    visit(FIELD(_contentTransform));
    visit(FIELD(_pauseTabController));
}

}  // namespace game
