#pragma once

#include "ui/view.h"

namespace game {

class Image;

// How near a hunter is to their next reward for damage to Santa.
class SantaClausDamageView : public View {
public:
    // Sets how near it is, 0 to 1.
    void SetProgress(double value);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _progressBar;
};

// What the Santa Claus mode adds to the HUD.
class SantaClauseModeView : public View {
public:
    // Shown around the small map.
    const Ref<View>& RadarEffect() const { return _radarEffect; }
    const Ref<SantaClausDamageView>& SantaDamageView() const { return _santaDamageView; }
    // Covers the match of a player who is removed from it.
    const Ref<View>& GameOverView() const { return _gameOverView; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<View> _radarEffect;
    Ref<SantaClausDamageView> _santaDamageView;
    Ref<View> _gameOverView;
};

}  // namespace game
