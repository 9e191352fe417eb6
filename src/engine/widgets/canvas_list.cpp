#include "engine/widgets/canvas_list.h"

#include <algorithm>
#include <array>

#include "engine/base/client.h"
#include "engine/graphics/glyph_cache.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/widgets/painter.h"
#include "engine/widgets/pointer_dispatcher.h"

namespace game {

namespace {

// More rounds than any sensible screen nests its layouts.
constexpr int mostRounds = 16;

}  // namespace

CanvasList::Kind CanvasList::KindOf(const Component& component) {
    const ClassInfo* info = &component.Class();
    Known& known = kinds[(reinterpret_cast<uintptr_t>(info) >> 5) % kinds.size()];
    if (known.info == info) return known.kind;
    known = {info, Kind::Other};
    if (dynamic_cast<const Graphic*>(&component)) known.kind = Kind::Graphic;
    if (dynamic_cast<const CanvasGroup*>(&component)) known.kind = Kind::Group;
    if (dynamic_cast<const Mask*>(&component)) known.kind = Kind::Mask;
    if (dynamic_cast<const Canvas*>(&component)) known.kind = Kind::Canvas;
    return known.kind;
}

CanvasList& CanvasList::Get() {
    static constinit ClientLocal<CanvasList> list;
    return *list;
}

CanvasList::CanvasList() {
    // A canvas is all that input needs to come through.
    PointerDispatcher::Get();
    Loop::Add(FramePhase::Layout, [this] { LayOut(); });
    Screen::AddDrawer(DrawOrder::Canvases, [this] { Draw(); });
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
    if (!std::exchange(graphic.isFading, true)) fading.emplace_back(&graphic);
}

void CanvasList::LayOut() {
    std::erase_if(fading, [](const Ref<Graphic>& graphic) {
        return !graphic || !(graphic->isFading = graphic->AdvanceFade());
    });
    if (canvasesChanged || screenSize != Screen::Size()) {
        screenSize = Screen::Size();
        for (Canvas* canvas : canvases) canvas->FitScreen();
    }
    bool changed = true;
    for (int round = 0; changed && round < mostRounds; ++round) {
        changed = false;
        for (size_t i = 0; i < parts.Items().size(); ++i) changed |= parts.Items()[i]->Arrange();
    }
}

const std::vector<CanvasList::Entry>& CanvasList::Entries() {
    if (canvasesChanged || structureChanged) {
        canvasesChanged = structureChanged = false;
        pictureChanged = true;
        entries.clear();
        masks.clear();
        for (Canvas* canvas : canvases) {
            if (canvas->IsRoot()) Collect(canvas->GetObject(), {.scale = canvas->UnitsToPixels()});
        }
    }
    return entries;
}

void CanvasList::Collect(const Object& object, Outer outer) {
    const int count = object.ComponentCount();
    for (int i = 0; i < count; ++i) {
        const Component& component = *object.ComponentAt(i).Kept();
        const Kind kind = KindOf(component);
        // One that is switched off inside another hides what is on it.
        if (kind == Kind::Canvas && !component.IsRunning()) return;
        if (kind == Kind::Group && component.IsRunning()) {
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
        if (kind == Kind::Graphic) {
            entries.push_back({static_cast<Graphic*>(&component), outer.alpha, outer.scale, outer.mask,
                               outer.takesPointer});
            // Whatever moves or reorders it from now on will tell.
            object.Position();
        } else if (kind == Kind::Mask) {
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

// --- drawing ---

void CanvasList::Paint() {
    GlyphCache& glyphs = GlyphCache::Get();
    corners.clear();
    runs.clear();
    for (const Entry& entry : entries) {
        Graphic& graphic = *entry.graphic;
        if (Approximately(entry.alpha, 0)) continue;
        if (!graphic.quads) graphic.quads = std::make_unique<QuadList>();
        if (graphic.changed || glyphGeneration != glyphs.Generation()) {
            graphic.changed = false;
            graphic.quads->Clear();
            Painter painter(*graphic.quads, graphic.GetObject(), entry.scale, graphic.Tint());
            graphic.Paint(painter);
        }
        const size_t first = corners.size();
        corners.insert(corners.end(), graphic.quads->corners.begin(), graphic.quads->corners.end());
        auto corner = corners.begin() + ptrdiff_t(first);
        for (const QuadList::Run& run : graphic.quads->runs) {
            const int16_t picture = AddToRun(run, entry.mask);
            for (const auto end = corner + run.quads * 4; corner != end; ++corner) corner->picture = picture;
        }
        if (entry.alpha == 1) continue;
        for (size_t i = first; i < corners.size(); ++i)
            corners[i].colour[3] = ToHalf(FromHalf(corners[i].colour[3]) * entry.alpha);
    }
}

int16_t CanvasList::AddToRun(const QuadList::Run& added, int mask) {
    const auto isSame = [&](const Ref<Texture>& picture) { return picture.Kept() == added.texture.Kept(); };
    size_t place = QuadRenderer::MostPictures;
    if (!runs.empty() && runs.back().mask == mask) {
        const std::vector<Ref<Texture>>& pictures = runs.back().pictures;
        place = size_t(std::ranges::find_if(pictures, isSame) - pictures.begin());
    }
    if (place == QuadRenderer::MostPictures) {
        runs.push_back({{}, mask, runs.empty() ? 0 : runs.back().first + runs.back().count, 0});
        place = 0;
    }
    Run& run = runs.back();
    if (place == run.pictures.size()) run.pictures.push_back(added.texture);
    run.count += added.quads;
    return int16_t(place);
}

QuadRenderer::Clip CanvasList::ClipOf(int mask) const {
    QuadRenderer::Clip clip;
    if (mask < 0) return clip;
    Vector2 low{-1e5f, -1e5f}, high{1e5f, 1e5f};
    for (int i = mask; i >= 0; i = masks[i].outer) {
        const std::array<Vector3, 4> area = RectPlacement::Of(*masks[i].mask).WorldCorners();
        low = {std::max(low.x, area[0].x), std::max(low.y, area[0].y)};
        high = {std::min(high.x, area[2].x), std::min(high.y, area[2].y)};
    }
    clip.centre = (low + high) / 2;
    clip.halfSize = {std::max(high.x - low.x, 0.0f) / 2, std::max(high.y - low.y, 0.0f) / 2};
    const float radius = masks[mask].mask->CornerRadius() * masks[mask].mask->GetObject().Scale().x;
    clip.radius = std::min({radius, clip.halfSize.x, clip.halfSize.y});
    return clip;
}

void CanvasList::Draw() {
    Entries();
    GlyphCache& glyphs = GlyphCache::Get();
    if (renderer && renderer->IsOver()) {
        renderer = nullptr;
        pictureChanged = true;
    }
    // New characters may have pushed out those that were drawn first.
    for (int i = 0; i < 3 && (pictureChanged || glyphGeneration != glyphs.Generation()); ++i) {
        if (!renderer) renderer = std::make_unique<QuadRenderer>();
        const int generation = glyphs.Generation();
        Paint();
        glyphGeneration = generation;
        pictureChanged = false;
        renderer->SetQuads(corners);
    }
    if (runs.empty()) return;
    renderer->Begin();
    for (const Run& run : runs) renderer->Draw(run.first, run.count, run.pictures, ClipOf(run.mask));
    renderer->End();
}

}  // namespace game
