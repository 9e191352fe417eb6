#include "app/press_list.h"

#include <cstdio>
#include <map>
#include <set>

#include "app/picture_file.h"
#include "core/log/tagged_logger.h"
#include "engine/base/options.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/texture.h"
#include "engine/objects/object.h"
#include "engine/objects/scene.h"
#include "engine/text/number_text.h"
#include "engine/text/split_text.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/graphic.h"
#include "engine/widgets/pointer.h"
#include "engine/widgets/rect_placement.h"
#include "engine/widgets/test_touch.h"

namespace game {

static const Option pressOption{
    "press", "NAMES",
    "presses these objects as they come into sight: \"PlayTab, Item#3, 2, Field=text, Confirm\"; "
    "numbers are seconds, \"^escape\" is a key, \"~640/360\" a place to tap, \"@menu\" writes menu.png and "
    "lists what can be tapped, and --frames counts from the last one"};

// Between two presses.
static constexpr float pause = 0.5f;
// For something that doesn't come into sight.
static constexpr float patience = 15;

// "Item#3" is the third of that name.
static Ref<Object> Find(const std::string& wanted) {
    const size_t mark = wanted.find('#');
    if (mark == std::string::npos) return Object::FindByName(wanted);
    int left = ParseInt(wanted.substr(mark + 1)).value_or(1);
    for (const Ref<RectPlacement>& placement : Scenes::FindComponents<RectPlacement>()) {
        Object& object = placement->GetObject();
        if (object.Name() == wanted.substr(0, mark) && --left == 0) return Ref<Object>(&object);
    }
    return nullptr;
}

static bool IsIn(const Object& object, const Object& outer) {
    return &object == &outer || (object.Parent() && IsIn(*object.Parent(), outer));
}

// Nothing lies above it, such as a screen that covers what still loads.
static bool IsInSight(Object& object) {
    const std::array<Vector3, 4> corners = RectPlacement::Of(object).WorldCorners();
    const Ref<Graphic> hit = Canvas::HitTest(((corners[0] + corners[2]) / 2).XY());
    return hit && (IsIn(hit->GetObject(), object) || IsIn(object, hit->GetObject()));
}

PressList::PressList() {
    const std::optional<std::string> names = Options::Find("press");
    if (!names) return;
    for (const std::string& name : SplitText(*names, ',')) steps.emplace_back(TrimText(name));
}

void PressList::Step(float seconds) {
    wait -= seconds;
    if (next == steps.size() || wait > 0) return;
    if (steps[next][0] == '@') {
        WritePicture(steps[next].substr(1) + ".png", Screen::Capture()->EncodePng());
        std::printf("%s:", steps[next].substr(1).c_str());
        std::set<const Object*> tappable;
        for (const Ref<PointerClickHandler>& handler : Scenes::FindComponents<PointerClickHandler>())
            tappable.insert(&dynamic_cast<Component&>(*handler).GetObject());
        std::map<std::string, int> names;
        for (const Object* object : tappable) ++names[object->Name()];
        for (const auto& [name, count] : names) std::printf(" %s*%d", name.c_str(), count);
        std::printf("\n");
        std::fflush(stdout);
    } else if (steps[next][0] == '~') {
        float x = 0, y = 0;
        std::sscanf(steps[next].c_str() + 1, "%f/%f", &x, &y);
        TapAt({x, y});
        wait = pause;
    } else if (steps[next][0] == '^') {
        PressKey(Input::KeyByName(steps[next].substr(1)));
        wait = pause;
    } else if (const std::optional<float> delay = ParseFloatInvariant(steps[next])) {
        wait = *delay;
    } else {
        const size_t equals = steps[next].find('=');
        const Ref<Object> target = Find(steps[next].substr(0, equals));
        if ((!target || !IsInSight(*target)) && wait > -patience) return;
        if (target) {
            Tap(*target);
            if (equals != std::string::npos) {
                TypeText(steps[next].substr(equals + 1));
                PressKey(Key::Return);
            }
        } else {
            LoggerOf<PressList>().Error("There is no " + steps[next]);
        }
        wait = pause;
    }
    ++next;
}

}  // namespace game
