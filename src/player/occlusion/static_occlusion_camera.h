#pragma once

#include <vector>

#include "player/occlusion/static_occlusion_volume.h"

namespace game {

// Potentially visible sets (PVS, static occlusion culling). Hides what can't be seen from where its object
// is: of the renderers that areas and portals name, only those of the area and the portal around it are
// drawn. Until it has been in an area, all are.
//
// It is made when the level is there. In a level without areas it does nothing.
class StaticOcclusionCamera : public Component {
public:
    void Init();
    void OnCreate() override;
    void OnLateFrame() override;

private:
    void OnPreRender();
    void UpdateCurrentArea(Vector3 viewpoint);
    void UpdateCurrentPortal(Vector3 viewpoint);
    void ApplyVisibility();

    std::vector<Ref<StaticOcclusionArea>> _allAreas;
    // The area around the camera; missing outside of all. Whoever is in two stays in the one they came from.
    Ref<StaticOcclusionArea> _currentArea;
    Ref<StaticOcclusionPortal> _currentPortal;
    // The area's box in which the camera was last, which is asked first.
    int _currentAreaBoxIndex = 0;
    int _currentPortalBoxIndex = 0;
    // The renderers that were switched on last.
    std::vector<Ref<MeshRenderer>> _enabledRenderers;
};

}  // namespace game
