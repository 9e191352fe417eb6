#pragma once

#include <array>
#include <vector>

#include "engine/base/place_list.h"
#include "engine/graphics/quad_renderer.h"
#include "engine/maths/maths.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/graphic.h"
#include "engine/widgets/layout_part.h"

namespace game {

// All that the current client has on its canvases: what the widgets tell about changes comes together here,
// and is laid out, drawn and hit from here.
class CanvasList {
public:
    // A graphic that is seen, with what the groups and masks above it do to it. In drawing order.
    struct Entry {
        Graphic* graphic;
        float alpha;
        // Pixels of one canvas unit.
        float scale;
        // Index of its mask, or -1.
        int mask;
        bool takesPointer;
    };
    struct MaskArea {
        Mask* mask;
        // The next one outward, or -1.
        int outer;
    };

    static CanvasList& Get();
    CanvasList();

    void Add(Canvas& canvas);
    void Remove(Canvas& canvas);
    // To be called when a canvas has another size, order or scaling.
    void ChangeCanvases() { canvasesChanged = true; }
    // To be called when other graphics are seen, in another order or with another alpha.
    void ChangeStructure() { structureChanged = true; }
    // To be called when a graphic that is seen anyway has another look.
    void ChangePicture() { pictureChanged = true; }
    void StartFade(Graphic& graphic);

    PlaceList<LayoutPart> parts;

    const std::vector<Entry>& Entries();
    bool IsInsideMasks(int mask, Vector2 pixels) const;

private:
    // What a component is here; found out once for each class.
    enum class Kind : uint8_t { Other, Graphic, Group, Mask, Canvas };
    struct Known {
        const ClassInfo* info = nullptr;
        Kind kind = Kind::Other;
    };
    // Neighbours that are drawn in one draw call (a batch).
    struct Run {
        std::vector<Ref<Texture>> pictures;
        int mask;
        int first;
        int count;
    };
    struct Outer {
        float alpha = 1;
        float scale = 1;
        int mask = -1;
        bool takesPointer = true;
    };
    Kind KindOf(const Component& component);
    void LayOut();
    void Collect(const Object& object, Outer outer);
    void Paint();
    // The last run grows by these quads, or a new one begins. Returns which of its pictures is theirs.
    int16_t AddToRun(const QuadList::Run& added, int mask);
    void Draw();
    QuadRenderer::Clip ClipOf(int mask) const;

    // The canvases from the lowest to the highest; of equal orders the older one lies below.
    std::vector<Canvas*> canvases;
    std::vector<Ref<Graphic>> fading;
    std::vector<Entry> entries;
    std::vector<MaskArea> masks;
    std::array<Known, 256> kinds;
    std::vector<QuadCorner> corners;
    std::vector<Run> runs;
    std::unique_ptr<QuadRenderer> renderer;
    int glyphGeneration = 0;
    Vector2 screenSize;
    bool canvasesChanged = true;
    bool structureChanged = true;
    bool pictureChanged = true;
};

}  // namespace game
