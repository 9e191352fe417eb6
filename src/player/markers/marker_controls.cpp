/*
 * Lends a fixed stock of marker views to triggers and places the lent ones in every frame.
 * Initialize clones the templates in the marker area into a queue of free views for each class of
 * triggers. From then on OnLateFrame forgets destroyed triggers, updates the active ones, lends or
 * takes back views, and has the presenters fill what is lent. A pooled view is either in its
 * kind's queue or in the active list, so the two have to change together.
 */
#include "player/markers/marker_controls.h"

#include <algorithm>

#include "core/assets/scene_names.h"
#include "core/assets/scene_prefab.h"
#include "core/log/tagged_logger.h"
#include "engine/physics/layers.h"
#include "engine/physics/sphere_collider.h"
#include "engine/render/camera.h"
#include "engine/widgets/rect_placement.h"
#include "player/markers/marker_presenter.h"

namespace game {

REGISTER_CLASS(MarkerControls);

void MarkerControls::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_markerArea));
    visit(FIELD(_objectTriggers));
}

Routine MarkerControls::CreateInstance(Ref<Object> canvas) {
    if (*instance) throw Exception("MarkerControls already exists!");
    co_yield ScenePrefab::Instance()->LoadPrefab<MarkerControls>(SceneNames::MarkersScene);
    // The prefab has to be loaded before this line, hence the wait above. As the first sibling the
    // markers lie behind the rest of the canvas.
    ScenePrefab::Instance()->Singleton<MarkerControls>(canvas, true)->GetObject().SetAsFirstSibling();
}

void MarkerControls::OnCreate() {
    *instance = this;
}

void MarkerControls::OnRemoved() {
    // Another instance may have taken the place since; removing this one must not clear it.
    if (*instance == this) *instance = nullptr;
}

bool MarkerControls::IsInitialized() {
    return *instance && (*instance)->initialized;
}

void MarkerControls::EnsureInitialized() {
    if (!IsInitialized()) throw Exception("MarkerControls not initialized");
}

void MarkerControls::Initialize(std::vector<std::shared_ptr<MarkerPresenter>> presenters,
                                const Ref<Camera>& camera) {
    // A copy of the list, since the clones made below join the same parent and must not be taken
    // for templates.
    const std::vector<Ref<Object>> templates = _markerArea->GetObject().Children();
    for (const Ref<Object>& object : templates) {
        const Ref<MarkerView> view = object->Find<MarkerView>();
        if (!view) continue;
        // The last one of a kind counts.
        const auto presenter = std::find_if(presenters.rbegin(), presenters.rend(), [&](const auto& each) {
            // Classes are compared by the address of their ClassInfo, so a presenter for a base
            // class of the view doesn't match.
            return &each->ViewType() == &view->GetViewType();
        });
        if (presenter == presenters.rend())
            return LoggerOf<MarkerControls>().Error(
                FormatText("No presenter found for {0} ", view->GetViewType().shortName));
        Kind kind{*presenter, {}};
        for (int i = 0; i < view->GetPoolSize(); ++i) {
            kind.freeViews.push_back(object->Clone(object->Parent())->Find<MarkerView>());
            kind.freeViews.back()->SetActive(false);
        }
        view->SetActive(false);
        // The key is the trigger's class, not the view's. A later template whose presenter serves
        // the same triggers replaces the earlier kind.
        kinds[&(*presenter)->TriggerType()] = std::move(kind);
    }
    markerCamera = camera;
    initialized = true;
}

void MarkerControls::RegisterObjectTrigger(const Ref<MarkerTrigger>& trigger) {
    EnsureInitialized();
    const ClassInfo& type = trigger->GetTriggerType();
    // The match is exact: a class derived from a served one is refused. This check also lets the
    // later calls use kinds.at without looking first.
    if (!kinds.contains(&type))
        return LoggerOf<MarkerControls>().Error(
            FormatText("No markerView registered for {0} type", type.shortName));
    if (std::find(_objectTriggers.begin(), _objectTriggers.end(), trigger) != _objectTriggers.end())
        return LoggerOf<MarkerControls>().Error(
            FormatText("Trigger of type : {0} already registered", type.shortName));
    _objectTriggers.push_back(trigger);
}

