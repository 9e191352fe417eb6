#pragma once

#include "core/rooms/photon_network_extension.h"
#include "engine/objects/component.h"

namespace game {

class VoiceButton;
class VoiceChatView;

// Voice chat and nothing else: whoever runs it is in one room, and one team.
class VoiceTesting : public Component, public RoomListener {
public:
    void OnStart() override;
    void OnRemoved() override;
    void OnConnectedToMaster() override;
    void OnJoinedLobby() override;
    void OnJoinedRoom() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Routine Init();

    Ref<VoiceButton> _voiceButton;
    Ref<VoiceChatView> _voiceChatView;
};

}  // namespace game
