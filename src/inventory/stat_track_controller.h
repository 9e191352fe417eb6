#pragma once

#include <vector>

#include "core/records/transform_tr.h"
#include "engine/objects/component.h"

namespace game {

class Mesh;
class MeshFilter;

// The kill counter on a weapon: a small display of six digits, each a picture whose part of the texture is
// moved along a strip of the digits 0 to 9. It costs nothing while its value stays the same.
class StatTrackController : public Component {
public:
    static constexpr int Numbers = 6;

    // Shows the last six digits. Exception when the display has another shape than it needs.
    void SetValue(int value);
    // Hides the digits, or shows them again.
    void SetUnknownState(bool unknown);

    // Puts the counter on a weapon, at this place of the model, with its digits shown.
    void BindTo(const Ref<Object>& weapon, const TransformTR& place);
    // Takes the counter off its weapon: it waits below the parent, out of sight.
    void Unbind(const Ref<Object>& parent);

    void OnCreate() override { Initialize(); }
    void VisitFields(FieldVisitor& visit) override;

private:
    void Initialize();
    void ShowDigits(int shown);

    Ref<MeshFilter> _displayMeshFilter;

    Ref<Mesh> mesh;
    // Where the digit 0 lies in the texture, and how far it is to the next one.
    std::vector<Vector2> baseQuadUv;
    Vector2 digitStep;
    std::vector<Vector2> uv;
    int value = 0;
};

}  // namespace game
