#include "core/controller.h"

namespace game::Core {

REGISTER_CLASS(Controller);

void Controller::OnCreate() {
    parts = GetObject().FindAll<IControllerPart>();
    for (const Ref<IControllerPart>& part : parts) part->OnCreated();
}

void Controller::OnStart() {
    for (const Ref<IControllerPart>& part : parts) part->OnStarted();
}

void Controller::OnRemoved() {
    for (const Ref<IControllerPart>& part : parts) {
        if (part) part->OnDestroyed();
    }
}

}  // namespace game::Core
