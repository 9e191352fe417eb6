#pragma once

#include <vector>

#include "ui/view.h"

namespace game {

class Button;
class CanvasGroup;

// The tutorial: shows the controls over the first match on this device. What thumbs do comes one by one, each until
// the player has done it; the keys stand in one list. The player plays meanwhile; it is out of sight while something
// else covers the match. It closes by itself when there was time to read it, or at a press, which destroys it.
class TutorialView : public View {
public:
    void OnCreate() override;
    void OnFrame() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Teach();
    void ShowStep(size_t index);
    void Close();

    // In the corner of the step that is shown. For thumbs only: with keys the mouse belongs to the player, who can't
    // press it.
    Ref<Button> _closeButton;
    Ref<CanvasGroup> _group;
    // For thumbs, in the order of the lesson.
    std::vector<Ref<Object>> _steps;
    Ref<Object> _keys;
    bool hasKeys = false;
    // The player has it before their eyes while they play; from then on the next start knows of it, too.
    bool isSeen = false;
    size_t step = 0;
    bool isDone = false;
    float timeLeft = 0;
};

}  // namespace game
