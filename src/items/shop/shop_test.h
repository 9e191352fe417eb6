#pragma once

#include "backend/rpc/rpc_error.h"
#include "core/texts/localized_texts.h"
#include "engine/assets/assets.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/sound/heard_sounds.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/test_touch.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_test.h"
#include "ui/dialogs/dialog.h"

namespace game {

// The shop's screens as players see them, over a scripted back end.
class ShopTest : public InventoryTest {
protected:
    template <class T>
    Ref<T> Show(const std::string& name) {
        const Ref<T> screen = Assets::Load<Object>("UI/Shop/" + name)->Clone(canvas)->template Find<T>();
        screen->Init();
        return screen;
    }
    static void Step(int frames = 1, float seconds = 0.016f) {
        for (int i = 0; i < frames; ++i) Loop::Step(seconds);
    }
    template <class T>
    static Ref<T> FindIn(const Component& screen, const char* name) {
        return screen.GetObject().FindDeep(name)->Find<T>();
    }
    static std::string TextOf(const Component& screen, const char* name) {
        return FindIn<Text>(screen, name)->GetText();
    }
    // What the open dialogs say, as "title: text".
    static std::vector<std::string> DialogTexts() {
        std::vector<std::string> texts;
        for (const Ref<Dialog>& dialog : Scenes::FindComponents<Dialog>())
            texts.push_back(dialog->Title() + ": " +
                            dialog->GetObject().FindDeep("Text")->Find<Text>()->GetText());
        return texts;
    }

    CapturedLog lines;
    HeardSounds ears;
    Ref<Object> canvas{&Object::MakeWith<Canvas>("Canvas")->GetObject()};
};

}  // namespace game
