#include "hud/game_buttons.h"

#include <algorithm>

#include "core/assets/scene_names.h"
#include "core/assets/scene_prefab.h"
#include "engine/widgets/rect_placement.h"
#include "hud/game_button.h"
#include "settings/controls_settings_manager.h"

namespace game {

REGISTER_CLASS(GameButton);
REGISTER_CLASS(GameButtons);

Routine GameButtons::CreateInstance(Ref<Object> canvas) {
    if (*instance) throw Exception("GameButtons already exists!");
    co_yield ScenePrefab::Instance()->LoadPrefab<GameButtons>(SceneNames::GameButtonsScene);
    *instance = ScenePrefab::Instance()->Singleton<GameButtons>(canvas, true);
    GameButtons& buttons = **instance;
    buttons.GetObject().SetAsFirstSibling();
    const Ref<ControlsSettingsManager>& settings = ControlsSettingsManager::Instance();
    buttons.SetControlsSettings(settings->Settings());
    settings->SettingsChanged.Add(&buttons, &GameButtons::SetControlsSettings);
}

void GameButtons::OnRemoved() {
    if (*instance != this) return;
    ControlsSettingsManager::Instance()->SettingsChanged.Remove(this, &GameButtons::SetControlsSettings);
    *instance = nullptr;
}

void GameButtons::SetControlsSettings(const std::shared_ptr<ControlsSettings>& settings) {
    if (!settings) throw ArgumentNullException("controlsSettings");
    if (!settings->CustomSettings) return;
    const std::vector<ControlsCustomSettings::ButtonElement>& elements = settings->CustomSettings->Buttons;
    for (const Ref<GameButton>& button : GetObject().FindAllInChildren<GameButton>(true)) {
        const auto element = std::ranges::find(elements, button->GetObject().Name(),
                                               &ControlsCustomSettings::ButtonElement::Name);
        if (element != elements.end())
            ControlsSettingsManager::ApplyElement(RectPlacement::Of(*button), element->Element);
    }
}

}  // namespace game
