/*
 * Runs voice chat in a room of its own. Show prepares either a local room with humming players or
 * a connection to a hub on this computer, then loads the scene. There each answer leads to the
 * next step: connected, lobby, room, and at last Init, which sets up the voice manager. The
 * buttons and the microphone then act on that manager, and its speaking events refresh the view.
 */
#include "devtools/voice_testing.h"

#include <cmath>

#include "core/assets/template_registry.h"
#include "core/log/tagged_logger.h"
#include "devtools/local_room.h"
#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/sound/microphone.h"
#include "engine/text/identifier.h"
#include "engine/text/number_text.h"
#include "hud/voice/voice_button.h"
#include "hud/voice/voice_chat_view.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/voice/voice_manager.h"
#include "room/room_client.h"
#include "room/run_hub.h"
#include "settings/audio_settings.h"

namespace game {

REGISTER_CLASS(VoiceTesting);

void VoiceTesting::OnStart() {
    // Listens before it connects, so that no answer is missed.
    PhotonNetworkExtension::Listeners->Add(this);
    RoomClient& client = RoomClient::Current();
    client.SetSendRate(15);
    client.SetSerialisationRate(15);
    client.ConnectUsingSettings("VoiceTesting");
    _voiceButton->Down = [] { VoiceManager::Instance()->StartSpeaking(); };
    _voiceButton->Up = [] { VoiceManager::Instance()->StopSpeaking(); };
    // Captures the view and not this component, as the manager calls it later.
    const auto refresh = [view = _voiceChatView](const RoomPlayer&) { view->Refresh(); };
    VoiceManager::Instance()->PlayerStartedSpeaking.Add(refresh);
    VoiceManager::Instance()->PlayerStoppedSpeaking.Add(refresh);
}

void VoiceTesting::OnRemoved() {
    PhotonNetworkExtension::Listeners->Remove(this);
}

void VoiceTesting::OnConnectedToMaster() {
    RoomClient::Current().JoinDefaultLobby();
}

void VoiceTesting::OnJoinedLobby() {
    // One fixed name for everybody: the first creates the room, the others join it, up to 10.
    RoomClient::Current().JoinOrCreateRoom("LevelTesting2", {.maxPlayers = 10});
}

void VoiceTesting::OnJoinedRoom() {
    LoggerOf<VoiceTesting>().Info("OnJoinedRoom");
    StartRoutine(Init());
}

Routine VoiceTesting::Init() {
    RoomClient& client = RoomClient::Current();
    // The queue stands still while the team, the pool and the voice manager are set up, so that
    // what waits in it meets a client that is ready. It has to run again before the routine goes
    // on.
    client.SetQueueRunning(false);
    PlayerPropertiesExtensions::SetTeam(client.LocalPlayer(), Team::Ct);
    const auto registry = std::make_shared<TemplateRegistry>();
    client.Objects().SetPool(registry);
    VoiceManager::Instance()->Init(*registry);
    client.SetQueueRunning(true);
    co_yield nullptr;
    // No match does this.
    VoiceManager::Instance()->ApplyAudioSettings({.IsVoiceChatEnabled = true});
}

void VoiceTesting::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_voiceButton));
    visit(FIELD(_voiceChatView));
}

namespace {

constexpr const char* scene = "VoiceTesting";

// Hums for two seconds of every four.
class Hummer : public Component {
public:
    void OnCreate() override {
        // Gives as many samples as the time since the last call is worth: at a frequency of 8000,
        // 0.02 seconds make 160. The clock moves on by the samples given, not to the present, so
        // fractions and whatever didn't fit into the buffer are made up for in later calls.
        Microphone::SetInput([sample = 0, last = Time::UnscaledNow()](std::span<float> samples) mutable {
            const float passed = Time::UnscaledNow() - last;
            const int count = std::min(int(passed * VoiceManager::Frequency), int(samples.size()));
            last += float(count) / VoiceManager::Frequency;
            // The counter goes on between calls, so the wave has no jumps. A step of 0.2 radians
            // makes one cycle about 31 samples long.
            for (float& value : samples.first(size_t(count))) value = 0.3f * std::sin(float(++sample) * 0.2f);
            return count;
        });
    }
    void OnFrame() override {
        const bool wants = std::fmod(Time::Now(), 4.0f) > 2;
        // Acts when the wish changes, not in every frame: at second 1 it is silent, just after 2
        // it starts, and at 4 it stops.
        if (wants == std::exchange(isHumming, wants)) return;
        if (wants) {
            VoiceManager::Instance()->StartSpeaking();
        } else {
            VoiceManager::Instance()->StopSpeaking();
        }
    }

private:
    bool isHumming = false;
};

void Show() {
    if (const std::optional<std::string> bots = Options::Find("bots")) {
        LocalRoom::Get().Enter("player");
        // Text that isn't a number counts as 0: the player is alone in the room.
        for (int i = 0; i < ParseInt(*bots).value_or(0); ++i) {
            LocalRoom::Get().AddOther([](const std::string& name) {
                RoomClient::Current().SetNickname(name);
                // Made before the scene is loaded, so it has to outlive that load.
                Object::MakeWith<Hummer>("Hummer")->GetObject().SurviveSceneLoads();
                Scenes::Load(scene);
            });
        }
    } else {
        // Rooms for everybody who runs the sample on this computer, unless another program has them already.
        static ClientLocal<std::unique_ptr<BackgroundHub>> hub;
        *hub = BackgroundHub::TryStart();
        RoomClient::Current().SetSettings("127.0.0.1", RoomClient::defaultPort, "");
    }
    RoomClient::Current().SetNickname(Options::Find("player").value_or("Player"));
    RoomClient::Current().SetUserId(MakeIdentifier());
    Scenes::Load(scene);
}

const Sample sample{"voice", "speaks with others who run it (--player NAME), or with some who hum (--bots 2)",
                    &Show};

}  // namespace

}  // namespace game
