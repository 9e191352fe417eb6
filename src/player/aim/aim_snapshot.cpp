/*
 * Turns a player's aim into bytes and back, and works out the aim between two snapshots. Each
 * Serialize serves both directions, so fields are read in the order they were written, and
 * SnapshotSettings choose the layout. The compact one packs the state into bytes and leaves the
 * look to the samples; the other sends plain floats. Interpolate blends the state of both
 * snapshots but takes the look from the samples around the moment, so a snapshot read without
 * samples is refused.
 */
#include "player/aim/aim_snapshot.h"

#include <algorithm>
#include <cmath>

#include "core/records/float_compression.h"
#include "engine/base/error.h"
#include "engine/maths/maths.h"
#include "player/angle_math.h"
#include "player/snapshot_settings.h"

namespace game {

namespace {

void UnitFloat(RecordStream& stream, float& value) {
    // Encodes in both directions, but on reading the stream overwrites this byte. Writing leaves
    // the value alone, so the sender keeps its full precision.
    int8_t byte = FloatCompression::UnitFloatToByte(value);
    stream(byte);
    if (stream.IsReading()) value = FloatCompression::ByteToUnitFloat(byte);
}

void Angle(RecordStream& stream, float& value) {
    int8_t byte = FloatCompression::AngleToByte(value);
    stream(byte);
    if (stream.IsReading()) value = FloatCompression::ByteToAngle(byte);
}

void PreciseAngle(RecordStream& stream, float& value) {
    int16_t number = FloatCompression::AngleToShort(value);
    stream(number);
    if (stream.IsReading()) value = FloatCompression::ShortToAngle(number);
}

// One sample on the way from a to b.
float BetweenAngles(float a, float b, float t) {
    // Goes the short way round and doesn't wrap the result: halfway from 179 to -91 is 179 + 90 *
    // 0.5 = 224.
    return a + DeltaAngle(a, b) * Clamp01(t);
}

}  // namespace

void AimState::Serialize(RecordStream& stream) {
    if (!SnapshotSettings::Current->CompactSnapshots) {
        Vector3 pitch{viewPitch, bodyYaw, 0};
        Vector3 yaw{0, bodyYaw, 0};
        // How far the spine leans: everybody finds that out alone.
        float spineRoll = 0;
        stream(weaponSwitchBlend, stanceBlend, pitch, yaw, weaponOffset, spineRoll);
        if (!stream.IsReading()) return;
        viewPitch = pitch.x;
        bodyYaw = yaw.y;
        return;
    }
    UnitFloat(stream, weaponSwitchBlend);
    UnitFloat(stream, stanceBlend);
    for (float* value : {&weaponOffset.pos.x, &weaponOffset.pos.y, &weaponOffset.pos.z})
        UnitFloat(stream, *value);
    for (float* value : {&weaponOffset.rot.x, &weaponOffset.rot.y, &weaponOffset.rot.z})
        Angle(stream, *value);
}

AimSnapshot::AimSnapshot() {
    samples.AddSample(0);
}

void AimSnapshot::Serialize(RecordStream& stream) {
    const SnapshotSettings& settings = *SnapshotSettings::Current;
    // In compact form the sender's choice travels as a flag and replaces this one on reading, so
    // both sides must agree on CompactSnapshots but not on FullAimSamples.
    bool hasSamples = settings.FullAimSamples || !settings.CompactSnapshots;
    stream(state);
    if (settings.CompactSnapshots) stream(hasSamples);
    if (hasSamples) {
        stream(samples);
        if (stream.IsReading()) CheckSamples();
        return;
    }
    const int last = samples.Count() - 1;
    float pitch = samples.GetValue(last, Pitch);
    float yaw = samples.GetValue(last, Yaw);
    PreciseAngle(stream, pitch);
    PreciseAngle(stream, yaw);
    if (stream.IsReading()) {
        samples.Clear();
        // The received look becomes the only sample, dated with the snapshot's time. AddSample has
        // to come first, because SetValue writes into the newest sample.
        samples.AddSample(time);
        samples.SetValue(Pitch, pitch);
        samples.SetValue(Yaw, yaw);
    }
}

void AimSnapshot::CheckSamples() const {
    const auto isFinite = [](float value) { return std::isfinite(value); };
    if (samples.Count() == 0 || !std::ranges::all_of(samples.GetTimes(), isFinite) ||
        !std::ranges::all_of(samples.GetValues(Pitch), isFinite) ||
        !std::ranges::all_of(samples.GetValues(Yaw), isFinite))
        throw ArgumentOutOfRangeException("samples");
}

int AimInterpolator::FindSampleIndex(float time, std::span<const float> times) {
    // Strictly greater: among 1, 1.5 and 2, the time 1.5 gives index 2, and the time 2 gives -1.
    const auto found = std::ranges::find_if(times, [time](float sample) { return sample > time; });
    return found == times.end() ? -1 : int(found - times.begin());
}

const AimSnapshot& AimInterpolator::Interpolate(const AimSnapshot& from, const AimSnapshot& to, float t) {
    const AimState& a = from.state;
    const AimState& b = to.state;
    AimState& state = result.state;
    state.weaponSwitchBlend = Lerp(a.weaponSwitchBlend, b.weaponSwitchBlend, t);
    state.stanceBlend = Lerp(a.stanceBlend, b.stanceBlend, t);
    state.weaponOffset = AngleMath::LerpTR(a.weaponOffset, b.weaponOffset, t);
    result.time = Lerp(from.time, to.time, t);

    // The two samples around the time, of which the older one may be the last of the older snapshot.
    const int next = FindSampleIndex(result.time, to.samples.GetTimes());
    const int newest = to.samples.Count() - 1;
    const FloatSampleChannel& before = next == 0 ? from.samples : to.samples;
    // With next at 0 the moment lies before the newer samples, so the way starts at the older
    // snapshot's last one. With -1 it has reached the newest: both ends are that sample, the
    // length is 0 and a part of 1 yields its value.
    const int i = next == 0 ? from.samples.Count() - 1 : next < 0 ? newest : next - 1;
    const int j = next < 0 ? newest : next;
    const float start = before.GetTimes()[i];
    const float length = to.samples.GetTimes()[j] - start;
    const float part = length > 0 ? (result.time - start) / length : 1;
    const auto look = [&](AimSnapshot::Channel channel) {
        return BetweenAngles(before.GetValue(i, channel), to.samples.GetValue(j, channel), part);
    };
    state.viewPitch = look(AimSnapshot::Pitch);
    state.bodyYaw = look(AimSnapshot::Yaw);
    return result;
}

}  // namespace game
