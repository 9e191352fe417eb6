#include <algorithm>
#include <cmath>

#include "engine/assets/assets.h"
#include "engine/assets/generated_template.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/layout_group.h"
#include "engine/widgets/scroll_area.h"
#include "engine/widgets/slider.h"

// How the widgets of a screen look that has no file of its own yet: those of assets/UI/Parts, side by side.

namespace game {

namespace {

constexpr float gap = 16;
constexpr Colour panelColour{1, 1, 1, 0.05f};

// "_closeButton" was made as "CloseButton", and says "Close Button".
std::string Caption(const Object& object) {
    std::string text;
    for (const char c : object.Name()) {
        if (c >= 'A' && c <= 'Z' && !text.empty()) text += ' ';
        text += c;
    }
    return text;
}

// Puts what a part from the folder shows below the made object, and takes its size.
void TakeLook(Component& made, const char* part) {
    Object& object = made.GetObject();
    const Ref<Object> look = Assets::Load<Object>(std::string("UI/Parts/") + part);
    if (!look) return;
    RectPlacement::Of(object).SetSize(RectPlacement::Of(*look).Size());
    if (const Ref<Image> image = look->Find<Image>()) {
        const Ref<Image> own = object.FindOrAdd<Image>();
        own->SetColour(image->GetColour());
        own->SetPanel(image->GetPanel());
    }
    for (const Ref<Object>& child : look->Children()) child->Clone(Ref<Object>(&object));
    const Ref<Object> text = object.FindChild(dynamic_cast<InputField*>(&made) ? "Placeholder" : "Text");
    if (const Ref<Text> caption = text ? text->Find<Text>() : nullptr) caption->SetText(Caption(object));
    // The children are named after the fields that want them.
    GeneratedTemplate::Complete(made);
}

[[maybe_unused]] const bool looks[] = {
    GeneratedTemplate::Substitute<Graphic, Image>(),
    GeneratedTemplate::Dress<Text>([](Text& text) {
        text.SetText(Caption(text.GetObject()));
        text.Placement().SetSize({std::ceil(text.MeasuredSize().x), 44});
    }),
    GeneratedTemplate::Dress<Image>([](Image& image) { image.SetColour(panelColour); }),
    GeneratedTemplate::Dress<RawImage>([](RawImage& image) { image.SetColour(panelColour); }),
    GeneratedTemplate::Dress<Button>([](Button& button) { TakeLook(button, "QuietButton"); }),
    GeneratedTemplate::Dress<Toggle>([](Toggle& toggle) { TakeLook(toggle, "Toggle"); }),
    GeneratedTemplate::Dress<Slider>([](Slider& slider) { TakeLook(slider, "Slider"); }),
    GeneratedTemplate::Dress<InputField>([](InputField& field) { TakeLook(field, "InputField"); }),
    GeneratedTemplate::Dress<ScrollArea>([](ScrollArea& area) {
        TakeLook(area, "ScrollList");
        area.GetObject().FindOrAdd<Mask>();
    }),
};

// Beside each other in rows, the whole about as wide as a screen is.
void PlaceChildren(Object& parent) {
    std::vector<RectPlacement*> children;
    float area = 0;
    float widest = 0;
    for (const Ref<Object>& child : parent.Children()) {
        RectPlacement& placement = RectPlacement::Of(*child);
        // Children that follow their parent have a place already.
        if (placement.AnchorMinimum() != placement.AnchorMaximum()) continue;
        children.push_back(&placement);
        area += (placement.Width() + gap) * (placement.Height() + gap);
        widest = std::max(widest, placement.Width());
    }
    if (children.empty()) return;
    const float width = std::max(widest, std::sqrt(area * 16 / 9));

    Vector2 pen;
    float rowHeight = 0;
    std::vector<Vector2> corners;
    for (const RectPlacement* child : children) {
        if (pen.x > 0 && pen.x + child->Width() > width) pen = {0, pen.y + rowHeight + gap}, rowHeight = 0;
        corners.push_back(pen);
        pen.x += child->Width() + gap;
        rowHeight = std::max(rowHeight, child->Height());
    }
    const Vector2 size{width + 2 * gap, pen.y + rowHeight + 2 * gap};
    RectPlacement::Of(parent).SetSize(size);
    for (size_t i = 0; i < children.size(); ++i) {
        const Vector2 half = children[i]->Size() / 2;
        children[i]->SetAnchors({0, 1}, {0, 1});
        children[i]->SetPivot({0.5f, 0.5f});
        children[i]->SetAnchoredPosition({gap + corners[i].x + half.x, -gap - corners[i].y - half.y});
    }
    if (parent.Find<Graphic>()) return;
    const Ref<Image> back = parent.Add<Image>();
    Image::Panel panel;
    panel.cornerRadius = gap;
    back->SetPanel(panel);
    back->SetColour(panelColour);
}

[[maybe_unused]] const bool arranged = GeneratedTemplate::Arrange(&PlaceChildren);

}  // namespace

}  // namespace game
