#pragma once

#include <optional>

#include "core/rooms/photon_network_extension.h"
#include "core/world/base_zone.h"
#include "core/world/team.h"
#include "engine/base/client.h"
#include "engine/objects/component.h"
#include "modes/player_characters.h"
#include "player/bomb/bomb_listener.h"
#include "player/player_listener.h"
#include "player/view_mode.h"
#include "weapons/weapon_id.h"

namespace game {

class Button;
class Camera;
class FpsCounter;
class GameTemplatePool;
class LevelDefinition;
class PlayerDebugView;
class Text;
class WeaponItem;
struct PlayerInputs;

// A match for trying things: one room, one level, a player who comes back at once, and no rounds, menus or
// accounts. Whoever connects with the same version meets there. After a bomb all begins anew.
//
//     L      through the player's eyes, or a camera that stays behind
//     M      tools: any weapon, health, fire that never stops
class LevelTesting : public Component, public RoomListener, public IPlayerListener, public IBombListener {
public:
    // The running one; missing until it has started.
    static const Ref<LevelTesting>& Instance() { return *instance; }

    // Takes the local player out of the game if they are there; they come back at once.
    void SpawnPlayer();
    const Ref<PlayerController>& GetPlayer() const { return _player; }
    const Ref<Camera>& MainCamera() const { return _mainCamera; }

    // --- for whoever starts it in code, before its first frame ---

    void SetPrimaryWeapon(WeaponId id) { _primaryWeapon = id; }
    // Gives the player a weapon that they have in hand.
    void SetSecondaryWeapon(WeaponId id) { _secondaryWeapon = id; }
    void SetTeam(Team team) { _currentTeam = team; }
    // Before the match has connected.
    void SetLevel(const Ref<LevelDefinition>& level) { _levelDefinition = level; }
    void SetViewMode(ViewMode mode) { _viewMode = mode; }
    // Whether the player begins with the bomb, in a level that has sites for it.
    void SetBombEnabled(bool value) { _bombEnabled = value; }
    // Whether nobody plays here: the match is seen through the eyes of whoever came last
    // (TestCharacaterInspector).
    void SetInspectorMode(bool value) { _inspectorMode = value; }
    // Spawns the player always here, in place of somewhere in the spawn zones.
    void SetSpawnPoint(const SpawnPoint& point) { spawnPoint = point; }
    // Called with what the player does, and may change it.
    std::function<void(PlayerInputs&)> InputFilter;

    // --- hooks ---

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnRemoved() override;
    void OnConnectedToMaster() override;
    void OnJoinedLobby() override;
    void OnJoinedRoom() override;
    void OnPlayerSpawned(const Ref<PlayerController>& spawned) override;
    void OnPlayerDestroyed(const Ref<PlayerController>& destroyed) override;
    void OnRemotePlayerSpawned(const Ref<PlayerController>& spawned) override;
    void OnBombPlantError() override {}
    void OnBombPlanting() override {}
    void OnBombPlanted(const RoomPlayer&, float) override {}
    void OnBombBeepSignal() override {}
    void OnDetonated(const RoomPlayer&) override { StartRoutine(RestartAfter(3)); }
    void OnDefusingBomb() override {}
    void OnDefused(const RoomPlayer&, float) override { StartRoutine(RestartAfter(3)); }
    void VisitFields(FieldVisitor& visit) override;

protected:
    // Makes everything that a match stands on, in the order in which one needs the other.
    virtual Routine Init();
    virtual void RegisterSceneTemplates(GameTemplatePool& templates);
    virtual Routine InstantiateSceneManagers();
    virtual void InstantiatePlayer(Team team, const SpawnPoint& point);
    virtual void SetupLocalPlayer(const Ref<PlayerController>& spawned);
    virtual void OnSceneReady();

private:
    Routine Connect();
    Routine LoadLevel();
    // Begins anew: drops, bomb and grenades are made anew, and so is the player.
    Routine RestartAfter(float seconds);
    Routine Reconnect();
    void MakeTools();
    void MakeWeaponItems();
    void ShowTools(bool value);
    void AddTool(const Ref<Button>& button, std::function<void()> action);
    void ToggleFreeCamera();
    void Respawn(int health);

    Ref<Object> _canvas;
    bool _inspectorMode = false;
    Ref<Camera> _mainCamera;
    Ref<Camera> _fpsCamera;
    std::string _ctArms;
    PlayerCharacters _ctCharacters;
    std::string _trArms;
    PlayerCharacters _trCharacters;
    // The version of the client; also the room's name.
    std::string _version;
    WeaponId _primaryWeapon = WeaponId::AKR;
    WeaponId _secondaryWeapon = WeaponId::G22;
    // The player's team; None for any.
    Team _currentTeam = Team::None;
    ViewMode _viewMode = ViewMode::FPS;
    uint8_t _maxTeamSize = 10;
    // Whether weapons can be dropped. The bomb needs that, and a level with sites for it.
    bool _weaponDropEnabled = true;
    bool _bombEnabled = false;
    bool _grenadesEnabled = true;
    Ref<LevelDefinition> _levelDefinition;

    Ref<Text> _distanceText;
    Ref<WeaponItem> _weaponItem;
    Ref<Object> _toolsWindow;
    Ref<Button> _toolsButton;
    Ref<Button> _closeButton;
    Ref<Button> _fpsButton;
    Ref<Button> _unlimitedHp;
    Ref<Button> _defaultHp;
    Ref<Button> _fireNonStop;
    Ref<Button> _turnVolumeOnOff;
    Ref<Button> _reInitButton;
    Ref<FpsCounter> _fpsCounter;
    Ref<PlayerDebugView> _playerDebugView;
    Ref<Button> _debugButton;
    Ref<Button> _clearDecalsButton;

    Ref<PlayerController> _player;
    Ref<Object> _cameraParent;
    std::optional<SpawnPoint> spawnPoint;
    int _spawnHealth = 100;
    bool _fireNonStopEnabled = false;
    bool _soundMuted = false;
    // True while it connects and sets up.
    bool _reconnectBlocked = true;

    static inline ClientLocal<Ref<LevelTesting>> instance;
};

}  // namespace game
