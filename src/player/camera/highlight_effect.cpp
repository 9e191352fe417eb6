/*
 * Draws the chosen player's body a second time through a draw list handed to the camera. The list
 * is registered once at creation and shared with the camera; before each render it is emptied and
 * filled again, so a change of player shows in the next picture without registering anew.
 */
#include "player/camera/highlight_effect.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/world/component_extensions.h"
#include "core/world/skinned_mesh_lod_group.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "player/player_controller.h"

namespace game {

void HighlightEffectParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(EnemyMaterial));
}

void HighlightEffect::OnCreate() {
    parameters =
        ResourceLoader::Load<HighlightEffectParameters>(ResourcePaths::HighlightEffectParametersPath);
    drawList = std::make_shared<DrawList>();
    const Ref<Camera> camera = GetRequiredComponent<Camera>(*this);
    camera->AddDrawList(drawList);
    camera->PreRender.Add(this, &HighlightEffect::FillDrawList);
}

void HighlightEffect::FillDrawList() {
    // Comes before the check for a player, or the last body would stay in the list when nobody is
    // chosen.
    drawList->entries.clear();
    if (!playerController) return;
    const Ref<SkinnedMeshRenderer>& body =
        playerController->CharacterMeshLodGroup()->GetSkinnedMeshRenderer();
    // A body whose own renderer is off gets no highlight either.
    if (body->IsEnabled()) drawList->entries.push_back({body, parameters->EnemyMaterial});
}

REGISTER_CLASS(HighlightEffectParameters);
REGISTER_CLASS(HighlightEffect);

}  // namespace game
