#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/maths/colour.h"
#include "match/weapon_category.h"
#include "ui/lists/view_pool.h"

namespace game {

class Button;
class Image;
class Text;

// A tab of the buy menu.
class WeaponCategoryView : public View {
public:
    bool IsSelected() const { return isSelected; }
    // Raises OnSelected whenever it is selected, also when it was already.
    void SetIsSelected(bool value);
    Action<> OnSelected;
    void SetName(const std::string& text);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _nameText;
    Colour _notSelectedColor = Colour::White;
    Colour _selectedColor = Colour::White;
    Ref<Image> image;
    bool isSelected = false;
};

// The tabs of the buy menu; one is selected.
class WeaponCategoriesView : public View {
public:
    static constexpr int MaxCategories = 6;

    void SetCategories(const std::vector<WeaponCategory>& categories);
    // Selects a tab. KeyNotFoundException for one that isn't there.
    void Select(WeaponCategory category);
    // Called with the selected tab, also when it was selected already.
    Action<WeaponCategory> OnCategorySelected;

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void HandleTabSelected(WeaponCategory category, const WeaponCategoryView& tab);

    Ref<WeaponCategoryView> _categoryPrefab;
    std::unique_ptr<ViewPool<WeaponCategoryView>> pool;
    std::map<WeaponCategory, Ref<WeaponCategoryView>> tabs;
};

}  // namespace game
