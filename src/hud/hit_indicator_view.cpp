#include "hud/hit_indicator_view.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/objects/loop.h"
#include "engine/widgets/image.h"
#include "player/angle_math.h"
#include "player/hits/player_hit_controller.h"
#include "player/player_controller.h"

namespace game {

REGISTER_CLASS(HitIndicatorView);

void HitIndicatorView::VisitFields(FieldVisitor& visit) {
    HudComponentView::VisitFields(visit);
    visit(FIELD(_animationDuration));
    visit(FIELD(ImageList));
}

void HitIndicatorView::OnCreate() {
    for (const Ref<Image>& image : ImageList) indicators.push_back({image, image->Find<Animator>()});
}

void HitIndicatorView::SetPlayerController(const Ref<PlayerController>& player) {
    if (playerController) playerController->HitController()->OnHit.Remove(this, &HitIndicatorView::OnHit);
    playerController = player;
    if (player) player->HitController()->OnHit.Add(this, &HitIndicatorView::OnHit);
    for (HitIndicator& indicator : indicators) Release(indicator);
}

void HitIndicatorView::Release(HitIndicator& indicator) {
    indicator.isActive = false;
    indicator.shooterId = -1;
    indicator.image->SetEnabled(false);
}

HitIndicatorView::HitIndicator* HitIndicatorView::GetIndicatorById(int shooterId) {
    const auto found = std::ranges::find(indicators, shooterId, &HitIndicator::shooterId);
    return found == indicators.end() ? nullptr : &*found;
}

HitIndicatorView::HitIndicator* HitIndicatorView::GetFreeOrOldestIndicator() {
    const auto found = std::ranges::min_element(indicators, {}, [](const HitIndicator& indicator) {
        return indicator.isActive ? indicator.startTime : -1;
    });
    return found == indicators.end() ? nullptr : &*found;
}

void HitIndicatorView::OnHit(const HitsMessage& hit) {
    const int shooterId = playerController->HitController()->LastShooter().Number();
    HitIndicator* indicator = GetIndicatorById(shooterId);
    if (!indicator) indicator = GetFreeOrOldestIndicator();
    if (!indicator) return;
    indicator->image->SetEnabled(true);
    indicator->shooterId = shooterId;
    indicator->startTime = Time::Now();
    indicator->isActive = true;
    indicator->direction = hit.direction;
    if (indicator->animator) indicator->animator->SetTrigger("Play");
    UpdateIndicators();
}

void HitIndicatorView::UpdateIndicators() {
    for (HitIndicator& indicator : indicators) {
        if (!indicator.isActive) continue;
        const Vector3 forward = playerController->GetObject().Forward();
        const Vector3 toShooter{-indicator.direction.x, 0, -indicator.direction.z};
        const float angle = AngleMath::SignedAngle(toShooter, {forward.x, 0, forward.z}, Vector3::Up);
        Object& object = indicator.image->GetObject();
        const Vector3 angles = object.LocalAngles();
        object.SetLocalAngles({angles.x, angles.y, -angle});
        if (Time::Now() - indicator.startTime > _animationDuration) Release(indicator);
    }
}

}  // namespace game
