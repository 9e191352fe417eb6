/*
 * Checks how aim samples are recorded, sent and played back. The tests build snapshots with Make,
 * pass them through real bytes with Sent, and let the interpolator say where the player looks at a
 * moment in between. Expected numbers are mostly compared exactly, so a change to the byte layout
 * or to the choice of samples shows up here.
 */
#include "player/aim/aim_snapshot.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "player/snapshot_settings.h"

namespace game {

class AimSnapshotTest : public testing::Test {
protected:
    struct Sample {
        float time, pitch, yaw;
    };
    static AimSnapshot Make(float time, const std::vector<Sample>& samples) {
        AimSnapshot snapshot;
        snapshot.time = time;
        snapshot.samples.Clear();
        for (const Sample& sample : samples) {
            snapshot.samples.AddSample(sample.time);
            snapshot.samples.SetValue(AimSnapshot::Pitch, sample.pitch);
            snapshot.samples.SetValue(AimSnapshot::Yaw, sample.yaw);
        }
        return snapshot;
    }
    // As others receive it.
    static AimSnapshot Sent(const AimSnapshot& snapshot) {
        AimSnapshot received;
        // The time isn't part of the record, and reading a lone look dates its sample with it, so
        // it must be set before the stream runs.
        received.time = snapshot.time;
        const std::vector<uint8_t> bytes = WriteRecord(snapshot);
        RecordStream stream(bytes);
        stream(received);
        return received;
    }

    Client client;
    // Declared after the client it refers to, so that it is destroyed first.
    Client::Scope scope{client};
    AimInterpolator interpolator;
};

TEST_F(AimSnapshotTest, SamplesTravelAndAConstantNumberOnce) {
    FloatSampleChannel channel(2);
    const float yaws[] = {10, 11, 12};
    for (int i = 0; i < 3; ++i) {
        channel.AddSample(1 + 0.1f * float(i));
        channel.SetValue(0, 5);
        channel.SetValue(1, yaws[i]);
    }
    const std::vector<uint8_t> bytes = WriteRecord(channel);
    // The count 3 in four bytes, then 1 and a single 5 for the constant number, then 0 and the
    // list 10, 11, 12, and last the times 1, 1.1 and 1.2: 34 bytes.
    EXPECT_EQ(bytes, (std::vector<uint8_t>{3,    0,    0,    0,    1,    0,    0,    0xa0, 0x40, 0,    0, 0,
                                           0x20, 0x41, 0,    0,    0x30, 0x41, 0,    0,    0x40, 0x41, 0, 0,
                                           0x80, 0x3f, 0xcd, 0xcc, 0x8c, 0x3f, 0x9a, 0x99, 0x99, 0x3f}));
    FloatSampleChannel read(2);
    RecordStream stream(bytes);
    stream(read);
    EXPECT_EQ(read.GetValue(2, 0), 5);
    EXPECT_EQ(read.GetValue(2, 1), 12);

    // A count of 21 is one more than the capacity. It is refused before it is stored, so the
    // channel still has its three samples.
    const std::vector<uint8_t> tooMany{21, 0, 0, 0};
    RecordStream bad(tooMany);
    EXPECT_THROW(bad(read), ArgumentOutOfRangeException);
    EXPECT_EQ(read.Count(), 3);
}

TEST_F(AimSnapshotTest, RecordingStartsAgainWithThe20thSample) {
    FloatSampleChannel channel(1);
    // Times 0 to 18 fill 19 samples; the 20th, with time 19, becomes the first again.
    for (int i = 0; i < 20; ++i) channel.AddSample(float(i));
    EXPECT_EQ(channel.Count(), 1);
    EXPECT_EQ(channel.GetTimes()[0], 19);
}

TEST_F(AimSnapshotTest, WithoutAllSamplesTheLastLookTravels) {
    AimSnapshot snapshot = Make(2, {{1, 0, 0}, {2, 5, 370}});
    snapshot.state.weaponOffset = {{0.5f, 0, 0}, {190, 0, 0}};
    // 8 bytes of state, 1 for the flag that no samples follow, and 2 each for pitch and yaw.
    EXPECT_EQ(WriteRecord(snapshot).size(), 13u);
    const AimSnapshot received = Sent(snapshot);
    EXPECT_EQ(received.state.weaponOffset.pos.x, 0.5f);
    // 190 is sent as the signed angle -170, and a single byte holds that only roughly. The yaw of
    // 370 likewise comes back as 10, but exactly, as it has two bytes.
    EXPECT_NEAR(received.state.weaponOffset.rot.x, -169.2f, 1e-4f);
    const AimState& state = interpolator.Interpolate(received, received, 1).state;
    EXPECT_EQ(state.viewPitch, 5);
    EXPECT_EQ(state.bodyYaw, 10);

    const AimSnapshot next = Sent(Make(4, {{4, 15, 30}}));
    // The moment is 2.5, a quarter of the way from the sample at 2 to the one at 4: 10 + 20 * 0.25
    // = 15.
    EXPECT_EQ(interpolator.Interpolate(received, next, 0.25f).state.bodyYaw, 15);
}

TEST_F(AimSnapshotTest, EachTurnOfTheHeadIsPlayedBack) {
    SnapshotSettings::Current->FullAimSamples = true;
    const AimSnapshot from = Sent(Make(1, {{0.9f, 0, 170}, {1, 0, 179}}));
    // A flick to the right and back, across the half turn.
    const AimSnapshot to = Sent(Make(2, {{1, 0, 179}, {1.5f, 40, -91}, {2, 0, -181}}));
    const auto yawAt = [&](float t) { return interpolator.Interpolate(from, to, t).state.bodyYaw; };
    EXPECT_EQ(yawAt(0), 179);
    EXPECT_EQ(yawAt(0.25f), 224);
    // At 1.5 exactly, the sample of that time begins the next stretch, so its own number comes
    // out, unwrapped.
    EXPECT_EQ(yawAt(0.5f), -91);
    EXPECT_EQ(interpolator.Interpolate(from, to, 0.5f).state.viewPitch, 40);
    EXPECT_EQ(yawAt(1), -181);

    // A snapshot in between was lost: the older one's last sample bridges the gap.
    const AimSnapshot late = Sent(Make(3, {{2, 0, 199}, {3, 0, 199}}));
    // The moment is 1.5, before the newer samples at 2 and 3, so it lies halfway from 179 at 1 to
    // 199 at 2.
    EXPECT_EQ(interpolator.Interpolate(from, late, 0.25f).state.bodyYaw, 189);
}

TEST_F(AimSnapshotTest, SamplesThatNobodyCanPlayBackAreRefused) {
    SnapshotSettings::Current->FullAimSamples = true;
    // The channel itself accepts a count of 0; it is the snapshot's own check that throws.
    EXPECT_THROW(Sent(Make(1, {})), ArgumentOutOfRangeException);
    EXPECT_THROW(Sent(Make(1, {{1, 0, std::numeric_limits<float>::quiet_NaN()}})),
                 ArgumentOutOfRangeException);
}

}  // namespace game
