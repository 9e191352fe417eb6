#pragma once

#include "core/records/transform_tr.h"
#include "player/aim/float_sample_channel.h"
#include "player/interpolator.h"
#include "player/snapshot.h"

namespace game {

// Where a player looks and how they hold their weapon. Angles in degrees.
struct AimState {
    // Pitch of the view, positive down.
    float viewPitch = 0;
    // Yaw of the body. Turning right makes it grow beyond any full turn.
    float bodyYaw = 0;
    // How far the last change of weapon is, and how far up the eyes are from crouching; 1 is done and
    // standing.
    float weaponSwitchBlend = 1;
    float stanceBlend = 1;
    // Where the weapon points, from the character's upper spine.
    TransformTR weaponOffset;

    // 8 bytes, without the look: that is in the samples. 60 bytes with it where snapshots aren't compact.
    void Serialize(RecordStream& stream);
};

// The aim as it travels: the state at one moment, and the look of every frame since the last snapshot, so
// that others see each flick of the view. SnapshotSettings say whether only the last look travels.
class AimSnapshot : public Snapshot {
public:
    enum Channel { Pitch, Yaw, ChannelCount };

    AimSnapshot();

    AimState state;
    // There is always at least one.
    FloatSampleChannel samples{ChannelCount};

    // The time doesn't travel: it is that of the whole player, and must be there before the rest is read.
    void Serialize(RecordStream& stream) override;

private:
    // ArgumentOutOfRangeException for samples that nobody can play back.
    void CheckSamples() const;
};

// The aim between two snapshots: the samples say how the look went from one to the other.
class AimInterpolator : public Interpolator<AimSnapshot> {
public:
    // The result is valid until the next call.
    const AimSnapshot& Interpolate(const AimSnapshot& from, const AimSnapshot& to, float t) override;

    // The index of the first time that is greater than this one; -1 when there is none.
    static int FindSampleIndex(float time, std::span<const float> times);

private:
    AimSnapshot result;
};

}  // namespace game
