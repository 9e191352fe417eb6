#include <memory>

#include "devtools/character_follow_camera.h"
#include "devtools/level_testing.h"
#include "devtools/local_room.h"
#include "devtools/recoil_config_tool.h"
#include "devtools/scripted_inputs.h"
#include "devtools/scripted_keys.h"
#include "devtools/test_character_inspector.h"
#include "engine/assets/assets.h"
#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/render/camera.h"
#include "engine/text/split_text.h"
#include "engine/widgets/button.h"
#include "hud/player_controls.h"
#include "modes/level_definitions.h"
#include "player/camera/player_main_camera.h"
#include "player/player_controller.h"

namespace game {
namespace {

const Option weaponOption{"weapon", "NAME", "what the player of a test match has in hand: AKR, Knife ..."};
const Option viewOption{"view", "NAME", "first, or the player from behind, front, side or far"};
const Option inputsOption{"inputs", "SCRIPT",
                          "what the player does, such as \"walk 2, aim, shoot 0.5\"; see scripted_inputs.h"};
const Option placeOption{"place", "X,Y,Z,YAW", "where the player of a test match begins"};
const Option othersOption{"others", "PLACES", "enemies in a test match: \"0,0,5,180; 2,0,5,180\""};
const Option othersInputsOption{"others-inputs", "SCRIPT", "what each of them does"};

// Begins a match of the current client.
Ref<LevelTesting> Begin(const char* scene = "LevelTesting") {
    Scenes::Load(scene);
    Loop::Step(0);
    const Ref<LevelTesting> match = Scenes::FindComponent<LevelTesting>();
    if (const std::optional<std::string> level = Options::Find("level"))
        match->SetLevel(LevelDefinitions::GetLevel(*level));
    return match;
}

void SetScript(LevelTesting& match, const std::string& script) {
    match.InputFilter = [inputs = std::make_shared<ScriptedInputs>(script)](PlayerInputs& wanted) {
        if (!inputs->IsOver()) wanted = inputs->Next(Time::Delta());
    };
}

void BeginEnemy(const SpawnPoint& place, const std::string& script) {
    const Ref<LevelTesting> match = Begin();
    match->SetTeam(Team::Tr);
    match->SetSpawnPoint(place);
    SetScript(*match, script);
}

// Where the camera is, and what it looks at, for a player who looks along z.
struct Angle {
    std::string_view name;
    Vector3 place;
    Vector3 target;
};
constexpr Angle angles[] = {
    {"behind", {0.65f, 1.75f, -2.3f}, {0.25f, 1.35f, 3}},
    {"front", {0.5f, 1.45f, 2.3f}, {0, 1.05f, 0}},
    {"side", {2.3f, 1.4f, 0.5f}, {0, 1.05f, 0.2f}},
    {"far", {3.5f, 2.2f, -2}, {0, 0.5f, 0.8f}},
};

// Shows the player from outside.
class Onlooker : public Component {
public:
    Ref<LevelTesting> match;
    const Angle* angle = nullptr;

