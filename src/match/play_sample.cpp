#include "match/play_sample.h"

#include "engine/base/options.h"
#include "engine/objects/scene.h"
#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "match/game_manager.h"
#include "net/photon_matchmaker.h"
#include "room/run_hub.h"

namespace game {

REGISTER_CLASS(PlaySample);

namespace {

const Option modeOption{"mode", "NAME", "what is played in the sample \"match\"; DeathMatch unless given"};

constexpr const char* scene = "PlaySample";

const Sample sample{"match", "finds others who run it (--player NAME), and plays a match with them",
                    [] { Scenes::Load(scene); }};

struct State {
    // Rooms for everybody who runs the sample on this computer, unless another program has them already.
    std::unique_ptr<BackgroundHub> hub = BackgroundHub::TryStart();
    std::string message;
    bool hasPlayed = false;
};
constinit ClientLocal<State> state;

}  // namespace

void PlaySample::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_text));
    visit(FIELD(_playButton));
}

void PlaySample::OnStart() {
    _text->SetText(state->message);
    _playButton->Clicked.Add([this] { Play(); });
    if (!std::exchange(state->hasPlayed, true)) Play();
}

Task<> PlaySample::Play() {
    _playButton->SetInteractable(false);
    _text->SetText("...");
    PlayerAttributes player;
    player.Nickname = Options::Find("player").value_or("Player");
    try {
        FindGameFilter filter(GameModeUtils::Load(Options::Find("mode").value_or(GameModeNames::DeathMatch)));
        filter.NickName = player.Nickname;
        filter.SkipWaitForPlayers = true;
        co_await PhotonMatchmaker::Find("test", filter);
        GameManager::InitGame(player, [](bool isFinished, const std::string& error) {
            state->message = isFinished ? "The match is over." : error;
            Scenes::Load(scene);
        });
        co_return;
    } catch (const std::exception& failure) {
        _text->SetText(DescribeFailure(failure));
    }
    _playButton->SetInteractable(true);
}

}  // namespace game
