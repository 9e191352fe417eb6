#pragma once

#include <optional>

#include "engine/widgets/rect_placement.h"
#include "engine/widgets/text.h"
#include "ui/lists/view_pool.h"

namespace game {

// How long the two-years event lasts.
class Event2YearsView : public View {
public:
    void SetDaysLeft(int days);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _text;
};

// The score that a step takes; nothing at the one that takes nothing.
class EventScoreView : public View {
public:
    void SetScore(int score);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _scoreText;
};

// The player's score, and what is closed to them.
class EventStateView : public View {
public:
    void SetState(int score, bool isOpen);
    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<Ref<Object>> _blockedItems;
    Ref<Text> _score;
};

// A bar over the steps of the event, with what each takes. It needs the EventProfileManager.
class EventScoreProgressView : public View {
public:
    // Shows a bar of so many steps.
    void Init(int count, int score);
    void Refresh(int count, int score);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<EventScoreView> _scoreView;
    Ref<RectPlacement> _progressImage;
    // The width of one step.
    float _itemWidth = 0;

    std::optional<ViewPool<EventScoreView>> labels;
    float fullWidth = 0;
};

}  // namespace game
