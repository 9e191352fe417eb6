/*
 * Keeps the occlusion state of one object and tells the handlers on that object when it changes.
 * Forced states and the verdicts of OcclusionControl both go through Change, which is silent if
 * nothing is new; initialising and pooling write the state directly, so no handler hears of that.
 */
#include "player/occlusion/object_occludee.h"

#include "player/occlusion/occlusion_control.h"

namespace game {

void ObjectOccludee::PreInitialize() {
    // Collected only here: a handler added to the object later is not told.
    handlers = GetObject().FindAll<IOcclusionHandler>();
    OnReturnToPool();
}

void ObjectOccludee::Initialize(bool judgeNow) {
    SetEnabled(true);
    // None differs from either verdict, so the judgement on the next line is bound to count as a
    // change.
    state = judgeNow ? OcclusionState::None : OcclusionState::Visible;
    if (judgeNow) OcclusionControl::Instance()->HandleObject(*this);
}

void ObjectOccludee::OnReturnToPool() {
    state = OcclusionState::None;
    SetEnabled(false);
}

void ObjectOccludee::SetVisible(bool visible) {
    Change(visible ? OcclusionState::Visible : OcclusionState::Invisible);
}

bool ObjectOccludee::Change(OcclusionState next) {
    if (state == next) return false;
    state = next;
    if (next == OcclusionState::Visible) {
        for (const Ref<IOcclusionHandler>& handler : handlers) handler->OnOcclusionBecameVisible();
        for (const Ref<IOcclusionHandler>& handler : handlers) handler->OnOcclusionPostBecameVisible();
    } else {
        for (const Ref<IOcclusionHandler>& handler : handlers) handler->OnOcclusionBecameInvisible();
    }
    return true;
}

}  // namespace game
