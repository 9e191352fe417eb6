/*
 * Checks the buffer that carries a weapon's animation sounds, both the side that gives events away
 * and the side that plays them back. The fixture collects the ids the buffer reports, and HeardAt
 * empties that list before it passes on a time.
 */
#include <gtest/gtest.h>

#include "player/weapons/weapon_animation_event.h"

namespace game {

class TimedEventsTest : public testing::Test {
protected:
    TimedEventsTest() {
        buffer.MaxLength = 3;
        buffer.OnEvent = [this](const WeaponAnimationEventMessage& event) { heard.push_back(event.Id); };
    }
    std::vector<int> HeardAt(float time) {
        heard.clear();
        buffer.HandleEvents(time);
        return heard;
    }

    TimedEventBuffer<WeaponAnimationEventPayload> buffer;
    std::vector<int> heard;
};

using Heard = std::vector<int>;

TEST_F(TimedEventsTest, TravelInSixBytes) {
    const WeaponAnimationEventMessage event{uint8_t(WeaponAnimationEventType::MagazineIn), 12.5f, {}};
    // One byte for the id (MagazineIn is 40, 0x28), four for the float 12.5 (0x41480000, low byte
    // first) and one for the payload.
    EXPECT_EQ(WriteRecord(event), (std::vector<uint8_t>{0x28, 0, 0, 0x48, 0x41, 0}));
}

TEST_F(TimedEventsTest, AreToldWhenThePlaybackPassesThem) {
    buffer.SetEvents(WeaponAnimationEvents({{1, 4.9f, {}}, {2, 5, {}}, {3, 5.05f, {}}}));
    EXPECT_EQ(HeardAt(5), Heard{2});
    EXPECT_EQ(HeardAt(5), Heard{});
    EXPECT_EQ(HeardAt(5.25f), Heard{});
}

TEST_F(TimedEventsTest, ToldOnesMakeRoomFromTheFront) {
    HeardAt(1.03f);
    buffer.SetEvents(WeaponAnimationEvents({{1, 1, {}}, {2, 1.05f, {}}}));
    EXPECT_EQ(HeardAt(1.06f), Heard{2});
    EXPECT_EQ(HeardAt(1.09f), Heard{});
}

TEST_F(TimedEventsTest, TheSameSnapshotCountsOnce) {
    const WeaponAnimationEvents events({{1, 1, {}}});
    buffer.SetEvents(events);
    buffer.SetEvents(events);
    EXPECT_EQ(HeardAt(1), Heard{1});
    buffer.SetEvents(WeaponAnimationEvents({{1, 1, {}}, {2, 1, {}}, {3, 1, {}}, {4, 1, {}}}));
    buffer.HandleEvents(1, 0.1f);
    // HandleEvents is called directly here, so heard still holds the 1 from before: only 2, 3 and
    // 4 are new.
    EXPECT_EQ(heard, (Heard{1, 2, 3, 4}));
}

TEST_F(TimedEventsTest, OnesOwnAreGivenAwayOnceAndTheNewestOnly) {
    for (uint8_t id = 1; id <= 4; ++id) buffer.AddBufferedEvent({id, 1, {}});
    const std::vector<uint8_t> bytes = WriteRecord(buffer.TakeBufferedEvents());
    // One byte of count and three events of six bytes: 1 + 3 * 6 = 19. The first id is 2, since
    // MaxLength 3 has pushed out the oldest.
    EXPECT_EQ(bytes.size(), 19u);
    EXPECT_EQ(bytes[1], 2);
    EXPECT_EQ(buffer.TakeBufferedEvents().Count(), 0u);
}

}  // namespace game
