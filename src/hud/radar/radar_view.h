#pragma once

#include <functional>
#include <memory>

#include "core/world/team.h"
#include "engine/maths/colour.h"
#include "engine/maths/curve.h"
#include "hud/hud_component_view.h"
#include "hud/radar/radar_metadata.h"
#include "room/room_player.h"

namespace game {

class BallonView;
class BallonViewPool;
class LevelSchema;
class RadarManager;
class RawImage;
class RectPlacement;

// How a mode wants players to look on the radar.
class IRadarPlayerDrawer {
public:
    virtual ~IRadarPlayerDrawer() = default;
    virtual bool HasSprite(PlayerController& player) = 0;
    virtual bool HasColor(PlayerController& player) = 0;
    virtual Ref<Sprite> GetSprite(PlayerController& player) = 0;
    virtual Colour GetColor(PlayerController& player) = 0;
};

// The minimap (radar): the level from above, with all that the followed player knows of: teammates, enemies
// in their team's sight, places of deaths, what the mode wants to show. A small round map turns with the
// player; what lies beyond its rim is drawn on the rim. The full version is the whole level.
//
// RadarManager says what is known; it has to be there before anybody is followed.
class RadarView : public HudComponentView {
public:
    RadarView();
    ~RadarView() override;

    // Called once a match.
    void Init(const LevelSchema& schema, int maxPlayers);
    // Shows the whole level or the small map, from the next frame on.
    void SetFullVersion(bool value);
    // Called after each SetFullVersion.
    std::function<void(bool)> OnFullVersionChangedHandler;

    // --- what modes change, after Init ---

    // How the mode wants players to look; missing when it has no wish.
    std::shared_ptr<IRadarPlayerDrawer> RadarPlayerDrawer;
    RadarMetadata& Metadata() { return metadata; }
    void SetArrowSprite(const Ref<Sprite>& value) { _arrowSprite = value; }
    void SetDiedSprite(const Ref<Sprite>& value) { _diedSprite = value; }
    void SetLastPositionSprite(const Ref<Sprite>& value) { _lastPositionSprite = value; }
    void SetBallonSize(float width, float height);

    void SetPlayerController(const Ref<PlayerController>& player) override;
    // Draws the radar anew. Exception "Team {0} not supported!" for a player without a team.
    void UpdateView(PlayerController& player) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    struct Mark {
        // The place in the level.
        Vector3 Position;
        Colour Color;
        // The picture. Missing: a balloon, or an arrow on the rim.
        Ref<game::Sprite> Sprite;
        // Whether it is turned outward on the rim.
        bool RotateAtEdge = false;
    };

    void ShowVersion();
    void DrawLocalBallon(PlayerController& player);
    void DrawBallon(const RoomPlayer& player);
    void DrawBallon(const Mark& mark);
    // Draws where somebody was seen last. It fades with the seconds since then.
    void DrawLastSeen(Vector3 position, Team team, const Ref<Sprite>& sprite, float age);
    // The way between places of the level, in widths of its picture.
    Vector3 GetDistance(Vector3 from, Vector3 to) const;
    const Colour& GetTeamColor(Team team) const;
    Colour GetBallonColor(Team team, float alpha) const;

    Ref<RawImage> _miniMapImage;
    Ref<Object> _miniMap;
    Ref<RawImage> _fullMapImage;
    Ref<Object> _fullMap;
    Colour _ctColor = Colour::White;
    Colour _trColor = Colour::White;
    Colour _enemyColor = Colour::White;
    Ref<Sprite> _ballonSprite;
    Ref<Sprite> _arrowSprite;
    Ref<Sprite> _diedSprite;
    Ref<Sprite> _lastPositionSprite;
    // The width of 120 metres on the small map in canvas units; from Init on, that of the level's picture.
    float _levelSize = 1024;
    Ref<BallonView> _thisBallonView;
    Ref<BallonView> _ballonView;
    // How long places of deaths and last sightings are shown, in seconds, and how they fade.
    float _ballonTimeout = 5;
    Curve _ballonColorCurve;
    bool _fullVersion = false;

    float cameraSize = 1;
    Vector3 cameraPosition;
    std::unique_ptr<BallonViewPool> ballonPool;
    Ref<RectPlacement> miniMapRect;
    Ref<RectPlacement> fullMapRect;
    float fullMapSize = 0;
    // The radius of the small map, up to the middle of what is drawn on its rim.
    float radius = 0;
    Ref<PlayerController> playerController;
    Ref<RadarManager> radarManager;
    RadarMetadata metadata;
};

}  // namespace game
