#include "play/region_label.h"

#include "core/texts/localized_texts.h"

namespace game {

REGISTER_CLASS(RegionLabel);
REGISTER_CLASS(StateLabel);

void RegionLabel::OnCreate() {
    _button->Clicked.Add([this] { RegionHandler(); });
}

void RegionLabel::SetRegion(ServerRegistry::Server server) {
    region = std::move(server);
    _regionText->SetText(region ? ServerRegistry::GetRegionDisplayName(*region)
                                : LocalizedTexts::Common::NotSelected());
    HidePing();
}

void RegionLabel::SetPing(int ping) {
    _pingText->GetObject().SetActive(true);
    _pingText->SetText(std::to_string(ping));
}

void RegionLabel::HidePing() {
    if (_pingText) _pingText->GetObject().SetActive(false);
}

void RegionLabel::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_button));
    visit(FIELD(_regionText));
    visit(FIELD(_pingText));
}

void StateLabel::SetStateText(const std::string& text) {
    if (_stateText) _stateText->SetText(text);
}

void StateLabel::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_stateText));
}

}  // namespace game
