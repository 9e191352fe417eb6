#pragma once

namespace game {

struct SceneNames {
    // The first one, the menu and the match, each loaded alone.
    static constexpr const char* WelcomeScene = "Welcome";
    static constexpr const char* MainScene = "Main";
    static constexpr const char* GameScene = "Game";
    // Screens of the match; see ScenePrefab.
    static constexpr const char* GameHudScene = "GameHud";
    static constexpr const char* GameButtonsScene = "GameButtons";
    // The menu shows the medals from the scene "MedalsController" instead.
    static constexpr const char* MedalsScene = "Medals";
    // Scenes that are loaded beside the others.
    static constexpr const char* InspectScene = "Inspect";
    static constexpr const char* MarkersScene = "Markers";
    static constexpr const char* ControlsScene = "Controls";
};

}  // namespace game
