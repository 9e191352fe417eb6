#include "play/play_button.h"

#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "core/coroutine_runner.h"
#include "core/log/start_timings.h"
#include "core/texts/localized_texts.h"
#include "core/texts/text_utils.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"
#include "net/delay.h"
#include "net/regions/region_select_controller.h"
#include "play/game_mode_select_controller.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(SoloPlayButton);
REGISTER_CLASS(LobbyPlayButton);

static constexpr NameHash playTrigger("play");
static constexpr NameHash canceledTrigger("canceled");

void PlayButton::Init() {
    _regionLabel->RegionHandler = [this] { RegionHandler(_regionLabel->Region()); };
    ShowIdle();
    _button->Clicked.Add(this, &PlayButton::OnPress);
    isPlayState = false;
    OnInit();
}

void PlayButton::OnPress() {
    if (isPlayState) return CancelHandler();
    WithRegion([this](Server region) { Play(region); });
}

void PlayButton::WithRegion(Action<Server> action) {
    if (const Server region = _regionLabel->Region()) return action(region);
    RegionSelectController::Instance()->Open(
        [self = Ref(this), action](Server server) {
            if (self && server) action(server);
        },
        true);
}

void PlayButton::PlayState(bool showStateLabel) {
    startTime = Time::UnscaledNow();
    _stateLabel->SetVisible(showStateLabel);
    _animator->SetTrigger(playTrigger);
    _buttonText->SetText(LocalizedTexts::Common::Cancel());
    _regionLabel->Show();
    _playOptionsButton->Show();
    _playOptionsButton->SetPlayOptions(_playOptionsButton->PlayOptions());
    _pastTimeText->GetObject().SetActive(true);
    isPlayState = true;
    StartTimings::Restart();
    PlayHandler(_regionLabel->Region(), _playOptionsButton->PlayOptions());
    // The search may have failed at once.
    if (!isPlayState) return;
    CoroutineRunner::Instance()->StartRoutine(ShowPastTime());
    PlayStateChanged(true);
    SoundManager::Instance()->PlayButton();
    SoundManager::Instance()->SetGameSearchState();
}

void PlayButton::Canceled(bool force) {
    if (!isPlayState && !force) return;
    _pastTimeText->GetObject().SetActive(false);
    isPlayState = false;
    ShowIdle();
    _stateLabel->Hide();
    _regionLabel->HidePing();
    CancelHandler = nullptr;
    PlayStateChanged(false);
    SoundManager::Instance()->SetGameSearchCanceled();
}

void PlayButton::ShowIdle() {
    _animator->SetTrigger(canceledTrigger);
    _buttonText->SetText(LocalizedTexts::Common::Play());
}

Routine PlayButton::ShowPastTime() {
    while (!IsMissing() && isPlayState) {
        _pastTimeText->SetText(TextUtils::FormatMinutesSeconds(Time::UnscaledNow() - startTime));
        co_yield Delay(0.1f);
    }
}

void PlayButton::SetRegion(Server server) {
    if (_regionLabel) _regionLabel->SetRegion(std::move(server));
}

void PlayButton::SetPlayOptions(Options options) {
    if (_playOptionsButton) _playOptionsButton->SetPlayOptions(std::move(options));
}

void PlayButton::SetInfo(Server location, int ping, const std::string& info) {
    SetRegion(std::move(location));
    SetPing(ping);
    SetStateInfo(info);
}

void PlayButton::SetInteractable(bool value) {
    _regionLabel->SetInteractable(value);
    _playOptionsButton->SetInteractable(value);
    _button->SetInteractable(value);
    // While they search, the animator makes the text bright for everybody, also for members who can't cancel.
    _buttonText->GetObject().FindOrAdd<CanvasGroup>()->SetAlpha(value ? 1 : 0.5f);
}

void PlayButton::SelectPlayOptions(const Options& options) {
    PlayOptionsHandler(options);
    _playOptionsButton->SetPlayOptions(options);
}

void PlayButton::Show() {
    View::Show();
    if (!isPlayState) ShowIdle();
}

void PlayButton::Hide() {
    View::Hide();
    CancelHandler = nullptr;
}

void PlayButton::OnEnabled() {
    if (isPlayState) _animator->SetTrigger(playTrigger);
}

void PlayButton::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_regionLabel));
    visit(FIELD(_stateLabel));
    visit(FIELD(_playOptionsButton));
    visit(FIELD(_pastTimeText));
    visit(FIELD(_button));
    visit(FIELD(_buttonText));
    visit(FIELD(_animator));
}

// --- alone ---

void SoloPlayButton::Play(Server region) {
    if (IsBusy && IsBusy()) return;
    GameModeSelectController::Instance()->Open(LocalizedTexts::Common::Select(), OrvexLobbyType::Public,
                                               GetPlayOptionsButton()->PlayOptions(),
                                               [self = Ref(this), region](Options choice) {
                                                   if (self && choice) self->Search(region, choice);
                                               });
}

void SoloPlayButton::PlayMode(const std::string& mode) {
    if (IsPlayState() || (IsBusy && IsBusy())) return;
    WithRegion([this, mode](Server region) { Search(region, PlayOptions{mode, {}}); });
}

void SoloPlayButton::Search(const Server& region, const Options& choice) {
    SetRegion(region);
    SelectPlayOptions(choice);
    PlayState(false);
}

void SoloPlayButton::Canceled(bool) {
    PlayButton::Canceled(false);
    GetRegionLabel()->Hide();
    GetPlayOptionsButton()->Hide();
}

// --- with a lobby ---

void LobbyPlayButton::OnInit() {
    GetRegionLabel()->RegionHandler = [this] {
        RegionSelectController::Instance()->Open(
            [self = Ref(this)](Server server) {
                if (self && server) self->RegionHandler(server);
            },
            true);
    };
    GetPlayOptionsButton()->PlayOptionsHandler = Action<>(this, &LobbyPlayButton::ChooseOptions);
}

void LobbyPlayButton::Play(Server region) {
    if (const Options& options = GetPlayOptionsButton()->PlayOptions()) {
        PlayButton::Play(region, options);
    } else {
        ChooseOptions();
    }
}

void LobbyPlayButton::ChooseOptions() {
    GameModeSelectController::Instance()->Open(LocalizedTexts::Common::Select(),
                                               OrvexMatchmakingService::Instance()->CurrentLobby()->Type, {},
                                               [self = Ref(this)](Options choice) {
                                                   if (self && choice) self->SelectPlayOptions(choice);
                                               });
}

}  // namespace game
