#pragma once

#include <string>
#include <vector>

#include "engine/assets/asset.h"

namespace game {

// The sounds of the menus, and of a match's interface: the field, the operation that reads it, and the one of
// the SoundManager that plays it.
#define INTERFACE_SOUNDS(SOUND)                                                                          \
    SOUND(_clickEvent, ClickEvent, PlayClick)                                                            \
    SOUND(_closeEvent, CloseEvent, PlayClose)                                                            \
    SOUND(_tabClickEvent, TabClickEvent, PlayClickTab)                                                   \
    SOUND(_sideTabClickEvent, SideTabClickEvent, PlayClickSideTab)                                       \
    SOUND(_playButtonEvent, PlayButtonEvent, PlayButton)                                                 \
    SOUND(_textInputEvent, TextInputEvent, PlayInputKey)                                                 \
    SOUND(_dialogFadeInEvent, DialogFadeInEvent, PlayDialogFadeIn)                                       \
    SOUND(_notificationEvent, NotificationEvent, NewNotification)                                        \
    SOUND(_openCaseCheekEvent, OpenCaseCheekEvent, PlayCheek) /* an item passes in the roulette */       \
    SOUND(_caseOpenResultEvent, CaseOpenResultEvent, PlayCaseOpenResult)                                 \
    SOUND(_competitiveConfirmDialogOpen, CompetitiveConfirmDialogOpen, PlayCompetitiveConfirmDialogOpen) \
    SOUND(_competitivePlayerConfirmed, CompetitivePlayerConfirmed, CompetitivePlayerConfirmed)           \
    SOUND(_clockTick, ClockTick, PlayClockTick)                                                          \
    SOUND(_warmupClockTick, WarmupClockTick, PlayWarmupClockTick)                                        \
    SOUND(_warmupClockTickFinish, WarmupClockTickFinish, PlayWarmupClockTickFinish)                      \
    SOUND(_rewardItem, RewardItem, PlayRewardTick) /* a reward counting up */                            \
    SOUND(_rankUpEvent, RankUpEvent, PlayRankUp)                                                         \
    SOUND(_matchStartedEvent, MatchStartedEvent, PlayMatchStarted)                                       \
    SOUND(_finalRoundEvent, FinalRoundEvent, PlayFinalRound)                                             \
    SOUND(_missionCompletedEvent, MissionCompletedEvent, PlayMissionCompleted)                           \
    SOUND(_equipSkinEvent, EquipSkinEvent, PlayEquipSkin)                                                \
    SOUND(_boxPopupOpenEvent, BoxPopupOpenEvent, PlayBoxPopupOpen)                                       \
    SOUND(_unStickStickerEvent, UnStickStickerEvent, PlayUnStickSticker)                                 \
    SOUND(_stickStickerEvent, StickStickerEvent, PlayStickSticker)                                       \
    SOUND(_stickerPackPopupOpenEvent, StickerPackPopupOpenEvent, PlayStickerPackPopupOpen)

// The music that no match brings along.
#define INTERFACE_MUSIC(MUSIC)                         \
    MUSIC(_menuMusicEvent, MenuMusicEvent, )           \
    MUSIC(_pauseMenuMusicEvent, PauseMenuMusicEvent, ) \
    MUSIC(_inspectMusicEvent, InspectMusicEvent, )     \
    MUSIC(_battlePassInspectMusicEvent, BattlePassInspectMusicEvent, )

// The sounds of a ranked match's result. Nothing plays them.
struct FinalRankSoundEvents {
    std::string _openTeamMmrEvent;
    std::string _openPositiveRoundEvent;
    std::string _openNegativeRoundEvent;
    std::string _openZeroRoundEvent;
    std::string _openPositiveNegativeRoundsEvent;
    std::string _openRoundsTotalMmr;
    std::string _openTotalRankEvent;
    std::string _progressBarEvent;

    void VisitFields(FieldVisitor& visit);
};

// The asset "Settings/SoundSettings": which banks to load when, and the paths of the interface's sound
// events.
class SoundSettings : public Asset {
public:
    // The banks that are loaded always, in the main menu, and in a match.
    const std::vector<std::string>& CommonBanks() const { return _commonBanks; }
    const std::vector<std::string>& MenuBanks() const { return _menuBanks; }
    const std::vector<std::string>& GamePlayBanks() const { return _gamePlayBanks; }

#define READ_EVENT(field, Name, Operation) \
    const std::string& Name() const { return field; }
    INTERFACE_SOUNDS(READ_EVENT)
    INTERFACE_MUSIC(READ_EVENT)
#undef READ_EVENT

    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<std::string> _commonBanks;
    std::vector<std::string> _menuBanks;
    std::vector<std::string> _gamePlayBanks;

#define KEEP_EVENT(field, Name, Operation) std::string field;
    INTERFACE_SOUNDS(KEEP_EVENT)
    INTERFACE_MUSIC(KEEP_EVENT)
#undef KEEP_EVENT
    // Nothing plays it.
    std::string _openCaseCommonEvent;
    FinalRankSoundEvents _finalRankSoundEvent;
};

}  // namespace game
