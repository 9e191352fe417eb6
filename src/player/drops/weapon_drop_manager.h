#pragma once

#include <deque>
#include <map>
#include <memory>

#include "core/rooms/call_bound.h"
#include "core/rooms/scene_photon_behavior.h"
#include "core/world/team.h"
#include "engine/base/event.h"
#include "player/drops/weapon_drop_controller.h"
#include "room/room_calls.h"

namespace game {

class WeaponDropPool;
class WeaponryController;

// Who tells the local player what they have dropped and taken.
class IWeaponDropListener {
public:
    virtual ~IWeaponDropListener() = default;
    virtual void OnWeaponDrop(const Ref<WeaponParameters>& weapon) = 0;
    virtual void OnWeaponTake(const Ref<WeaponParameters>& weapon) = 0;
};

// Dropping and picking up weapons: knows all that lie in the level. Requests go to the room; every client
// carries them out as they come back, in one order, and so counts the same numbers for them. Who joins later
// gets the whole story again.
//
// One for the room, only in modes in which weapons can lie about. Requests are the local player's and fail
// with an exception while there is none.
class WeaponDropManager : public ScenePhotonBehavior<WeaponDropManager>, public RoomCallTarget {
public:
    using Weapons = std::map<int, Ref<WeaponDropController>>;

    WeaponDropManager();
    ~WeaponDropManager() override;

    // Ends when the manager is there, for these weapons.
    static Routine Instantiate(const std::vector<Ref<WeaponParameters>>& weapons);

    // The local player's weaponry, while they live.
    void BindPlayer(const Ref<WeaponryController>& value) { weaponry = value; }
    // Forgets the weaponry, unless another one was bound meanwhile.
    void UnbindPlayer(const Ref<WeaponryController>& value);

    // --- requests ---

    // A request to drop or take is under way. A second one is refused with a warning until the first has come
    // back.
    bool InProgress() const { return inProgress; }
    void Drop(const WeaponDropMessage& record);
    void Take(int dropId);
    // Send a drop or new weapons at any time, also during a request.
    void DropImmediately(const WeaponDropMessage& record);
    void Generate(const WeaponDropStateMessage& batch);
    // Whether the local player may take such a weapon. Everything, unless set.
    std::function<bool(WeaponId)> TakeRule;
    // Whether a player may drop such a weapon, by their number: all clients must judge alike. Everything,
    // unless set.
    std::function<bool(WeaponId, int)> DropRule;
    // Whether members of a team may take such a weapon; all clients judge alike. Everything, unless set.
    std::function<bool(WeaponId, Team)> TakerRule;

    // --- what there is ---

    // All weapons that lie in the level, by their numbers.
    const Weapons& GetDroppedWeapons() const { return drops; }
    // The dropped weapon of that number; missing when there is none.
    Ref<WeaponDropController> GetDroppedWeapon(int dropId) const;

    // --- what happens ---

    // Carries out a drop on this client alone: for what every client does by itself at the same point of the
    // room's order.
    void DropInternal(const WeaponDropMessage& record);
    Ref<IWeaponDropListener> DropListener;
    Event<const Ref<WeaponDropController>&, const WeaponDropMessage&> WeaponDropEvent;
    Event<const WeaponTakeMessage&, const WeaponDropMessage&> WeaponTakeEvent;
    // All dropped weapons are gone. Listeners of these three events leave with the round.
    Event<> ClearEvent;

    const RoomCalls& Calls() const override;
    void OnReturnToPool() override;

protected:
    void OnInstantiate(const RoomList& data) override;

private:
    void DropViaServer(const RoomBytes& data, const RoomMessageInfo& info);
    void DropImmediatelyViaServer(const RoomBytes& data, const RoomMessageInfo& info);
    void TakeViaServer(const RoomBytes& data, const RoomMessageInfo& info);
    void GenerateViaServer(const RoomBytes& data);

    // Carries out a player's call. False when they may not.
    bool DropFor(const WeaponDropMessage& record, const RoomMessageInfo& info);
    // The oldest ones go when there are too many of a player, or of all.
    void BoundThoseOf(int playerNumber, int newest);
    void RemoveOldest();
    void Remove(int dropId);
    // Throws while no request can be made.
    void EnsureReady() const;
    // The request that is under way has come back, however it ends here. False for everybody else's.
    bool EndRequest(const RoomMessageInfo& info);
    // Whether the player's object is still the one that asked.
    bool IsBound(int viewId) const;
    void GiveToPlayer(const WeaponDropController& weapon, const WeaponDropMessage& record);
    void Clear();

    int dropCounter = 0;
    Weapons drops;
    // Bounds the drops of one player: what they carry in each of their lives, and some guns that they throw
    // away.
    CallBound dropCalls{40};
    // The guns that a player has dropped and that nobody had taken when the last one came, by who sent the
    // calls.
    std::map<int, std::deque<int>> droppedBy;
    std::unique_ptr<WeaponDropPool> pool;
    Ref<WeaponryController> weaponry;
    bool inProgress = false;
};

}  // namespace game
