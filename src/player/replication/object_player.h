#pragma once

#include <vector>

#include "engine/objects/component.h"
#include "player/interpolator.h"

namespace game {

class PlayerSnapshot;

// How the clock of a playback follows the sender's.
struct ObjectPlayerSettings {
    // The clock jumps when it is more seconds off than this.
    float snapThreshold = 0.5f;
    // It goes on by itself while it is no more seconds off than this, and catches up when it is.
    float deadBand = 0.06f;
    // Seconds that it catches up in each second.
    float catchUpRate = 5;
};

// Snapshot interpolation. Plays back what another client has sent of a player: a little late, so that there
// is mostly a snapshot on either side to blend. Runs in each frame while it is enabled.
class ObjectPlayer : public Component {
public:
    // How many snapshots are kept, the newest ones.
    static constexpr int BufferLength = 100;

    // Adds the newest snapshot. It isn't copied, and must stay as it is until so many others have come.
    void AddSnapshot(const PlayerSnapshot& snapshot);
    // Applies the state at the clock's time less the delay. False when nothing is known of that moment. The
    // clock is the sender's.
    bool Play(float clock);
    // Runs one frame: the clock goes on, and the state is applied.
    void Evaluate();
    // Forgets all snapshots.
    void Clear();

    // How late snapshots are played back, in seconds.
    float InterpolationDelay() const { return interpolationDelay; }
    void SetInterpolationDelay(float value) { interpolationDelay = value; }
    // Nothing goes on behind the newest snapshot yet, however long this is.
    float MaxExtrapolationDuration = 0.25f;

    void OnFrame() override { Evaluate(); }

protected:
    // How far behind the clock the state must be played so that the newest one lasted until now.
    float NeededDelay() const { return playbackTime - lastSnapshotTime; }
    // The interpolator, always the same one.
    virtual Interpolator<PlayerSnapshot>& GetInterpolator() = 0;
    virtual void ApplySnapshot(const PlayerSnapshot& snapshot) = 0;

private:
    void UpdateClock();
    // The index of the last snapshot that is not newer; -1 when there is none.
    int FindSnapshotIndex(float time) const;

    // The snapshots in the order in which they came.
    std::vector<const PlayerSnapshot*> snapshots;
    // When the last one came, on this client's clock, and its own time.
    float lastReceiveTime = -1;
    float lastSnapshotTime = -1;
    float playbackTime = -1;
    ObjectPlayerSettings settings;
    float interpolationDelay = 0.1f;
};

}  // namespace game
