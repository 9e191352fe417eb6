#include "market/filters/trade_filters.h"

#include "inventory/inventory_test.h"
#include "player/weapons/weapon_asset_names.h"
#include "weapons/weapon_parameters.h"

namespace game {
namespace {

constexpr int AkrTiger = 44003, AkrSport = 44004, AkrSportTwin = 1044004, Karambit = 72003, Case = 301;

class TradeFiltersTest : public InventoryTest {
protected:
    TradeFiltersTest() {
        Define(AkrTiger, {{"value", "3"}, {"collection", "Furious"}});
        Define(AkrSport, {{"value", "5"}, {"collection", "Furious"}});
        Define(AkrSportTwin, {{"value", "5"}, {"collection", "Furious"}});
        Define(Karambit, {{"value", "6"}, {"collection", "furious"}});
        Define(Case, {{"value", "0"}, {"collection", "Origin"}});
        Start();
    }
    CapturedLog captured;
};

TEST_F(TradeFiltersTest, MatchWhatTheySay) {
    const auto type = [](WeaponId weapon) {
        return std::make_shared<InventoryTypeFilter>(WeaponAssetNames::LoadWeaponParameters(weapon));
    };
    const auto kind = [](InventoryCategory category) {
        return std::make_shared<InventoryCategoryFilter>(category);
    };
    const auto name = [](const char* text) { return std::make_shared<NameFilter>(text); };
    const struct {
        MarketplaceFilterRef filter;
        const char* text;
        std::vector<int> matches;
    } cases[] = {
        {type(WeaponId::AKR), "AKR", {AkrTiger, AkrSport, AkrSportTwin}},
        {type(WeaponId::KnifeKarambit), "Karambit", {Karambit}},
        {std::make_shared<SkinValueFilter>(SkinValue::Legendary), "Legendary", {AkrSport, AkrSportTwin}},
        {std::make_shared<CollectionFilter>(CollectionId::Furious),
         "Furious",
         {AkrTiger, AkrSport, AkrSportTwin, Karambit}},
        // The client has no definition of it.
        {std::make_shared<CollectionFilter>(CollectionId::Nameless), "Nameless", {}},
        {kind(InventoryCategory::Default), "Regular", {AkrTiger, AkrSport, Karambit, Case}},
        {kind(InventoryCategory::StatTrack), "StatTrack", {AkrSportTwin}},
        {name("TEM44003"), "\"TEM44003\"", {AkrTiger}},
        {name(" item"), "\" item\"", {}},
        {name("<size=900>3"), "\"3\"", {}},
    };
    for (const auto& [filter, text, matches] : cases) {
        std::vector<int> found;
        for (const int id : {AkrTiger, AkrSport, AkrSportTwin, Karambit, Case}) {
            if (filter->Matches(*service->GetInventoryItemDefinition(id))) found.push_back(id);
        }
        EXPECT_EQ(found, matches) << text;
        EXPECT_THAT(filter->GetDisplayText(), testing::HasSubstr(text));
    }
}

}  // namespace
}  // namespace game
