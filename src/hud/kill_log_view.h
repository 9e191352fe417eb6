#pragma once

#include <memory>

#include "engine/maths/colour.h"
#include "room/room_player.h"
#include "ui/lists/timed_view_pool.h"
#include "ui/view.h"

namespace game {

class Image;
class Text;
class WeaponParameters;

// A line of the kill feed: who killed whom with what, who helped, and how. Stands out when it is about the
// player of this client.
class KillLogItemView : public View {
public:
    // Shows a kill. The assistant may be nobody.
    void Set(const RoomPlayer& killer, const RoomPlayer& assistant, const RoomPlayer& victim,
             const WeaponParameters& weapon, bool isHeadshot, bool isPenetrated);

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
    // The most characters of a name; longer ones are cut.
    int32_t _maxNameSize = 17;
    Ref<Image> background;
};

// The kill feed: the last three kills, each for three seconds, the newest below. Comes with the first one and
// goes with the last.
class KillLogView : public View {
public:
    static constexpr int RowCount = 3;
    // How long a kill is shown, in seconds.
    static constexpr float RowLifetime = 3;

    // Adds a kill. The assistant may be nobody.
    void LogKill(const RoomPlayer& killer, const RoomPlayer& assistant, const RoomPlayer& victim,
                 const WeaponParameters& weapon, bool isHeadshot, bool isPenetrated);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<KillLogItemView> _logItemViewPrefab;
    // The space between lines.
    float _space = 5;
    std::unique_ptr<TimedViewPool<KillLogItemView>> rows;
};

}  // namespace game