void MarkerControls::RemoveTrigger(const Ref<MarkerTrigger>& trigger) {
    EnsureInitialized();
    // Both steps do nothing for a trigger they don't find, so removing one twice is harmless.
    ReleaseView(*trigger);
    std::erase(_objectTriggers, trigger);
}

void MarkerControls::OnLateFrame() {
    if (!initialized) return;
    // Forgets triggers whose object was destroyed without a word.
    std::erase_if(_objectTriggers, [this](const Ref<MarkerTrigger>& trigger) {
        if (trigger) return false;
        // A destroyed trigger tests false, but what Kept still gives is enough to find its view by
        // address and return it to the right queue.
        if (trigger.Kept()) ReleaseView(*trigger.Kept());
        return true;
    });
    for (const Ref<MarkerTrigger>& trigger : _objectTriggers) {
        // A skipped trigger also keeps its place in the active list, so its marker is still
        // presented below.
        if (!trigger->IsActive()) continue;
        // Comes before IsVisible, whose answer may depend on the states that Handle updates.
        trigger->Handle();
        if (trigger->IsVisible()) {
            AssignView(trigger);
        } else {
            ReleaseView(*trigger);
        }
    }
    // Runs after the lending, so a view lent in this frame is placed before it is first seen.
    for (const Active& each : active) {
        kinds.at(&each.trigger->GetTriggerType())
            .presenter->Present(*each.view, *each.trigger, GetMarkerPosition(*each.trigger));
    }
}

std::vector<MarkerControls::Active>::iterator MarkerControls::FindActive(const MarkerTrigger& trigger) {
    return std::find_if(active.begin(), active.end(),
                        [&](const Active& each) { return each.trigger.Kept() == &trigger; });
}

void MarkerControls::AssignView(const Ref<MarkerTrigger>& trigger) {
    std::deque<Ref<MarkerView>>& freeViews = kinds.at(&trigger->GetTriggerType()).freeViews;
    // Nobody is put in a queue: a trigger without a view asks again in the next frame, and those
    // registered earlier ask first.
    if (freeViews.empty() || FindActive(*trigger) != active.end()) return;
    active.push_back({trigger, freeViews.front()});
    freeViews.pop_front();
    active.back().view->SetActive(true);
}

void MarkerControls::ReleaseView(const MarkerTrigger& trigger) {
    const auto found = FindActive(trigger);
    // The usual case for a trigger that isn't visible, as this is called for it in every frame.
    if (found == active.end()) return;
    found->view->SetActive(false);
    kinds.at(&trigger.GetTriggerType()).freeViews.push_back(found->view);
    // Has to come last, because it invalidates found. The other markers keep their order.
    active.erase(found);
}

Vector3 MarkerControls::GetMarkerPosition(MarkerTrigger& trigger) const {
    // In an area of 1920 by 1080 a point in the middle of the view, at 0.5 and 0.5, comes to 960
    // and 540. The depth passes unscaled.
    const Vector3 view = markerCamera->WorldToViewport(trigger.GetScreenPoint());
    const Vector2 size = RectPlacement::Of(*this).Size();
    return {view.x * size.x, view.y * size.y, view.z};
}

Ref<SphereCollider> MarkerControls::CreateIgnoreMarkersCollider() {
    const Ref<Object> object = Object::Make("IgnoreMarkersCollider", Ref<Object>(&GetObject()));
    object->SetActive(false);
    // Triggers have this layer in their RaycastMask, which is how the sphere blocks their look.
    object->SetLayer(Layers::IgnoreMarkers);
    const Ref<SphereCollider> sphere = object->Add<SphereCollider>();
    sphere->SetTrigger(true);
    return sphere;
}

}  // namespace game
