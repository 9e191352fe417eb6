#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/base/event.h"
#include "engine/maths/maths.h"
#include "engine/objects/component.h"

namespace game {

class Material;
class Renderer;
class RenderTarget;

// A view frustum, for culling: what a camera can see, the space between six planes.
struct Frustum {
    // Points with Dot(normal, point) + distance >= 0 are inside.
    struct Plane {
        Vector3 normal;
        float distance = 0;
    };
    std::array<Plane, 6> planes;

    // False only for a box that lies wholly behind one plane.
    bool Touches(const Box& box) const;
};

struct Ray {
    Vector3 origin;
    Vector3 direction;
};

// Renderers to draw once more with another material, before the transparent ones. Whoever fills it clears it
// first.
struct DrawList {
    struct Entry {
        Ref<Renderer> renderer;
        Ref<Material> material;
    };
    std::vector<Entry> entries;
};

// What is there before a camera draws: the sky; one colour; or what others have drawn before, all of it
// further away.
enum class CameraBackground { Sky, Colour, Picture };
ENUM_NAMES(CameraBackground, {"Sky", CameraBackground::Sky}, {"Colour", CameraBackground::Colour},
           {"Picture", CameraBackground::Picture});

// Shows the scene from where its object stands, along its forward axis. Several draw one over the other.
//
// Viewport points go from (0, 0) at the lower left to (1, 1); their z is the distance along the view,
// negative behind.
class Camera : public Component {
public:
    // The active one whose object is tagged "MainCamera"; missing when there is none.
    static Ref<Camera> Main();

    // Degrees from the lower border to the upper one.
    float FieldOfView() const { return _fieldOfView; }
    void SetFieldOfView(float degrees) { _fieldOfView = degrees; }
    // Half the height of what it shows at a distance of 1.
    float HalfHeight() const;
    float NearPlane() const { return _nearPlane; }
    void SetNearPlane(float distance) { _nearPlane = distance; }
    float FarPlane() const { return _farPlane; }
    void SetFarPlane(float distance) { _farPlane = distance; }
    // Width by height of what it draws on: the target or the screen.
    float Aspect() const;
    // The layers that it shows.
    int LayerMask() const { return _layerMask; }
    void SetLayerMask(int mask) { _layerMask = mask; }
    // Lower ones draw first.
    int Order() const { return _order; }
    void SetOrder(int value);

    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 ViewportToWorld(Vector3 point) const;
    // A point of the world on the screen, in pixels from the lower left corner.
    Vector3 WorldToScreen(Vector3 point) const;
    // A ray through a viewport point, from the camera's own place.
    Ray RayThrough(Vector2 viewportPoint) const;
    // What the camera sees from where it stands now.
    Frustum GetFrustum() const;

    // The texture on which the camera draws; missing for the screen.
    void SetTarget(const Ref<RenderTarget>& value);
    const Ref<RenderTarget>& Target() const { return target; }
    // Draws now, once.
    void Render();

    // Raised in every frame, just before the camera draws.
    Event<> PreRender;
    // Adds renderers to draw once more, for as long as somebody keeps the list.
    void AddDrawList(const std::shared_ptr<DrawList>& list) { drawLists.push_back(list); }
    std::vector<std::shared_ptr<DrawList>> DrawLists() const;
    // What is there before it draws.
    CameraBackground Background() const { return _background; }
    void SetBackground(CameraBackground value) { _background = value; }
    const Colour& BackgroundColour() const { return _backgroundColour; }

    void OnEnabled() override;
    void OnDisabled() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    float _fieldOfView = 60;
    float _nearPlane = 0.1f;
    float _farPlane = 500;
    int _layerMask = -1;
    int _order = 0;
    CameraBackground _background = CameraBackground::Sky;
    Colour _backgroundColour = Colour::Clear;
    Ref<RenderTarget> target;
    std::vector<std::weak_ptr<DrawList>> drawLists;
};

}  // namespace game
