#pragma once

#include "engine/base/event.h"
#include "engine/widgets/pointer.h"
#include "ui/view.h"

namespace game {

class Image;
class Text;

// Shows on the pause button how many chats have something new, in place of its own picture.
class MessagesPauseButton : public View {
public:
    void SetMessageCount(int count);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _messagesCountText;
    Ref<Image> _messagesImage;
    Ref<Image> _pauseImage;
};

// Leads to the player's messages as soon as it is touched, and counts what is new. Hidden until there is a
// screen for them.
class MessagesButton : public View, public PointerDownHandler {
public:
    Action<> OnClick;
    void SetMessageCount(int count);

    void OnPointerDown(const PointerEvent&) override { OnClick(); }
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _messagesCountText;
    Ref<Image> _messagesImage;
    // The picture while there is nothing new.
    Ref<Image> _defaultImage;
};

}  // namespace game
