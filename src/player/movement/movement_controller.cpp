#include "player/movement/movement_controller.h"

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "engine/physics/capsule_collider.h"
#include "player/animation/mecanim_controller.h"
#include "player/curve_registry.h"
#include "player/movement/movement_modifiers.h"
#include "player/movement/movement_state_machine.h"
#include "player/movement/trigger.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/weapons/weapon_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(MovementController);

MovementController::MovementController() {
    // Enough for any snapshot: what is older than half a second isn't told.
    events.MaxLength = 10;
    events.MaxWindow = 0.5f;
    events.OnEvent = [this](const TimedEventMessage<MovementEventData>& event) {
        Tell(MovementEventType(event.Id), event.Payload.landValue);
    };
}

MovementController::~MovementController() = default;

void MovementController::VisitFields(FieldVisitor& visit) {
    Controller::VisitFields(visit);
    visit(FIELD(translationParameters));
}

void MovementController::OnPreInitialize() {
    Controller::OnPreInitialize();
    const PlayerTranslationParameters& parameters = translationParameters;
    for (const CurvedValue* curve :
         {&parameters.crouchParameters.standToCrouchCurve, &parameters.jumpParameters.jumpCurve,
          &parameters.jumpParameters.landCurve, &parameters.jumpParameters.minSpeedCurve,
          &parameters.generalCurveTypes.curveLinear01, &parameters.generalCurveTypes.curveLinear11})
        CurveRegistry::Register(*curve);
    mecanimController = GetRequiredComponent<game::MecanimController>(*this);
    characterMover = GetRequiredComponent<game::CharacterMover>(*this);
    occlusionController = Find<PlayerOcclusionController>();
    MakeTrigger();
    translationData.previousPosition = translationData.position = GetObject().Position();

    movementListeners = GetObject().FindAll<IMovementListener>();
    for (const Ref<IMovementListener>& listener : movementListeners) listener->OnMovementInit();
    for (const Ref<IMovementListener>& listener : movementListeners) listener->OnMovementStand();
    stateMachine = std::make_unique<MovementStateMachine>(*this);
}

// Thinner than the body, and a little above the ground: neither the floor nor a wall beside the player
// counts. It keeps its height while the player crouches, and so finds out whether they can stand up.
void MovementController::MakeTrigger() {
    const Ref<Object> holder = Object::Make("CharacterControllerTrigger", Ref<Object>(&GetObject()));
    holder->SetLayer(Layers::MovementTrigger);
    characterTrigger = holder->Add<Trigger>();
    const Ref<CapsuleCollider> volume = holder->Add<CapsuleCollider>();
    volume->SetTrigger(true);
    volume->SetHeight(characterMover->Height());
    volume->SetRadius(characterMover->Radius() * 0.5f);
    volume->SetCentre(characterMover->Centre() + Vector3::Up * 0.05f);
}

void MovementController::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    events.Reset();
    translationData.Reset();
    translationData.previousPosition = translationData.position = GetObject().Position();
    stateMachine->Reset();
    stateMachine->ChangeState(MovementStateId::Walk);
}

void MovementController::OnPostInitialize() {
    Controller::OnPostInitialize();
    characterTrigger->GetObject().SetActive(IsMine());
}

void MovementController::OnBipedMapSet(const Ref<BipedMap>& map) {
    Controller::OnBipedMapSet(map);
    characterTransform = Ref<Object>(&map->GetObject());
}

void MovementController::OnWeaponSet(const Ref<WeaponController>& weapon) {
    translationData.weaponSpeedFactor = float(weapon->WeaponParameters()->MovementRate()) / 250;
}

MovementStateId MovementController::CurrentStateEnum() const {
    return stateMachine->Current->Id;
}

bool MovementController::IsTouching() const {
    return characterTrigger->Collides();
}

void MovementController::SetDelay(const Curve& curve, float amount, float duration) {
    translationData.ApplyDelay(curve, amount, duration, localTime);
}

void MovementController::ExecuteCommands(const MovementInputs& inputs, float delta, float time) {
    cmdParameters = inputs;
    deltaTime = delta;
    localTime = time;
    MovementBody& body = translationData;
    const Vector2 direction{inputs.horizontal, inputs.vertical};
    const float length = direction.Length();
    body.inputDirection = length > 1 ? direction / length : direction;

    stateMachine->Tick();
    characterMover->Move(body.motion);

    mecanimController->SetMoveDir(body.animatorMoveDirection);
    mecanimController->SetJumpCoeff(body.jumpCoefficient);
    mecanimController->SetStandCoeff(body.standCoefficient);
    mecanimController->SetTargetDirectionMagnitude(0);
    mecanimController->SetMovementState(CurrentStateEnum());

    body.lastDeltaTime = delta;
    body.previousPosition = body.position;
    body.position = GetObject().Position();
    stateMachine->PostTick();
    body.isSnapshotDriven = false;
}

void MovementController::Raise(MovementEventType type, float landValue) {
    Tell(type, landValue);
    events.AddBufferedEvent({uint8_t(type), localTime, {landValue}});
}

void MovementController::Tell(MovementEventType type, float landValue) {
    for (const Ref<IMovementListener>& listener : movementListeners) {
        switch (type) {
            case MovementEventType::Crouch:
                listener->OnMovementCrouch();
                break;
            case MovementEventType::Jump:
                listener->OnMovementJump();
                break;
            case MovementEventType::Land:
                listener->OnMovementLand(landValue);
                break;
            case MovementEventType::Stand:
                listener->OnMovementStand();
                break;
        }
    }
}

void MovementController::CallOnLandEvent(float landValue) {
    if (!MovementModifiers::Current->NoLandingDelay) {
        const PlayerTranslationParameters::JumpParameters& jump = translationParameters.jumpParameters;
        SetDelay(jump.LandDelayCurve, jump.LandDelayMultCurve(landValue),
                 jump.LandDelayDurationCurve(landValue));
    }
    Raise(MovementEventType::Land, landValue);
}

const MovementSnapshot& MovementController::GetSnapshot() {
    snapshot.position = translationData.position;
    snapshot.rotation = characterTransform->LocalAngles();
    snapshot.velocity = translationData.GetVelocity();
    if (!snapshot.position.IsFinite()) LoggerOf<MovementController>().Error("GetSnapshot position is NaN");
    snapshot.events = events.TakeBufferedEvents();
    snapshot.stateId = CurrentStateEnum();
    snapshot.stateEnterTime = stateMachine->Current->EnterTime;
    return snapshot;
}

void MovementController::SetSnapshot(const MovementSnapshot& state) {
    if (!state.position.IsFinite())
        return LoggerOf<MovementController>().Error("SetSnapshot position is NaN");
    translationData.position = state.position;
    translationData.snapshotVelocity = state.velocity;
    translationData.isSnapshotDriven = true;
    const bool isHidden =
        occlusionController && occlusionController->IsEnabled() && !occlusionController->IsVisible();
    if (!isHidden) characterTransform->SetLocalAngles(state.rotation);
    GetObject().SetPosition(state.position);

    stateMachine->ChangeState(state.stateId);
    stateMachine->Current->EnterTime = state.stateEnterTime;
    // Else the animator would leave by itself what the snapshots tell it to show.
    mecanimController->SetMovementState(CurrentStateEnum());
    events.SetEvents(state.events);
    events.HandleEvents(state.time);
}

}  // namespace game
