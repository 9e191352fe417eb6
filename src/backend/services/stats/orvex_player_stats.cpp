/*
 * Keeps a player's statistics by name, along with the values the game has set and not yet stored.
 * Setters write both maps under one mutex, the cache variants write the values only, and SetStats
 * lays the pending values over a fresh set. To store, a caller takes GetChanges, sends that copy
 * and hands it to ResetChanges.
 */
#include "backend/services/stats/orvex_player_stats.h"

#include <algorithm>

namespace game {

using enum StatDefType;

// Stats is the map or its const form.
template <class Stats>
static auto& Find(Stats& stats, const std::string& apiName, std::initializer_list<StatDefType> types) {
    // The result is a reference into the map, so the caller has to hold the mutex until it is done
    // with it.
    const auto found = stats.find(apiName);
    if (found == stats.end()) throw OrvexPlayerStatsException("Stat " + apiName + " not found");
    if (std::find(types.begin(), types.end(), found->second.Type) != types.end()) return found->second;
    std::string names;
    // Lists the accepted types for the message, such as Float,Avgrate for GetFloatStat.
    for (const StatDefType type : types) names += (names.empty() ? "" : ",") + ToText(type);
    throw OrvexPlayerStatsException("Stat " + apiName + " is not " + names);
}

int32_t OrvexPlayerStats::Count() const {
    const Lock lock(mutex);
    return int32_t(stats.size());
}

int32_t OrvexPlayerStats::GetIntStat(const std::string& apiName) const {
    const Lock lock(mutex);
    return Find(stats, apiName, {Int}).IntValue;
}

float OrvexPlayerStats::GetFloatStat(const std::string& apiName) const {
    const Lock lock(mutex);
    return Find(stats, apiName, {Float, Avgrate}).FloatValue;
}

void OrvexPlayerStats::SetIntStat(const std::string& apiName, int32_t value) {
    const Lock lock(mutex);
    // Throws for an unknown name or a wrong type, so nothing becomes pending then.
    Find(stats, apiName, {Int}).IntValue = value;
    changes[apiName] = {.IntValue = value};
}

void OrvexPlayerStats::SetFloatStat(const std::string& apiName, float value) {
    const Lock lock(mutex);
    Find(stats, apiName, {Float}).FloatValue = value;
    changes[apiName] = {.FloatValue = value};
}

void OrvexPlayerStats::IncrementStat(const std::string& apiName) {
    const Lock lock(mutex);
    OrvexPlayerStat& stat = Find(stats, apiName, {Int});
    // Adding as unsigned lets the highest value wrap round to the lowest, where signed overflow
    // would be undefined.
    stat.IntValue = int32_t(uint32_t(stat.IntValue) + 1);
    changes[apiName] = {.IntValue = stat.IntValue};
}

void OrvexPlayerStats::UpdateAvgRateStat(const std::string& apiName, float countThisSession,
                                         double sessionLength) {
    const Lock lock(mutex);
    OrvexPlayerStat& stat = Find(stats, apiName, {Avgrate});
    const double old = stat.FloatValue, window = stat.Window;
    // Replaces the share sessionLength / window of the old average by the new figure. With 4, a
    // length of 25, a window of 100 and an old value of 10 this gives 4 * 0.25 + (10 - 2.5) = 8.5.
    stat.FloatValue = float(countThisSession * sessionLength / window + (old - old * sessionLength / window));
    changes[apiName] = {.FloatValue = stat.FloatValue};
}

void OrvexPlayerStats::SetIntStatToCache(const std::string& apiName, int32_t value) {
    const Lock lock(mutex);
    // A change already pending under this name stays, so the next store still sends the game's
    // value.
    Find(stats, apiName, {Int}).IntValue = value;
}

void OrvexPlayerStats::SetFloatStatToCache(const std::string& apiName, float value) {
    const Lock lock(mutex);
    Find(stats, apiName, {Float, Avgrate}).FloatValue = value;
}

bool OrvexPlayerStats::HasChanges() const {
    const Lock lock(mutex);
    return !changes.empty();
}

OrvexPlayerStats::Changes OrvexPlayerStats::GetChanges() const {
    const Lock lock(mutex);
    return changes;
}

void OrvexPlayerStats::ResetChanges(const Changes& stored) {
    const Lock lock(mutex);
    std::erase_if(changes, [&](const auto& change) {
        const auto found = stored.find(change.first);
        // A value set again while the store ran differs and stays: with 6 sent and 7 set since, 7
        // is kept.
        return found != stored.end() && found->second == change.second;
    });
}

void OrvexPlayerStats::SetStats(const std::vector<OrvexPlayerStat>& stats) {
    const Lock lock(mutex);
    this->stats.clear();
    // When a name is given twice, the later entry wins.
    for (const OrvexPlayerStat& stat : stats) this->stats.insert_or_assign(stat.Name, stat);
    // Without this step the values read from the back end would hide what the game has set but not
    // stored.
    for (const auto& [name, change] : changes) {
        const auto found = this->stats.find(name);
        if (found == this->stats.end()) throw KeyNotFoundException("The changed stat " + name + " is gone");
        if (found->second.Type == Int) {
            found->second.IntValue = change.IntValue;
        } else {
            found->second.FloatValue = change.FloatValue;
        }
    }
}

}  // namespace game
