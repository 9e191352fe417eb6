#pragma once

#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// Covers everything while the game starts, signs in or reconnects, with a line that says what is under way.
class SplashScreen : public View {
public:
    // Without the line, until SetProgress.
    void Show() override;
    // Takes the line away, with its indicator.
    void HideProgress();
    // An empty text leaves the indicator alone.
    void SetProgress(const std::string& text);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Object> _progress;
    Ref<Text> _progressText;
};

}  // namespace game
