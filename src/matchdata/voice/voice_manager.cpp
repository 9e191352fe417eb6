#include "matchdata/voice/voice_manager.h"

#include "core/assets/template_registry.h"
#include "core/world/component_extensions.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/voice/voice_avatar.h"
#include "matchdata/voice/voice_recorder.h"
#include "room/room_client.h"
#include "settings/audio_settings.h"

namespace game {

REGISTER_CLASS(VoiceManager);

static constexpr uint8_t ctVoiceGroup = 45;
static constexpr uint8_t trVoiceGroup = 46;
static constexpr int avatarPoolSize = 10;

void VoiceManager::Init(TemplateRegistry& registry) {
    if (recorder) throw Exception("VoiceManager already initialized");
    avatarTemplateName = registry.RegisterPool<VoiceAvatar>(Ref<Object>(&GetObject()), avatarPoolSize);
    recorder = GetObject().Add<VoiceRecorder>();
}

// --- who is heard ---

void VoiceManager::RefreshState() {
    if (!recorder) throw Exception("VoiceManager is not initialized");
    if (!isEnabled) return;
    DestroyAvatar();
    RoomClient& client = RoomClient::Current();
    const Team team = PlayerPropertiesExtensions::GetTeam(client.LocalPlayer());
    if (team == Team::None) return client.ChangeGroups({trVoiceGroup, ctVoiceGroup}, {});
    const uint8_t own = team == Team::Ct ? ctVoiceGroup : trVoiceGroup;
    const uint8_t other = team == Team::Ct ? trVoiceGroup : ctVoiceGroup;
    client.ChangeGroups({other}, {own});
    const Ref<Object> object = client.Objects().Instantiate(avatarTemplateName, {}, {});
    avatar = GetRequiredComponent<VoiceAvatar>(*object);
    avatar->PhotonView()->SetGroup(own);
}

void VoiceManager::DestroyAvatar() {
    if (avatar) RoomClient::Current().Objects().Destroy(Ref<Object>(&avatar->GetObject()));
    avatar = nullptr;
}

void VoiceManager::ApplyAudioSettings(const AudioSettings& settings) {
    if (settings.IsVoiceChatEnabled == isEnabled) return;
    if (settings.IsVoiceChatEnabled) {
        isEnabled = true;
        RefreshState();
    } else {
        Disable();
    }
    EnableStateChanged(settings.IsVoiceChatEnabled);
}

void VoiceManager::Disable() {
    DestroyAvatar();
    RoomClient::Current().ChangeGroups({trVoiceGroup, ctVoiceGroup}, {});
    isEnabled = false;
    StopSpeaking();
    while (!speakingPlayers.empty()) OnPlayerStoppedSpeaking(RoomPlayer(*speakingPlayers.begin()));
}

// --- who speaks ---

void VoiceManager::StartSpeaking() {
    if (!recorder) return;
    recorder->StartSpeaking();
    if (recorder->IsSpeaking()) OnPlayerStartedSpeaking(RoomClient::Current().LocalPlayer());
}

void VoiceManager::StopSpeaking() {
    if (!recorder) return;
    recorder->StopSpeaking();
    OnPlayerStoppedSpeaking(RoomClient::Current().LocalPlayer());
}

std::vector<float> VoiceManager::GetSamples() {
    return recorder ? recorder->GetSamples() : std::vector<float>();
}

void VoiceManager::OnPlayerStartedSpeaking(const RoomPlayer& player) {
    if (speakingPlayers.insert(player).second) PlayerStartedSpeaking(player);
}

void VoiceManager::OnPlayerStoppedSpeaking(const RoomPlayer& player) {
    if (speakingPlayers.erase(player) > 0) PlayerStoppedSpeaking(player);
}

void VoiceManager::MutePlayer(const RoomPlayer& player) {
    if (mutedPlayers.insert(player).second) OnPlayerStoppedSpeaking(player);
}

}  // namespace game
