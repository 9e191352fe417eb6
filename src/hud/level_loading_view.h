#pragma once

#include "ui/view.h"

namespace game {

class GameMode;
class Image;
class LevelDefinition;
class RawImage;
class Text;

// The loading screen: covers the screen while a match is entered, and shows what is coming.
class LevelLoadingView : public View {
public:
    void SetLevel(const LevelDefinition& level);
    void SetGameMode(const GameMode& mode);
    // Shows how far loading is, 0 to 1. Each showing begins at 0.
    void SetProgress(float progress);
    void SetLoadingText(const std::string& text);

    void Show() override;
    void Hide() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<RawImage> _levelImage;
    Ref<Text> _levelNameText;
    Ref<RawImage> _levelSchemaImage;
    Ref<Text> _gameModeText;
    Ref<Text> _gameModeDescriptionText;
    Ref<Text> _loadingText;
    Ref<Image> _progressBar;
};

}  // namespace game
