#pragma once

#include <memory>
#include <set>
#include <string>

#include "core/singleton.h"
#include "core/storage/cloud_file_store.h"
#include "engine/base/task.h"
#include "profile/event_2years_parameters.h"

namespace game {

struct OrvexInventoryItem;

// The two-years event: for some weeks, matches of three modes earn the player a score of its own, and its
// steps open rewards. The back end's settings say how long and how much.
//
// Whoever needs it first makes it, in each scene anew. FormatException when the settings lack a multiplier.
class EventProfileManager : public Singleton<EventProfileManager> {
public:
    bool IsEventActive() const { return daysLeft > 0; }
    // Whole days until the event ends, as they were when this was made.
    int GetDaysLeft() const { return daysLeft; }

    // The score that the signed-in player has earned in all.
    int GetPlayerScore() const;
    // The score that opens a step.
    int GetScoreByIndex(int index) const;
    // The score that opens the last step.
    int GetEventCompeteScore() const { return GetScoreByIndex(int(GetFreePassItems().size()) - 1); }
    // The scores of the steps around the player's; the second is 0 when all are open.
    void GetScoreInterval(int& from, int& to) const;

    const std::vector<EventGiveItem>& GetFreePassItems() const { return parameters->FreePass(); }
    const std::vector<EventGiveItem>& GetGoldPassItems() const { return parameters->GoldPass(); }
    EventGiveItemState GetFreePassState(int index) const { return GetState(GetFreePassItems(), index); }
    EventGiveItemState GetGoldPassState(int index) const { return GetState(GetGoldPassItems(), index); }

    float CaptureTheFlagK() const { return captureTheFlagK; }
    float SniperDuelK() const { return sniperDuelK; }
    float RampageK() const { return rampageK; }
    // Whether matches of a mode earn a score.
    static bool IsEventMode(std::string_view gameMode);
    // The event's score for a match's one. NotSupportedException "Unsupported game mode ..." for all other
    // modes.
    int GetGameModeScore(const std::string& gameMode, int score) const;
    // Adds a match to the player's score. When it fails, it goes out with the next statistics.
    Task<> SaveMatch(std::string gameMode, int eventScore);

    // Gives the player a reward, or none when they have got it before. When the task fails, they may ask
    // again.
    Task<std::shared_ptr<OrvexInventoryItem>> OpenItem(EventGiveItem item);
    void LogAnalytics() {}

protected:
    void OnInit() override;

private:
    void LoadReceipts();
    Task<> SaveReceipts();
    EventGiveItemState GetState(const std::vector<EventGiveItem>& pass, int index) const;

    Ref<Event2YearsParameters> parameters;
    float captureTheFlagK = 0;
    float sniperDuelK = 0;
    float rampageK = 0;
    std::set<std::string> executedReceipts;
    CloudFileStore store;
    int daysLeft = 0;
};

}  // namespace game
