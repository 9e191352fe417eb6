#include "profile/profile_manager.h"

#include <algorithm>

#include "backend/rpc/orvex_player_api.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "engine/text/format_text.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "profile/player_statistics.h"

namespace game {

namespace {

constexpr int finalVeteranMedal = 108;

OrvexPlayerStats& Stats() {
    return *OrvexPlayerStatsService::Instance()->Stats;
}

// Exchanges the medal for the next one.
std::string GetVeteranMedalRecipe(const std::shared_ptr<OrvexInventoryItem>& medal) {
    const std::string recipe = "RECIPE_MEDAL_VETERAN2019_";
    if (!medal) return recipe + "BRONZE";
    switch (medal->Definition->Id) {
        case 109:
            return recipe + "SILVER";
        case 110:
            return recipe + "GOLD";
        case 111:
            return recipe + "PLATINUM";
        default:
            throw Exception("Unsupported veteran medal id " + std::to_string(medal->Definition->Id));
    }
}

}  // namespace

void ProfileManager::OnInit() {
    settings = ResourceLoader::Load<ProfileSettings>(ResourcePaths::ProfileSettingsPath);
}

void ProfileManager::OnRemoved() {
    Singleton::OnRemoved();
    ResourceLoader::UnloadIfNotNull(settings);
}

int ProfileManager::GetLevelId() const {
    return OrvexPlayerApi::IsInitialized() ? PlayerStatistics::GetLevelId(Stats()) : 0;
}

int ProfileManager::GetLevelXp() const {
    return OrvexPlayerApi::IsInitialized() ? PlayerStatistics::GetLevelXp(Stats()) : 0;
}

const Profile::LevelDefinition& ProfileManager::GetLevel(int levelId) const {
    return settings->Levels().at(std::min(levelId, GetMaxLevelId()));
}

std::string ProfileManager::GetLevelIdText(int levelId) {
    return FormatText("LEVEL {0}", levelId + 1);
}

void ProfileManager::AddLevelXp(int xp) {
    if (!OrvexPlayerApi::IsInitialized()) return;
    int total = GetLevelXp() + xp;
    int level = GetLevelId();
    // Levels beyond the last one cost as well.
    for (; total >= GetLevelUpXp(level); ++level) total -= GetLevelUpXp(level);
    PlayerStatistics::SetLevelXp(Stats(), total);
    PlayerStatistics::SetLevelId(Stats(), std::min(level, GetMaxLevelId()));
}

std::shared_ptr<OrvexInventoryItem> ProfileManager::GetInventoryVeteranMedal() {
    const OrvexInventoryItems items = InventoryManager::Instance()->GetInventoryItems();
    const auto medal = std::ranges::find_if(items, [](const auto& item) {
        return InventoryExtension::GetCollection(*item->Definition) == CollectionId::Veteran2019;
    });
    return medal == items.end() ? nullptr : *medal;
}

bool ProfileManager::CanGetVeteranLevel() const {
    if (!IsLastLevel()) return false;
    const std::shared_ptr<OrvexInventoryItem> medal = GetInventoryVeteranMedal();
    return !medal || medal->Definition->Id != finalVeteranMedal;
}

Task<> ProfileManager::GetVeteranMedal() {
    if (!CanGetVeteranLevel()) throw InvalidOperationException("");
    const std::shared_ptr<OrvexInventoryItem> medal = GetInventoryVeteranMedal();
    const std::string recipe = GetVeteranMedalRecipe(medal);
    std::vector<int32_t> given;
    if (medal) given.push_back(medal->Id);
    const std::shared_ptr<const OrvexInventoryResult> result =
        co_await OrvexInventoryService::Instance()->ExchangeInventoryItems(recipe, {}, given);
    PlayerStatistics::SetLevelId(Stats(), 0);
    PlayerStatistics::SetLevelXp(Stats(), 0);
    co_await OrvexPlayerStatsService::Instance()->StoreStats();
    co_await InventoryManager::Instance()->SetEquippedFlags(*result->InventoryItems.at(0));
}

}  // namespace game
