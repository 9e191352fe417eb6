#pragma once

#include "match/deathmatch/event_2years_controller.h"

namespace game {

class FlagStateView;
class Sprite;

// Events that the mode's signals play.
class FlagSoundEvents {
public:
    const std::string& FlagScoredEvent() const { return _flagScoredEvent; }
    const std::string& CrowedEvent() const { return _crowedEvent; }
    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(_flagScoredEvent));
        visit(FIELD(_crowedEvent));
    }

private:
    std::string _flagScoredEvent;
    std::string _crowedEvent;
};

// Capture the flag: a deathmatch in which teams score by bringing home the enemy's flag; see FlagManager.
// Kills count for the player alone.
class CaptureTheFlagController : public Event2YearsController {
public:
    void VisitFields(FieldVisitor& visit) override;

protected:
    void InitViews() override;
    std::vector<Ref<HudComponentView>> GetHudComponents() const override;
    std::vector<const ClassInfo*> GetPlayerControllerTypes() const override;
    void PostInitManagers() override;
    void RegisterSceneManagers(GameTemplatePool& pool) override;
    Routine InstantiateSceneManagers() override;
    void CreateStates(GameStateMachine& machine) override;
    void AddTeamKillScore(const HitEventArgs&) override {}

private:
    void BindFlagHandlers();
    void MarkBases();
    void OnFlagPicked(Team flagTeam, const RoomPlayer& sender);
    void OnFlagReturned(Team flagTeam, const RoomPlayer& sender);
    void OnFlagCaptured(Team flagTeam, const RoomPlayer& sender);

    // The picture of a flag's base on the radar.
    Ref<Sprite> _baseSprite;
    Colour _ctColor = Colour::White;
    Colour _trColor = Colour::White;
    FlagSoundEvents _flagSoundEvents;
    Ref<FlagStateView> flagStateView;
};

}  // namespace game
