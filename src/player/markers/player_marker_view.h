#pragma once

#include <string>

#include "core/world/team.h"
#include "engine/maths/colour.h"
#include "player/markers/marker_view.h"

namespace game {

class CanvasGroup;
class Image;
class PlayerController;
class Text;

// The name tag over another player: a label, and a panel with their name and health.
class PlayerMarkerView : public MarkerView {
public:
    enum class PlayerSide { Teammate = 0, Enemy = 1, Neutral = 2 };

    int GetPoolSize() const override { return 10; }
    void SetActive(bool active) override;
    void SetScreenPosition(Vector3 point) override;

    // The player for whom it was set up; nobody after SetActive.
    const Ref<PlayerController>& GetPlayerController() const { return playerController; }
    void SetPlayerController(const Ref<PlayerController>& player) { playerController = player; }
    // Sets the local player's team, whose colour teammates have. Counts from the next SetPlayerSideColor on.
    void SetTeam(Team team) { currentTeam = team; }
    Team GetTeam() const { return currentTeam; }
    // Shows the name; too long ones are cut off.
    void SetName(const std::string& name);
    void SetPlayerSideColor(PlayerSide side);
    void SetHpBarActive(bool active);
    void SetLabelVisible(bool visible);
    // Sets the label's opacity. Changes of a hundredth and less are left out.
    void SetLabelAlpha(float alpha);
    void SetHp(int hp);
    void SetInfoVisivle(bool visible);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _label;
    Ref<Text> _name;
    Ref<Text> _hp;
    Colour _ctColor = Colour::White;
    Colour _trColor = Colour::White;
    Colour _enemyColor = Colour::White;
    Colour _lowHpColor = Colour::White;
    Colour _hpColor = Colour::White;
    // The most characters of a name that are shown.
    int _maxNameLength = 15;
    Ref<CanvasGroup> _infoPanelCanvas;

    Ref<PlayerController> playerController;
    Team currentTeam = Team::None;
    float labelAlpha = -1;
    int shownHp = -1;
};

}  // namespace game
