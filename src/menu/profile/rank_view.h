#pragma once

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

class OrvexPlayerStats;

// The player's rank in ranked matches. Nobody has one yet, so all are shown as locked.
class RankOpenView : public View {
public:
    void SetStats(const OrvexPlayerStats&) {}
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _rankBackground;
    Ref<Image> _rankIcon;
    Ref<Text> _rankName;
    Ref<Text> _rankedWinGames;
};

class RankCalibrationView : public View {
public:
    void SetStats(const OrvexPlayerStats&) {}
};

class RankLockedView : public View {
public:
    void SetStats(const OrvexPlayerStats&) {}
};

class RankView : public View {
public:
    void SetStats(const OrvexPlayerStats& stats);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<RankOpenView> _rankOpen;
    Ref<RankCalibrationView> _rankCalibration;
    Ref<RankLockedView> _rankLocked;
};

}  // namespace game
