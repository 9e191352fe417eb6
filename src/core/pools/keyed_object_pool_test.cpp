#include "core/pools/keyed_object_pool.h"

#include <gtest/gtest.h>

#include "engine/base/ref.h"

namespace game {
namespace {

enum class Kind : uint8_t { Smoke, Flash };
ENUM_NAMES(Kind, {"Smoke", Kind::Smoke}, {"Flash", Kind::Flash});

class Grenade : public RefTarget {
public:
    int setups = 0;
};

class GrenadePool : public KeyedObjectPool<Kind, Ref<Grenade>, int, int> {
public:
    explicit GrenadePool(int count) { Start(count); }
    void Start(int count) { Init(count); }

protected:
    std::map<Kind, int> LoadTemplates() override { return {{Kind::Smoke, 0}}; }
    PooledInstance Create(const Kind&, int&) override { return {MakeRef<Grenade>(), 0}; }
    void SetupTemplate(int& setups) override { ++setups; }
    void SetupInstance(const Ref<Grenade>& grenade, int&, int& templateSetups) override {
        grenade->setups = templateSetups;
    }
};

TEST(KeyedObjectPool, GrowsWhenDryAndHandsOutTheLongestFreeOne) {
    GrenadePool pool(0);
    EXPECT_TRUE(pool.GetAllInstances().empty());
    const Ref<Grenade> a = pool.Get(Kind::Smoke);
    const Ref<Grenade> b = pool.Get(Kind::Smoke);
    EXPECT_NE(a, b);
    EXPECT_TRUE(pool.IsEmpty(Kind::Smoke));
    pool.Return(b);
    EXPECT_FALSE(pool.IsTaken(b));
    EXPECT_EQ(pool.GetAllInstances(), (std::vector{a, b}));
    EXPECT_THROW(pool.Return(b), KeyNotFoundException);
    pool.Return(a);
    EXPECT_EQ(pool.Get(Kind::Smoke), b);
    EXPECT_EQ(pool.Get(Kind::Smoke), a);
}

TEST(KeyedObjectPool, RefreshReachesFreeAndTakenOnes) {
    GrenadePool pool(2);
    const Ref<Grenade> taken = pool.Get(Kind::Smoke);
    pool.Refresh();
    for (const Ref<Grenade>& grenade : pool.GetAllInstances()) EXPECT_EQ(grenade->setups, 2);
    EXPECT_EQ(pool.GetAllInstances().size(), 2u);
    EXPECT_THROW(pool.Start(1), InvalidOperationException);
}

TEST(KeyedObjectPool, AnUnknownKeyIsNamed) {
    GrenadePool pool(1);
    try {
        pool.Get(Kind::Flash);
        FAIL();
    } catch (const KeyNotFoundException& failure) {
        EXPECT_EQ(failure.Message(), "Key Flash not found in pool GrenadePool");
    }
}

}  // namespace
}  // namespace game
