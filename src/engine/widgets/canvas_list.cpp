#include "engine/widgets/canvas_list.h"

#include <algorithm>
#include <array>

#include "engine/base/client.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/widgets/pointer_dispatcher.h"

namespace game {

namespace {

// More rounds than any sensible screen nests its layouts.
constexpr int mostRounds = 16;

enum Kind : uint8_t { Other, IsGraphic, IsGroup, IsMask };

Kind FindKind(const Component& component) {
    if (dynamic_cast<const Graphic*>(&component)) return IsGraphic;
    if (dynamic_cast<const CanvasGroup*>(&component)) return IsGroup;
    if (dynamic_cast<const Mask*>(&component)) return IsMask;
    return Other;
}

// What a component's class is, found out once.
Kind KindOf(const Component& component) {
    struct Known {
        const ClassInfo* info = nullptr;
        Kind kind = Other;
    };
    thread_local std::array<Known, 256> table;
    const ClassInfo* info = &component.Class();
    Known& known = table[(reinterpret_cast<uintptr_t>(info) >> 5) % table.size()];
    if (known.info != info) known = {info, FindKind(component)};
    return known.kind;
}

}  // namespace

CanvasList& CanvasList::Get() {
    static constinit ClientLocal<CanvasList> list;
    return *list;
}

CanvasList::CanvasList() {
    // A canvas is all that input needs to come through.
    PointerDispatcher::Get();
    Loop::Add(FramePhase::Layout, [this] { LayOut(); });
}

void CanvasList::Add(Canvas& canvas) {
    const auto isAbove = [](int order, const Canvas* other) { return order < other->Order(); };
    canvases.insert(std::upper_bound(canvases.begin(), canvases.end(), canvas.Order(), isAbove), &canvas);
    canvasesChanged = true;
}

void CanvasList::Remove(Canvas& canvas) {
    std::erase(canvases, &canvas);
    canvasesChanged = true;
}

void CanvasList::StartFade(Graphic& graphic) {
    const Ref<Graphic> started(&graphic);
    if (std::find(fading.begin(), fading.end(), started) == fading.end()) fading.push_back(started);
}

void CanvasList::LayOut() {
    std::erase_if(fading, [](const Ref<Graphic>& graphic) { return !graphic || !graphic->AdvanceFade(); });
    if (canvasesChanged || screenSize != Screen::Size()) {
        screenSize = Screen::Size();
        for (Canvas* canvas : canvases) canvas->FitScreen();
    }
    bool changed = true;
    for (int round = 0; changed && round < mostRounds; ++round) {
        changed = false;
        for (size_t i = 0; i < parts.size(); ++i) changed |= parts[i]->Arrange();
    }
}

const std::vector<CanvasList::Entry>& CanvasList::Entries() {
    if (canvasesChanged || structureChanged) {
        canvasesChanged = structureChanged = false;
        pictureChanged = true;
        entries.clear();
        masks.clear();
        for (Canvas* canvas : canvases) {
            if (canvas->IsRoot()) Collect(canvas->GetObject(), {});
        }
    }
    return entries;
}

void CanvasList::Collect(const Object& object, Outer outer) {
    const int count = object.ComponentCount();
    for (int i = 0; i < count; ++i) {
        const Component& component = *object.ComponentAt(i).Kept();
        if (!component.IsRunning()) continue;
        const Kind kind = KindOf(component);
        if (kind == IsGroup) {
            const auto& group = static_cast<const CanvasGroup&>(component);
            if (group.IgnoresParentGroups()) outer.alpha = 1, outer.takesPointer = true;
            outer.alpha *= group.Alpha();
            outer.takesPointer &= group.BlocksPointer();
        }
    }
    // A group counts for the graphics on its own object too, whatever their order there.
    int below = outer.mask;
    for (int i = 0; i < count; ++i) {
        Component& component = *object.ComponentAt(i).Kept();
        if (!component.IsRunning()) continue;
        const Kind kind = KindOf(component);
        if (kind == IsGraphic) {
            entries.push_back({static_cast<Graphic*>(&component), outer.alpha, outer.mask, outer.takesPointer});
            // Whatever moves or reorders it from now on will tell.
            object.Position();
        } else if (kind == IsMask) {
            below = int(masks.size());
            masks.push_back({static_cast<Mask*>(&component), outer.mask});
            object.Position();
        }
    }
    outer.mask = below;
    for (const Ref<Object>& child : object.Children()) {
        if (child.Kept()->IsActive()) Collect(*child.Kept(), outer);
    }
}

bool CanvasList::IsInsideMasks(int mask, Vector2 pixels) const {
    for (; mask >= 0; mask = masks[mask].outer) {
        if (!RectPlacement::Of(*masks[mask].mask).ContainsScreenPoint(pixels)) return false;
    }
    return true;
}

}  // namespace game
