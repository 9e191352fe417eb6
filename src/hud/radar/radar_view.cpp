#include "hud/radar/radar_view.h"

#include <cmath>

#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "engine/text/format_text.h"
#include "hud/radar/ballon_view.h"
#include "modes/level_definition.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/radar/radar_manager.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(RadarView);

// How far balloons on the rim stay away from the edge of the small map, in canvas units.
static constexpr float rimWidth = 15;
// A level with a picture of this size is drawn as large as designed.
static constexpr float designedCameraSize = 60;

void RadarView::VisitFields(FieldVisitor& visit) {
    HudComponentView::VisitFields(visit);
    visit(FIELD(_miniMapImage));
    visit(FIELD(_miniMap));
    visit(FIELD(_fullMapImage));
    visit(FIELD(_fullMap));
    visit(FIELD(_ctColor));
    visit(FIELD(_trColor));
    visit(FIELD(_enemyColor));
    visit(FIELD(_ballonSprite));
    visit(FIELD(_arrowSprite));
    visit(FIELD(_diedSprite));
    visit(FIELD(_lastPositionSprite));
    visit(FIELD(_levelSize));
    visit(FIELD(_thisBallonView));
    visit(FIELD(_ballonView));
    visit(FIELD(_ballonTimeout));
    visit(FIELD(_ballonColorCurve));
    visit(FIELD(_fullVersion));
}

RadarView::RadarView() = default;
RadarView::~RadarView() = default;

// --- what the match and its mode set ---

void RadarView::Init(const LevelSchema& schema, int maxPlayers) {
    radius = RectPlacement::Of(*this).SizeDelta().x / 2 - rimWidth;
    for (const Ref<RawImage>& map : {_miniMapImage, _fullMapImage}) {
        map->SetTexture(schema.Texture());
        map->SetEnabled(bool(schema.Texture()));
    }
    cameraSize = schema.CameraSize();
    cameraPosition = schema.CameraPosition();
    miniMapRect = &RectPlacement::Of(*_miniMapImage);
    miniMapRect->GetObject().SetLocalPosition({});
    miniMapRect->GetObject().SetLocalRotation({});
    _levelSize *= cameraSize / designedCameraSize;
    miniMapRect->SetSizeDelta({_levelSize, _levelSize});
    fullMapRect = &RectPlacement::Of(*_fullMapImage);
    fullMapSize = fullMapRect->SizeDelta().x;
    ballonPool = std::make_unique<BallonViewPool>(_ballonView, 2 * maxPlayers);
    // Nobody hides the player's own place.
    _thisBallonView->GetObject().SetAsLastSibling();
    ShowVersion();
}

void RadarView::SetFullVersion(bool value) {
    _fullVersion = value;
    if (OnFullVersionChangedHandler) OnFullVersionChangedHandler(value);
}

void RadarView::SetBallonSize(float width, float height) {
    const auto resize = [&](const BallonView& ballon) {
        ballon.RectPlacement().SetSizeDelta({width, height});
    };
    resize(*_thisBallonView);
    resize(*_ballonView);
    for (const Ref<BallonView>& ballon : ballonPool->GetItems(ballonPool->GetPoolSize())) resize(*ballon);
    ballonPool->HideAll();
}

void RadarView::SetPlayerController(const Ref<PlayerController>& player) {
    SetVisible(bool(player));
    playerController = player;
    // The manager stays the same one for the match, and may be gone before this view.
    if (player) radarManager = RadarManager::Instance();
    if (radarManager) radarManager->SetPlayerController(player);
}

// --- colours ---

const Colour& RadarView::GetTeamColor(Team team) const {
    if (team == Team::Tr) return _trColor;
    if (team == Team::Ct) return _ctColor;
    throw Exception(FormatText("Team {0} not supported!", team));
}

Colour RadarView::GetBallonColor(Team team, float alpha) const {
    const Colour& colour = team == playerController->GetTeam() ? GetTeamColor(team) : _enemyColor;
    return Approximately(alpha, 1) ? colour : colour.WithAlpha(alpha);
}

// --- a frame ---

