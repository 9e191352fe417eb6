#pragma once

#include <vector>

#include "engine/maths/maths.h"
#include "engine/objects/component.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"

namespace game {

class Camera;
class FlatPictures;

// Something that cameras draw while it is enabled on an active object. Cameras see it by its object's layer.
class Renderer : public Component {
public:
    const std::vector<Ref<Material>>& SharedMaterials() const { return _materials; }
    void SetSharedMaterials(std::vector<Ref<Material>> values);
    // The first material; missing while there is none.
    Ref<Material> SharedMaterial() const { return _materials.empty() ? nullptr : _materials[0]; }
    // Makes this the only material.
    void SetSharedMaterial(const Ref<Material>& value) { SetSharedMaterials({value}); }
    // A copy for this renderer alone, made at the first call.
    const Ref<Material>& OwnMaterial();

    void SetCastsShadows(bool value) { _castsShadows = value; }
    void SetReceivesShadows(bool value) { _receivesShadows = value; }
    bool CastsShadows() const { return _castsShadows; }

    // The box around it in the world, for culling.
    virtual Box Bounds() const = 0;

    // What a camera sees of it.
    struct Shape {
        // Missing when nothing is seen.
        Ref<Mesh> mesh;
        // The mesh stands where its vertices say, wherever the object is.
        bool isInWorld = false;
        // Skinning matrices, three rows for each bone; null for a mesh that doesn't bend.
        const std::vector<Vector4>* bones = nullptr;
    };
    virtual Shape ShapeFor(const Camera& camera) { return {}; }
    // Adds the flat pictures of which it consists, besides or in place of a shape. Its material lets things
    // be seen through it.
    virtual void AddPictures(const Camera& camera, FlatPictures& pictures) const {}

    void OnEnabled() override;
    void OnDisabled() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<Ref<Material>> _materials;
    bool _castsShadows = true;
    bool _receivesShadows = true;
    bool hasOwnMaterial = false;
    // The renderer's place among all that can be seen.
    int place = -1;
};

}  // namespace game
