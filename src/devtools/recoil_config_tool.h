#pragma once

#include <vector>

#include "engine/base/client.h"
#include "engine/objects/component.h"

namespace game {

class DamageCalculator;
class PlayerController;
class RecoilConfigCanvas;
struct RayHit;

// A range for tuning recoil and damage: a board that stays in front of the player, whatever they do, and
// keeps the marks of their last shots.
//
//     left shift + C    takes the marks away
//
// It needs a target and a canvas before it is active for the first time: Make, or Init on an inactive object.
class RecoilConfigTool : public Component {
public:
    // The range; missing while there is none.
    static const Ref<RecoilConfigTool>& Instance() { return *instance; }
    static Ref<RecoilConfigTool> Make();

    // Gives the range a target, a canvas and the marks.
    void Init();
    // Sets who shoots.
    void SetPlayer(const Ref<PlayerController>& player) { _playerController = player; }
    void ClearHits();

    // How far it is from the player to the board along z, in metres.
    float TargetOffset = 10;

    void OnCreate() override;
    void OnLateFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnTargetHit(const RayHit& hit, float distance, const DamageCalculator& damage);

    Ref<PlayerController> _playerController;
    Ref<Object> _aimTarget;
    Ref<RecoilConfigCanvas> _canvas;
    std::vector<Ref<Object>> _markers;
    int _nextMarker = 0;
    int _markerCount = 100;

    static inline ClientLocal<Ref<RecoilConfigTool>> instance;
};

}  // namespace game
