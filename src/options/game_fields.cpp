#include "options/game_fields.h"

#include "core/texts/localized_texts.h"
#include "net/regions/region_select_controller.h"

namespace game {

REGISTER_CLASS(RegionSelectField);
REGISTER_CLASS(FieldOfViewTypeField);
REGISTER_CLASS(SignOutButton);

void RegionSelectField::OnCreate() {
    _labelFormat = _label->GetText();
    _selectButton->Clicked.Add(this, &RegionSelectField::OpenRegionSelect);
}

void RegionSelectField::OpenRegionSelect() {
    const Ref<RegionSelectController>& screen = RegionSelectController::Instance();
    if (!screen) return;
    // The settings lie above all other screens.
    screen->GetObject().SetAsLastSibling();
    screen->Open({this, &RegionSelectField::OnRegionSelected}, false);
}

void RegionSelectField::OnRegionSelected(ServerRegistry::Server server) {
    if (server) ApplyValue(server);
}

void RegionSelectField::ApplyValue(ServerRegistry::Server value) {
    Field::ApplyValue(value);
    _label->SetText(FormatText(
        _labelFormat, LocalizedTexts::SearchGame::Region(),
        value ? ServerRegistry::GetRegionDisplayName(*value) : LocalizedTexts::Common::NotSelected()));
}

void RegionSelectField::VisitFields(FieldVisitor& visit) {
    Field::VisitFields(visit);
    visit(FIELD(_label));
    visit(FIELD(_selectButton));
}

void FieldOfViewTypeField::InitFormatter() {
    SetFormatter([](FieldOfViewType type) {
        switch (type) {
            case FieldOfViewType::Standard:
                return LocalizedTexts::GameSettings::FovStandard();
            case FieldOfViewType::Classic:
                return LocalizedTexts::GameSettings::FovClassic();
        }
        throw ArgumentOutOfRangeException("type", std::to_string(int(type)));
    });
}

void SignOutButton::OnCreate() {
    _button->Clicked.Add(this, &SignOutButton::OnClick);
}

void SignOutButton::SetAccount(const std::string& account) {
    _label->SetText(FormatText(LocalizedTexts::GameSettings::SignOutLabel(), account));
}

void SignOutButton::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_label));
    visit(FIELD(_button));
}

}  // namespace game
