#pragma once

#include "engine/maths/maths.h"
#include "engine/objects/component.h"

namespace game {

class Camera;
class Collider;
class ObjectOccludee;

// Whether the middle of the picture lies on a trigger.
struct CasterCodes {
    static constexpr int NotApproached = 0;
    static constexpr int Approached = 1;
};

// Something in the level that can have a marker on the screen: another player, a dropped weapon. It watches
// how the camera sees its object, as three states that each have the time of their last change:
//
//     Visibility              not hidden behind the level
//     FrustumVisibility       inside of what the camera shows
//     CasterApproachability   the middle of the picture lies on it, with nothing in between
//
// Whoever adds it calls OnPreInitialize once, and tells MarkerControls when the object comes and goes. Times
// are seconds of the game's clock. The states outlive the object's rest in a pool.
class MarkerTrigger : public Component {
public:
    enum class VisibilityState { Visible = 0, Invisible = 1 };

    // The trigger's class, which decides which presenter and views it gets.
    const ClassInfo& GetTriggerType() const { return Class(); }

    // Called once. The object has its ObjectOccludee by then. Overrides call this last: it takes GetTrigger.
    virtual void OnPreInitialize();
    virtual void OnReturnToPool() { casterApproachability = CasterCodes::NotApproached; }

    // Brings the states up to date, at most UpdateRate times a second. Called by MarkerControls in every
    // frame.
    void Handle();

    VisibilityState Visibility() const { return visibility; }
    VisibilityState FrustumVisibility() const { return frustumVisibility; }
    int CasterApproachability() const { return casterApproachability; }
    bool IsApproached() const { return casterApproachability == CasterCodes::Approached; }

    float BecameVisibleTime() const { return becameVisibleTime; }
    float BecameInvisibleTime() const { return becameInvisibleTime; }
    float FrustumBecameVisibleTime() const { return frustumBecameVisibleTime; }
    float FrustumBecameInvisibleTime() const { return frustumBecameInvisibleTime; }
    float CastHitStartTime() const { return castHitStartTime; }
    float CastHitEndTime() const { return castHitEndTime; }
    // Since then.
    float CastHitStartPastTime() const;
    float CastHitEndPastTime() const;

    // Whether the object is inside the camera's view now, whatever the rate.
    bool IsInFrustum() const;
    // The camera that the player looks through, as of the last Handle.
    const Ref<Camera>& CurrentCamera() const { return currentCamera; }

    // The object's box in the world.
    virtual Box GetBounds() const = 0;
    // What the middle of the picture has to lie on.
    virtual Ref<Collider> GetTrigger() const = 0;
    // Where the marker points.
    virtual Vector3 GetScreenPoint() = 0;
    // Whether it should have a marker now.
    virtual bool IsVisible() const = 0;
    virtual bool CanCastTrigger() const = 0;
    // While this is false, the trigger keeps its states, and the marker that it has.
    virtual bool IsActive() const { return true; }

    int UpdateRate = 30;
    float UpdateInterval() const { return 1.0f / float(UpdateRate); }
    // The layers of what can stand between the camera and the trigger.
    int RaycastMask = 0;

protected:
    // Called by Handle as the states change and as they stay, and at its end.
    virtual void OnTriggerBecomeVisible() {}
    virtual void OnTriggerStayVisible() {}
    virtual void OnTriggerBecomeInvisible() {}
    virtual void OnEnterFrustumPlane() {}
    virtual void OnStayFrustumPLane() {}
    virtual void OnExitFrustumPLane() {}
    virtual void OnRayHitStart() {}
    virtual void OnRayHitStay() {}
    virtual void OnRayHitFinish() {}
    virtual void OnHandle() {}
    // Called after each look along the middle of the picture.
    virtual void OnTriggerCastFinish() {}

    // How far the middle of the picture reaches, in metres.
    float maxCastDistance = 500;

private:
    void FollowVisibility();
    void FollowFrustum();
    void SetApproached(bool reaches);
    bool ReachesTrigger() const;

    VisibilityState visibility = VisibilityState::Visible;
    VisibilityState frustumVisibility = VisibilityState::Visible;
    int casterApproachability = CasterCodes::NotApproached;
    float lastHandleTime = 0;
    float castHitStartTime = 0;
    float frustumBecameVisibleTime = 0;
    float becameVisibleTime = 0;
    float castHitEndTime = 0;
    float frustumBecameInvisibleTime = 0;
    float becameInvisibleTime = 0;
    Ref<Camera> currentCamera;
    Ref<ObjectOccludee> occludee;
    Ref<Collider> triggerCollider;
};

}  // namespace game
