/*
 * Keeps each listener once, and drops them all on removal.
 */
#include "ui/quit_handler.h"

namespace game {

REGISTER_CLASS(QuitHandler);

void QuitHandler::AddListener(const Action<>& listener) {
    listeners.Remove(listener);
    listeners.Add(listener);
}

void QuitHandler::OnRemoved() {
    LazySingleton::OnRemoved();
    listeners.Clear();
}

}  // namespace game
