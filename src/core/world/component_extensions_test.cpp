#include "core/world/component_extensions.h"

#include <gtest/gtest.h>

#include "core/controller.h"
#include "engine/base/client.h"

namespace game {
namespace {

TEST(ComponentExtensions, FindsOrNamesWhatIsMissing) {
    Client client;
    Client::Scope scope(client);
    const Ref<Object> object = Object::Make("panel");
    const Ref<Object> child = Object::Make("child", object);
    const Ref<Component> plain = object->Add<Component>();
    const Ref<Core::Controller> part = child->Add<Core::Controller>();

    EXPECT_EQ(GetRequiredComponent<Core::Controller>(*child), part);
    EXPECT_EQ(GetRequiredComponentInChildren<Core::Controller>(*plain), part);
    try {
        GetRequiredComponent<Core::Controller>(*plain);
        FAIL();
    } catch (const RequiredComponentException& failure) {
        EXPECT_EQ(failure.Message(), "panel (Component) not define require component Core.Controller");
    }
    child->SetActive(false);
    EXPECT_THROW(GetRequiredComponentInChildren<Core::Controller>(*object), RequiredComponentException);
}

}  // namespace
}  // namespace game
