#pragma once

#include <vector>

#include "engine/maths/vector.h"
#include "hud/hud_component_view.h"

namespace game {

class Animator;
class Image;
struct HitsMessage;

// The damage direction indicator: shows from which sides the player is being hit. Each shooter has an
// indicator of their own for a while, which keeps pointing to where the last shot came from as the player
// turns.
class HitIndicatorView : public HudComponentView {
public:
    void SetPlayerController(const Ref<PlayerController>& player) override;
    void UpdateView(PlayerController& player) override { UpdateIndicators(); }
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    struct HitIndicator {
        // An arrow that points upward at rest.
        Ref<Image> image;
        Ref<Animator> animator;
        bool isActive = false;
        float startTime = -1;
        // The direction of the shot.
        Vector3 direction{};
        // The shooter's number in the room; -1 for nobody.
        int shooterId = -1;
    };

    void OnHit(const HitsMessage& hit);
    // The shooter's own indicator, if they have one.
    HitIndicator* GetIndicatorById(int shooterId);
    // None when there are no images.
    HitIndicator* GetFreeOrOldestIndicator();
    void UpdateIndicators();
    static void Release(HitIndicator& indicator);

    // Seconds that an indicator is shown.
    float _animationDuration = 0;
    std::vector<Ref<Image>> ImageList;
    std::vector<HitIndicator> indicators;
    Ref<PlayerController> playerController;
};

}  // namespace game
