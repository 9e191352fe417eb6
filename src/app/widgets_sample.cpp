#include "engine/base/options.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/layout_group.h"
#include "engine/widgets/text.h"

namespace game {
namespace {

Ref<Image> Panel(const char* name, const Ref<Object>& parent, Vector2 size, Vector2 at, Colour colour, float radius) {
    const Ref<Image> image = Object::MakeWith<Image>(name, parent);
    image->Placement().SetSizeDelta(size);
    image->Placement().SetAnchoredPosition(at);
    image->SetColour(colour);
    Image::Panel panel;
    panel.cornerRadius = radius;
    image->SetPanel(panel);
    return image;
}

void Show() {
    const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    const Ref<Object> root(&canvas->GetObject());
    Ref<Image> back = Panel("Back", root, {}, {}, {0.10f, 0.12f, 0.16f, 1}, 0);
    back->Placement().FillParent();
    Image::Panel look;
    look.shade = {0.4f, 0.4f, 0.5f, 1};
    back->SetPanel(look);
    const Ref<Image> card = Panel("Card", root, {900, 700}, {0, 0}, {0.17f, 0.20f, 0.26f, 1}, 24);
    look = {};
    look.cornerRadius = 24;
    look.shadow = 30;
    look.shadowOffset = {0, -12};
    look.outline = 2;
    look.outlineColour = {1, 1, 1, 0.12f};
    card->SetPanel(look);
    const float sizes[] = {18, 24, 32, 48, 72};
    float y = 280;
    for (float size : sizes) {
        const Ref<Text> text = Object::MakeWith<Text>("Text", Ref<Object>(&card->GetObject()));
        text->Placement().SetSizeDelta({820, size * 1.4f});
        text->Placement().SetAnchoredPosition({0, y});
        text->SetFontSize(size);
        text->SetWraps(false);
        text->SetText("Ready for battle 0123 <color=#FFB020>Готов</color> к бою AV To.");
        y -= size * 1.5f;
    }
    const Ref<Image> button = Panel("Button", Ref<Object>(&card->GetObject()), {320, 96}, {0, -260}, {0.98f, 0.64f, 0.10f, 1}, 16);
    button->GetObject().Add<Button>();
    const Ref<Text> label = Object::MakeWith<Text>("Label", Ref<Object>(&button->GetObject()));
    label->Placement().FillParent();
    label->SetAlignment(Alignment::Centre);
    label->SetFontSize(40);
    label->SetText("PLAY");
    label->SetColour({0.1f, 0.1f, 0.12f, 1});
}

const Sample sample{"ui", "widgets from an authored template", &Show};

}  // namespace
}  // namespace game
