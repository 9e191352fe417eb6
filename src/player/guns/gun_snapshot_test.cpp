#include "player/guns/gun_snapshot.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/base/error.h"

namespace game {
namespace {

TEST(GunSnapshots, TravelByteForByte) {
    GunSnapshot snapshot;
    snapshot.magazineCapacity = 30;
    snapshot.capacity = 90;
    snapshot.gunState = GunState::Ready;
    snapshot.gunStateTime = 12.5f;
    snapshot.aimingState = AimingState::NotAiming;
    snapshot.aimingStateTime = 3;
    EXPECT_EQ(WriteRecord(snapshot),
              (std::vector<uint8_t>{0, 0, 0x1E, 0, 0x5A, 0, 4, 0, 0, 0x48, 0x41, 2, 0, 0, 0x40, 0x40, 0}));

    auto event = std::make_shared<ShotsEventMessage>();
    event->time = 12;
    event->shots.resize(8);
    event->shots[7].end = {1, 2, 3};
    snapshot.shotsEvents = {event, event};
    const std::vector<uint8_t> bytes = WriteRecord(snapshot);
    EXPECT_EQ(bytes.size(), 17u + 2 * (6 + 8 * 46));
    const auto read = ReadRecord<GunSnapshot>(bytes);
    ASSERT_EQ(read.shotsEvents.size(), 2u);
    EXPECT_EQ(read.shotsEvents[1]->shots[7].end, Vector3(1, 2, 3));
    EXPECT_EQ(WriteRecord(read), bytes);
}

TEST(GunSnapshots, WhatMakesNoSenseIsRefused) {
    const float notANumber = std::numeric_limits<float>::quiet_NaN();
    const auto refuses = [](auto change) {
        GunSnapshot snapshot;
        auto event = std::make_shared<ShotsEventMessage>();
        event->shots.resize(2);
        event->shots[1].surfaceHits.resize(1);
        change(snapshot, *event);
        snapshot.shotsEvents = {event};
        EXPECT_THROW(ReadRecord<GunSnapshot>(WriteRecord(snapshot)), ArgumentException);
    };
    refuses([&](GunSnapshot& snapshot, auto&) { snapshot.gunStateTime = notANumber; });
    refuses([&](GunSnapshot& snapshot, auto&) { snapshot.gunState = GunState(5); });
    refuses([&](GunSnapshot& snapshot, auto&) { snapshot.aimingState = AimingState(200); });
    refuses([&](auto&, ShotsEventMessage& event) { event.time = notANumber; });
    refuses([&](auto&, ShotsEventMessage& event) { event.shots[1].end.y = 1 / 0.0f; });
    refuses([&](auto&, ShotsEventMessage& event) { event.shots[1].recoil.Progress = notANumber; });
    refuses([&](auto&, ShotsEventMessage& event) { event.shots[1].surfaceHits[0].normal.x = notANumber; });
}

TEST(GunSnapshots, StatesChangeWhenTheirTimeHasCome) {
    const auto from = std::make_shared<GunSnapshot>();
    from->Time = 9;
    from->gunState = GunState::Ready;
    from->gunStateTime = 4;
    from->magazineCapacity = 5;
    const auto to = std::make_shared<GunSnapshot>();
    to->Time = 11;
    to->gunState = GunState::Reloading;
    to->gunStateTime = 10;
    to->magazineCapacity = 4;
    to->shotsEvents = {std::make_shared<ShotsEventMessage>()};

    GunSnapshotInterpolator interpolator;
    struct {
        float t, time;
        GunState state;
        float stateTime;
    } const cases[] = {{-1, 9, GunState::Ready, 4},
                       {0.5f, 10, GunState::Ready, 4},
                       {0.6f, 10.2f, GunState::Reloading, 10},
                       {2, 11, GunState::Reloading, 10}};
    for (const auto& test : cases) {
        const auto result =
            std::dynamic_pointer_cast<GunSnapshot>(interpolator.Interpolate(from, to, test.t));
        EXPECT_FLOAT_EQ(result->Time, test.time);
        EXPECT_EQ(result->gunState, test.state);
        EXPECT_EQ(result->gunStateTime, test.stateTime);
        EXPECT_EQ(result->magazineCapacity, 4);
        EXPECT_EQ(result->shotsEvents, to->shotsEvents);
    }
}

}  // namespace
}  // namespace game
