#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "ui/avatar_image.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// The menu's first screen: who the player is, and the way into a match.
class PlayController : public TabController<PlayController> {
public:
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnInit() override;
    void OnOpen() override;
    void OnClose() override {}

private:
    Ref<Button> _playButton;
    Ref<AvatarImage> _avatarImage;
    Ref<Text> _nameText;
    Ref<Text> _uidText;
};

}  // namespace game
