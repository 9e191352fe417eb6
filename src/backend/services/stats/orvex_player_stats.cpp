#include "backend/services/stats/orvex_player_stats.h"

#include <algorithm>

namespace game {

using enum StatDefType;

const OrvexPlayerStat& OrvexPlayerStats::Find(const std::string& apiName,
                                              std::initializer_list<StatDefType> types) const {
    const auto found = stats.find(apiName);
    if (found == stats.end()) throw OrvexPlayerStatsException("Stat " + apiName + " not found");
    if (std::find(types.begin(), types.end(), found->second.Type) != types.end()) return found->second;
    std::string names;
    for (const StatDefType type : types) names += (names.empty() ? "" : ",") + ToText(type);
    throw OrvexPlayerStatsException("Stat " + apiName + " is not " + names);
}

OrvexPlayerStat& OrvexPlayerStats::Find(const std::string& apiName,
                                        std::initializer_list<StatDefType> types) {
    return const_cast<OrvexPlayerStat&>(std::as_const(*this).Find(apiName, types));
}

int32_t OrvexPlayerStats::Count() const {
    const std::lock_guard lock(mutex);
    return int32_t(stats.size());
}

int32_t OrvexPlayerStats::GetIntStat(const std::string& apiName) const {
    const std::lock_guard lock(mutex);
    return Find(apiName, {Int}).IntValue;
}

float OrvexPlayerStats::GetFloatStat(const std::string& apiName) const {
    const std::lock_guard lock(mutex);
    return Find(apiName, {Float, Avgrate}).FloatValue;
}

void OrvexPlayerStats::SetIntStat(const std::string& apiName, int32_t value) {
    const std::lock_guard lock(mutex);
    Find(apiName, {Int}).IntValue = value;
    changes[apiName] = {.IntValue = value};
}

void OrvexPlayerStats::SetFloatStat(const std::string& apiName, float value) {
    const std::lock_guard lock(mutex);
    Find(apiName, {Float}).FloatValue = value;
    changes[apiName] = {.FloatValue = value};
}

void OrvexPlayerStats::IncrementStat(const std::string& apiName) {
    const std::lock_guard lock(mutex);
    OrvexPlayerStat& stat = Find(apiName, {Int});
    stat.IntValue = int32_t(uint32_t(stat.IntValue) + 1);
    changes[apiName] = {.IntValue = stat.IntValue};
}

void OrvexPlayerStats::UpdateAvgRateStat(const std::string& apiName, float countThisSession,
                                         double sessionLength) {
    const std::lock_guard lock(mutex);
    OrvexPlayerStat& stat = Find(apiName, {Avgrate});
    const double old = stat.FloatValue, window = stat.Window;
    stat.FloatValue = float(countThisSession * sessionLength / window + (old - old * sessionLength / window));
    changes[apiName] = {.FloatValue = stat.FloatValue};
}

void OrvexPlayerStats::SetIntStatToCache(const std::string& apiName, int32_t value) {
    const std::lock_guard lock(mutex);
    Find(apiName, {Int}).IntValue = value;
}

void OrvexPlayerStats::SetFloatStatToCache(const std::string& apiName, float value) {
    const std::lock_guard lock(mutex);
    Find(apiName, {Float, Avgrate}).FloatValue = value;
}

bool OrvexPlayerStats::HasChanges() const {
    const std::lock_guard lock(mutex);
    return !changes.empty();
}

OrvexPlayerStats::Changes OrvexPlayerStats::GetChanges() const {
    const std::lock_guard lock(mutex);
    return changes;
}

void OrvexPlayerStats::ResetChanges(const Changes& stored) {
    const std::lock_guard lock(mutex);
    std::erase_if(changes, [&](const auto& change) {
        const auto found = stored.find(change.first);
        return found != stored.end() && found->second == change.second;
    });
}

void OrvexPlayerStats::SetStats(const std::vector<OrvexPlayerStat>& stats) {
    const std::lock_guard lock(mutex);
    this->stats.clear();
    for (const OrvexPlayerStat& stat : stats) this->stats.insert_or_assign(stat.Name, stat);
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
