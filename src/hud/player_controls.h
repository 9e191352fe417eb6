#pragma once

#include <functional>
#include <memory>
#include <set>

#include "engine/base/client.h"
#include "engine/objects/component.h"
#include "engine/text/enum_names.h"
#include "player/player_inputs.h"

namespace game {

class HUDView;
class KeyboardControl;
class PlayerController;
class RandomInputsSimulator;
class TouchController;
struct ControlsSettings;

enum class InputSourceType { Keyboard = 0, TouchScreen = 1, InputSimulator = 2 };
ENUM_NAMES(InputSourceType, {"Keyboard", InputSourceType::Keyboard},
           {"TouchScreen", InputSourceType::TouchScreen},
           {"InputSimulator", InputSourceType::InputSimulator});

// The input of the player in a match, and its one source. In every frame it reads keyboard and mouse, the
// touch controls or the simulator, takes away what is locked, and hands the rest to the player that it
// drives. It also owns the HUD, which shows that same player.
//
//     co_yield PlayerControls::CreateInstance(canvas);
//     PlayerControls::Instance()->SetPlayerController(player);
class PlayerControls : public Component {
public:
    // The controls of the match; missing while there are none.
    static const Ref<PlayerControls>& Instance() { return *instance; }
    // Makes the controls. Fails with "PlayerControls already exists!" when there are some.
    static Routine CreateInstance(Ref<Object> canvas);

    // The player whose eyes we look through: that of this client, or one that is being watched, who gets no
    // inputs. None hides the HUD.
    const Ref<PlayerController>& GetPlayerController() const { return playerController; }
    void SetPlayerController(const Ref<PlayerController>& player);

    InputSourceType SourceType() const { return _sourceType; }
    void SetSourceType(InputSourceType value);
    const Ref<HUDView>& HudView() const { return hudView; }

    // May read and change what the player of this client does, just before they do it.
    std::function<void(PlayerInputs&)> InputFilter;

    // Takes the settings by reference: what changes in the record later is seen here. ArgumentNullException
    // for none.
    void SetControlsSettings(const std::shared_ptr<ControlsSettings>& settings);

    // --- locks ---
    //
    // Each holds as long as anybody wants it. A requester is told by its address (`this`); to ask twice
    // changes nothing, and who never asked may withdraw.

    // Locks everything: the player stands still and sees nothing of the input.
    void RequestDisable(const void* requester) { disableRequests.insert(requester); }
    void RequestEnable(const void* requester) { disableRequests.erase(requester); }
    // Whether somebody has locked everything.
    bool IsCovered() const { return !disableRequests.empty(); }
    // Locks walking and jumping. Who crouches stays so.
    void RequestMovementDisable(const void* requester) { movementDisableRequests.insert(requester); }
    void RequestMovementEnable(const void* requester) { movementDisableRequests.erase(requester); }
    // Locks firing and aiming.
    void RequestFiringDisable(const void* requester) { firingDisableRequests.insert(requester); }
    void RequestFiringEnable(const void* requester) { firingDisableRequests.erase(requester); }
    // Locks movement and firing.
    void RequestPartialDisable(const void* requester);
    void RequestPartialEnable(const void* requester);
    void RequestDropDisable(const void* requester) { dropDisableRequests.insert(requester); }
    void RequestDropEnable(const void* requester) { dropDisableRequests.erase(requester); }

    // --- for those who follow the player's look ---

    // What keyboard and mouse say now, without locks and sensitivity.
    PlayerInputs GetKeyboardInputs() const;
    // What the touch controls said in the last frame in which they were read.
    const PlayerInputs& GetTouchInputs() const { return touchInputs; }

    void OnCreate() override;
    void OnFrame() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    using Requests = std::set<const void*>;

    bool IsDisabled() const { return IsCovered() || isMouseFree; }
    void UpdateMouse();
    void ShowTouchControls();
    PlayerInputs BuildInputs();
    PlayerInputs GetSourceInputs();
    float LookSensitivity() const;

    InputSourceType _sourceType = InputSourceType::TouchScreen;
    Ref<KeyboardControl> keyboardControl;
    Ref<PlayerController> playerController;
    Ref<TouchController> touchController;
    Ref<RandomInputsSimulator> inputSimulator;
    Requests movementDisableRequests;
    Requests firingDisableRequests;
    Requests dropDisableRequests;
    Requests disableRequests;
    std::shared_ptr<ControlsSettings> controlsSettings;
    Ref<HUDView> hudView;
    PlayerInputs touchInputs;
    // The player has taken the mouse back from the match.
    bool isMouseFree = false;

    static inline ClientLocal<Ref<PlayerControls>> instance;
};

}  // namespace game
