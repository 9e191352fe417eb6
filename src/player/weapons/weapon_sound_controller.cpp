#include "player/weapons/weapon_sound_controller.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "core/world/main_camera.h"
#include "engine/objects/loop.h"
#include "matchdata/sound_parameter_names.h"
#include "player/player_controller.h"
#include "player/weapons/weapon_assets.h"
#include "player/weapons/weapon_sound_parameters.h"

namespace game {

REGISTER_CLASS(WeaponSoundController);
REGISTER_CLASS(KnifeSoundController);
REGISTER_CLASS(GrenadeSoundController);

void WeaponSoundController::PreInitialize(const WeaponAssets& assets) {
    Controller::PreInitialize(assets);
    const WeaponSoundParameters& parameters = *assets.SoundParameters;
    for (const WeaponEventSound& sound : parameters.EventSounds()) {
        const SoundEvent tps = SoundEventUtil::Find(sound.TpsSoundEvent());
        eventSounds.push_back({sound.EventType(), SoundEventUtil::Find(sound.FpsSoundEvent()), tps,
                               tps.ParameterIndex(SoundParameterNames::TeamEnemy)});
    }
    fpsDeploySound = SoundEventUtil::Find(parameters.FpsDeploySoundEvent());
    tpsDeploySound = SoundEventUtil::Find(parameters.TpsDeploySoundEvent());
}

void WeaponSoundController::SetAsPrimary() {
    Controller::SetAsPrimary();
    if (IsFpsViewMode()) {
        deploying = fpsDeploySound.Make();
    } else if (tpsDeploySound && !IsOutOfRange()) {
        deploying = tpsDeploySound.Make();
        deploying.SetPlace(GetOwnerPlace());
    }
    deploying.Start();
    deploying.Release();
    deployFrame = Time::FrameCount();
}

void WeaponSoundController::SetAsSecondary() {
    Controller::SetAsSecondary();
    if (deployFrame == Time::FrameCount()) deploying.Stop();
    deploying = {};
}

void WeaponSoundController::PlayAnimationEventSound(WeaponAnimationEventType type) {
    // The last one of a type counts.
    const auto found = std::find_if(eventSounds.rbegin(), eventSounds.rend(),
                                    [type](const EventSound& sound) { return sound.type == type; });
    if (found == eventSounds.rend()) return;
    if (IsFpsViewMode()) {
        found->fps.PlayOnce();
    } else if (!IsOutOfRange()) {
        found->tps.PlayOnceAt(GetOwnerPlace(), {{found->teamEnemy, GetTeammateValue()}});
    }
}

float WeaponSoundController::GetTeammateValue() const {
    return SoundParameterNames::GetTeamValue(Player()->GetTeam());
}

bool WeaponSoundController::IsFartherThan(float metres) const {
    return Vector3::Distance(Player()->Transform().Position(),
                             MainCamera::Instance()->Transform().Position()) > metres;
}

SoundPlace WeaponSoundController::GetOwnerPlace() const {
    if (!HasPlayer()) {
        LoggerOf<WeaponSoundController>().Warning("Player is not set, maybe already destroyed?");
        return {};
    }
    const Object& owner = Player()->Transform();
    return {owner.Position(), owner.Forward(), owner.Up()};
}

}  // namespace game
