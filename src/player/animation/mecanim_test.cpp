#include <gtest/gtest.h>

#include <cmath>

#include "engine/maths/maths.h"
#include "player/movement/test_walker.h"

namespace game {
namespace {

class Mecanim : public testing::Test {
protected:
    Mecanim() {
        Loop::Step(0);
        TestWalker::Box({-100, -1, -100}, {100, 0, 100});
    }

    Client client;
    Client::Scope scope{client};
};

TEST_F(Mecanim, LayersAreSmallOnTheWire) {
    MecanimSnapshot snapshot;
    MecanimStateRecord& record = snapshot.record;
    record.layers.resize(2);
    MecanimLayerState& body = record.layers[0];
    body.stateHash = 7;
    body.normalizedTime = 2.37f;
    body.stateEnterTime = 10.5f;
    body.normalizedSpeed = 1.234f;
    MecanimLayerState& weapon = record.layers[1] = body;
    weapon.normalizedSpeed = 10;
    weapon.inTransition = true;
    weapon.transitionDuration = 0.2f;
    weapon.transitionOffset = 0.1f;
    record.floatValues = {0.07f, -0.07f, 5, 5.1f, 6};
    const std::vector<uint8_t> bytes = WriteRecord(snapshot);
    EXPECT_EQ(bytes.size(), 6u + 11 + 19);

    MecanimSnapshot read;
    read.time = 12.5f;
    // What a used record had before is gone.
    read.record = record;
    for (MecanimLayerState& layer : read.record.layers) layer.inTransition = layer.fromSnapshot = true;
    RecordStream stream(bytes);
    stream(read);
    ASSERT_EQ(read.record.layers.size(), 2u);
    for (int i = 0; i < 2; ++i) {
        const MecanimLayerState& layer = read.record.layers[i];
        EXPECT_EQ(layer.layerIndex, i);
        EXPECT_EQ(layer.time, 12.5f);
        EXPECT_EQ(layer.stateHash, 7);
        EXPECT_EQ(layer.normalizedTime, 0.37f);
        EXPECT_EQ(layer.stateEnterTime, 10.5f);
        EXPECT_NEAR(layer.normalizedSpeed, i ? 4.9f : 1.2f, 1e-5f);
        EXPECT_EQ(layer.inTransition, i == 1);
        EXPECT_EQ(layer.transitionDuration, i ? 0.2f : 0);
        EXPECT_FALSE(layer.fromSnapshot);
    }
    const float expected[] = {0.05f, -0.05f, 5, 0, 0.9f};
    for (int i = 0; i < 5; ++i) EXPECT_NEAR(read.record.floatValues[i], expected[i], 1e-5f) << i;
    for (size_t size = 0; size < bytes.size(); ++size)
        EXPECT_THROW(ReadRecord<MecanimSnapshot>({bytes.data(), size}), ArgumentOutOfRangeException);
}

TEST_F(Mecanim, LayersRunOnBetweenSnapshots) {
    MecanimLayerState from;
    from.time = 10;
    from.stateHash = 1;
    from.normalizedTime = 0.9f;
    from.normalizedSpeed = 1;
    MecanimLayerState to = from;
    to.time = 10.4f;
    to.normalizedTime = 0.1f;
    to.normalizedSpeed = 2;
    // Over the end of the loop.
    EXPECT_NEAR(MecanimInterpolator::BlendLayer(from, to, 0.5f).normalizedTime, 1, 1e-5f);
    EXPECT_NEAR(MecanimInterpolator::BlendLayer(from, to, 7).normalizedTime, 1.1f, 1e-5f);

    to.stateHash = 2;
    to.stateEnterTime = 10.2f;
    to.normalizedTime = 0.5f;
    to.inTransition = true;
    to.transitionDuration = 0.15f;
    const MecanimLayerState before = MecanimInterpolator::BlendLayer(from, to, 0.25f);
    EXPECT_EQ(before.stateHash, 1);
    EXPECT_NEAR(before.normalizedTime, 1, 1e-5f);
    EXPECT_FALSE(before.inTransition);
    const MecanimLayerState after = MecanimInterpolator::BlendLayer(from, to, 0.75f);
    EXPECT_EQ(after.stateHash, 2);
    EXPECT_NEAR(after.normalizedTime, 0.3f, 1e-5f);
    EXPECT_TRUE(after.inTransition);
    EXPECT_EQ(after.transitionDuration, 0.15f);
    EXPECT_FALSE(MecanimInterpolator::BlendLayer(from, to, 1).inTransition);

    // Records of different lengths: as far as both go.
    MecanimSnapshot longer;
    longer.record.layers = {from, from};
    longer.record.floatValues = {1, 1};
    MecanimSnapshot shorter;
    shorter.record.layers = {to};
    shorter.record.floatValues = {3};
    MecanimInterpolator interpolator;
    EXPECT_EQ(interpolator.Interpolate(longer, shorter, 0.5f).record.floatValues, (std::vector<float>{2, 1}));
    EXPECT_EQ(interpolator.Interpolate(shorter, longer, 0.5f).record.layers.size(), 1u);
}

TEST_F(Mecanim, FeetOnTheGroundStandStill) {
    TestWalker walker({}, "Characters/Ct/Blue");
    const BipedMap& body = *walker.movement->CharacterTransform().Find<BipedMap>();
    struct Case {
        bool crouches;
        float weaponSpeedFactor;
    };
    for (const Case& gait : {Case{false, 1}, {false, 0.8f}, {true, 1}}) {
        walker.movement->translationData.weaponSpeedFactor = gait.weaponSpeedFactor;
        for (int way = 0; way < 360; way += 45) {
            const float angle = float(way) * DegreesToRadians;
            const MovementInputs inputs{std::sin(angle), std::cos(angle), gait.crouches};
            walker.Walk(inputs, 1);
            Vector3 before[2]{body.LeftFoot->Position(), body.RightFoot->Position()};
            float slid = 0;
            int count = 0;
            for (int i = 0; i < 120; ++i) {
                walker.Step(inputs);
                for (int foot = 0; foot < 2; ++foot) {
                    const Vector3 now = (foot ? body.RightFoot : body.LeftFoot)->Position();
                    const Vector3 last = std::exchange(before[foot], now);
                    if (now.y > 0.1f || last.y > 0.1f) continue;
                    slid += Vector2{now.x - last.x, now.z - last.z}.Length();
                    ++count;
                }
            }
            ASSERT_GT(count, 20);
            const float share = slid / float(count) / TestWalker::frame / walker.Speed();
            EXPECT_LT(share, 0.25f) << way << " degrees at " << walker.Speed();
        }
    }
}

TEST_F(Mecanim, OthersSeeWhatTheOwnerDoes) {
    TestWalker own;
    TestWalker shown({50, 0, 0});
    own.mecanim->SwitchWeapon(44);
    MecanimSnapshot told;
    for (int frame = 0; frame < 900; ++frame) {
        if (frame == 500) own.mecanim->SetReloading();
        const bool turns = frame > 300 && frame < 400;
        own.movement->MovementDirector().SetAngles({0, turns ? float(frame - 300) : 0, 0});
        own.Step({0, frame % 200 < 100 && !turns ? 1.0f : 0, frame % 300 > 250, frame % 170 == 0});
        for (const MecanimLayerState& layer : told.record.layers) {
            // It may be a frame ahead, there where its owner is now.
            const NameHash state = shown.Shown(layer.layerIndex).name;
            EXPECT_TRUE(state == layer.stateHash || state == own.Shown(layer.layerIndex).name)
                << "frame " << frame << " layer " << layer.layerIndex;
        }
        told = ReadRecord<MecanimSnapshot>(WriteRecord(own.mecanim->GetSnapshot()));
        shown.mecanim->SetSnapshot(told);
        MovementSnapshot legs = own.movement->GetSnapshot();
        legs.position.x += 50;
        shown.movement->SetSnapshot(legs);
    }
    EXPECT_TRUE(shown.mecanim->GetAnimatorStateInfo(1).fromSnapshot);
    EXPECT_FALSE(own.mecanim->GetAnimatorStateInfo(1).fromSnapshot);
}

}  // namespace
}  // namespace game
