#pragma once

#include "engine/maths/colour.h"
#include "room/room_player.h"
#include "ui/view.h"

namespace game {

class Image;
class Text;

// A player of the match, as they present themselves: name, id, picture and badge. Whom the computer plays has no
// id.
class PlayerView : public View {
public:
    using View::Show;
    virtual void Show(const RoomPlayer& player);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _uidText;
    Ref<Text> _nameText;
    Ref<Image> _iconImage;
    // The badge's picture; may be missing.
    Ref<Image> _badgeImage;
    // The colours of the name.
    Colour _trColor = Colour::White;
    Colour _ctColor = Colour::White;
};

// A name, with room for a tag before it.
class PlayerNameText : public View {
public:
    void SetPlayer(const RoomPlayer& player);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _tagText;
    Ref<Text> _nameText;
};

}  // namespace game
