#pragma once

#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// What the match is waiting for, in the middle of the screen.
class GameStateView : public View {
public:
    const std::string& GetText() const { return _text->GetText(); }
    void SetText(const std::string& text) { _text->SetText(text); }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _text;
};

}  // namespace game
