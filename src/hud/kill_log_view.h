#pragma once

#include <vector>

#include "engine/maths/colour.h"
#include "room/room_player.h"
#include "ui/view.h"

namespace game {

class Image;
class RectPlacement;
class Text;
class WeaponParameters;

// One kill: who, with whom, by what, and whom. Stands out when it is about the player of this client.
class KillLogItemView : public View {
public:
    // The assistant may be nobody.
    void Set(const RoomPlayer& killer, const RoomPlayer& assistant, const RoomPlayer& victim,
             const WeaponParameters& weapon, bool isHeadshot, bool isPenetrated);
    // Engine time of the last Set.
    float Time() const { return time; }
    const Ref<RectPlacement>& Placement() const { return placement; }

    // RequiredComponentException without an image on the same object.
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowName(const Ref<Text>& text, const RoomPlayer& player) const;

    Colour _ctColor = Colour::White;
    Colour _trColor = Colour::White;
    Ref<Image> _currentPlayerImage;
    Colour _otherPlayerColor = Colour::White;
    Colour _currentPlayerColor = Colour::White;
    Ref<Text> _killNameText;
    Ref<Text> _assistNameText;
    Ref<Text> _plusText;
    Ref<Text> _deadNameText;
    Ref<Image> _weaponImage;
    Ref<Image> _headShotImage;
    Ref<Image> _penetratedImage;
    // In characters.
    int32_t _maxNameSize = 17;

    Ref<Image> background;
    Ref<RectPlacement> placement;
    float time = 0;
};

// The last three kills, each for three seconds, the newest below. Comes with the first one and hides itself
// after the last.
class KillLogView : public View {
public:
    static constexpr int RowCount = 3;
    // Seconds.
    static constexpr float RowLifetime = 3;

    void LogKill(const RoomPlayer& killer, const RoomPlayer& assistant, const RoomPlayer& victim,
                 const WeaponParameters& weapon, bool isHeadshot, bool isPenetrated);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void RecycleFirst();
    void PlaceRows();
    Routine ExpireRoutine();

    Ref<KillLogItemView> _logItemViewPrefab;
    float _space = 5;
    // Of the first row.
    Vector3 origin;
    float rowHeight = 0;
    // Those that are shown come first, the oldest before the others.
    std::vector<Ref<KillLogItemView>> rows;
};

}  // namespace game
