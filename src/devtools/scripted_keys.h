#pragma once

#include <deque>

#include "engine/objects/component.h"

namespace game {

enum class Key : int;

// Presses the keys of the option "keys", "8 escape, 9 m": each at its second since the start.
class ScriptedKeys : public Component {
public:
    // Begins to press the keys, for the rest of the program.
    static void Begin();

    void OnCreate() override;
    void OnFrame() override;

private:
    std::deque<std::pair<float, Key>> keys;
};

}  // namespace game
