#include "player/replication/object_player.h"

#include <gtest/gtest.h>

#include <deque>

#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "player/replication/player_snapshot.h"

namespace game {
namespace {

// Writes down what it is asked to blend.
class Playback : public ObjectPlayer, public Interpolator<PlayerSnapshot> {
public:
    float from = -1;
    float to = -1;
    float t = -1;
    int applied = 0;

    const PlayerSnapshot& Interpolate(const PlayerSnapshot& a, const PlayerSnapshot& b, float part) override {
        from = a.time;
        to = b.time;
        t = part;
        return a;
    }

protected:
    Interpolator<PlayerSnapshot>& GetInterpolator() override { return *this; }
    void ApplySnapshot(const PlayerSnapshot&) override { ++applied; }
};

class ObjectPlayerTest : public testing::Test {
protected:
    void Add(float time) {
        snapshots.emplace_back().time = time;
        playback->AddSnapshot(snapshots.back());
    }
    // The time that is shown.
    float Shown() const { return playback->from + (playback->to - playback->from) * playback->t; }

    Client client;
    Client::Scope scope{client};
    Ref<Playback> playback = Object::MakeWith<Playback>("playback");
    std::deque<PlayerSnapshot> snapshots;
};

TEST_F(ObjectPlayerTest, PlaysWhatWasATenthOfASecondAgo) {
    EXPECT_FALSE(playback->Play(5));
    Add(1);
    EXPECT_FALSE(playback->Play(1.05f));
    EXPECT_TRUE(playback->Play(1.1f));
    EXPECT_EQ(playback->t, 1);
    Add(1.2f);
    EXPECT_TRUE(playback->Play(1.25f));
    EXPECT_EQ(playback->from, 1);
    EXPECT_EQ(playback->to, 1.2f);
    EXPECT_NEAR(playback->t, 0.75f, 0.001f);
    // Nothing is made up beyond the newest.
    EXPECT_TRUE(playback->Play(9));
    EXPECT_EQ(playback->from, 1.2f);

    for (int i = 0; i < ObjectPlayer::BufferLength - 1; ++i) Add(2 + float(i));
    EXPECT_FALSE(playback->Play(1.2f));
    EXPECT_TRUE(playback->Play(1.4f));
    playback->Clear();
    EXPECT_FALSE(playback->Play(1.4f));
}

TEST_F(ObjectPlayerTest, TheClockFollowsTheSenders) {
    constexpr float frame = 0.02f;
    struct Case {
        // How much later than expected the next snapshot is from, and how much of that the next frame makes
        // up.
        float ahead;
        float madeUp;
    };
    for (const Case& c :
         {Case{0.05f, 0}, Case{0.08f, 0.02f}, Case{0.3f, 0.1f}, Case{-0.1f, -0.04f}, Case{0.6f, 0.6f}}) {
        playback = Object::MakeWith<Playback>("playback");
        float time = 10;
        for (int i = 0; i < 50; ++i, time += frame) {
            Add(time);
            Loop::Step(frame);
        }
        const float before = Shown();
        EXPECT_NEAR(before, time - 0.1f, 0.001f);
        Add(time + c.ahead);
        Loop::Step(frame);
        EXPECT_NEAR(Shown() - before, frame + c.madeUp, 0.001f) << c.ahead;
    }
}

}  // namespace
}  // namespace game
