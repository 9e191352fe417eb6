#pragma once

#include <vector>

#include "engine/objects/component.h"

namespace game {

// A level of detail: used up to this fraction of LodGroup::InvisibleDistance.
struct Lod {
    float _width = 0;
    void VisitFields(FieldVisitor& visit) { visit(FIELD(_width)); }
};

// The levels of one form of a model, the most detailed first.
struct LodLayer {
    std::vector<Lod> _lods;
    void VisitFields(FieldVisitor& visit) { visit(FIELD(_lods)); }
};

// Shows one of several versions of a model, by its distance from the camera and by what the video settings
// allow. Level 0 has all detail. Layers are separate forms of the model with levels of their own.
class LodGroup : public Component {
public:
    static constexpr float InvisibleDistance = 50;

    // Levels of the current layer.
    int LodCount() const;
    int CurrentLevel() const { return _currentLevel; }
    int CurrentLayer() const { return _currentLayer; }
    // An exception when nothing is configured.
    int LayerCount() const;
    bool IsConfigured() const { return !_layers.empty(); }

    // Chooses the level for a distance. Beyond the last one the model stays as it is.
    void CalculateLod(float distance);
    // Shows a level; the last one when there is none with so little detail.
    void SetLod(int level);
    // Changes the layer, and keeps the level as far as the new one has it. A layer that isn't there is an
    // error line and no more.
    void SetLayer(int layer);
    // After the video settings have changed: takes away detail that they no longer allow.
    void RefreshLod();

    void VisitFields(FieldVisitor& visit) override;
    // Widths never fall from one level to the next.
    void OnValidate() override;

protected:
    // Shows the level; CurrentLevel is still the one before.
    virtual void ApplyLod(int level) = 0;
    virtual void SetCurrentLevel(int level) { _currentLevel = level; }

private:
    void CheckConfigured() const;

    int _currentLayer = 0;
    int _currentLevel = 0;
    std::vector<LodLayer> _layers;
};

}  // namespace game
