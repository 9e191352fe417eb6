#pragma once

#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// The splash screen: covers everything while the game starts, signs in or reconnects, with a line that says
// what is under way.
class SplashScreen : public View {
public:
    // Shows the splash without the line, until SetProgress.
    void Show() override;
    // Hides the line, with its indicator.
    void HideProgress();
    // Shows a line. An empty text leaves the indicator alone.
    void SetProgress(const std::string& text);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Object> _progress;
    Ref<Text> _progressText;
};

}  // namespace game
