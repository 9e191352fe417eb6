/*
 * Hands its cameras to a player, who must not be null, puts them in first-person view and gives
 * them to the controls; later changes of view go to the same remembered player.
 */
#include "devtools/test_character_inspector.h"

#include "engine/render/camera.h"
#include "hud/player_controls.h"
#include "player/player_controller.h"

namespace game {

void TestCharacaterInspector::SetInspectedplayer(const Ref<PlayerController>& player) {
    _player = player;
    player->SetMainCamera(MainCamera);
    player->SetFpsCamera(FpsCamera);
    player->SetFPSView();
    PlayerControls::Instance()->SetPlayerController(player);
}

void TestCharacaterInspector::SetFPS() {
    if (_player) _player->SetFPSView();
}

void TestCharacaterInspector::SetTPS() {
    if (_player) _player->SetTPSView();
}

}  // namespace game
