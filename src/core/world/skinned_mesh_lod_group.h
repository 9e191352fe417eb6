#pragma once

#include "core/world/lod_group.h"

namespace game {

class SkinnedMeshRenderer;

// The levels of detail of a character's body: one object each, of which only the current one is below the
// group; the others are in the Trash. They are the group's direct children in the template. The level follows
// the distance from the main camera, or how near its sights bring the body.
class SkinnedMeshLodGroup : public LodGroup {
public:
    // The renderer of the current level.
    const Ref<SkinnedMeshRenderer>& GetSkinnedMeshRenderer() const {
        return _skinnedMeshRenderers.at(CurrentLevel());
    }
    const std::vector<Ref<SkinnedMeshRenderer>>& SkinnedMeshRenderers() const {
        return _skinnedMeshRenderers;
    }

    // Hides or shows the body, whatever its level.
    void SetMeshRenderesEnabled(bool value);
    bool Enabled() const { return enabled; }

    void VisitFields(FieldVisitor& visit) override;
    void OnCreate() override;
    void OnLateFrame() override;

protected:
    void ApplyLod(int level) override;
    void SetCurrentLevel(int level) override;

private:
    const Ref<Object>& LodObject(int level) const;

    std::vector<Ref<Object>> _skinnedMeshLods;
    std::vector<Ref<SkinnedMeshRenderer>> _skinnedMeshRenderers;
    bool enabled = true;
    // For which the level was chosen.
    float judgedDistance = -1;
};

}  // namespace game
