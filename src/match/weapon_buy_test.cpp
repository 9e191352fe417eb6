#include <gtest/gtest.h>

#include "engine/widgets/image.h"
#include "engine/widgets/input.h"
#include "engine/widgets/test_touch.h"
#include "engine/widgets/text.h"
#include "hud/pause/pause_hud.h"
#include "match/test_match.h"
#include "match/weapon_buy_hud.h"
#include "match/weapon_items_view.h"
#include "player/weaponry_controller.h"

namespace game {
namespace {

// The player's own hand, on their own screen.
class BuyingTest : public testing::Test {
protected:
    BuyingTest() {
        match.Enter("ann");
        match.Enter("bob");
        match.ChangeTeam("ann", Team::Ct);
        match.ChangeTeam("bob", Team::Ct);
        match.Until([&] { return match.IsAlive("ann") && match.IsAlive("bob"); });
        match.As("ann", [&] { GameController::Instance()->ShowWeaponBuyHud(); });
        match.Run(200);
    }
    // The weapons that can be seen, in order: "USP*" is what she has.
    std::string Offers() {
        return match.As("ann", [&] {
            std::string all;
            for (const Ref<WeaponItemView>& item : Part("Items")->FindAllInChildren<WeaponItemView>())
                all += item->GetObject().FindChild("Name")->Find<Text>()->GetText() +
                       (item->IsSelected() ? "* " : " ");
            return all;
        });
    }
    static Ref<Object> Part(const char* name) { return WeaponBuyHud::Instance()->GetObject().FindDeep(name); }
    // Taps the widget that has this text.
    void TapText(const std::string& text) {
        match.As("ann", [&] {
            for (const Ref<Text>& label : WeaponBuyHud::Instance()->GetObject().FindAllInChildren<Text>()) {
                if (label->GetText() == text) return Tap(label->GetObject());
            }
            ADD_FAILURE() << "There is no " << text;
        });
    }
    std::string InHand() {
        return match.As("ann", [&] {
            return ToText(
                PlayerManager::Instance()->Controller()->WeaponryController()->CurrentWeapon()->WeaponId());
        });
    }

    TestMatch match{GameModeNames::DeathMatch, {{"_warmupDuration", 60}, {"_weaponBuyDuration", 30}}};
};

TEST_F(BuyingTest, OneTapBuysAndNothingIsBoughtTwice) {
    // By price; the other side's pistol isn't there.
    EXPECT_EQ(Offers(), "USP* P350 Five-Seven Deagle ");
    TapText("Deagle");
    EXPECT_EQ(InHand(), "Deagle");
    EXPECT_EQ(Offers(), "USP P350 Five-Seven Deagle* ");
    match.As("ann", [] {
        EXPECT_EQ(Part("Details")->FindChild("Name")->Find<Text>()->GetText(), "Deagle");
        // The best of all guns fills a bar.
        float best = 0;
        for (const Ref<Image>& bar : Part("Parameters")->FindAllInChildren<Image>())
            if (bar->GetObject().Name() == "Fill") best = std::max(best, bar->FillAmount());
        EXPECT_GT(best, 0.3f);
        EXPECT_LE(best, 1);
    });
}

TEST_F(BuyingTest, TheBackKeyClosesItAndItsOwnDoesNothingBelowThePauseMenu) {
    // Pressed shortly, within one frame.
    const auto isOpenAfter = [&](Key key) {
        match.As("ann", [&] {
            for (const bool isDown : {true, false}) Input::FeedKey(key, isDown);
        });
        match.Run(300);
        return match.As("ann", [] { return WeaponBuyHud::Instance()->IsOpen(); });
    };
    EXPECT_FALSE(isOpenAfter(Key::Escape));
    EXPECT_TRUE(isOpenAfter(Key::B));
    match.As("ann", [] {
        WeaponBuyHud::Instance()->Close();
        PauseHud::Instance()->Open();
    });
    match.Run(300);
    EXPECT_FALSE(isOpenAfter(Key::B));
}

}  // namespace
}  // namespace game
