#include "hud/voice/voice_chat_view.h"

#include "engine/widgets/image.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/voice/voice_manager.h"
#include "ui/text_view.h"

namespace game {

REGISTER_CLASS(VoiceChatView);

void VoiceChatView::OnCreate() {
    lines = std::make_unique<ViewPool<TextView>>(_prefab, _maxItemsCount);
    _image->SetEnabled(false);
}

void VoiceChatView::Refresh() {
    const std::set<RoomPlayer>& speaking = VoiceManager::Instance()->SpeakingPlayers();
    _image->SetEnabled(!speaking.empty());
    lines->Reset();
    for (const RoomPlayer& player : speaking) {
        if (!lines->HasFree()) break;
        const Ref<TextView> line = lines->Get();
        line->SetColour(PlayerPropertiesExtensions::GetTeam(player) == Team::Ct ? _ctColor : _trColor);
        line->SetText(player.Nickname());
    }
    lines->HideUnused();
}

void VoiceChatView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_maxItemsCount));
    visit(FIELD(_image));
    visit(FIELD(_prefab));
    visit(FIELD(_ctColor));
    visit(FIELD(_trColor));
}

}  // namespace game
