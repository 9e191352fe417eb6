/*
 * Makes the object's box, added if there is none, a trigger on the layer that sight lines are
 * tested against, and switches off its renderer if it has one.
 */
#include "player/occlusion/occluder.h"

#include "engine/physics/box_collider.h"
#include "engine/physics/layers.h"
#include "engine/render/mesh_renderer.h"

namespace game {

REGISTER_CLASS(Occluder);

void Occluder::OnCreate() {
    GetObject().FindOrAdd<BoxCollider>()->SetTrigger(true);
    GetObject().SetLayer(Layers::DynamicOcclusion);
    if (const Ref<MeshRenderer> renderer = Find<MeshRenderer>()) renderer->SetEnabled(false);
}

}  // namespace game
