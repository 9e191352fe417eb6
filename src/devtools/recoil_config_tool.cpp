/*
 * Keeps a target board in front of a player and records shots on it. Make builds the board, canvas
 * and marks before activation lets OnCreate connect their events. From then on, hits arrive
 * through the board's trigger, move the next mark and send the damage to the canvas, while
 * OnLateFrame places the board and shows the recoil. The marks form a ring, with _nextMarker as
 * the place to write next.
 */
#include "devtools/recoil_config_tool.h"

#include "core/assets/resource_loader.h"
#include "core/log/tagged_logger.h"
#include "devtools/recoil_config_canvas.h"
#include "engine/physics/physics.h"
#include "engine/widgets/input.h"
#include "player/effects/decals_drawer.h"
#include "player/guns/gun_controller.h"
#include "player/hits/damage_calculator.h"
#include "player/hits/surface_mark_trigger.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"

namespace game {

REGISTER_CLASS(RecoilConfigTool);

// The height of the board's middle over the player's feet.
static constexpr float targetHeight = 2.5f;

Ref<RecoilConfigTool> RecoilConfigTool::Make() {
    const Ref<Object> object = Object::Make("RecoilConfigTool");
    // Holds back OnCreate, which uses the board and canvas that Init makes. On an active object,
    // Add would run it too early.
    object->SetActive(false);
    const Ref<RecoilConfigTool> tool = object->Add<RecoilConfigTool>();
    tool->Init();
    object->SetActive(true);
    return tool;
}

void RecoilConfigTool::Init() {
    _aimTarget = ResourceLoader::Load<Object>("Tools/AimTarget")->Clone();
    _canvas = ResourceLoader::Load<Object>("Tools/RecoilConfigCanvas")->Clone()->Find<RecoilConfigCanvas>();
    GetObject().SetPosition({});
    _aimTarget->SetParent(&GetObject(), true);
    _canvas->GetObject().SetParent(&GetObject(), true);
    // The board's first child is the pattern for the marks. It is hidden before cloning, so the
    // clones start hidden, and it never joins _markers itself.
    const Ref<Object> marker = _aimTarget->Child(0);
    marker->SetActive(false);
    for (int i = 0; i < _markerCount; ++i) _markers.push_back(marker->Clone(_aimTarget));
}

void RecoilConfigTool::OnCreate() {
    *instance = this;
    _aimTarget->Add<SurfaceMarkTrigger>()->OnHitEvent = [this](const RayHit& hit, float distance,
                                                               const DamageCalculator& damage) {
        OnTargetHit(hit, distance, damage);
    };
    _canvas->OnClearClickEvent.Add(this, &RecoilConfigTool::ClearHits);
    // Only stores the distance; the next OnLateFrame moves the board, provided there is a player.
    _canvas->OnNearClickEvent.Add([this] { TargetOffset = 6; });
    _canvas->OnMiddleClickEvent.Add([this] { TargetOffset = 16; });
    _canvas->OnFarClickEvent.Add([this] { TargetOffset = 40; });
}

void RecoilConfigTool::OnLateFrame() {
    if (_playerController) {
        // The offset runs along the world's z, whichever way the player looks: from (1, 0, 2) with
        // an offset of 16, the board goes to (1, 2.5, 18). Done late in the frame, to follow the
        // player's movement in it.
        _aimTarget->SetPosition(_playerController->Transform().Position() +
                                Vector3{0, targetHeight, TargetOffset});
        const Ref<WeaponController>& weapon = _playerController->WeaponryController()->CurrentWeapon();
        // Without a weapon, or with one that isn't a gun, the cast gives null and the last
        // progress stays on the canvas.
        if (const auto* gun = dynamic_cast<const GunController*>(weapon.OrNull()))
            _canvas->SetRecoilProgress(gun->RecoilProgress());
    }
    if (Input::IsHeld(Key::LeftShift) && Input::WentDown(Key::C)) ClearHits();
}

void RecoilConfigTool::OnTargetHit(const RayHit& hit, float distance, const DamageCalculator& damage) {
    const Ref<Object>& marker = _markers[size_t(_nextMarker)];
    // After index 99 comes 0, so once all 100 marks are in use, the oldest is moved to the new
    // hit.
    _nextMarker = (_nextMarker + 1) % _markerCount;
    marker->SetActive(true);
    // The mark is a child of the board, so from here on it travels with it.
    marker->SetPosition(hit.point);
    _canvas->SetDamage(damage.GetChestAndArmsDamage(distance));
}

void RecoilConfigTool::ClearHits() {
    LoggerOf<RecoilConfigTool>().Info("clear hit !!!");
    // The bullet impacts are drawn apart from the marks, so both have to be cleared.
    BulletImpactsDecalsDrawer::Instance()->Clear();
    for (const Ref<Object>& marker : _markers) marker->SetActive(false);
    // With every mark hidden, the ring starts over from the first.
    _nextMarker = 0;
}

void RecoilConfigTool::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_playerController));
    visit(FIELD(_aimTarget));
    visit(FIELD(_canvas));
    visit(FIELD(TargetOffset));
    visit(FIELD(_markers));
    visit(FIELD(_nextMarker));
    visit(FIELD(_markerCount));
}

}  // namespace game
