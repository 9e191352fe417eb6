#pragma once

#include "ui/view.h"

namespace game {

class Button;
class CanvasGroup;

// The tutorial: shows the controls over the first match on this device, what thumbs do where, or the keys.
// The player plays meanwhile; it is out of sight while something else covers the match. It closes by itself
// when there was time to read it, which destroys it.
class TutorialView : public View {
public:
    void OnCreate() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Close();

    Ref<Button> _closeButton;
    Ref<CanvasGroup> _group;
    Ref<Object> _thumbs;
    Ref<Object> _keys;
    bool hasKeys = false;
    bool isSeen = false;
    float timeLeft = 25;
};

}  // namespace game
