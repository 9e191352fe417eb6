#pragma once

#include <set>
#include <string>
#include <vector>

#include "core/rooms/pun_singleton.h"
#include "engine/base/event.h"
#include "room/room_player.h"

namespace game {

class TemplateRegistry;
class VoiceAvatar;
class VoiceRecorder;
struct AudioSettings;

// Voice chat between teammates, for as long as a button is held. Who is in a team sends to its group of the
// room, and hears that group only.
//
// It is off until ApplyAudioSettings switches it on, which no match does.
class VoiceManager : public PunSingleton<VoiceManager> {
public:
    // The seconds of the clip into which the microphone records, and its samples per second, of one channel.
    static constexpr int SourceLengthSecs = 1;
    static constexpr int Frequency = 8000;
    // How many samples one update of 15 a second has, the most that one may carry, and the most that may wait
    // to be heard.
    static constexpr int PacketSize = 533;
    static constexpr int BufferSize = 1599;

    // Called once. Exception "VoiceManager already initialized" for a second time.
    void Init(TemplateRegistry& registry);
    // Called after each change of the local player's team. Exception "VoiceManager is not initialized".
    void RefreshState();
    void ApplyAudioSettings(const AudioSettings& settings);
    bool IsEnabled() const { return isEnabled; }
    // Called when voice chat was switched on or off.
    Action<bool> EnableStateChanged;

    // The local player begins to speak. Nobody speaks without a microphone, or before Init.
    void StartSpeaking();
    void StopSpeaking();
    // What the local player has said since the last call.
    std::vector<float> GetSamples();

    const std::set<RoomPlayer>& SpeakingPlayers() const { return speakingPlayers; }
    bool IsSpeaking(const RoomPlayer& player) const { return speakingPlayers.contains(player); }
    // Raised once for each change, which has happened by then.
    Event<const RoomPlayer&> PlayerStartedSpeaking;
    Event<const RoomPlayer&> PlayerStoppedSpeaking;
    void OnPlayerStartedSpeaking(const RoomPlayer& player);
    void OnPlayerStoppedSpeaking(const RoomPlayer& player);

    // Mutes a player for this match, also if they leave and come back.
    void MutePlayer(const RoomPlayer& player);
    void UnmutePlayer(const RoomPlayer& player) { mutedPlayers.erase(player); }
    bool IsPlayerMuted(const RoomPlayer& player) const { return mutedPlayers.contains(player); }

    void OnPlayerLeft(const RoomPlayer& player) override { OnPlayerStoppedSpeaking(player); }

private:
    void DestroyAvatar();
    void Disable();

    Ref<VoiceAvatar> avatar;
    // The microphone's recorder; missing before Init.
    Ref<VoiceRecorder> recorder;
    std::string avatarTemplateName;
    std::set<RoomPlayer> speakingPlayers;
    std::set<RoomPlayer> mutedPlayers;
    bool isEnabled = false;
};

}  // namespace game
