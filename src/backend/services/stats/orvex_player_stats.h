#pragma once

#include <cstdint>
#include <initializer_list>
#include <map>
#include <string>
#include <vector>

#include "backend/rpc/service.h"
#include "engine/base/mutex.h"
#include "engine/text/enum_names.h"

namespace game {

enum class StatDefType : int32_t { Int = 0, Float = 1, Avgrate = 2 };
ENUM_NAMES(StatDefType, {"Int", StatDefType::Int}, {"Float", StatDefType::Float},
           {"Avgrate", StatDefType::Avgrate});

struct OrvexPlayerStat {
    std::string Name;
    StatDefType Type = StatDefType::Int;
    int32_t IntValue = 0;
    // The value of the two other types.
    float FloatValue = 0;
    // The time span of an average rate.
    float Window = 0;
};

class OrvexPlayerStatsException : public OrvexException {
public:
    using OrvexException::OrvexException;
};

// The named statistics of one player. Values that the game sets count at once and are pending until they are
// stored. Any thread.
//
// What takes a name throws OrvexPlayerStatsException when there is no such statistic, or when it is of
// another type.
class OrvexPlayerStats {
public:
    OrvexPlayerStats() = default;
    explicit OrvexPlayerStats(const std::vector<OrvexPlayerStat>& stats) { SetStats(stats); }

    int32_t Count() const;

    int32_t GetIntStat(const std::string& apiName) const;
    // The value of a float statistic or an average rate.
    float GetFloatStat(const std::string& apiName) const;

    void SetIntStat(const std::string& apiName, int32_t value);
    void SetFloatStat(const std::string& apiName, float value);
    void IncrementStat(const std::string& apiName);
    // Counts what was reached in a session of this length into the average.
    void UpdateAvgRateStat(const std::string& apiName, float countThisSession, double sessionLength);

    // Sets values that come from the back end: nothing is pending then.
    void SetIntStatToCache(const std::string& apiName, int32_t value);
    void SetFloatStatToCache(const std::string& apiName, float value);

    // A pending value; the statistic's type tells which one counts.
    struct Change {
        int32_t IntValue = 0;
        float FloatValue = 0;
        bool operator==(const Change&) const = default;
    };
    using Changes = std::map<std::string, Change>;

    bool HasChanges() const;
    Changes GetChanges() const;
    // Says that these changes are stored. What was changed again meanwhile stays pending.
    void ResetChanges(const Changes& stored);

    // Replaces all statistics. What is pending stays so and counts; KeyNotFoundException when its statistic
    // is gone.
    void SetStats(const std::vector<OrvexPlayerStat>& stats);

private:
    mutable Mutex mutex;
    std::map<std::string, OrvexPlayerStat> stats GUARDED_BY(mutex);
    Changes changes GUARDED_BY(mutex);
};

}  // namespace game
