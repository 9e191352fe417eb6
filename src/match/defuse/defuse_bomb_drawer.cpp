/*
 * Decides who sees the bomb on the radar and in which colour. Before planting, only the present
 * sighting counts for Ct; once planted, a sighting is kept in _isVisible until Hide, and the flash
 * is timed from the moment passed to Flash.
 */
#include "match/defuse/defuse_bomb_drawer.h"

#include <algorithm>

#include "engine/objects/loop.h"
#include "player/bomb/bomb_manager.h"
#include "player/player_controller.h"

namespace game {

void DefuseBombDrawer::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_bombSprite));
    visit(FIELD(_trColor));
    visit(FIELD(_ctColor));
}

bool DefuseBombDrawer::IsVisible(PlayerController& viewer, bool spotted) {
    const Team team = viewer.GetTeam();
    return team == Team::Tr || (team == Team::Ct && spotted);
}

Colour DefuseBombDrawer::GetColor(PlayerController& viewer, bool) {
    return viewer.GetTeam() == Team::Ct ? _ctColor : _trColor;
}

bool DefuseBombDrawer::HasSprite(PlayerController& player) {
    return BombManager::Instance()->IsBomberPlayer(player.Player());
}

void DefusePlantedBombDrawer::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_bombSprite));
    visit(FIELD(_color));
    visit(FIELD(_animationDuration));
    visit(FIELD(_animationCurve));
    visit(FIELD(_isVisible));
    visit(FIELD(_time));
}

bool DefusePlantedBombDrawer::IsVisible(PlayerController& viewer, bool spotted) {
    if (spotted) _isVisible = true;
    const Team team = viewer.GetTeam();
    return team == Team::Tr || (team == Team::Ct && _isVisible);
}

Colour DefusePlantedBombDrawer::GetColor(PlayerController&, bool) {
    // Capped, so the curve is read from 0 to 1 and rests at its end between beeps: with a duration
    // of 1, 0.25 seconds give 0.25 and 3 seconds give 1. The duration must not be zero.
    const float elapsed = std::min(Time::Now() - _time, _animationDuration);
    _color.a = _animationCurve(elapsed / _animationDuration);
    return _color;
}

}  // namespace game
