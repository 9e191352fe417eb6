#pragma once

#include "core/singleton.h"
#include "engine/base/event.h"

namespace game {

// Calls back when the application ends. Lives with the scene in which it was first used.
class QuitHandler : public LazySingleton<QuitHandler> {
public:
    // Adds a listener. One added twice is called once. The order is open; a failure skips the rest.
    void AddListener(const Action<>& listener);
    void RemoveListener(const Action<>& listener) { listeners.Remove(listener); }

    void OnQuit() override { listeners(); }
    void OnRemoved() override;

private:
    Event<> listeners;
};

}  // namespace game
