/*
 * Shows a marker over a thing that slides behind a wall, using the same marker and occlusion
 * systems as players do. The sample loads a scene whose MarkerTestScene first creates and
 * initializes MarkerControls and then switches the thing on. The thing's MarkerTest registers its
 * trigger there, and MarkerTestPresenter turns the trigger's state into what the view shows. The
 * occludee supplies the point by which the thing counts as hidden or seen.
 */
#include <cmath>

#include "core/world/component_extensions.h"
#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "player/drops/weapon_marker_presenter.h"
#include "player/markers/marker_controls.h"
#include "player/markers/marker_presenter.h"
#include "player/markers/marker_trigger.h"
#include "player/markers/player_marker_view.h"
#include "player/occlusion/object_occludee.h"
#include "player/occlusion/occlusion_control.h"

namespace game {

// A thing of the level that can be seen when its middle can.
class MarkerTestOccludee : public ObjectOccludee {
public:
    // Registers with OcclusionControl, whose instance must exist by now. MarkerTest calls this by
    // hand from its OnCreate.
    void PreInitialize() override {
        ObjectOccludee::PreInitialize();
        OcclusionControl::Instance()->Register(this);
    }
    Box GetBounds() override { return Find<Collider>()->Bounds(); }

protected:
    void AddHitPoints(Vector3, std::vector<Vector3>& points) override {
        points.push_back(GetObject().Position());
    }
};

REGISTER_CLASS(MarkerTestOccludee);

// What players have, for a thing.
class MarkerTestTrigger : public MarkerTrigger {
public:
    Box GetBounds() const override { return Find<Collider>()->Bounds(); }
    Ref<Collider> GetTrigger() const override { return Find<Collider>(); }
    // One unit above the thing's position, so the marker floats over it and does not cover it.
    Vector3 GetScreenPoint() override { return GetObject().Position() + Vector3::Up; }
    // Only the view frustum counts here, not the wall, so the marker stays on screen while the
    // thing is hidden and the presenter can fade it. CanCastTrigger asks for the stricter
    // Visibility().
    bool IsVisible() const override { return FrustumVisibility() == VisibilityState::Visible; }
    bool CanCastTrigger() const override { return Visibility() == VisibilityState::Visible; }
};

REGISTER_CLASS(MarkerTestTrigger);

// Gives its object a marker, once there are MarkerControls.
class MarkerTest : public Component {
public:
    // The occludee is set up fully before the trigger, and the trigger is handed over only after
    // its own OnPreInitialize. MarkerControls must already have an instance.
    void OnCreate() override {
        const Ref<MarkerTestOccludee> occludee = GetRequiredComponent<MarkerTestOccludee>(*this);
        occludee->PreInitialize();
        occludee->Initialize(true);
        // Asked for by its base type, so that any kind of MarkerTrigger on the object will do.
        _markerTrigger = GetRequiredComponent<MarkerTrigger>(*this);
        _markerTrigger->OnPreInitialize();
        MarkerControls::Instance()->RegisterObjectTrigger(_markerTrigger);
    }

private:
    Ref<MarkerTrigger> _markerTrigger;
};

REGISTER_CLASS(MarkerTest);

namespace {

// A player's marker: strong while the thing is seen, with a name while the player looks at it.
class MarkerTestPresenter : public MarkerPresenterOf<PlayerMarkerView, MarkerTestTrigger> {
public:
    using MarkerPresenterOf::Present;
    void Present(PlayerMarkerView& view, MarkerTestTrigger& trigger, Vector3 point) override {
        view.SetName(trigger.GetObject().Name());
        view.SetPlayerSideColor(PlayerMarkerView::PlayerSide::Neutral);
        view.SetHpBarActive(false);
        view.SetLabelVisible(true);
        // Full strength in plain sight, 0.3 otherwise, so a thing behind the wall keeps a faint
        // label.
        view.SetLabelAlpha(trigger.Visibility() == MarkerTrigger::VisibilityState::Visible ? 1 : 0.3f);
        view.SetInfoVisivle(trigger.IsApproached());
        view.SetObjectDistance(Vector3::Distance(trigger.CurrentCamera()->GetObject().Position(),
                                                 trigger.GetObject().Position()));
        view.SetScreenPosition(point);
    }
};

// Moves the thing to and fro behind a wall.
class MarkerTestScene : public Component {
public:
    void OnStart() override { StartRoutine(Show()); }
    // The sine carries x between -3 and 3, there and back in about 6.3 seconds (2 pi), while
    // height and depth stay at 1 and 9.
    void OnFrame() override { _thing->SetLocalPosition({3 * std::sin(Time::Now()), 1, 9}); }
    void VisitFields(FieldVisitor& visit) override {
        Component::VisitFields(visit);
        visit(FIELD(_canvas));
        visit(FIELD(_camera));
        visit(FIELD(_thing));
    }

private:
    Routine Show() {
        // The routine waits here for the controls to be made, since the next line needs their
        // instance. The thing comes last because its MarkerTest registers with them as soon as it
        // is created.
        co_yield MarkerControls::CreateInstance(_canvas);
        MarkerControls::Instance()->Initialize(
            {std::make_shared<MarkerTestPresenter>(), std::make_shared<WeaponMarkerPresenter>()}, _camera);
        _thing->SetActive(true);
    }

    Ref<Object> _canvas;
    Ref<Camera> _camera;
    Ref<Object> _thing;
};

REGISTER_CLASS(MarkerTestScene);

const Sample sample{"marker", "the marker over a thing that goes behind a wall and comes back",
                    [] { Scenes::Load("MarkerTest"); }};

}  // namespace
}  // namespace game
