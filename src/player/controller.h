#pragma once

#include "core/rooms/photon_behavior.h"
#include "core/world/team.h"
#include "player/biped_map.h"
#include "player/view_mode.h"

namespace game::Player {

// One of the parts that a player is made of: movement, aim, weaponry, sounds ... They stand on the player's
// object; its PlayerController calls the hooks below on all of them, in their order there. Overrides call the
// base first.
//
// A player object is made once and used for many lives: OnPreInitialize, then for each life OnInitialize,
// OnPostInitialize, frames, OnReturnToPool.
class Controller : public PhotonBehavior {
public:
    // Called once, when the object was made.
    virtual void OnPreInitialize() {}
    // The object is handed out. The room's values (player, ids) come right after.
    virtual void OnInitialize(Team team);
    // The player is in the game and can be seen: at once on their own client, with their first snapshot on
    // the others.
    virtual void OnPostInitialize();
    virtual void OnReturnToPool();
    // Each frame of an object that is handed out, instead of OnFrame and OnLateFrame.
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    // Called once each, after OnPreInitialize, with the two rigs.
    virtual void PrepareArmsBipedMap(const Ref<BipedMap>& arms) {}
    virtual void PrepareCharacterBipedMap(const Ref<BipedMap>& character) {}
    // The player changes to another rig (OnBipedMapSet), or to another view (OnViewModeSet).
    virtual void OnBipedMapSet(const Ref<BipedMap>& map);
    virtual void OnViewModeSet(ViewMode mode);

    // Who plays. An exception while the object is in its pool.
    const RoomPlayer& Player() const;
    // The player's number in the room. An exception while there is none.
    int PlayerId() const;
    // The view id of the player's object; -1 while there is none.
    int PhotonViewId() const { return viewId; }
    // Whether this is the local player.
    bool IsMine() const { return isMine; }
    bool IsInitialized() const { return isInitialized; }
    bool IsPostInitialized() const { return isPostInitialized; }
    Object& Transform() const { return GetObject(); }

    // Overrides call this first.
    void OnObjectInstantiated(const RoomMessageInfo& info) override;

protected:
    // The present view and rig. Exceptions while they aren't set.
    ViewMode GetViewMode() const;
    Team GetTeam() const;
    const Ref<BipedMap>& GetBipedMap() const;
    bool IsFpsViewMode() const { return GetViewMode() == ViewMode::FPS; }

private:
    ViewMode viewMode = ViewMode::None;
    Team team = Team::None;
    Ref<BipedMap> bipedMap;
    RoomPlayer player;
    int playerId = -1;
    int viewId = -1;
    bool isMine = false;
    bool isInitialized = false;
    bool isPostInitialized = false;
};

}  // namespace game::Player
