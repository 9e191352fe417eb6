#pragma once

#include <memory>

#include "engine/base/task.h"
#include "engine/objects/component.h"

namespace game {

// Ties the back-end client to the frame loop: its log lines go into the game's log, failures of its threads
// come to the main thread, one in each frame, and the player's friends see when they put the game aside.
class BackendMainThreadDispatcher : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;
    void OnPause(bool paused) override;
    // Ends the player API.
    void OnRemoved() override;

private:
    class LogStream;

    Task<> LogFailure(Task<> call);

    std::shared_ptr<LogStream> log;
};

}  // namespace game
