#pragma once

#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// Shows the DebugValues as they are in every frame.
class ValueDebuggerView : public View {
public:
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _text;
};

}  // namespace game
