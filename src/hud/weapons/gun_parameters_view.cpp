#include "hud/weapons/gun_parameters_view.h"

#include <algorithm>

#include "core/texts/localized_texts.h"
#include "engine/text/number_text.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "weapons/gun_parameters.h"

namespace game {

REGISTER_CLASS(GunParameterView);
REGISTER_CLASS(GunParametersView);

namespace {

struct Parameter {
    Term caption;
    float (*value)(const GunParameters& gun);
    // Behind the number; null when the number itself tells nothing.
    const char* unit;
};

const Parameter parameters[GunParametersView::ParametersCount] = {
    {LocalizedTexts::Gun::Damage, [](auto& gun) { return float(gun.Damage().ChestAndArmsDamage()); }, ""},
    {LocalizedTexts::Gun::FireRate, [](auto& gun) { return float(gun.FireRate()); }, nullptr},
    {LocalizedTexts::Gun::RecoilControl, [](auto& gun) { return float(gun.RecoilControl()); }, nullptr},
    {LocalizedTexts::Gun::AccurateRange, [](auto& gun) { return float(gun.AccurateRange()); }, "m"},
    {LocalizedTexts::Gun::MovementRate, [](auto& gun) { return float(gun.MovementRate()); }, ""},
    {LocalizedTexts::Gun::ArmorPenetration, [](auto& gun) { return gun.ArmorPenetration(); }, ""},
    {LocalizedTexts::Gun::PenetrationPower, [](auto& gun) { return float(gun.PenetrationPower()); }, ""},
};

}  // namespace

void GunParameterView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_nameText));
    visit(FIELD(_valueProgressImage));
    visit(FIELD(_valueText));
}

void GunParameterView::SetName(const std::string& text) {
    _nameText->SetText(text);
}

void GunParameterView::SetValue(const std::string& text) {
    _valueText->SetText(text);
}

void GunParameterView::SetValueProgress(float share) {
    _valueProgressImage->SetFillAmount(share);
}

void GunParametersView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_ammoTitle));
    visit(FIELD(_ammoText));
    visit(FIELD(_magazineText));
    visit(FIELD(_parameterPrefab));
}

void GunParametersView::OnCreate() {
    rows = std::make_unique<ViewPool<GunParameterView>>(_parameterPrefab, ParametersCount);
    _ammoTitle->GetObject().SetActive(false);
    _ammoText->GetObject().SetActive(false);
}

void GunParametersView::SetGuns(const std::vector<Ref<GunParameters>>& guns) {
    for (const Ref<GunParameters>& gun : guns) {
        for (int i = 0; i < ParametersCount; ++i)
            maxValues[i] = std::max(maxValues[i], parameters[i].value(*gun));
    }
}

void GunParametersView::ShowGun(const GunParameters& gun) {
    Show();
    _ammoTitle->GetObject().SetActive(true);
    _ammoText->GetObject().SetActive(true);
    _ammoText->SetText(std::to_string(gun.Ammunition().Capacity()));
    _magazineText->SetText(std::to_string(gun.Ammunition().MagazineCapacity()));
    const auto& views = rows->GetItems(ParametersCount);
    for (int i = 0; i < ParametersCount; ++i) {
        const Parameter& parameter = parameters[i];
        const float value = parameter.value(gun);
        views[i]->SetName(parameter.caption());
        views[i]->SetValue(parameter.unit ? ToText(value) + parameter.unit : "");
        views[i]->SetValueProgress(maxValues[i] > 0 ? value / maxValues[i] : 0);
    }
}

}  // namespace game
