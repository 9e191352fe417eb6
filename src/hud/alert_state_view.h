#pragma once

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// A message on the HUD that stays as long as what it tells: in capture the flag, that one's own flag is away
// (FlagStateView).
class AlertStateView : public View {
public:
    const std::string& GetText() const { return _text->GetText(); }
    void SetText(const std::string& text) { _text->SetText(text); }
    // Shows or hides what is drawn; the view itself stays visible.
    void SetGraphicOn(bool on);

    void VisitFields(FieldVisitor& visit) override;

private:
    // Behind both.
    Ref<Image> _plate;
    Ref<Image> _image;
    Ref<Text> _text;
};

}  // namespace game
