/*
 * Places a screen, makes it the instance of its class and picks its animation. Init leaves the
 * screen inactive until it is opened. End closes an open screen before it gives up the instance,
 * so the screen can still be found through its class while it closes.
 */
#include "ui/tabs/tab_controller.h"

#include "core/log/tagged_logger.h"
#include "ui/canvas_utils.h"

namespace game {

static const TaggedLogger tabLogger = TaggedLogger::Create("TabController");

void TabControllerBase::Init() {
    Controller::Init();
    BecomeInstance();
    if (IsFullScreen()) {
        GetObject().SetParent(Ref<Object>(&CanvasUtils::GetMainCanvas()->GetObject()), true);
        RectPlacement::Of(*this).FillParent();
        GetCanvasGroup()->SetIgnoresParentGroups(true);
    }
    SetActive(false);
}

bool TabControllerBase::IsCanvasGroupVisible() const {
    return !GetCanvasGroup() || GetCanvasGroup()->IsVisible();
}

void TabControllerBase::PlayOpenAnimation(bool open, bool skip) {
    if (!tabBar || tabBar == *TabBar::RootTab || tabBar->PreviousTabIndex() == tabBar->TabIndex()) {
        return Controller::PlayOpenAnimation(open, skip);
    }
    if (!open) {
        GetAnimator()->SetTrigger("close");
    } else if (tabBar->PreviousTabIndex() > tabBar->TabIndex()) {
        TriggerLeft();
    } else {
        TriggerRight();
    }
}

void TabControllerBase::End(const char* hook) {
    if (IsOpen()) {
        tabLogger.Info(std::string(hook) + " closes " + Describe());
        Close();
    }
    OpenStateChangedEvent.Clear();
    NewNotificationEvent.Clear();
    LeaveInstance();
}

}  // namespace game
