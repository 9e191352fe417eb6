/*
 * Builds a bench on which one player holds one weapon. The sample loads the scene, picks the
 * weapon from the options and calls CreateCharacter. That sets up the managers, takes a player
 * from the pool, gives them the weapon and hangs the camera on them. Last it fills an animation
 * tool and passes it to the canvas. From then on each frame gives the player empty inputs.
 */
#include "devtools/weapon_configurator.h"

#include "core/assets/resource_loader.h"
#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "devtools/fps_tuning_canvas.h"
#include "devtools/weapon_animation_tool.h"
#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/render/camera.h"
#include "inventory/inventory_manager.h"
#include "matchdata/player_properties_extensions.h"
#include "player/animation/mecanim_controller.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_controller.h"
#include "player/player_inputs.h"
#include "player/player_manager.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_animation_controller.h"
#include "player/weapons/weapon_controller.h"
#include "player/weapons/weapon_manager.h"
#include "room/room_client.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(WeaponConfigurator);

// Needs the fields that the scene stores, and the weapon has to be chosen before: a later change
// of it isn't looked at here.
void WeaponConfigurator::CreateCharacter() {
    // Skins are chosen by it.
    PlayerPropertiesExtensions::SetTeam(RoomClient::Current().LocalPlayer(), Team::Ct);
    InventoryManager::Init();
    WeaponManager::Instance()->Init();
    PlayerManager& players = *PlayerManager::Instance();
    // Both sets of arms and characters are the same, as the bench has just one.
    players.Init(_ctArms, _ctCharacters, 0, _ctArms, _ctCharacters, 0);
    LoggerOf<WeaponConfigurator>().Info("Initialized : " + ToText(weapon));
    _player = players.GetFromPool(players.GetFreeId(Team::Ct), {0, 0, 2}, {})->Find<PlayerController>();
    const Ref<FpsTuningCanvas> canvas =
        ResourceLoader::Load<Object>("Tools/FpsTuningCanvas")->Clone()->Find<FpsTuningCanvas>();

    _player->SetTPSView();
    _player->SetCharacterVisible(true);
    // The weapon is given in third-person view, and the view changes to first person after its
    // animation is active.
    _weaponController = WeaponManager::Instance()->GetLocal(weapon);
    _player->WeaponryController()->SetWeapon(_weaponController, WeaponSetMode::SetAndTake);
    const auto animation = GetRequiredComponent<WeaponAnimationController>(*_weaponController);
    animation->SetActive(true);
    _player->SetFPSView();
    // In a match their spawn does this: arms that nobody sees aren't moved.
    _player->PlayerOcclusionController()->SetVisible(true);
    Object& camera = _fpsCamera->GetObject();
    // With its parent set and its local place and turn at zero, the camera stands and looks
    // exactly as the holder does.
    camera.SetParent(_player->FpsCameraHolder());
    camera.SetLocalPosition({});
    camera.SetLocalRotation({});

    // The tool is filled completely before the canvas gets it. Its character animator and its
    // weapon controller belong to the same player, so Play poses the two together.
    _animationTool = GetObject().Add<WeaponAnimationTool>();
    _animationTool->characterAnimator = _player->MecanimController()->CharacterAnimator();
    _animationTool->playerController = _player;
    _animationTool->WeaponAnimationParameters = animation->AnimationParameters();
    _animationTool->weaponAnimationController = animation;
    canvas->SetTool(_animationTool);
}

void WeaponConfigurator::OnFrame() {
    // They stand still, but their arms follow.
    if (_player) _player->SetInputs({}, Time::Delta());
}

// These come from the scene. The player, their weapon and the tool are made by CreateCharacter and
// aren't stored.
void WeaponConfigurator::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_ctArms));
    visit(FIELD(_ctCharacters));
    visit(FIELD(weapon));
    visit(FIELD(_fpsCamera));
}

static const Sample sample{"holding", "how --weapon NAME is held, at any moment of its animations", [] {
                               Scenes::Load("WeaponConfigurator");
                               // The bench is looked up in the loaded scene, so the loop takes a
                               // step of no time first. A frame may thus come before
                               // CreateCharacter, which is why OnFrame checks for a player.
                               Loop::Step(0);
                               const auto bench = Scenes::FindComponent<WeaponConfigurator>();
                               // Without the option, or with a name that is no weapon, the weapon
                               // of the scene stays.
                               if (const std::optional<std::string> name = Options::Find("weapon"))
                                   bench->weapon = ParseEnum<WeaponId>(*name, true).value_or(bench->weapon);
                               SoundManager::Instance()->LoadGamePlay();
                               bench->CreateCharacter();
                           }};

}  // namespace game
