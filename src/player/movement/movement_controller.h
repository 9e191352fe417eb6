#pragma once

#include <memory>

#include "engine/physics/character_mover.h"
#include "player/controller.h"
#include "player/movement/movement_body.h"
#include "player/movement/movement_inputs.h"
#include "player/movement/movement_listener.h"
#include "player/movement/movement_snapshot.h"
#include "player/movement/player_translation_parameters.h"
#include "player/replicated_controller.h"
#include "player/weapons/weapon_set_listener.h"

namespace game {

class MecanimController;
class MovementStateMachine;
class PlayerOcclusionController;
class Trigger;

// Player movement: walking, jumping and crouching through the level. The local player is moved by the inputs
// of each frame, the others from snapshots. Components of the player that are an IMovementListener hear of
// jumps, landings, crouching and standing up on every client.
//
// The same inputs and frame times give the same way, to the last bit.
class MovementController : public Player::Controller,
                           public IReplicatedController<MovementSnapshot, MovementInputs>,
                           public IWeaponSetListener {
public:
    MovementController();
    ~MovementController() override;

    // --- for everybody ---

    // The player's velocity, in metres a second.
    Vector3 Velocity() const { return translationData.GetVelocity(); }
    MovementStateId CurrentStateEnum() const;
    // The speed of a player who stands and has nothing heavy in hand, in metres a second.
    float CharacterMaxWalkSpeed() const { return translationParameters.speedDefault; }
    // Slows the player down from now on: by the amount times the curve, which runs over 0 to 1.
    void SetDelay(const Curve& curve, float amount, float duration);
    // The numbers behind the movement. Others read them only.
    MovementBody translationData;
    const PlayerTranslationParameters& TranslationParameters() const { return translationParameters; }

    // The player's root, which turns with the aim; and the rig that they show, which may lag behind it.
    Object& MovementDirector() const { return GetObject(); }
    Object& CharacterTransform() const { return *characterTransform; }

    void ExecuteCommands(const MovementInputs& inputs, float deltaTime, float localTime) override;
    const MovementSnapshot& GetSnapshot() override;
    void SetSnapshot(const MovementSnapshot& snapshot) override;

    // --- for the movement states ---

    // The inputs of the present step.
    const MovementInputs& CmdParameters() const { return cmdParameters; }
    float DeltaTime() const { return deltaTime; }
    float LocalTime() const { return localTime; }
    const Ref<game::CharacterMover>& CharacterMover() const { return characterMover; }
    const Ref<game::MecanimController>& MecanimController() const { return mecanimController; }
    // Something of the level is right at the body or overhead, even while the player crouches.
    bool IsTouching() const;

    void CallOnJumpEvent() { Raise(MovementEventType::Jump); }
    // Tells of a landing, with the seconds of the fall: long ones slow the player down.
    void CallOnLandEvent(float landValue);
    void CallOnCrouchEvent() { Raise(MovementEventType::Crouch); }
    void CallOnStandEvent() { Raise(MovementEventType::Stand); }

    // --- hooks ---

    void OnPreInitialize() override;
    void OnInitialize(Team team) override;
    void OnPostInitialize() override;
    void OnBipedMapSet(const Ref<BipedMap>& map) override;
    void OnWeaponSet(const Ref<WeaponController>& weapon) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // Tells the listeners, and with the next snapshot the other clients.
    void Raise(MovementEventType type, float landValue = 0);
    void Tell(MovementEventType type, float landValue);
    void MakeTrigger();

    PlayerTranslationParameters translationParameters;

    Ref<game::MecanimController> mecanimController;
    Ref<PlayerOcclusionController> occlusionController;
    Ref<game::CharacterMover> characterMover;
    Ref<Trigger> characterTrigger;
    Ref<Object> characterTransform;
    std::vector<Ref<IMovementListener>> movementListeners;
    std::unique_ptr<MovementStateMachine> stateMachine;

    MovementInputs cmdParameters;
    float deltaTime = 0;
    float localTime = 0;
    MovementSnapshot snapshot;
    TimedEventBuffer<MovementEventData> events;
};

}  // namespace game
