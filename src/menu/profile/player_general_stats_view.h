#pragma once

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

class OrvexPlayer;
class OrvexPlayerStats;

// What a player has done in all matches together.
class PlayerGeneralStatsView : public View {
public:
    void SetPlayer(const OrvexPlayer& player, const OrvexPlayerStats& stats);
    // The time in hours: "7.5", from 100 on without decimals.
    static std::string FormatPlayTime(int seconds);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _overallPlayTime;
    Ref<Text> _matchesPlayed;
    Ref<Text> _accuracy;
    Ref<Text> _headshotsPercentage;
    // Kills and deaths as their shares of both together.
    Ref<Image> _deathsDiagram;
    Ref<Image> _killsDiagram;
    Ref<Text> _kdr;
    Ref<Text> _kills;
    Ref<Text> _deaths;
    Ref<Text> _assists;
    Ref<Text> _shots;
    Ref<Text> _hits;
    Ref<Text> _headshots;
};

}  // namespace game
