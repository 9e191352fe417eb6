#include <gtest/gtest.h>

#include <cmath>
#include <map>
#include <tuple>
#include <vector>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/physics/character_mover.h"
#include "matchdata/spawn_zone.h"
#include "modes/level_definition.h"
#include "player/movement/movement_modifiers.h"

namespace game {
namespace {

// Every place of a level that somebody gets to who walks, jumps and falls.
class Ways {
public:
    struct Place {
        Vector3 at;
        // The places from which one gets here.
        std::vector<size_t> from;
    };

    Ways() {
        for (const Ref<SpawnZone>& zone : Scenes::FindComponents<SpawnZone>()) {
            body->SetPosition(zone->GetObject().Position());
            if (Fly({}, 0)) Add();
        }
        starts = places.size();
        for (size_t i = 0; i < places.size(); ++i) GoOnFrom(i);
    }

    // Those from which nobody comes back to where they began.
    std::vector<Vector3> Traps() const {
        std::vector<bool> returns(places.size());
        std::vector<size_t> open;
        const auto mark = [&](size_t place) {
            if (!returns[place]) open.push_back(place);
            returns[place] = true;
        };
        for (size_t i = 0; i < starts; ++i) mark(i);
        for (size_t i = 0; i < open.size(); ++i) {
            const std::vector<size_t> before = places[open[i]].from;
            for (const size_t place : before) mark(place);
        }
        std::vector<Vector3> traps;
        for (size_t i = 0; i < places.size(); ++i) {
            if (!returns[i]) traps.push_back(places[i].at);
        }
        return traps;
    }

    std::vector<Place> places;

private:
    static constexpr float spacing = 0.5f, frame = 0.04f;

    // Adds where the body stands, if it is new.
    size_t Add() {
        const Vector3 at = body->Position();
        const auto number = [](float metres, float size) { return int(std::lround(metres / size)); };
        const auto [known, isNew] = numbers.try_emplace(
            {number(at.x, spacing), number(at.y, 0.4f), number(at.z, spacing)}, places.size());
        if (isNew) places.push_back({at, {}});
        return known->second;
    }

    // Through the air until there is ground; false when there is none.
    bool Fly(Vector3 velocity, float upwards) {
        const float gravity = MovementModifiers::Current->Gravity;
        while (body->Position().y > -3) {
            upwards -= gravity * frame;
            const float before = body->Position().y;
            mover->Move((velocity + Vector3::Up * upwards) * frame);
            if (mover->IsGrounded()) return true;
            // Under a ceiling.
            if (upwards > 0 && body->Position().y - before < upwards * frame / 2) upwards = 0;
        }
        return false;
    }

    void GoOnFrom(size_t start) {
        const Vector3 from = places[start].at;
        const auto come = [&] {
            const size_t place = Add();
            places[place].from.push_back(start);
        };
        bool isOpen = true;
        for (int yaw = 0; yaw < 360; yaw += 90) {
            const Vector3 way = Quaternion::Euler({0, float(yaw), 0}) * Vector3::Forward * spacing;
            body->SetPosition(from);
            for (int i = 0; i < 3; ++i) mover->Move(way / 3 - Vector3::Up * 0.02f);
            const bool isLevel =
                mover->IsGrounded() && Vector3::Distance(body->Position(), from + way) < 0.1f;
            isOpen &= isLevel;
            if (isLevel || mover->IsGrounded() || Fly({}, 0)) come();
        }
        // Amid open ground a jump leads nowhere else than a walk.
        if (isOpen) return;
        for (int yaw = 0; yaw < 360; yaw += 45) {
            for (const float speed : {1.5f, 4.5f}) {
                body->SetPosition(from);
                const Vector3 way = Quaternion::Euler({0, float(yaw), 0}) * Vector3::Forward;
                if (Fly(way * speed, MovementModifiers::Current->JumpSpeed)) come();
            }
        }
    }

    const Ref<Object> body = Assets::Load<Object>("Player/Walker")->Clone();
    const Ref<CharacterMover> mover = body->Find<CharacterMover>();
    std::map<std::tuple<int, int, int>, size_t> numbers;
    size_t starts = 0;
};

TEST(LevelWays, LeadNeitherOntoRoofsNorIntoTraps) {
    // The top of two crates that stand on each other on a terrace; metres.
    constexpr float highest = 3.8f;
    Client client;
    const Client::Scope scope(client);
    for (const Ref<LevelDefinition>& level : Assets::LoadAll<LevelDefinition>("Levels")) {
        SCOPED_TRACE(level->Name());
        Scenes::Load(level->SceneName());
        Loop::Step(0.02f);
        const Ways ways;
        EXPECT_GT(ways.places.size(), 3000u);
        for (const Ways::Place& place : ways.places)
            EXPECT_LT(place.at.y, highest) << place.at.x << " " << place.at.z;
        for (const Vector3 trap : ways.Traps()) ADD_FAILURE() << trap.x << " " << trap.y << " " << trap.z;
    }
}

}  // namespace
}  // namespace game
