#pragma once

#include <string>
#include <vector>

#include "engine/assets/asset.h"

namespace game {

// The sounds of the menus, and of a match's interface: the field, the operation that reads it, when it is
// heard.
#define INTERFACE_SOUND_EVENTS(EVENT)                                                          \
    EVENT(_menuMusicEvent, MenuMusicEvent)                                                     \
    EVENT(_sideTabClickEvent, SideTabClickEvent)                                               \
    EVENT(_tabClickEvent, TabClickEvent)                                                       \
    EVENT(_clickEvent, ClickEvent)                                                             \
    EVENT(_closeEvent, CloseEvent)                                                             \
    EVENT(_playButtonEvent, PlayButtonEvent)                                                   \
    EVENT(_textInputEvent, TextInputEvent)                                                     \
    EVENT(_dialogFadeInEvent, DialogFadeInEvent)                                               \
    EVENT(_pauseMenuMusicEvent, PauseMenuMusicEvent)                                           \
    EVENT(_inspectMusicEvent, InspectMusicEvent)                                               \
    EVENT(_battlePassInspectMusicEvent, BattlePassInspectMusicEvent)                           \
    EVENT(_notificationEvent, NotificationEvent)                                               \
    EVENT(_openCaseCheekEvent, OpenCaseCheekEvent) /* each item that passes in the roulette */ \
    EVENT(_caseOpenResultEvent, CaseOpenResultEvent)                                           \
    EVENT(_competitiveConfirmDialogOpen, CompetitiveConfirmDialogOpen)                         \
    EVENT(_competitivePlayerConfirmed, CompetitivePlayerConfirmed)                             \
    EVENT(_clockTick, ClockTick)                                                               \
    EVENT(_warmupClockTick, WarmupClockTick)                                                   \
    EVENT(_warmupClockTickFinish, WarmupClockTickFinish)                                       \
    EVENT(_rewardItem, RewardItem) /* a reward counting up */                                  \
    EVENT(_rankUpEvent, RankUpEvent)                                                           \
    EVENT(_matchStartedEvent, MatchStartedEvent)                                               \
    EVENT(_finalRoundEvent, FinalRoundEvent)                                                   \
    EVENT(_missionCompletedEvent, MissionCompletedEvent)                                       \
    EVENT(_equipSkinEvent, EquipSkinEvent)                                                     \
    EVENT(_boxPopupOpenEvent, BoxPopupOpenEvent)                                               \
    EVENT(_unStickStickerEvent, UnStickStickerEvent)                                           \
    EVENT(_stickStickerEvent, StickStickerEvent)                                               \
    EVENT(_stickerPackPopupOpenEvent, StickerPackPopupOpenEvent)

// The asset "Settings/SoundSettings": which banks to load when, and the paths of the interface's sound
// events.
class SoundSettings : public Asset {
public:
    // Loaded once, in the main menu, and in a match.
    const std::vector<std::string>& CommonBanks() const { return _commonBanks; }
    const std::vector<std::string>& MenuBanks() const { return _menuBanks; }
    const std::vector<std::string>& GamePlayBanks() const { return _gamePlayBanks; }

#define READ_EVENT(field, Name) \
    const std::string& Name() const { return field; }
    INTERFACE_SOUND_EVENTS(READ_EVENT)
#undef READ_EVENT

    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<std::string> _commonBanks;
    std::vector<std::string> _menuBanks;
    std::vector<std::string> _gamePlayBanks;

#define KEEP_EVENT(field, Name) std::string field;
    INTERFACE_SOUND_EVENTS(KEEP_EVENT)
#undef KEEP_EVENT
};

}  // namespace game
