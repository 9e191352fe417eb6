#include "core/pools/trash.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"

namespace game {
namespace {

TEST(Trash, ParksAndReturnsByParent) {
    Client client;
    Client::Scope scope(client);
    CapturedLog log;
    const Ref<Object> body = Object::Make("body");
    const Ref<Object> other = Object::Make("other");
    const Ref<Object> a = Object::Make("a", body);
    const Ref<Object> b = Object::Make("b", body);
    a->SetLocalPosition({1, 2, 3});
    Trash& trash = *Trash::Instance();

    EXPECT_THROW(trash.Drop(nullptr), ArgumentNullException);
    EXPECT_THROW(trash.Return(a, body), Exception);
    trash.Drop(b);
    trash.Drop(a);
    trash.Drop(a);
    EXPECT_FALSE(a->IsActiveSelf());
    EXPECT_EQ(a->Parent(), Ref<Object>(&trash.GetObject()));
    EXPECT_TRUE(trash.Contains(a, body));
    EXPECT_FALSE(trash.Contains(a, other));

    trash.ReturnAll(body);
    EXPECT_EQ(body->Children(), (std::vector{b, a}));
    EXPECT_TRUE(a->IsActive());
    EXPECT_EQ(a->LocalPosition(), (Vector3{1, 2, 3}));
    EXPECT_THROW(trash.Return(a, body), Exception);
    trash.ReturnAll(body);
    EXPECT_EQ(log.Text(), "warning [Trash] Trash items for parent body not found\n");

    // The entry stays after a single return, and takes what was never dropped from there.
    trash.Drop(a);
    trash.Return(a, body);
    trash.Return(other, body);
    EXPECT_EQ(other->Parent(), body);
}

}  // namespace
}  // namespace game
