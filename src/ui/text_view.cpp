/*
 * Lists the view's text as a field, and passes the tints of a text on to its first child.
 */
#include "ui/text_view.h"

namespace game {

REGISTER_CLASS(TextView);
REGISTER_CLASS(TextEx);

void TextView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(text));
}

void TextEx::CrossFadeColour(const Colour& target, float seconds, bool ignoreTimeScale, bool useAlpha) {
    Text::CrossFadeColour(target, seconds, ignoreTimeScale, useAlpha);
    if (!_childTextResolved && GetObject().ChildCount() > 0) _childText = GetObject().Child(0)->Find<Text>();
    // Set even if nothing was found: a child added after the first tint stays untinted.
    _childTextResolved = true;
    if (_childText) _childText->CrossFadeColour(target, seconds, ignoreTimeScale, useAlpha);
}

}  // namespace game
