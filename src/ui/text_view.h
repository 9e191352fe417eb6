#pragma once

#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// A view that shows one text.
class TextView : public View {
public:
    const std::string& GetText() const { return text->GetText(); }
    void SetText(std::string value) { text->SetText(std::move(value)); }
    const Colour& GetColour() const { return text->GetColour(); }
    void SetColour(const Colour& value) { text->SetColour(value); }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> text;
};

// A text that shares its tints with the text of its first child.
class TextEx : public Text {
public:
    void CrossFadeColour(const Colour& target, float seconds, bool ignoreTimeScale, bool useAlpha) override;

private:
    // The child's text, looked up at the first tint, once.
    Ref<Text> _childText;
    bool _childTextResolved = false;
};

}  // namespace game
