#include "player/sound/ambient_sound.h"

#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/character_mover.h"
#include "engine/sound/heard_sounds.h"
#include "engine/sound/sound.h"
#include "player/sound/ambient_sound_trigger.h"
#include "player/sound/ambient_sound_zone.h"

namespace game {
namespace {

class AmbientSoundTest : public testing::Test {
protected:
    AmbientSoundTest() { Sound::LoadBank("Ambience"); }

    // A child of the level's sounds with boxes of 4 m, one beside the other.
    void MakeZone(const char* tag, std::vector<float> boxes) {
        const Ref<Object> zone = Object::Make("zone", level);
        zone->SetTag(tag);
        for (const float x : boxes) {
            const Ref<BoxCollider> box = Object::MakeWith<BoxCollider>("box", zone);
            box->SetSize({4, 4, 4});
            box->GetObject().SetPosition({x, 0, 0});
        }
    }
    // What has begun while the listener went there.
    std::string GoTo(float x) {
        walker->GetObject().SetPosition({x, 0, 0});
        for (int i = 0; i < 3; ++i) Loop::Step(0.02f);
        return ears.Take();
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    HeardSounds ears;
    const Ref<Object> level = Object::Make("AmbientSound");
    const Ref<CharacterMover> walker = Object::MakeWith<CharacterMover>("walker");
};

TEST_F(AmbientSoundTest, ZonesAreHeardByWhoIsInOneOfTheirBoxes) {
    level->SetTag("AmbientType/LevelSandstone");
    MakeZone("AmbientType/Clock", {10, 13});
    MakeZone("AmbientType/Attic", {20});
    AmbientSound::Play();
    EXPECT_EQ(ears.Take().substr(0, 19), "LevelSandstone wind");
    EXPECT_EQ(log.Count("Unsupported AmbientType AmbientType/Attic"), 1);
    EXPECT_EQ(log.Count("AmbientSound AmbientType/Attic is invalid"), 1);

    EXPECT_EQ(GoTo(10), "");
    const Ref<AmbientSoundTrigger> body = AmbientSoundTrigger::Create(*walker);
    EXPECT_EQ(GoTo(9), "Clock @0,0,0; ");
    EXPECT_EQ(GoTo(11.5f), "");
    EXPECT_EQ(GoTo(14), "");
    EXPECT_EQ(ears.Playing().find("exit"), std::string::npos);
    GoTo(18);
    EXPECT_NE(ears.Playing().find("Clock exit=1"), std::string::npos);
    EXPECT_EQ(GoTo(14), "Clock @0,0,0; ");
    // Somebody else is looked through.
    body->GetObject().SetActive(false);
    Loop::Step(0.02f);
    body->GetObject().SetActive(true);
    EXPECT_EQ(GoTo(14), "Clock @0,0,0; ");
    EXPECT_EQ(GoTo(20), "");
}

TEST_F(AmbientSoundTest, AZoneFallsSilentWhenWhoListensIsGone) {
    level->SetTag("AmbientType/LevelSandstone");
    MakeZone("AmbientType/Clock", {10});
    AmbientSound::Play();
    AmbientSoundTrigger::Create(*walker);
    EXPECT_NE(GoTo(10).find("Clock"), std::string::npos);
    EXPECT_EQ(ears.Playing().find("Clock exit=1"), std::string::npos) << ears.Playing();
    Object::DestroyNow(&walker->GetObject());
    Loop::Step(0.02f);
    EXPECT_NE(ears.Playing().find("Clock exit=1"), std::string::npos) << ears.Playing();
}

// The physics may tell of an exit twice.
TEST_F(AmbientSoundTest, ALeaveTooManyLeavesNoSoundPlayingForEver) {
    level->SetTag("AmbientType/LevelSandstone");
    MakeZone("AmbientType/Clock", {10});
    AmbientSound::Play();
    ears.Take();
    const Ref<AmbientSoundZone> zone = level->FindInChildren<AmbientSoundZone>();
    zone->Leave();
    zone->Enter();
    EXPECT_EQ(ears.Take(), "");
    zone->Enter();
    EXPECT_EQ(ears.Take(), "Clock @0,0,0; ");
    zone->Leave();
    EXPECT_NE(ears.Playing().find("Clock exit=1"), std::string::npos) << ears.Playing();
}

TEST_F(AmbientSoundTest, LevelsWithoutSoundsHaveTheUsualAir) {
    Object::DestroyNow(level);
    AmbientSound::Play();
    EXPECT_EQ(ears.Take().substr(0, 17), "LevelDefault wind");
    Object::DestroyNow(Object::FindByName("AmbientSound"));
    EXPECT_EQ(ears.Playing(), "");
    EXPECT_EQ(log.Count("error"), 0);
}

}  // namespace
}  // namespace game
