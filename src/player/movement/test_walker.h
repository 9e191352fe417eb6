/*
 * Sets up a player from a mover, an animation controller, a movement controller and a listener, so
 * that movement can be run frame by frame without the rest of a match. The constructor takes the
 * two controllers through their set-up calls in a fixed order. After that, Step or Walk feeds in
 * the inputs, and the parts, Place, Speed and Shown tell what came of them. Both controllers get
 * their time from the one clock that Command advances.
 */
#pragma once

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "player/animation/mecanim_controller.h"
#include "player/movement/movement_controller.h"

namespace game {

// Writes down what a player is heard doing, a letter each.
class WalkerEars : public Component, public IMovementListener {
public:
    // Grows until somebody clears it: crouching and then standing up leaves "CS".
    std::string heard;
    float landValue = 0;
    void OnMovementJump() override { heard += 'J'; }
    void OnMovementLand(float value) override {
        heard += 'L';
        // Holds the value of the latest landing alone, while the letters keep count of them all.
        landValue = value;
    }
    void OnMovementCrouch() override { heard += 'C'; }
    void OnMovementStand() override { heard += 'S'; }
};

// Someone who walks, without all else that makes a player, in a level of boxes.
class TestWalker {
public:
    static constexpr float frame = 1.0f / 60;

    // The character's template, such as "Characters/Ct/Blue", or a body without bones.
    explicit TestWalker(Vector3 place = {}, const char* character = nullptr) {
        // The capsule and the rig are the template's business.
        struct Template : FieldVisitor {
            // One visitor serves both components: each offers its fields by name, and a name that
            // isn't asked for here keeps its value.
            Ref<PlayerMecanimConfig> config = Assets::Load<PlayerMecanimConfig>("Player/PlayerMecanimConfig");
            void Visit(const char* name, float& field) override {
                if (std::string_view(name) == "_radius") field = 0.35f;
            }
            void VisitReference(const char* name, const ReferenceField& field) override {
                if (std::string_view(name) == "config") field.Set(config.Get());
            }
        } fields;

        const Ref<Object> player = Object::Make("player");
        player->SetPosition(place);
        const Ref<CharacterMover> mover = player->Add<CharacterMover>();
        mover->VisitFields(fields);
        mecanim = player->Add<MecanimController>();
        mecanim->VisitFields(fields);
        movement = player->Add<MovementController>();
        ears = player->Add<WalkerEars>();
        // The capsule's size comes from the movement's own parameters, so it starts out in the
        // standing shape.
        const auto& shape = movement->TranslationParameters().characterColliderParameters;
        mover->SetHeight(shape.heightOnStand);
        mover->SetCentre(shape.centerOnStand);

        const Ref<Object> body =
            character ? Assets::Load<Object>(character)->Clone(player) : Object::Make("body", player);
        const Ref<BipedMap> map = body->FindOrAdd<BipedMap>();
        // Both controllers finish one stage before either begins the next, and the animation goes
        // first within a stage.
        const Ref<Player::Controller> parts[] = {mecanim, movement};
        for (const auto& part : parts) part->OnPreInitialize();
        for (const auto& part : parts) part->PrepareCharacterBipedMap(map);
        for (const auto& part : parts) part->OnBipedMapSet(map);
        for (const auto& part : parts) part->OnViewModeSet(ViewMode::TPS);
        for (const auto& part : parts) part->OnInitialize(Team::Ct);
        // Drops what was heard during set-up, so that a caller finds only the sounds of its own
        // steps.
        ears->heard.clear();
    }

    // Runs one frame of the player's own client.
    void Step(const MovementInputs& inputs = {}, float seconds = frame) {
        // The loop runs first, then the commands; the late update comes last, so that the
        // animation works on what this frame's commands have left.
        Loop::Step(seconds);
        Command(inputs, seconds);
        mecanim->OnLateUpdate();
    }
    void Command(const MovementInputs& inputs, float seconds) {
        // The clock moves on first, so both controllers are given the time at the end of the
        // command.
        time += seconds;
        movement->ExecuteCommands(inputs, seconds, time);
        mecanim->ExecuteCommands({}, seconds, time);
    }
    void Walk(const MovementInputs& inputs, float seconds) {
        // Rounds to the nearest whole frame: half a second gives 30. Without the added half, a
        // quotient just under 30 would be cut to 29.
        for (int i = 0; i < int(seconds / frame + 0.5f); ++i) Step(inputs);
    }

    Vector3 Place() const { return movement->GetObject().Position(); }
    float Speed() const { return movement->translationData.HorizontalSpeed(); }
    // What a layer of the animator shows, or is about to: the body, or the arms.
    Animator::StateInfo Shown(int layer = 0) const {
        const Animator& animator = *mecanim->CharacterAnimator();
        // During a transition the state being blended in counts, not the one that fades out.
        return animator.IsInTransition(layer) ? animator.NextState(layer) : animator.CurrentState(layer);
    }

    static Ref<Object> Box(Vector3 low, Vector3 high) {
        const Ref<Object> box = Object::Make("box");
        // An object stands at its middle: corners {0, 0, 0} and {2, 1, 4} give the place {1, 0.5,
        // 2} and the size {2, 1, 4}.
        box->SetPosition((low + high) / 2);
        box->Add<BoxCollider>()->SetSize(high - low);
        return box;
    }

    Ref<MecanimController> mecanim;
    Ref<MovementController> movement;
    Ref<WalkerEars> ears;
    float time = 0;
};

}  // namespace game
