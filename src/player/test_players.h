#pragma once

#include <map>
#include <string>

#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/maths/random.h"
#include "engine/physics/box_collider.h"
#include "engine/sound/sound.h"
#include "inventory/inventory_manager.h"
#include "matchdata/game_template_pool.h"
#include "matchdata/player_properties_extensions.h"
#include "player/bomb/bomb_manager.h"
#include "player/bomb/bomb_site.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/grenades/grenade_manager.h"
#include "player/hits/hit_manager.h"
#include "player/hits/player_hit_controller.h"
#include "player/player_controller.h"
#include "player/player_inputs.h"
#include "player/player_manager.h"
#include "player/radar/radar_manager.h"
#include "player/weapons/weapon_manager.h"
#include "room/test_room.h"

namespace game {

// Whole players, each with a client of their own, in one room and on one flat floor:
//
//     TestPlayers players;
//     players.Add("ann", Team::Ct, {0, 0, 0});
//     players.Add("bob", Team::Tr, {0, 0, 5});
//     players.inputs["ann"].Vertical = 1;
//     players.Run(1);
//     players.As("bob", [&] { EXPECT_GT(players.Find("ann")->Transform().Position().z, 1); });
class TestPlayers {
public:
    explicit TestPlayers(const LinkWeather& weather = {}, uint32_t seed = 1) : room(seed, weather) {}

    // Runs something on that player's client.
    template <class F>
    auto As(const std::string& name, F&& work) {
        Client::Scope scope(guests.at(name)->client);
        return work();
    }
    // Brings a player into the room and spawns them there. The rest is done when everybody has seen it.
    void Add(const std::string& name, Team team, Vector3 place, float yaw = 0) {
        Guest& guest = room.AddConnected(name);
        guests[name] = &guest;
        inputs[name] = {};
        As(name, [&] {
            PrepareWorld(name);
            prepareWorld();
        });
        guest.Do([&](RoomClient& client) { client.JoinOrCreateRoom("match", room.options); });
        room.Until([&] { return guest.Has("JoinedRoom"); });
        Spawn(name, team, place, yaw);
        room.Until([&] { return IsKnownToAll(name); });
    }

    // Begins their first life, or another one, with so many seconds in which nothing hurts them.
    void Spawn(const std::string& name, Team team, Vector3 place, float yaw = 0, float protection = 0) {
        As(name, [&] {
            PlayerPropertiesExtensions::SetTeam(RoomClient::Current().LocalPlayer(), team);
            PlayerManager::Instance()->Instantiate(team, place, Quaternion::Euler({0, yaw, 0}), 100, 100,
                                                   true, protection > 0, protection);
        });
    }
    // Kills somebody by a shot that leaves nobody alive.
    void Kill(const std::string& shooter, const std::string& victim) {
        As(shooter, [&] {
            HitsMessage shot;
            shot.direction = {0, 0, 1};
            shot.weaponId = WeaponId::AKR;
            shot.hits.resize(1);
            shot.hits[0].Damage = 1000;
            Find(victim)->HitController()->StrictHit(shot, Find(shooter)->HitController());
        });
    }
    // That player as the current client knows them; missing while they aren't there.
    Ref<PlayerController> Find(const std::string& name) {
        const RoomPlayer local = RoomClient::Current().LocalPlayer();
        if (local.Nickname() == name) return PlayerManager::Instance()->Controller();
        for (const RoomPlayer& player : RoomClient::Current().Players()) {
            if (player.Nickname() == name) return PlayerManager::Instance()->GetController(player.Number());
        }
        return nullptr;
    }

    // Runs frames of 16 ms for everybody, in which the players do what is written in `inputs`. One whose
    // entry was erased is left to others.
    void Run(float seconds) { room.Run(uint32_t(seconds * 1000)); }

    std::map<std::string, PlayerInputs> inputs;
    // Makes what else each player's client needs, before it comes into the room.
    std::function<void()> prepareWorld = [] {};
    TestRoom room;
    // Warnings and errors of all clients.
    std::string complaints;

private:
    void PrepareWorld(const std::string& name) {
        Log::SetListener([this, name](LogLevel level, std::string_view tag, std::string_view text) {
            if (level >= LogLevel::Warning)
                complaints.append(name).append(": ").append(tag).append(": ").append(text) += '\n';
        });
        Random::Seed(uint32_t(guests.size()));
        const Ref<BoxCollider> floor = Object::MakeWith<BoxCollider>("floor");
        floor->GetObject().SetPosition({0, -0.5f, 0});
        floor->SetSize({200, 1, 200});
        // The bomb may be planted around the middle.
        const Ref<Object> site = Object::Make("site");
        site->SetLocalScale({20, 6, 20});
        site->Add<BombSite>();
        // A camera that sees everybody.
        Assets::Load<Object>("Camera/MainCamera")->Clone()->SetPosition({0, 2, -10});
        for (const char* bank : {"Game", "Weapons"}) Sound::LoadBank(bank);
        InventoryManager::Init();
        WeaponManager::Instance()->Init();
        PlayerManager::Instance()->Init("Ct", {"Ct", {"Blue", "Grey"}}, 1, "Tr", {"Tr", {"Sand", "Olive"}},
                                        1);
        HitManager::Instance()->Init(false);
        const auto templates = std::make_shared<GameTemplatePool>(PlayerManager::Instance());
        templates->RegisterTemplate<WeaponDropManager>();
        templates->RegisterTemplate<GrenadeManager>();
        templates->RegisterTemplate<BombManager>();
        templates->RegisterTemplate<RadarManager>();
        RoomClient::Current().Objects().SetPool(templates);
        Loop::Add(FramePhase::PointerEvents, [this, name] {
            const Ref<PlayerController>& player = PlayerManager::Instance()->Controller();
            if (player && inputs.contains(name)) player->SetInputs(inputs[name], Time::Delta());
        });
    }
    bool IsKnownToAll(const std::string& name) {
        for (const auto& [other, guest] : guests) {
            if (!As(other, [&] { return bool(Find(name)); })) return false;
        }
        return true;
    }

    std::map<std::string, Guest*> guests;
};

}  // namespace game
