#include "player/occlusion/static_occlusion_camera.h"

#include <algorithm>
#include <set>

#include "engine/objects/scene.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"

namespace game {

REGISTER_CLASS(StaticOcclusionCamera);

static void Append(std::vector<Ref<MeshRenderer>>& all, const StaticOcclusionVolume& volume) {
    all.insert(all.end(), volume.MeshRenderers().begin(), volume.MeshRenderers().end());
}

void StaticOcclusionCamera::Init() {
    _currentArea = nullptr;
    _currentPortal = nullptr;
    _currentAreaBoxIndex = _currentPortalBoxIndex = 0;
    _enabledRenderers.clear();
    // Areas look for their portals.
    const std::vector<Ref<StaticOcclusionPortal>> portals = Scenes::FindComponents<StaticOcclusionPortal>();
    for (const Ref<StaticOcclusionPortal>& portal : portals) {
        portal->Init();
        Append(_enabledRenderers, *portal);
    }
    _allAreas = Scenes::FindComponents<StaticOcclusionArea>();
    for (const Ref<StaticOcclusionArea>& area : _allAreas) {
        area->Init(portals);
        Append(_enabledRenderers, *area);
    }
    if (_allAreas.empty()) SetEnabled(false);
}

void StaticOcclusionCamera::OnCreate() {
    Init();
    if (const Ref<Camera> camera = Find<Camera>())
        camera->PreRender.Add(this, &StaticOcclusionCamera::OnPreRender);
}

// The camera may have moved since the last step: others move it later in the frame, or take a picture before
// its end.
void StaticOcclusionCamera::OnPreRender() {
    if (IsRunning()) OnLateFrame();
}

void StaticOcclusionCamera::OnLateFrame() {
    const Ref<StaticOcclusionArea> area = _currentArea;
    const Ref<StaticOcclusionPortal> portal = _currentPortal;
    const Vector3 viewpoint = GetObject().Position();
    UpdateCurrentArea(viewpoint);
    UpdateCurrentPortal(viewpoint);
    if (area != _currentArea || portal != _currentPortal) ApplyVisibility();
}

// The first that holds the point; missing when none does.
template <class T>
static Ref<T> FindAround(Vector3 point, const std::vector<Ref<T>>& volumes, int& boxIndex) {
    const auto found =
        std::ranges::find_if(volumes, [&](const Ref<T>& each) { return each->Contains(point, &boxIndex); });
    return found == volumes.end() ? nullptr : *found;
}

static bool IsStillIn(const StaticOcclusionVolume& volume, Vector3 point, int& boxIndex) {
    return volume.Contains(point, boxIndex) || volume.Contains(point, &boxIndex);
}

void StaticOcclusionCamera::UpdateCurrentArea(Vector3 viewpoint) {
    if (_currentArea) {
        if (IsStillIn(*_currentArea, viewpoint, _currentAreaBoxIndex)) return;
        _currentArea = nullptr;
        // The portal is still that of the last frame: it leads to its areas.
        if (_currentPortal)
            _currentArea = FindAround(viewpoint, _currentPortal->Areas(), _currentAreaBoxIndex);
    }
    if (!_currentArea) _currentArea = FindAround(viewpoint, _allAreas, _currentAreaBoxIndex);
}

void StaticOcclusionCamera::UpdateCurrentPortal(Vector3 viewpoint) {
    if (_currentPortal && IsStillIn(*_currentPortal, viewpoint, _currentPortalBoxIndex)) return;
    _currentPortal = nullptr;
    if (_currentArea) _currentPortal = FindAround(viewpoint, _currentArea->Portals(), _currentPortalBoxIndex);
}

void StaticOcclusionCamera::ApplyVisibility() {
    std::vector<Ref<MeshRenderer>> shown;
    if (_currentArea) Append(shown, *_currentArea);
    if (_currentPortal) Append(shown, *_currentPortal);
    // What stays drawn isn't touched.
    std::set<const MeshRenderer*> kept;
    for (const Ref<MeshRenderer>& renderer : shown) kept.insert(renderer.OrNull());
    for (const Ref<MeshRenderer>& renderer : _enabledRenderers) {
        if (renderer && !kept.contains(renderer.OrNull())) renderer->SetEnabled(false);
    }
    for (const Ref<MeshRenderer>& renderer : shown) {
        if (renderer) renderer->SetEnabled(true);
    }
    _enabledRenderers = std::move(shown);
}

}  // namespace game
