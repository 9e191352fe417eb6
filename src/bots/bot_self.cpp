#include "bots/bot_self.h"

#include <algorithm>
#include <cmath>

#include "engine/maths/maths.h"
#include "engine/objects/scene.h"
#include "engine/physics/physics.h"
#include "match/game_controller.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/spawn_zone.h"
#include "player/aim/aim_controller.h"
#include "player/guns/gun_controller.h"
#include "player/movement/movement_controller.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/weaponry_controller.h"
#include "room/room_client.h"

namespace game {

// Walls and whatever else stops bullets, and smoke.
static constexpr int opaque = Layers::MaskOf(Layers::Bullet) | Layers::MaskOf(Layers::IgnoreMarkers);

std::vector<Ref<PlayerController>> BotSelf::FindMates(const GameController& match) {
    std::vector<Ref<PlayerController>> mates;
    for (const auto& [number, other] : PlayerManager::Instance()->RemotePlayers()) {
        const bool isMate = other && other->Player() && !PlayerProperties::IsDead(other->Player()) &&
                            !match.IsEnemyPlayer(other->Player());
        if (isMate) mates.push_back(other);
    }
    return mates;
}

Vector3 BotSelf::StartOf(game::Team team) {
    for (const Ref<SpawnZone>& zone : Scenes::FindComponents<SpawnZone>()) {
        if (zone->Team() == team) return zone->GetObject().Position();
    }
    return {};
}

std::vector<RoomPlayer> BotSelf::Team() const {
    std::vector<RoomPlayer> team =
        PlayerPropertiesExtensions::GetByTeam(RoomClient::Current().Players(), match.GetTeam(), false);
    std::ranges::sort(team, {}, &RoomPlayer::Number);
    return team;
}

Vector3 BotSelf::Place() const {
    return player.Transform().Position();
}
Vector3 BotSelf::Eyes() const {
    return PointOf(player, 1.6f);
}
Vector3 BotSelf::PointOf(const PlayerController& player, float height) {
    constexpr float crouched = 0.72f;
    const bool isLow = player.MovementController()->CurrentStateEnum() == MovementStateId::Crouch;
    return player.Transform().Position() + Vector3{0, isLow ? height * crouched : height, 0};
}
float BotSelf::Pitch() const {
    return -player.AimController()->GetRotation().x;
}
float BotSelf::Yaw() const {
    return player.AimController()->GetRotation().y;
}
float BotSelf::TurnTo(Vector3 point) const {
    return DeltaAngle(Yaw(), YawOf(point - Place()));
}

bool BotSelf::Sees(Vector3 point) const {
    return !Physics::CastLine(Eyes(), point, opaque);
}
bool BotSelf::IsFree(Vector3 from, Vector3 to) {
    return !Physics::CastLine(from + Vector3{0, 1.6f, 0}, to + Vector3{0, 1.2f, 0}, opaque);
}

const GunController* BotSelf::Gun() const {
    return dynamic_cast<const GunController*>(player.WeaponryController()->CurrentWeapon().OrNull());
}
const GunController* BotSelf::LoadedGun(uint8_t slot) const {
    const auto* gun =
        dynamic_cast<const GunController*>(player.WeaponryController()->GetWeaponController(slot).OrNull());
    return gun && !gun->IsCapacityEmpty() ? gun : nullptr;
}

float BotSelf::Reach() const {
    const Ref<WeaponController>& weapon = player.WeaponryController()->CurrentWeapon();
    if (!weapon) return 0;
    switch (WeaponIdExtensions::GetGunType(weapon->WeaponId())) {
        case GunType::Pistol:
            return 25;
        case GunType::Smg:
            return 35;
        case GunType::Shotgun:
            return 15;
        case GunType::Rifels:
            return 60;
        default:
            return 2;
    }
}

float BotSelf::YawOf(Vector3 way) {
    return std::atan2(way.x, way.z) * RadiansToDegrees;
}
Vector3 BotSelf::Towards(float yaw) {
    return {std::sin(yaw * DegreesToRadians), 0, std::cos(yaw * DegreesToRadians)};
}
float BotSelf::FlatDistance(Vector3 a, Vector3 b) {
    return std::hypot(a.x - b.x, a.z - b.z);
}

}  // namespace game