void RadarView::UpdateView(PlayerController& player) {
    DrawLocalBallon(player);
    ballonPool->Reset();
    const RadarState state = radarManager->GetState(_ballonTimeout);
    for (const RoomPlayer& teammate : state.Teammates) DrawBallon(teammate);
    for (const RoomPlayer& enemy : state.Enemies) DrawBallon(enemy);
    for (const auto& [died, info] : state.DiedPlayers) {
        const float age = float(RoomClient::Current().Time() - info.Time);
        DrawLastSeen(info.Position, info.Team, _diedSprite, age);
    }
    for (const auto& [lost, info] : state.LastPositions) {
        DrawLastSeen(info.Position, info.Team, _lastPositionSprite, Time::Now() - float(info.Time));
    }
    const auto drawThing = [&](const auto& drawers, const auto& key, const auto& thing) {
        const auto found = drawers.find(key);
        if (found == drawers.end() || !found->second->IsVisible(player, thing.Spotted)) return;
        DrawBallon({thing.Position, found->second->GetColor(player, thing.Spotted),
                    found->second->GetSprite(player, thing.Spotted)});
    };
    for (const RadarState::WeaponInfo& weapon : state.Weapons)
        drawThing(radarManager->Drawers(), weapon.WeaponId, weapon);
    for (const RadarMarker& marker : metadata.Markers())
        DrawBallon({marker.Position(), marker.Color(), marker.Sprite()});
    for (const RadarState::ObjectInfo& object : state.Objects)
        drawThing(radarManager->ObjectDrawers(), object.Name, object);
    ballonPool->HideUnused();
}

void RadarView::ShowVersion() {
    if (_miniMap->IsActiveSelf() != _fullVersion && _fullMap->IsActiveSelf() == _fullVersion) return;
    _miniMap->SetActive(!_fullVersion);
    _fullMap->SetActive(_fullVersion);
    Object& ballon = _thisBallonView->GetObject();
    ballon.SetLocalPosition({});
    ballon.SetLocalRotation({});
}

Vector3 RadarView::GetDistance(Vector3 from, Vector3 to) const {
    return Vector3{to.x - from.x, to.z - from.z, 0} / (2 * cameraSize);
}

void RadarView::DrawLocalBallon(PlayerController& player) {
    ShowVersion();
    const Vector3 place = GetDistance(cameraPosition, player.GetObject().Position());
    const float heading = player.GetObject().Angles().y;
    if (_fullVersion) {
        Object& ballon = _thisBallonView->GetObject();
        ballon.SetPosition(fullMapRect->GetObject().PointToWorld(place * fullMapSize));
        ballon.SetLocalAngles({0, 0, -heading});
    } else {
        miniMapRect->SetPivot({place.x + 0.5f, place.y + 0.5f});
        miniMapRect->GetObject().SetLocalAngles({0, 0, heading});
    }
    IRadarPlayerDrawer* drawer = RadarPlayerDrawer.get();
    _thisBallonView->SetSprite(drawer && drawer->HasSprite(player) ? drawer->GetSprite(player)
                                                                   : _ballonSprite);
    _thisBallonView->SetColor(drawer && drawer->HasColor(player) ? drawer->GetColor(player)
                                                                 : GetTeamColor(player.GetTeam()));
}

void RadarView::DrawBallon(const RoomPlayer& player) {
    const Ref<PlayerController> body = PlayerManager::Instance()->GetController(player.Number());
    if (!body) return;
    IRadarPlayerDrawer* drawer = RadarPlayerDrawer.get();
    DrawBallon(
        {body->GetObject().Position(),
         drawer && drawer->HasColor(*body) ? drawer->GetColor(*body) : GetBallonColor(body->GetTeam(), 1),
         drawer && drawer->HasSprite(*body) ? drawer->GetSprite(*body) : nullptr, true});
}

void RadarView::DrawLastSeen(Vector3 position, Team team, const Ref<Sprite>& sprite, float age) {
    DrawBallon({position, GetBallonColor(team, _ballonColorCurve(age / _ballonTimeout)), sprite});
}

void RadarView::DrawBallon(const Mark& mark) {
    if (!ballonPool->HasFree()) return;
    const RectPlacement& map = _fullVersion ? *fullMapRect : *miniMapRect;
    Vector3 point = _fullVersion
                        ? GetDistance(cameraPosition, mark.Position) * fullMapSize
                        : GetDistance(playerController->GetObject().Position(), mark.Position) * _levelSize;
    const bool isInside = _fullVersion || point.Length() < radius;
    if (!isInside) point = point.Normalized() * radius;

    const Ref<BallonView> ballon = ballonPool->Get();
    ballon->SetColor(mark.Color);
    ballon->SetSprite(mark.Sprite ? mark.Sprite : isInside ? _ballonSprite : _arrowSprite);
    Object& object = ballon->GetObject();
    object.SetPosition(map.GetObject().PointToWorld(point));
    float angle = 0;
    if (!isInside && mark.RotateAtEdge) {
        const Vector3 place = object.LocalPosition();
        angle = std::atan2(-place.x, place.y) * RadiansToDegrees;
    }
    object.SetLocalAngles({0, 0, angle});
}

}  // namespace game
