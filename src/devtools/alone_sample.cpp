#include <cmath>
#include <memory>

#include "devtools/level_testing.h"
#include "devtools/scripted_inputs.h"
#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/render/camera.h"
#include "engine/text/number_text.h"
#include "engine/text/split_text.h"
#include "player/camera/player_main_camera.h"
#include "player/player_controller.h"
#include "room/local_network.h"
#include "room/room_client.h"
#include "room/room_hub.h"

namespace game {
namespace {

const Option weaponOption{"weapon", "NAME", "what the player of a test match has in hand: AKR, Knife ..."};
const Option viewOption{"view", "NAME", "first, or the player from behind, front or side"};
const Option inputsOption{"inputs", "SCRIPT",
                          "what the player does, such as \"walk 2, aim, shoot 0.5\"; see scripted_inputs.h"};
const Option placeOption{"place", "X,Y,Z,YAW", "where the player of a test match begins"};
const Option othersOption{"others", "PLACES", "enemies in a test match: \"0,0,5,180; 2,0,5,180\""};
const Option othersInputsOption{"others-inputs", "SCRIPT", "what each of them does"};

SpawnPoint ReadPlace(const std::string& text) {
    std::vector<float> numbers;
    for (const std::string& part : SplitText(text, ','))
        numbers.push_back(ParseFloatInvariant(part).value_or(NAN));
    if (numbers.size() != 4 || std::isnan(numbers[0] + numbers[1] + numbers[2] + numbers[3]))
        throw ArgumentException("There is no place " + text);
    return {{numbers[0], numbers[1], numbers[2]}, Quaternion::Euler({0, numbers[3], 0})};
}

// Begins a match of the current client, in the one room of this program.
Ref<LevelTesting> Begin(LocalNetwork& network, const std::string& name) {
    RoomClient::Current().SetLocalNetwork(&network, name);
    RoomClient::Current().SetSettings("local:hub", RoomClient::defaultPort, "");
    Scenes::Load("LevelTesting");
    Loop::Step(0);
    return Scenes::FindComponent<LevelTesting>();
}

void SetScript(LevelTesting& match, const std::string& script) {
    match.InputFilter = [inputs = std::make_shared<ScriptedInputs>(script)](PlayerInputs& wanted) {
        if (!inputs->IsOver()) wanted = inputs->Next(Time::Delta());
    };
}

// A room service within the program, and players who have no screen.
class LocalRoom {
public:
    LocalRoom() { network.Open("hub", hub); }
    // Connections look at it until the last client has ended.
    static LocalRoom& Get() {
        static LocalRoom room;
        return room;
    }

    LocalNetwork network;

    void AddOther(const SpawnPoint& place, const std::string& script) {
        Client::Scope scope(*others.emplace_back(std::make_unique<Client>()));
        RoomClient::Current().RunInLoop();
        const Ref<LevelTesting> match = Begin(network, "other" + std::to_string(others.size()));
        match->SetTeam(Team::Tr);
        match->SetSpawnPoint(place);
        SetScript(*match, script);
    }

    void Step(float seconds) {
        behind += seconds * 1000;
        network.Advance(uint32_t(behind));
        behind -= std::floor(behind);
        for (const std::unique_ptr<Client>& other : others) {
            Client::Scope scope(*other);
            Loop::Step(seconds);
        }
    }

private:
    RoomHub hub;
    // Milliseconds that are yet to pass there.
    float behind = 0;
    std::vector<std::unique_ptr<Client>> others;
};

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
};

// Shows the player from outside.
class Onlooker : public Component {
public:
    Ref<LevelTesting> match;
    const Angle* angle = nullptr;

    void OnLateFrame() override {
        const Ref<PlayerController>& player = match->GetPlayer();
        if (!player) return;
        if (player->MainCamera()) player->MainCamera()->DetachFromPlayer();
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

void Show() {
    LocalRoom& room = LocalRoom::Get();
    const Ref<LevelTesting> match = Begin(room.network, "alone");
    ApplyOptions(match);
    if (const std::optional<std::string> others = Options::Find("others")) {
        match->SetTeam(Team::Ct);
        const std::string script = Options::Find("others-inputs").value_or("wait");
        for (const std::string& place : SplitText(*others, ';')) room.AddOther(ReadPlace(place), script);
    }
    Loop::Add(FramePhase::Input, [&room] { room.Step(Time::UnscaledDelta()); });
}

const Sample sample{"alone", "a match with nobody else, to try weapons, movement and looks", &Show};

}  // namespace
}  // namespace game
