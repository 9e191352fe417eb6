#include "player/guns/gun_snapshot.h"

#include <algorithm>
#include <cmath>

#include "engine/base/error.h"
#include "engine/maths/maths.h"

namespace game {

namespace {

bool IsSound(const ShotMessage& shot) {
    const RecoilMessage& recoil = shot.recoil;
    return shot.start.IsFinite() && shot.end.IsFinite() && recoil.Offset.IsFinite() &&
           std::isfinite(recoil.Progress) && std::isfinite(recoil.LastShotTime) &&
           std::isfinite(recoil.ApproachSpeed) &&
           std::ranges::all_of(shot.surfaceHits, [](const SurfaceHitMessage& hit) {
               return hit.point.IsFinite() && hit.normal.IsFinite();
           });
}

bool IsSound(const GunSnapshot& snapshot) {
    return snapshot.gunState <= GunState::Ready && snapshot.aimingState <= AimingState::FinishingAiming &&
           std::isfinite(snapshot.gunStateTime) && std::isfinite(snapshot.aimingStateTime) &&
           std::ranges::all_of(snapshot.shotsEvents, [](const auto& event) {
               return std::isfinite(event->time) &&
                      std::ranges::all_of(event->shots,
                                          [](const ShotMessage& shot) { return IsSound(shot); });
           });
}

}  // namespace

void GunSnapshot::Serialize(RecordStream& stream) {
    int16_t count = int16_t(shotsEvents.size());
    stream(count);
    if (stream.IsReading()) {
        shotsEvents.clear();
        for (int i = 0; i < count; ++i) {
            auto event = std::make_shared<ShotsEventMessage>();
            stream(*event);
            shotsEvents.push_back(std::move(event));
        }
    } else {
        for (const auto& event : shotsEvents) stream(const_cast<ShotsEventMessage&>(*event));
    }
    stream(magazineCapacity, capacity);
    stream.As<uint8_t>(gunState);
    stream(gunStateTime);
    stream.As<uint8_t>(aimingState);
    stream(aimingStateTime, Events);
    if (stream.IsReading() && !IsSound(*this)) throw ArgumentException("A gun can't be in such a state");
}

std::shared_ptr<WeaponSnapshot> GunSnapshotInterpolator::Interpolate(
    const std::shared_ptr<WeaponSnapshot>& from, const std::shared_ptr<WeaponSnapshot>& to, float t) {
    const auto& older = dynamic_cast<const GunSnapshot&>(*from);
    const auto& newer = dynamic_cast<const GunSnapshot&>(*to);
    *result = newer;
    result->Time = Lerp(older.Time, newer.Time, t);
    if (older.gunState != newer.gunState && newer.gunStateTime >= result->Time) {
        result->gunState = older.gunState;
        result->gunStateTime = older.gunStateTime;
    }
    if (older.aimingState != newer.aimingState && newer.aimingStateTime >= result->Time) {
        result->aimingState = older.aimingState;
        result->aimingStateTime = older.aimingStateTime;
    }
    return result;
}

}  // namespace game
