#include "match/weapon_categories_view.h"

#include <algorithm>

#include "core/texts/localized_texts.h"
#include "core/world/component_extensions.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(WeaponCategoryView);
REGISTER_CLASS(WeaponCategoriesView);

static std::string GetCategoryText(WeaponCategory category) {
    using Texts = LocalizedTexts::WeaponCategories;
    switch (category) {
        case WeaponCategory::Pistols:
            return Texts::Pistols();
        case WeaponCategory::Heavy:
            return Texts::Heavy();
        case WeaponCategory::Smg:
            return "Smg";
        case WeaponCategory::Rifels:
            return Texts::Rifles();
        case WeaponCategory::Grenades:
            return Texts::Grenade();
        case WeaponCategory::Equipment:
            return "Equipment";
    }
    return "";
}

// --- a tab ---

void WeaponCategoryView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_nameText));
    visit(FIELD(_notSelectedColor));
    visit(FIELD(_selectedColor));
}

void WeaponCategoryView::OnCreate() {
    image = GetRequiredComponent<Image>(*this);
    GetRequiredComponent<Button>(*this)->Clicked.Add([this] { SetIsSelected(true); });
}

void WeaponCategoryView::SetIsSelected(bool value) {
    isSelected = value;
    image->SetColour(value ? _selectedColor : _notSelectedColor);
    if (value) OnSelected();
}

void WeaponCategoryView::SetName(const std::string& text) {
    _nameText->SetText(text);
}

// --- all of them ---

void WeaponCategoriesView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_categoryPrefab));
}

void WeaponCategoriesView::OnCreate() {
    pool = std::make_unique<ViewPool<WeaponCategoryView>>(_categoryPrefab, MaxCategories);
}

void WeaponCategoriesView::SetCategories(const std::vector<WeaponCategory>& categories) {
    tabs.clear();
    const auto& views = pool->GetItems(std::min(int(categories.size()), MaxCategories));
    for (size_t i = 0; i < views.size(); ++i) {
        const WeaponCategory category = categories[i];
        WeaponCategoryView& tab = *views[i];
        tab.SetName(GetCategoryText(category));
        tab.OnSelected = [this, category, &tab] { HandleTabSelected(category, tab); };
        tab.SetIsSelected(false);
        tabs[category] = views[i];
    }
}

void WeaponCategoriesView::Select(WeaponCategory category) {
    const auto found = tabs.find(category);
    if (found == tabs.end()) throw KeyNotFoundException(ToText(category));
    found->second->SetIsSelected(true);
}

void WeaponCategoriesView::HandleTabSelected(WeaponCategory category, const WeaponCategoryView& tab) {
    for (const auto& [other, view] : tabs) {
        if (view != &tab && view->IsSelected()) view->SetIsSelected(false);
    }
    OnCategorySelected(category);
}

}  // namespace game