    void OnLateFrame() override {
        const Ref<PlayerController>& player = match->GetPlayer();
        if (!player) return;
        if (player->MainCamera()) PlayerMainCamera::Instance()->DetachFromPlayer();
        const Object& body = player->Transform();
        const Quaternion turn = Quaternion::Euler({0, body.Angles().y, 0});
        Object& camera = match->MainCamera()->GetObject();
        camera.SetPosition(body.Position() + turn * angle->place);
        camera.LookAt(body.Position() + turn * angle->target);
    }
};

void ApplyOptions(const Ref<LevelTesting>& match) {
    if (const std::optional<std::string> name = Options::Find("weapon")) {
        const std::optional<WeaponId> weapon = ParseEnum<WeaponId>(*name, true);
        if (!weapon) throw ArgumentException("There is no weapon " + *name);
        match->SetSecondaryWeapon(*weapon);
        match->SetBombEnabled(*weapon == WeaponId::Bomb);
        // Beside it, not in its place.
        if (WeaponIdExtensions::GetSlot(*weapon) == WeaponIdExtensions::GetSlot(WeaponId::AKR))
            match->SetPrimaryWeapon(WeaponId::G22);
    }
    if (const std::optional<std::string> place = Options::Find("place"))
        match->SetSpawnPoint(ReadPlace(*place));
    if (const std::optional<std::string> script = Options::Find("inputs")) SetScript(*match, *script);
    const std::string view = Options::Find("view").value_or("first");
    if (view == "first") return;
    const auto angle = std::ranges::find(angles, view, &Angle::name);
    if (angle == std::end(angles)) throw ArgumentException("Option --view can't be " + view);
    match->SetViewMode(ViewMode::TPS);
    const Ref<Onlooker> onlooker = Object::MakeWith<Onlooker>("Onlooker");
    onlooker->match = match;
    onlooker->angle = angle;
}

// The match of the current client, with what the options say of their player.
Ref<LevelTesting> Enter(const char* scene = "LevelTesting") {
    LocalRoom::Get().Enter("alone");
    ScriptedKeys::Begin();
    const Ref<LevelTesting> match = Begin(scene);
    ApplyOptions(match);
    return match;
}

void AddOthers(const std::string& places) {
    const std::string script = Options::Find("others-inputs").value_or("wait");
    const std::optional<std::string> level = Options::Find("level");
    for (const std::string& place : SplitText(places, ';')) {
        LocalRoom::Get().AddOther([&, point = ReadPlace(place)](const std::string&) {
            // Each client has options of its own.
            if (level) Options::Set("level", *level);
            BeginEnemy(point, script);
        });
    }
}

void Show() {
    const Ref<LevelTesting> match = Enter();
    const std::optional<std::string> others = Options::Find("others");
    if (!others) return;
    match->SetTeam(Team::Ct);
    AddOthers(*others);
}

void ShowRange() {
    if (!Options::IsSet("place")) Options::Set("place", "0,0.1,0,0");
    Enter();
    RecoilConfigTool::Make();
}

void ShowRagdoll() {
    if (!Options::IsSet("place")) Options::Set("place", "0,0.1,0,0");
    if (!Options::IsSet("view")) Options::Set("view", "far");
    Enter("RagdollTesting");
}

void ShowInspector() {
    const Ref<LevelTesting> match = Enter();
    match->SetInspectorMode(true);
    const Ref<Camera>& camera = match->MainCamera();
    const Ref<CharacterFollowCamera> follower = camera->GetObject().Add<CharacterFollowCamera>();
    follower->relativeHeight = 2;
    follower->relativeDistance = -3;
    const Ref<Object> canvas = Assets::Load<Object>("Tools/InspectorCanvas")->Clone();
    canvas->FindDeep("Fps")->Find<Button>()->Clicked.Add([=] {
        TestCharacaterInspector::Instance()->SetFPS();
        follower->AttachToCharacter(nullptr);
        if (const auto& player = PlayerControls::Instance()->GetPlayerController())
            player->SetMainCamera(camera);
    });
    canvas->FindDeep("Tps")->Find<Button>()->Clicked.Add([=] {
        TestCharacaterInspector::Instance()->SetTPS();
        if (const auto& player = PlayerControls::Instance()->GetPlayerController())
            follower->AttachToCharacter(&player->GetObject());
    });
    AddOthers(Options::Find("others").value_or("0,0.1,0,0"));
}

const Sample alone{"alone", "a match with nobody else, to try weapons, movement and looks", &Show};
const Sample range{"range", "alone before a board that shows where shots go and what they do", &ShowRange};
const Sample ragdoll{"ragdoll", "alone, and T kills the player", &ShowRagdoll};
const Sample inspector{"inspector", "alone, seen through the eyes of somebody else", &ShowInspector};

}  // namespace
}  // namespace game
