#pragma once

#include "player/float_sample_channel.h"
#include "player/interpolator.h"
#include "player/snapshot.h"

namespace game {

// Where a player looks and how they hold their weapon. Angles in degrees.
struct AimState {
    // How far the last change of weapon is, and how far up the view is from crouching; 1 is done and
    // standing.
    float weaponSwitchBlend = 1;
    float stanceBlend = 1;
    // x is the pitch, positive down.
    Vector3 viewPitch;
    // y is the yaw. Turning right makes it grow beyond any full turn.
    Vector3 bodyYaw;
    // From where a change of weapon started. Only the player's own client needs them.
    TransformTR standingOffsetFrom;
    TransformTR crouchingOffsetFrom;
    // Where the weapon points, from the character's upper spine.
    TransformTR weaponOffset;
    // What the spine bends to the side with it.
    float spineRoll = 0;
    // 1 standing, 0.5 crouching.
    float standCoeff = 0;

    // 8 bytes, or 60 without SnapshotSettings::CompactSnapshots. The look itself travels in the samples.
    void Serialize(RecordStream& stream);
};

// The aim as it travels: the state at one moment, and the look of every frame since the last snapshot, so
// that others see each flick of the view.
struct AimSnapshot : Snapshot {
    enum Channel { Pitch, Yaw, ChannelCount };

    AimState state;
    // At least one in everything that is sent; a received snapshot without a sample in it is refused.
    FloatSampleChannel samples{ChannelCount};
    // Its sender gives all samples, not only the last. It is the sender's choice, by
    // SnapshotSettings::FullAimSamples.
    bool hasSamples = false;

    // The time doesn't travel: it is that of the whole player.
    void Serialize(RecordStream& stream) override;
};

// The aim between two snapshots: the samples say how the look went from one to the other.
class AimInterpolator : public Interpolator<AimSnapshot> {
public:
    // The result is valid until the next call.
    const AimSnapshot& Interpolate(const AimSnapshot& from, const AimSnapshot& to, float t) override;

    // Of the first time greater than this one; -1 when there is none.
    static int FindSampleIndex(float time, std::span<const float> times);

private:
    AimSnapshot result;
};

}  // namespace game
