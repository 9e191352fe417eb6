#pragma once

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// A message that stays as long as its owner wants it.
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
