/*
 * Plays a match without the menu. Show sets up the keys, a Helper and the rooms, then loads the
 * scene, where PlaySample searches and enters through EnterMatch. When the match ends, its exit
 * handler leaves a message in the client's state and loads the scene again, and OnStart shows that
 * message. Helper outlives these scene loads, so a single object chooses the team, adds the bots
 * and steers each new player. Bots take the same path through LocalRoom, with options and a Helper
 * of their own.
 */
#include "devtools/play_sample.h"

#include <map>
#include <sstream>

#include "bots/bot_crew.h"
#include "bots/brain.h"
#include "devtools/local_room.h"
#include "devtools/scripted_inputs.h"
#include "devtools/scripted_keys.h"
#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/text/number_text.h"
#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "hud/player_controls.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "match/mode_settings.h"
#include "modes/level_definitions.h"
#include "net/photon_matchmaker.h"
#include "player/aim/aim_controller.h"
#include "player/hits/player_hit_controller.h"
#include "player/player_controller.h"
#include "room/run_hub.h"

namespace game {

REGISTER_CLASS(PlaySample);

namespace {

const Option modeOption{"mode", "NAME", "what is played in the sample \"match\"; DeathMatch unless given"};
const Option levelOption{"level", "NAME",
                         "where the samples \"match\" and \"alone\" are played: Sandstone ..."};
const Option teamOption{"team", "NAME", "is chosen at once in the sample \"match\": Ct or Tr"};

const Option settingsOption{"settings", "NAME=NUMBER,...",
                            "changes those of the mode in the sample \"match\": _deathMatchDuration=30"};

const Option watchOption{"watch", nullptr,
                         "the computer plays for everybody in the sample \"match\", also for whom one sees"};

constexpr const char* scene = "PlaySample";

// Kept for the whole sample, and its settings with it.
const Ref<GameMode>& GetMode() {
    static ClientLocal<Ref<GameMode>> mode;
    if (!*mode) {
        *mode = GameModeUtils::Load(Options::Find("mode").value_or(GameModeNames::DeathMatch));
        // Changes the loaded mode in place, before EnterMatch builds its search filter from it.
        ModeSettings::Change(**mode, PlaySample::ReadSettings());
    }
    return *mode;
}

// Until the match begins to load. Fails like the search.
Task<> EnterMatch(PlayerAttributes player, GameManager::GameExitHandler exitHandler) {
    FindGameFilter filter(GetMode());
    filter.NickName = player.Nickname;
    filter.SkipWaitForPlayers = true;
    if (const std::optional<std::string> level = Options::Find("level"))
        filter.Levels = {LevelDefinitions::GetLevel(*level)};
    // A failed search throws here, so InitGame isn't reached and the caller can offer another try.
    co_await PhotonMatchmaker::Find("test", filter);
    GameManager::InitGame(player, exitHandler);
}

// Does what the options say, in place of a hand.
class Helper : public Component {
public:
    void OnCreate() override {
        if (Options::IsSet("watch")) Object::MakeWith<Brain>("Brain")->GetObject().SurviveSceneLoads();
        if (const std::optional<std::string> name = Options::Find("team")) {
            // An unknown name becomes None and is refused, so from here on None can only mean that
            // no team was asked for.
            team = ParseEnum<Team>(*name, true).value_or(Team::None);
            if (team == Team::None) throw ArgumentException("There is no team " + *name);
        }
        if (const std::optional<std::string> text = Options::Find("place")) place = ReadPlace(*text);
        if (const std::optional<std::string> script = Options::Find("inputs")) inputs.emplace(*script);
    }
    void OnFrame() override {
        const Ref<GameController>& match = GameController::Instance();
        // They find the player's room, one after the other, so that they see which team is smaller.
        const bool hasChosen = team == Team::None || (match && match->GetTeam() == team);
        // With --team, the bots wait until the match reports that team; without it, being in the
        // room is enough. The first comes at once because nextBot starts at 0, the others at least
        // a second apart.
        if (bots > 0 && hasChosen && RoomClient::Current().IsInRoom() && Time::Now() >= nextBot) AddBot();
        if (!match || !match->IsRunning() || !match->GetCurrentState()) return;
        // Whom the computer plays are in one at once.
        const bool isFree =
            match->GetTeam() == Team::None || (Options::IsSet("watch") && match->GetTeam() != team);
        // Asked again in each frame until the match reports a team. Without --watch, a player who
        // is already in another team stays there.
        if (team != Team::None && isFree) match->ChangeTeamTo(team);
        // A different controller means a new player to set up. A missing one is remembered too, so
        // the next to appear counts as new.
        if (match->PlayerController() == player) return;
        player = match->PlayerController();
        if (player) Spawn(*match);
    }

