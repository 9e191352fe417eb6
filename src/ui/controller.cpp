#include "ui/controller.h"

namespace game::UI {

void Controller::Init() {
    if (isInitialized) return;
    // First the group, which the animator looks up to fade it.
    InitCanvasGroup();
    InitAnimator();
    isInitialized = true;
    OnInit();
}

void Controller::InitAnimator() {
    if (!_animatorController) return;
    animator = GetObject().FindOrAdd<Animator>();
    animator->SetStateMachine(_animatorController);
}

void Controller::InitCanvasGroup() {
    canvasGroup = GetObject().FindOrAdd<CanvasGroup>();
    canvasGroup->SetIgnoresParentGroups(false);
    canvasGroup->SetBlocksPointer(false);
    canvasGroup->SetInteractable(true);
}

void Controller::Open() {
    if (isOpen || !isInitialized) return;
    SetActive(true);
    SetObjectActive(true);
    if (animator) {
        // The screen may have been closed in the same frame.
        animator->ResetTrigger("close");
        PlayOpenAnimation(true, false);
    }
    isOpen = true;
    RaiseOpenStateChanged();
    OnOpen();
}

void Controller::Close() {
    if (!isOpen || !isInitialized) return;
    SetActive(false);
    if (animator && GetObject().IsActive()) {
        PlayOpenAnimation(false, false);
    } else {
        SetObjectActive(false);
    }
    isOpen = false;
    RaiseOpenStateChanged();
    OnClose();
}

void Controller::OnEnabled() {
    if (isOpen && animator) PlayOpenAnimation(true, false);
}

void Controller::OnDisabled() {
    if (!isOpen && animator && !GetObject().IsActive()) SetObjectActive(false);
}

void Controller::SetActive(bool active) {
    canvasGroup->SetBlocksPointer(active);
    if (active && animator) canvasGroup->SetAlpha(0);
}

bool Controller::IsBlockRaycasts() const {
    return !canvasGroup || canvasGroup->BlocksPointer();
}

void Controller::SetObjectActive(bool active) {
    GetObject().SetActive(active);
}

void Controller::PlayOpenAnimation(bool open, bool skip) {
    if (!skip) animator->SetTrigger(open ? "open" : "close");
}

void Controller::TriggerLeft() {
    animator->SetTrigger("open_left");
}

void Controller::TriggerRight() {
    animator->SetTrigger("open_right");
}

void Controller::OnAnimationClose() {
    if (!isOpen) SetObjectActive(false);
}

void Controller::RaiseOpenStateChanged() {
    OpenStateChangedEvent(isOpen);
}

void Controller::Uninit() {
    OpenStateChangedEvent.Clear();
    isInitialized = false;
}

bool Controller::Invoke(std::string_view operation) {
    if (operation != "OnAnimationClose") return Component::Invoke(operation);
    OnAnimationClose();
    return true;
}

void Controller::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_animatorController));
}

}  // namespace game::UI
