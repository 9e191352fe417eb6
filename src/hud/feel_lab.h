#pragma once

#include <functional>
#include <string>

#include "core/world/main_camera.h"
#include "engine/physics/box_collider.h"
#include "engine/render/camera.h"
#include "player/effects/effects_emitters.h"
#include "player/guns/gun_controller.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"

namespace game {

// For figures on how the game feels in the hands: players who see through their own eyes, with frames of any
// length on a virtual clock.
//
//     FeelLab lab(144);
//     lab.Add("ann", Team::Ct, {0, 0, 0});
//     lab.Inputs("ann").Vertical = 1;
//     lab.Run(2);
class FeelLab {
public:
    explicit FeelLab(double hz = 60, const LinkWeather& weather = {}, uint32_t seed = 1)
        : players(weather, seed), hz(hz) {}

    void Add(const std::string& name, Team team, Vector3 place, float yaw = 0, WeaponId gun = WeaponId::AKR) {
        players.Add(name, team, place, yaw);
        players.As(name, [&] {
            Log::SetEnabled(false);
            EffectsEmitters::Init(MainCamera::Instance()->Find<Camera>());
            const Ref<PlayerController> player = players.Find(name);
            player->SetMainCamera(Camera::Main());
            player->SetFPSView();
        });
        Take(name, gun);
        Run(2);
    }

    // Runs one frame for everybody; of 1/hz seconds unless told otherwise.
    void Frame(double seconds = 0) {
        if (seconds <= 0) seconds = 1 / hz;
        time += seconds;
        const auto due = uint32_t(time * 1000);
        if (due > advanced) players.room.network.Advance(due - advanced);
        advanced = due;
        for (const auto& guest : players.room.guests)
            guest->Do([&](RoomClient&) { Loop::Step(float(seconds)); });
    }
    void Run(double seconds) {
        for (const double end = time + seconds - 1e-6; time < end;) Frame();
    }

    PlayerInputs& Inputs(const std::string& name) { return players.inputs[name]; }
    // Where a client sees a player; no number while they aren't there.
    Vector3 Place(const std::string& client, const std::string& name) {
        return players.As(client, [&] {
            const Ref<PlayerController> player = players.Find(name);
            return player ? player->Transform().Position() : Vector3{NAN, NAN, NAN};
        });
    }
    void Take(const std::string& name, WeaponId gun) {
        players.As(name, [&] {
            players.Find(name)->WeaponryController()->SetWeapon(gun, WeaponSetMode::SetAndTake);
        });
    }
    // Looks at, or does something with, the gun in a player's hands.
    template <class F>
    auto WithGun(const std::string& name, F&& work) {
        return players.As(name, [&] { return work(GunOf(*players.Find(name))); });
    }
    static GunController& GunOf(const PlayerController& player) {
        return dynamic_cast<GunController&>(*player.WeaponryController()->CurrentWeapon());
    }
    int Shots(const std::string& name) {
        return WithGun(name, [](const GunController& gun) { return int(gun.ShotId()); });
    }

    // Makes a box in the level, for `prepareWorld`.
    static void Box(Vector3 centre, Vector3 size) {
        const Ref<BoxCollider> box = Object::MakeWith<BoxCollider>("box");
        box->GetObject().SetPosition(centre);
        box->SetSize(size);
    }

    TestPlayers players;
    const double hz;
    // Seconds since the beginning.
    double time = 0;

private:
    uint32_t advanced = 0;
};

}  // namespace game
