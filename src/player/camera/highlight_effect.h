#pragma once

#include <memory>

#include "engine/assets/asset.h"
#include "engine/render/camera.h"

namespace game {

class PlayerController;

class HighlightEffectParameters : public Asset {
public:
    Ref<Material> EnemyMaterial;

    void VisitFields(FieldVisitor& visit) override;
};

// Draws one player's body once more, with a material that shows them from afar. Stands on the main camera's
// object.
class HighlightEffect : public Component {
public:
    // The player who is highlighted; none draws nothing.
    const Ref<game::PlayerController>& PlayerController() const { return playerController; }
    void SetPlayerController(const Ref<game::PlayerController>& value) { playerController = value; }

    void OnCreate() override;

private:
    void FillDrawList();

    Ref<HighlightEffectParameters> parameters;
    Ref<game::PlayerController> playerController;
    // The camera draws it for as long as this effect is there.
    std::shared_ptr<DrawList> drawList;
};

}  // namespace game
