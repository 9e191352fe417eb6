#pragma once

#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/sound/heard_sounds.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "engine/widgets/test_touch.h"

namespace game {

// A canvas with widgets of the game's own templates.
class UiTest : public testing::Test {
protected:
    // Makes a widget from assets/UI/Parts, in the middle of the screen.
    template <class T>
    Ref<T> MakePart(const char* name) {
        const Ref<Object> made = Assets::Load<Object>(std::string("UI/Parts/") + name)->Clone(canvas);
        made->SetActive(true);
        Step();
        return made->Find<T>();
    }
    static void Step(int frames = 1) {
        for (int i = 0; i < frames; ++i) Loop::Step(0.016f);
    }
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    HeardSounds ears;
    Ref<Object> canvas{&Object::MakeWith<Canvas>("Canvas")->GetObject()};
};

}  // namespace game
