#pragma once

#include <array>
#include <memory>
#include <vector>

#include "ui/lists/view_pool.h"

namespace game {

class GunParameters;
class Image;
class Text;

// One value of a gun: its name, how it compares, and the number where that tells something.
class GunParameterView : public View {
public:
    void SetName(const std::string& text);
    void SetValue(const std::string& text);
    // Fills the bar, 0 to 1.
    void SetValueProgress(float share);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _nameText;
    Ref<Image> _valueProgressImage;
    Ref<Text> _valueText;
};

// What a gun can do. The best gun of the match fills a bar.
class GunParametersView : public View {
public:
    static constexpr int ParametersCount = 7;

    // Takes the guns for comparison, beside all that were given before.
    void SetGuns(const std::vector<Ref<GunParameters>>& guns);
    void ShowGun(const GunParameters& gun);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _ammoTitle;
    Ref<Text> _ammoText;
    Ref<Text> _magazineText;
    Ref<GunParameterView> _parameterPrefab;
    std::array<float, ParametersCount> maxValues{};
    std::unique_ptr<ViewPool<GunParameterView>> rows;
};

}  // namespace game
