#pragma once

#include <vector>

#include "engine/widgets/graphic.h"
#include "engine/widgets/input.h"
#include "engine/widgets/pointer.h"

namespace game {

// Brings what fingers, mouse and keyboard do to the widgets of the current client.
class PointerDispatcher {
public:
    static PointerDispatcher& Get();
    PointerDispatcher();

    Ref<Object> selected;
    bool selecting = false;

private:
    // A pointer between going down and going up.
    struct Press {
        PointerEvent event;
        Ref<Object> downTarget;
        Ref<Object> clickTarget;
        Ref<Object> dragTarget;
        bool mayClick = true;
    };

    void Run();
    void HandleKeyboard();
    void HandleBackKey();
    void HandleMouseButton(int pointer, Key key);
    void Down(int pointer, Vector2 position);
    void Move(int pointer, Vector2 position);
    void Up(int pointer, Vector2 position, bool canceled);
    // Tells who is no longer, and who is newly, under the pointer.
    void Hover(const Ref<Object>& hit, const PointerEvent& event);
    Press* Find(int pointer);

    std::vector<Press> presses;
    std::vector<Ref<Object>> hovered;
    Vector2 mouse{-1, -1};
};

}  // namespace game
