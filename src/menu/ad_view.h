#pragma once

#include <string>

#include "engine/widgets/image.h"
#include "menu/first_start_gift_dialog.h"
#include "ui/button_ex.h"
#include "ui/close_button.h"

namespace game {

// An ad that the back end wants to show; the fields are the members of its JSON text.
struct AdsDefinition {
    // The picture: a PNG or JPEG file.
    std::string imageBase64;
    std::string description;
    std::string title;
    // How long the banner can't be closed, in seconds.
    int seconds = 0;
    std::string url;
    std::string openText;
    bool isFirstStart = false;

    void VisitFields(FieldVisitor& visit);
};

// The banner over the menu, with a page to open. A player who starts for the first time gets their gift after
// it.
class AdView : public View {
public:
    // Shows an ad in place of the one before. Nothing is shown of a definition without title, text and
    // picture.
    void Show(const AdsDefinition& newDefinition);
    void Hide() override;

    void OnCreate() override;
    // Begins to count: something may cover the whole menu, and the seconds count while the banner can be
    // seen.
    void OnEnabled() override { StartRoutine(CountDown()); }
    void VisitFields(FieldVisitor& visit) override;

private:
    using View::Show;
    void ShowPicture();
    Routine CountDown();

    Ref<Text> _descriptionText;
    Ref<Text> _titleText;
    Ref<Text> _timerText;
    Ref<Image> _bannerImage;
    Ref<ButtonEx> _openButton;
    Ref<CloseButton> _closeButton;
    Ref<OnFirstStartGiftDialog> _onFirstStartDialog;

    AdsDefinition definition;
    int secondsLeft = 0;
};

}  // namespace game
