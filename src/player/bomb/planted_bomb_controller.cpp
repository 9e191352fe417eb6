#include "player/bomb/planted_bomb_controller.h"

#include <limits>

#include "core/log/log2.h"
#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "engine/render/particle_system.h"
#include "engine/text/format_text.h"
#include "player/bomb/bomb_extended_parameters.h"
#include "player/bomb/bomb_indicator.h"
#include "player/bomb/bomb_sound_parameters.h"
#include "player/occlusion/object_occlusion_controller.h"
#include "player/occlusion/occlusion_control.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_lod_group.h"
#include "player/weapons/weapon_material_manager.h"
#include "room/room_client.h"
#include "weapons/bomb_parameters.h"

namespace game {

REGISTER_CLASS(PlantedBombController);

// About the size of the model, in metres.
static constexpr Vector3 BoxSize{0.3f, 0.16f, 0.22f};

void PlantedBombController::PreInitialize(const Ref<BombParameters>& parameters,
                                          const Ref<BombSoundParameters>& sounds,
                                          const Ref<BombExtendedParameters>& extended) {
    bombParameters = parameters;
    soundParameters = sounds;
    extendedParameters = extended;
    const Ref<Object> self(&GetObject());

    const Ref<Object> model = WeaponAssetNames::LoadWeaponModel(WeaponId::Bomb)->Clone(self);
    const Ref<WeaponLodGroup> lodGroup = GetRequiredComponent<WeaponLodGroup>(*model);
    lodGroup->Initialize(WeaponId::Bomb);
    lodGroup->SetLayer(1);
    WeaponMaterialManager::Instance()->SetDefaultMaterial(*lodGroup, WeaponId::Bomb);
    indicator = GetRequiredComponentInChildren<BombIndicator>(*model);
    indicator->Init();

    const Ref<Object> explosion = extended->ExplosionParticle()->GetObject().Clone(self);
    explosion->SetLocalPosition(extended->ExplosionParticleOffset());
    explosion->SetActive(false);
    explosionParticle = explosion->Find<ParticleSystem>();

    const Ref<BoxCollider> box = GetObject().Add<BoxCollider>();
    box->SetSize(BoxSize);
    // Nobody stumbles over it.
    box->SetTrigger(true);
    GetObject().SetLayer(Layers::Dropped);
    // As large as the collider.
    occlusionController = GetObject().Add<ObjectOcclusionController>();
    occlusionController->PreInitialize();
    GetObject().SetActive(false);
}

void PlantedBombController::Plant(Vector3 position, float yaw, double serverTime,
                                  std::function<void()> beepHandler) {
    if (isPlanted) throw Exception("Bomb already has been planted!");
    const Vector3 angles = extendedParameters->BombRotation();
    GetObject().SetPosition(position + extendedParameters->BombOffset());
    GetObject().SetAngles({angles.x, yaw, angles.z});
    plantServerTime = serverTime;
    plantTime = Time::Now();
    beepStep = 0;
    isPlanted = true;
    isBeeping = true;
    onBeep = std::move(beepHandler);
    GetObject().SetActive(true);
    indicator->SetFlare(extendedParameters->PlantedIndicatorFlare());
    OcclusionControl::Instance()->Register(occlusionController);
    occlusionController->Initialize(true);
    if (Log2::DebugEnabled()) {
        Log2::Log("PlantedBombController",
                  FormatText("Bomb has been planted plantTime={0}, time={1}, remainingTime={2}",
                             plantServerTime, RoomClient::Current().Time(), GetRemainingTime()));
    }
}

float PlantedBombController::GetRemainingTime() const {
    return bombParameters->DetonationDuration() - (Time::Now() - plantTime);
}

void PlantedBombController::OnFrame() {
    if (!isBeeping) return;
    const float remaining = GetRemainingTime();
    const float brightness = extendedParameters->PlantedIndicatorBrightness();
    if (remaining <= extendedParameters->FinalClipTime()) {
        // The light stays on until it is known how this ends.
        isBeeping = false;
        indicator->SetFlare(extendedParameters->DetonatedIndicatorFlare());
        indicator->Play(std::numeric_limits<float>::max(), brightness, false);
        PlayBeep(soundParameters->FinalElementIndex);
        return;
    }
    beepTimer -= Time::Delta();
    if (beepTimer > 0) return;
    // The sound beeps by its own clock: what a frame came late isn't added to the next one.
    beepTimer = std::max(0.0f, beepTimer + GetNextInterval(remaining));
    PlayBeep(int(beepStep));
    indicator->Play(beepTimer, brightness, false);
    if (onBeep) onBeep();
}

float PlantedBombController::GetNextInterval(float remaining) {
    const std::vector<BombBeepStep>& steps = extendedParameters->BeepSteps();
    while (beepStep + 1 < steps.size() && remaining < steps[beepStep + 1].Time()) ++beepStep;
    return beepStep < steps.size() ? steps[beepStep].Interval() : 0;
}

// The sound goes on by itself; its element says how it beeps.
void PlantedBombController::PlayBeep(int element) {
    if (!beepSound) {
        beepSound = SoundInstance(soundParameters->BeepSoundEvent());
        beepSound.SetPlace({GetObject().Position()});
        beepSound.Start();
    }
    beepSound.SetParameter("element", float(element));
}

void PlantedBombController::PlayOnce(SoundInstance& sound, const std::string& event) {
    sound = SoundInstance(event);
    sound.SetPlace({GetObject().Position()});
    sound.Start();
}

void PlantedBombController::Defused() {
    isDefused = true;
    isBeeping = false;
    indicator->Stop();
    StopSounds();
    PlayOnce(endSound, soundParameters->DefusedEvent());
}

void PlantedBombController::Detonate() {
    isDetonated = true;
    isBeeping = false;
    explosionParticle->GetObject().SetActive(true);
    explosionParticle->Play();
    indicator->Stop();
    StopSounds();
    PlayOnce(endSound, soundParameters->DetonatedEvent());
}

void PlantedBombController::StopSounds() {
    for (SoundInstance* sound : {&beepSound, &endSound}) std::exchange(*sound, {}).Stop();
}

void PlantedBombController::OnReturnToPool() {
    explosionParticle->Clear();
    explosionParticle->GetObject().SetActive(false);
    isPlanted = isDetonated = isDefused = isBeeping = false;
    beepTimer = 0;
    onBeep = nullptr;
    indicator->Stop();
    StopSounds();
    occlusionController->OnReturnToPool();
    OcclusionControl::Instance()->Unregister(occlusionController);
    GetObject().SetActive(false);
}

}  // namespace game
