#pragma once

#include <vector>

#include "ui/view.h"

namespace game {

class GunParametersView;
class RawImage;
class Text;
class WeaponParameters;

// A weapon in the buy menu: its picture in the skin that the player wears, its price and what it can do.
class WeaponDetailsView : public View {
public:
    // Takes all that can be bought in the match.
    void SetInventories(const std::vector<Ref<WeaponParameters>>& weapons);
    void ShowDetails(const WeaponParameters& weapon);
    void Clear();

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _nameText;
    Ref<RawImage> _previewImage;
    Ref<Text> _costTitle;
    Ref<Text> _costText;
    Ref<GunParametersView> _gunParamtersView;
};

}  // namespace game
