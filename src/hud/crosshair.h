#pragma once

#include "engine/widgets/image.h"
#include "settings/crosshair_settings.h"

namespace game {

// The crosshair: four lines around the middle and a point, as the player has set them. Each line stands in a
// frame that is turned so that up leads away from the middle. Also what the editors of the crosshair show.
class Crosshair : public Component {
public:
    void SetSettings(const CrosshairSettings& value);
    // Whether there are lines that spread with the weapon's inaccuracy.
    bool IsDynamic() const { return settings.LineEnabled && settings.IsDynamic; }
    const Ref<Image>& TopAccuracyPanel() const { return _topAccuracyPanel; }
    const Ref<Image>& BottomAccuracyPanel() const { return _bottomAccuracyPanel; }
    const Ref<Image>& RightAccuracyPanel() const { return _rightAccuracyPanel; }
    const Ref<Image>& LeftAccuracyPanel() const { return _leftAccuracyPanel; }
    const Ref<Image>& CenterPoint() const { return _centerPoint; }
    // Moves the lines outward, in canvas units.
    void SetSpread(float spread);

    void VisitFields(FieldVisitor& visit) override;

private:
    void LayOutLine(Image& line) const;
    std::array<Ref<Image>, 4> Lines() const;

    Ref<Image> _topAccuracyPanel;
    Ref<Image> _bottomAccuracyPanel;
    Ref<Image> _rightAccuracyPanel;
    Ref<Image> _leftAccuracyPanel;
    Ref<Image> _centerPoint;
    CrosshairSettings settings;
};

}  // namespace game
