#pragma once

#include <map>
#include <random>
#include <string>
#include <vector>

#include "bots/walk_grid.h"
#include "core/world/team.h"
#include "engine/objects/component.h"
#include "player/player_inputs.h"

namespace game {

class GameController;
class PlayerController;
class WeaponryController;

// Plays the match of this client as a person of middling skill would. One for the client, outside of scenes:
//
//     Object::MakeWith<Brain>("Brain")->GetObject().SurviveSceneLoads();
class Brain : public Component {
public:
    struct Figures {
        double seconds = 0, alive = 0, walking = 0, stuck = 0, longestStuck = 0, thinking = 0;
        int thoughts = 0, shots = 0, buys = 0, plants = 0, noWay = 0;
        // Where they were stuck, rounded.
        std::map<std::string, double> stuckAt;
    };
    Figures figures;

    void OnCreate() override;
    void OnRemoved() override;
    void OnFrame() override;

private:
    PlayerInputs Think();
    void Begin();
    void Buy();
    void Look();
    void Aim(PlayerInputs& inputs);
    void Fight(PlayerInputs& inputs);
    void ChooseGoal(PlayerInputs& inputs);
    bool ChooseDefuseGoal(PlayerInputs& inputs);
    bool ChooseFlagGoal();
    bool ChooseHatGoal();
    void Walk(PlayerInputs& inputs);
    void WatchSteps(const PlayerInputs& inputs);
    bool Sees(Vector3 point) const;
    Vector3 Eyes() const;
    float Chance(float low, float high) { return std::uniform_real_distribution<float>(low, high)(random); }

    std::mt19937 random;
    const WalkGrid* grid = nullptr;
    const GameController* match = nullptr;
    const PlayerController* me = nullptr;
    float now = 0, delta = 0, born = 0;

    // The enemy before them.
    const PlayerController* enemy = nullptr;
    float seenSince = 0, lostSince = 0, reaction = 0.3f;
    Vector3 enemyPlace;
    Vector3 lastKnown;
    float lastKnownTime = -100;
    float nextLook = 0, nextBuy = 0, nextRumour = 0, nextError = 0, burstEnd = 0, pauseEnd = 0,
          nextAimPress = 0;
    float errorX = 0, errorY = 0, strafe = 0, nextStrafe = 0;
    bool trigger = false;
    int bought = 0;
    int siteNode = -1;
    float throwStart = -100;
    uint8_t throwSlot = 0;
    bool hasThrown = false;

    Vector3 goal;
    float goalEnd = 0, goalReach = 1;
    bool hold = false;
    std::vector<int> way;
    size_t step = 0;
    Vector3 wayGoal;
    float nextWay = 0;

    Vector3 markPlace;
    float markTime = 0, wantedSince = -1, freeUntil = 0, freeYaw = 0, crouchEnd = 0;
};

}  // namespace game
