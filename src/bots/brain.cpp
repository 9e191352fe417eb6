#include "bots/brain.h"

#include <chrono>
#include <cmath>
#include <cstdio>

#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/physics/physics.h"
#include "hud/random_inputs_simulator.h"
#include "hud/tutorial_view.h"
#include "match/flags/dropped_flag_controller.h"
#include "match/flags/flag_manager.h"
#include "match/flags/flag_spawn_point.h"
#include "match/game_controller.h"
#include "match/seasonal/santa_clause_manager.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "matchdata/spawn_zone.h"
#include "player/aim_controller.h"
#include "player/bomb/bomb_manager.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/guns/gun_controller.h"
#include "player/movement/movement_controller.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/weapons/bomb_site.h"
#include "player/weapons/weapon_pickup_controller.h"
#include "player/weapons/weaponry_controller.h"
#include "settings/controls_settings_manager.h"
#include "weapons/gun_parameters.h"

namespace game {

REGISTER_CLASS(Brain);

namespace {

float Turn(float from, float to) {
    return std::remainder(to - from, 360.0f);
}
float YawOf(Vector3 way) {
    return std::atan2(way.x, way.z) * 57.29578f;
}
float FlatDistance(Vector3 a, Vector3 b) {
    return std::hypot(a.x - b.x, a.z - b.z);
}

}  // namespace

void Brain::OnCreate() {
    *RandomInputsSimulator::Mind = [this] { return Think(); };
}

void Brain::OnRemoved() {
    *RandomInputsSimulator::Mind = nullptr;
}

void Brain::OnFrame() {
    const Ref<GameController>& running = GameController::Instance();
    if (running && running->GetCurrentState()) figures.seconds += Time::Delta();
    if (running && running->IsPlayerAlive()) figures.alive += Time::Delta();
    if (!running || !running->IsPlayerAlive()) me = nullptr;
    // New players are told how to play, over the match, until they have read it.
    if (figures.thoughts == 0) {
        if (const Ref<TutorialView> tutorial = Scenes::FindComponent<TutorialView>())
            Object::Destroy(Ref<Object>(&tutorial->GetObject()));
    }
}

PlayerInputs Brain::Think() {
    const auto begin = std::chrono::steady_clock::now();
    PlayerInputs inputs;
    now = Time::Now(), delta = Time::Delta();
    match = GameController::Instance().OrNull();
    const PlayerController* player = match ? match->PlayerController().OrNull() : nullptr;
    if (!player) return inputs;
    if (player != me) {
        me = player;
        Begin();
    }
    Buy();
    if (now >= nextLook) Look();
    ChooseGoal(inputs);
    Walk(inputs);
    Fight(inputs);
    Aim(inputs);
    // What people do as well.
    const auto now_and_then = [&](float seconds) { return Chance(0, seconds) < delta; };
    if (now > freeUntil - 0.4f && now < freeUntil) inputs.Jump = true;
    if (!hold && now_and_then(25)) inputs.Jump = true;
    if (now < crouchEnd) inputs.Crouch = true;
    if (enemy && now_and_then(8)) crouchEnd = now + Chance(0.5f, 2);
    if (!enemy && !hold && inputs.Slot < 0) {
        const Ref<WeaponPickupController>& pickup = me->WeaponryController()->WeaponPickupController();
        if (pickup && (pickup->CanTakeNearbyWeapon() || pickup->CanRemotelyTakeWeapon()) && now_and_then(3))
            inputs.Pickup = true;
        if (now_and_then(60)) inputs.Drop = true;
        if (now_and_then(40)) inputs.Inspect = true;
        if (now_and_then(40)) inputs.Slot = int(random() % 8) + 1;
    }
    WatchSteps(inputs);
    ++figures.thoughts;
    figures.thinking += std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    return inputs;
}

// Another life.
void Brain::Begin() {
    if (figures.thoughts == 0)
        random.seed(unsigned(RoomClient::Current().LocalPlayer().Number()) * 7919u +
                    RoomClient::Current().LocalPlayer().Nickname().size());
    std::vector<Vector3> starts;
    for (const Ref<SpawnZone>& zone : Scenes::FindComponents<SpawnZone>())
        starts.push_back(zone->GetObject().Position());
    grid = &WalkGrid::Of(GameController::GetLevelName(), starts);
    born = now;
    enemy = nullptr;
    siteNode = -1, bought = 0, goalEnd = 0, nextWay = 0, way.clear(), hasThrown = false, throwStart = -100;
    nextBuy = now + Chance(0.3f, 1);
    markPlace = me->Transform().Position(), markTime = now, wantedSince = -1, freeUntil = 0;
}

Vector3 Brain::Eyes() const {
    return me->Transform().Position() + Vector3{0, 1.6f, 0};
}

bool Brain::Sees(Vector3 point) const {
    static const int mask = Layers::MaskOf(Layers::Bullet) | Layers::MaskOf(Layers::IgnoreMarkers);
    return !Physics::CastLine(Eyes(), point, mask);
}

void Brain::Buy() {
    if (now < nextBuy || bought >= 3 || !match->IsWeaponBuySupport() || !match->CanBuyWeapons()) return;
    nextBuy = now + Chance(0.4f, 1);
    const int money = PlayerPropertiesExtensions::GetMoney(match->Player());
    const bool paid = match->GetPlayerWeapons().size() > 0 && dynamic_cast<const IBombListener*>(match);
    const bool hasRifle = !me->WeaponryController()->IsSlotFree(1);
    std::vector<Ref<WeaponParameters>> offers;
    for (const Ref<WeaponParameters>& weapon : match->GetSalableWeapons()) {
        if (!match->CanBuyWeapon(weapon) || (paid && weapon->Cost() > money)) continue;
        const uint8_t slot = WeaponIdExtensions::GetSlot(weapon->Id());
        if (WeaponIdExtensions::IsGun(weapon->Id()) ? slot == 1 && (!hasRifle || (!paid && bought == 0))
                                                    : bought > 0)
            offers.push_back(weapon);
    }
    ++bought;
    if (offers.empty()) return;
    ++figures.buys;
    const_cast<GameController*>(match)->BuyWeapon(offers[random() % offers.size()]);
}

void Brain::Look() {
    nextLook = now + 0.1f;
    const Vector3 eyes = Eyes();
    const float yaw = me->AimController()->GetRotation().y;
    const PlayerController* best = nullptr;
    float bestDistance = 60;
    float nearest = 1e9f;
    Vector3 rumour;
    for (const auto& [number, other] : PlayerManager::Instance()->RemotePlayers()) {
        if (!other || !other->Player() || !match->IsEnemyPlayer(other->Player()) ||
            PlayerProperties::IsDead(other->Player()))
            continue;
        const Vector3 place = other->Transform().Position();
        const float distance = Vector3::Distance(place, eyes);
        // Shots and steps are heard.
        if (distance < nearest) nearest = distance, rumour = place;
        const float angle = std::abs(Turn(yaw, YawOf(place - eyes)));
        if (angle > (other.OrNull() == enemy ? 100.0f : 55.0f) && distance > 2.5f) continue;
        if (distance >= bestDistance) continue;
        if (!Sees(place + Vector3{0, 1.35f, 0}) && !Sees(place + Vector3{0, 1.7f, 0})) continue;
        best = other.OrNull(), bestDistance = distance;
    }
    if (nearest < 1e8f && now >= nextRumour) {
        nextRumour = now + Chance(3, 7);
        if (lastKnownTime < now - 4) lastKnown = rumour, lastKnownTime = now;
    }
    if (best && best != enemy) {
        if (!enemy || now - lostSince > 0.6f || best != enemy)
            seenSince = now, reaction = Chance(0.25f, 0.5f), nextError = 0;
        enemy = best;
    }
    if (best) {
        lostSince = now;
        lastKnown = best->Transform().Position(), lastKnownTime = now;
    } else if (enemy && now - lostSince > 0.3f) {
        enemy = nullptr;
    }
}

void Brain::ChooseGoal(PlayerInputs& inputs) {
    hold = false;
    goalReach = 1;
    const Vector3 place = me->Transform().Position();
    if (ChooseDefuseGoal(inputs) || ChooseFlagGoal() || ChooseHatGoal()) return;
    if (now < goalEnd && FlatDistance(place, goal) > 1.5f) return;
    goalEnd = now + Chance(4, 9);
    if (lastKnownTime > now - 6 && FlatDistance(lastKnown, place) > 2) {
        goal = lastKnown;
    } else if (!grid->Nodes().empty()) {
        goal = grid->Nodes()[random() % grid->Nodes().size()].place;
    }
}

bool Brain::ChooseDefuseGoal(PlayerInputs& inputs) {
    if (!BombManager::IsInitialized()) return false;
    const BombManager& bomb = *BombManager::Instance();
    const std::vector<Ref<BombSite>>& sites = bomb.BombSites();
    const uint8_t state = match->GetCurrentStateId();
    if (sites.empty() || (state != GameStateId::RoundRunning && state != GameStateId::BombPlanted))
        return false;
    const Vector3 place = me->Transform().Position();
    const int round = RoomPropertiesExtensions::GetRound(*RoomClient::Current().CurrentRoom());
    const BombSite& site = *sites[size_t(round * 7 + round / 2) % sites.size()];
    // Where one can stand there.
    if (siteNode < 0 || !site.IsInZone(grid->Nodes()[siteNode].place + Vector3{0, 0.5f, 0})) {
        std::vector<int> inside;
        for (int i = 0; i < int(grid->Nodes().size()); ++i)
            if (site.IsInZone(grid->Nodes()[i].place + Vector3{0, 0.5f, 0}) && grid->Nodes()[i].cost < 1.1f)
                inside.push_back(i);
        if (inside.empty()) return false;
        siteNode = inside[random() % inside.size()];
    }
    const Vector3 middle = grid->Nodes()[siteNode].place;
    if (bomb.IsBombPlanted() && !bomb.IsDone()) {
        const Vector3 at = bomb.GetBombPosition();
        if (me->GetTeam() == Team::Ct) {
            goal = at;
            goalReach = 0.6f;
            if (FlatDistance(at, place) < 1.3f) {
                hold = true;
                if (!enemy || now - seenSince < 0.2f) inputs.Action = true;
            }
            return true;
        }
        if (FlatDistance(at, place) < 12) return false;
        goal = at;
        return true;
    }
    if (me->GetTeam() == Team::Tr) {
        if (bomb.IsBomberMe()) {
            goal = middle;
            if (site.IsInZone(place + Vector3{0, 0.5f, 0}) && FlatDistance(place, middle) < 1 && !enemy) {
                hold = true;
                const Ref<WeaponController>& held = me->WeaponryController()->CurrentWeapon();
                if (held && held->WeaponId() == WeaponId::Bomb) {
                    inputs.Fire = true;
                } else {
                    inputs.Slot = 4;
                }
            }
            return true;
        }
        if (WeaponDropManager::IsInitialized()) {
            for (const auto& [id, drop] : WeaponDropManager::Instance()->GetDroppedWeapons()) {
                if (drop->WeaponId() != WeaponId::Bomb) continue;
                goal = drop->GetObject().Position(), goalReach = 0.3f;
                return true;
            }
        }
    }
    if (FlatDistance(place, middle) < 14) return false;
    goal = middle;
    return true;
}

bool Brain::ChooseFlagGoal() {
    if (!FlagManager::IsInitialized()) return false;
    const FlagManager& flags = *FlagManager::Instance();
    const Team mine = me->GetTeam(), theirs = TeamUtils::GetOpposite(mine);
    const auto whereIs = [&](Team team) -> Vector3 {
        const TeamFlagState& state = flags.GetFlagState(team);
        if (state.State == TeamFlagState::StateDropped) {
            for (const Ref<DroppedFlagController>& flag : Scenes::FindComponents<DroppedFlagController>())
                if (flag->Team() == team) return flag->Transform().Position();
        }
        if (state.State == TeamFlagState::StateTaken) {
            for (const auto& [number, other] : PlayerManager::Instance()->RemotePlayers())
                if (other && other->PlayerViewId() == state.PlayerId) return other->Transform().Position();
        }
        for (const Ref<FlagSpawnPoint>& point : Scenes::FindComponents<FlagSpawnPoint>())
            if (point->Team() == team) return point->GetObject().Position();
        return me->Transform().Position();
    };
    const TeamFlagState& wanted = flags.GetFlagState(theirs);
    const TeamFlagState& own = flags.GetFlagState(mine);
    if (wanted.State == TeamFlagState::StateNone) return false;
    goalReach = 0.3f;
    if (now < goalEnd) {
        // Looked up now and then only.
        return true;
    }
    goalEnd = now + 0.5f;
    if (wanted.State == TeamFlagState::StateTaken && wanted.PlayerId == me->PlayerViewId()) {
        for (const Ref<FlagSpawnPoint>& point : Scenes::FindComponents<FlagSpawnPoint>())
            if (point->Team() == mine) goal = point->GetObject().Position();
    } else if (own.State != TeamFlagState::StateAtBase && match->Player().Number() % 2 == 0) {
        goal = whereIs(mine);
    } else {
        goal = whereIs(theirs);
    }
    return true;
}

bool Brain::ChooseHatGoal() {
    if (!SantaClauseManager::IsInitialized()) return false;
    const SantaClauseManager& santa = *SantaClauseManager::Instance();
    if (!santa.IsHatSpawned() || santa.IsSantaClausExists()) return false;
    const Ref<Object> hat = Object::FindByName(SantaClauseManager::SantaClausHatName);
    if (!hat) return false;
    goal = hat->Position();
    goalReach = 0.3f;
    return true;
}

void Brain::Walk(PlayerInputs& inputs) {
    const Vector3 place = me->Transform().Position();
    const float yaw = me->AimController()->GetRotation().y;
    const auto go = [&](float direction, float speed) {
        const float side = Turn(yaw, direction) / 57.29578f;
        inputs.Horizontal = std::sin(side) * speed;
        inputs.Vertical = std::cos(side) * speed;
    };
    if (now < freeUntil) return go(freeYaw, 1);
    const bool isObjective = goalReach < 1;
    if (enemy && !hold && !isObjective) {
        const Ref<WeaponController>& weapon = me->WeaponryController()->CurrentWeapon();
        if (weapon && weapon->WeaponType() != WeaponType::Gun) {
            go(YawOf(enemy->Transform().Position() - place), 1);
            return;
        }
        // To the side and back, when there is room.
        if (now >= nextStrafe)
            nextStrafe = now + Chance(0.4f, 1.1f), strafe = std::round(Chance(-1.4f, 1.4f));
        if (strafe == 0) return;
        const float direction = yaw + 90 * strafe;
        const Vector3 next =
            place + Vector3{std::sin(direction / 57.29578f), 0, std::cos(direction / 57.29578f)} * 0.8f;
        const int node = grid->Nearest(next, 0.5f);
        if (node < 0 || std::abs(grid->Nodes()[node].place.y - place.y) > 0.6f) {
            strafe = 0;
            return;
        }
        go(direction, 1);
        return;
    }
    if (hold || FlatDistance(place, goal) < goalReach * 0.5f) return;
    const int here = grid->Nearest(place, 2);
    if (here < 0) {
        // On top of something: down again, to the next place below.
        for (float below = 1; below < 6; ++below) {
            const int node = grid->Nearest(place - Vector3{0, below, 0}, 4);
            if (node < 0) continue;
            const Vector3 to = grid->Nodes()[node].place;
            if (FlatDistance(place, to) < 0.3f) return go(yaw, 1);
            return go(YawOf(to - place), 1);
        }
        return go(yaw, 1);
    }
    if (now >= nextWay || Vector3::Distance(goal, wayGoal) > 3) {
        nextWay = now + Chance(1.5f, 2.5f);
        wayGoal = goal;
        way = grid->FindWay(here, grid->Nearest(goal, 3));
        step = 0;
        if (way.empty()) {
            ++figures.noWay, goalEnd = 0;
        }
    }
    if (way.empty()) return;
    while (step + 1 < way.size() && FlatDistance(place, grid->Nodes()[way[step]].place) < 0.3f) ++step;
    // The farthest one that lies straight ahead.
    size_t ahead = step;
    for (size_t next = step + 1; here >= 0 && next < std::min(way.size(), step + 10); ++next) {
        if (!grid->IsStraight(here, way[next])) break;
        ahead = next;
    }
    step = ahead;
    Vector3 to = grid->Nodes()[way[ahead]].place;
    if (ahead + 1 == way.size() && FlatDistance(place, to) < 0.6f) to = goal;
    if (FlatDistance(place, to) < 0.1f) return;
    float direction = YawOf(to - place);
    // Players don't go through each other: everybody keeps to the right.
    for (const auto& [number, other] : PlayerManager::Instance()->RemotePlayers()) {
        if (!other) continue;
        const Vector3 between = other->Transform().Position() - place;
        if (std::hypot(between.x, between.z) < 1.1f && std::abs(between.y) < 1.5f &&
            std::abs(Turn(direction, YawOf(between))) < 60) {
            direction = YawOf(between) + 75;
            break;
        }
    }
    go(direction, std::min(1.0f, std::max(0.4f, FlatDistance(place, to) * 3)));
}

void Brain::Fight(PlayerInputs& inputs) {
    const WeaponryController& weaponry = *me->WeaponryController();
    const Ref<WeaponController>& weapon = weaponry.CurrentWeapon();
    if (!weapon || inputs.Fire || inputs.Slot > 0 || inputs.Action) return;
    const bool wasPulled = std::exchange(trigger, false);
    // A grenade on its way.
    if (now < throwStart + 2.2f) {
        const float since = now - throwStart;
        if (since < 0.2f) inputs.Slot = throwSlot;
        inputs.Fire = since > 1 && since < 1.4f;
        return;
    }
    const float distance = FlatDistance(lastKnown, me->Transform().Position());
    if (!hasThrown && !enemy && lastKnownTime > now - 2 && distance > 7 && distance < 25) {
        if (const Ref<WeaponController> grenade = weaponry.GetPrimaryGrenadeController()) {
            hasThrown = true;
            throwStart = now, throwSlot = grenade->SlotIndex();
            return;
        }
    }
    const auto isLoaded = [&](uint8_t slot) {
        const auto* gun = dynamic_cast<const GunController*>(weaponry.GetWeaponController(slot).OrNull());
        return gun && !gun->IsCapacityEmpty();
    };
    const auto* gun = dynamic_cast<const GunController*>(weapon.OrNull());
    if (!gun || gun->IsCapacityEmpty()) {
        for (const uint8_t slot : {1, 2}) {
            if (isLoaded(slot)) {
                if (weapon->SlotIndex() != slot) inputs.Slot = slot;
                return;
            }
        }
    } else if (weapon->SlotIndex() == 2 && isLoaded(1) && !enemy) {
        inputs.Slot = 1;
        return;
    }
    if (gun && gun->MagazineCapacity() == 0 && gun->Capacity() > 0) {
        inputs.Reload = true;
        return;
    }
    if (!enemy) {
        if (gun && gun->IsCriticalMagazineAmmo() && gun->Capacity() > 0) inputs.Reload = true;
        return;
    }
    if (now - seenSince < reaction) return;
    const Vector3 rotation = me->AimController()->GetRotation();
    const Vector3 to = enemy->Transform().Position() - me->Transform().Position();
    const float range = to.Length();
    const float off = std::abs(Turn(rotation.y, YawOf(to)));
    if (!gun) {
        inputs.Fire = range < 2 && off < 20;
        return;
    }
    if (gun->GunParameters()->SightType() == SightType::SniperScope &&
        gun->CurrentAimingMode() == AimingState::NotAiming && range > 6 && now > nextAimPress) {
        nextAimPress = now + 1;
        inputs.Aim = true;
        return;
    }
    if (off > std::clamp(60 / std::max(range, 1.0f), 2.5f, 25.0f)) return;
    if (now >= burstEnd && now >= pauseEnd) {
        burstEnd = now + (range > 15 ? Chance(0.15f, 0.35f) : Chance(0.4f, 0.9f));
        pauseEnd = burstEnd + (range > 15 ? Chance(0.3f, 0.5f) : Chance(0.1f, 0.3f));
    }
    // Pistols want a pull for each shot.
    const bool single =
        weapon->SlotIndex() == 2 || gun->GunParameters()->SightType() == SightType::SniperScope;
    inputs.Fire = now < burstEnd && !(single && wasPulled);
    trigger = inputs.Fire;
    if (inputs.Fire) ++figures.shots;
}

void Brain::Aim(PlayerInputs& inputs) {
    const Vector3 rotation = me->AimController()->GetRotation();
    float yaw = rotation.y, up = 0;
    if (enemy) {
        if (now >= nextError) {
            nextError = now + 0.25f;
            const float skill = 1.2f + 5 * std::exp(-(now - seenSince) / 0.5f);
            errorX = Chance(-skill, skill) * 0.6f, errorY = Chance(-skill, skill);
        }
        const Vector3 to = enemy->Transform().Position() + Vector3{0, 1.3f, 0} - Eyes();
        yaw = YawOf(to) + errorY;
        up = std::atan2(to.y, std::hypot(to.x, to.z)) * 57.29578f + errorX;
    } else if (std::abs(inputs.Horizontal) + std::abs(inputs.Vertical) > 0.1f) {
        yaw = rotation.y + std::atan2(inputs.Horizontal, inputs.Vertical) * 57.29578f;
    } else if (lastKnownTime > now - 5) {
        yaw = YawOf(lastKnown - me->Transform().Position());
    }
    if (now < throwStart + 2.2f) yaw = YawOf(lastKnown - me->Transform().Position()), up = 14;
    if (enemy && now - seenSince < reaction) yaw = rotation.y, up = -rotation.x;
    const float share = 1 - std::exp(-delta * 11);
    const float most = 420 * delta;
    inputs.AimDelta = {std::clamp((up + rotation.x) * share, -most, most),
                       std::clamp(Turn(rotation.y, yaw) * share, -most, most)};
    // What the player's settings make of it.
    const ControlsSettings& settings = *ControlsSettingsManager::Instance()->Settings();
    float sensitivity = settings.Sensitivity;
    if (const auto* gun =
            dynamic_cast<const GunController*>(me->WeaponryController()->CurrentWeapon().OrNull());
        gun && gun->GunParameters()->SightType() != SightType::Default &&
        gun->CurrentAimingMode() == AimingState::Aiming)
        sensitivity = settings.ScopeSensitivity * gun->GunParameters()->ScopeAimSensitivityMult();
    if (sensitivity > 0) inputs.AimDelta = inputs.AimDelta / sensitivity;
}

// Who wants to go and doesn't get half a metre further in two seconds is stuck.
void Brain::WatchSteps(const PlayerInputs& inputs) {
    const Vector3 place = me->Transform().Position();
    // Nobody can go before a round begins.
    const uint8_t state = match->GetCurrentStateId();
    const bool wants = std::hypot(inputs.Horizontal, inputs.Vertical) > 0.5f &&
                       state != GameStateId::GameStarting && state != GameStateId::RoundStarting;
    if (wants) figures.walking += delta;
    if (!wants || FlatDistance(place, markPlace) > 0.5f) {
        markPlace = place, markTime = now;
        return;
    }
    const double since = now - markTime;
    if (since < 2) return;
    figures.stuck += since - delta < 2 ? since : delta;
    figures.longestStuck = std::max(figures.longestStuck, since);
    char text[100];
    std::snprintf(text, sizeof text, "%.0f,%.1f,%.0f", place.x, place.y, place.z);
    figures.stuckAt[text] += since - delta < 2 ? since : delta;
    if (now > freeUntil + 1) {
        freeUntil = now + Chance(0.5f, 1);
        freeYaw = Chance(0, 360);
        nextWay = 0, goalEnd = 0;
    }
}

}  // namespace game