    int bots = 0;

private:
    void AddBot() {
        --bots;
        nextBot = Time::Now() + 1;
        // Their options are their own.
        std::map<std::string, std::string> options;
        // Absent options are left out rather than passed on empty, so that the bot's defaults
        // still apply.
        const auto tell = [&](const char* option, const std::optional<std::string>& value) {
            if (value) options[option] = *value;
        };
        tell("mode", Options::Find("mode"));
        tell("settings", Options::Find("settings"));
        tell("watch", Options::Find("watch"));
        // What the user gives as --others and --others-inputs reaches the bot as its own "place"
        // and "inputs".
        tell("place", Options::Find("others"));
        tell("inputs", Options::Find("others-inputs"));
        // Captures the map by value, so the lambda doesn't depend on AddBot's local variables.
        LocalRoom::Get().AddOther([options](const std::string&) {
            // The options come before the Helper, whose OnCreate reads them. "team" isn't among
            // them and the new Helper's bots stays 0, so a bot asks for no team and brings no
            // further bots.
            for (const auto& [option, value] : options) Options::Set(option, value);
            Object::MakeWith<Helper>("Helper")->GetObject().SurviveSceneLoads();
            EnterMatch(BotCrew::DrawBot(), [](bool, const std::string&) {});
        });
    }
    void Spawn(const GameController& match) {
        if (place) {
            player->Transform().SetPosition(place->position);
            player->AimController()->SetRotation(place->rotation.EulerAngles());
        }
        // The script isn't restarted for a new player: if the first one used up 4 of its 10
        // seconds, the next goes on from there.
        if (!inputs || inputs->IsOver()) return;
        // Replaces the player's inputs completely while the script lasts and lets them through
        // unchanged afterwards. It captures this, which relies on the Helper outliving scene
        // loads.
        match.PlayerControls()->InputFilter = [this](PlayerInputs& wanted) {
            if (!inputs->IsOver()) wanted = inputs->Next(Time::Delta());
        };
    }

    float nextBot = 0;
    Team team = Team::None;
    std::optional<SpawnPoint> place;
    std::optional<ScriptedInputs> inputs;
    Ref<PlayerController> player;
};

struct State {
    // Rooms for everybody who runs the sample on this computer, unless another program has them already.
    std::unique_ptr<BackgroundHub> hub;
    std::string message;
    bool hasPlayed = false;
};
// Held outside the component because the scene, and PlaySample with it, is loaded anew after each
// match.
constinit ClientLocal<State> state;

void Show() {
    ScriptedKeys::Begin();
    *PlayerHitController::IsTestKeyOn = true;
    const Ref<Helper> helper = Object::MakeWith<Helper>("Helper");
    helper->GetObject().SurviveSceneLoads();
    // With --bots the room is local and no hub is started. A number that can't be read gives 0
    // bots, but still the local room.
    if (const std::optional<std::string> bots = Options::Find("bots")) {
        helper->bots = ParseInt(*bots).value_or(0);
        LocalRoom::Get().Enter("player");
    } else {
        state->hub = BackgroundHub::TryStart();
    }
    Scenes::Load(scene);
}

const Sample sample{"match", "finds others who run it (--player NAME), and plays a match with them", &Show};

}  // namespace

void PlaySample::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_text));
    visit(FIELD(_playButton));
}

// "a=1, b=2"
std::map<std::string, double> PlaySample::ReadSettings() {
    std::map<std::string, double> settings;
    std::istringstream text(Options::Find("settings").value_or(""));
    // Skipping blanks before each pair turns "a=1, b=2" into "a=1" and "b=2". At the end of the
    // text the read fails, so an absent option gives an empty map and a trailing comma does no
    // harm.
    for (std::string pair; std::getline(text >> std::ws, pair, ',');) {
        const size_t middle = pair.find('=');
        const std::optional<float> value =
            middle == pair.npos ? std::nullopt : ParseFloatInvariant(pair.substr(middle + 1));
        if (!value) throw ArgumentException("--settings: " + pair);
        // A name given twice keeps its last number. Blanks before the '=' remain part of the name.
        settings[pair.substr(0, middle)] = *value;
    }
    return settings;
}

void PlaySample::OnStart() {
    _text->SetText(state->message);
    _playButton->Clicked.Add([this] { Play(); });
    // Only the first visit plays by itself; after a match, the message stays until the button is
    // clicked.
    if (!std::exchange(state->hasPlayed, true)) Play();
}

Task<> PlaySample::Play() {
    _playButton->SetInteractable(false);
    _text->SetText("...");
    PlayerAttributes player;
    player.Nickname = Options::Find("player").value_or("Player");
    player.IsBot = Options::IsSet("watch");
    try {
        co_await EnterMatch(player, [](bool isFinished, const std::string& error) {
            // Doesn't capture this, since the component's scene may be gone when the match ends.
            // The message travels through state instead.
            state->message = isFinished ? "The match is over." : error;
            Scenes::Load(scene);
        });
        // The button stays disabled on success, because the match takes over; only a failure gets
        // to the line that enables it again.
        co_return;
    } catch (const std::exception& failure) {
        _text->SetText(DescribeFailure(failure));
    }
    _playButton->SetInteractable(true);
}

}  // namespace game
