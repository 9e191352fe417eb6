#pragma once

#include "engine/widgets/control.h"
#include "ui/view.h"

namespace game {

// The button that makes a ranked room.
class RankedMatchmakingView : public View {
public:
    void OnStart() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Button> _searchButton;
    // The buttons for the players' answers, once there is a question.
    Ref<Button> _confirmButton;
    std::vector<Ref<Object>> _confirmIndicators;
};

}  // namespace game
