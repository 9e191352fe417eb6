#include "player/replication/object_player.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/loop.h"
#include "player/replication/player_snapshot.h"

namespace game {

void ObjectPlayer::AddSnapshot(const PlayerSnapshot& snapshot) {
    lastSnapshotTime = snapshot.time;
    lastReceiveTime = Time::Now();
    if (snapshots.size() == BufferLength) snapshots.erase(snapshots.begin());
    snapshots.push_back(&snapshot);
}

bool ObjectPlayer::Play(float clock) {
    const float time = clock - interpolationDelay;
    const int index = FindSnapshotIndex(time);
    if (index < 0) return false;
    const PlayerSnapshot& from = *snapshots[index];
    Interpolator<PlayerSnapshot>& interpolator = GetInterpolator();
    if (index == int(snapshots.size()) - 1) {
        ApplySnapshot(interpolator.Interpolate(from, from, 1));
    } else {
        const PlayerSnapshot& to = *snapshots[index + 1];
        ApplySnapshot(interpolator.Interpolate(from, to, (time - from.time) / (to.time - from.time)));
    }
    return true;
}

void ObjectPlayer::Evaluate() {
    UpdateClock();
    Play(playbackTime);
}

void ObjectPlayer::Clear() {
    lastSnapshotTime = 0;
    playbackTime = 0;
    snapshots.clear();
}

void ObjectPlayer::UpdateClock() {
    playbackTime += Time::Delta();
    const float target = lastSnapshotTime + (Time::Now() - lastReceiveTime);
    const float ahead = target - playbackTime;
    const float error = std::abs(ahead);
    if (error > settings.snapThreshold) {
        playbackTime = target;
    } else if (error > settings.deadBand) {
        const float step = std::min(settings.catchUpRate * Time::Delta(), error - settings.deadBand);
        playbackTime += std::copysign(step, ahead);
    }
}

int ObjectPlayer::FindSnapshotIndex(float time) const {
    if (snapshots.empty() || time < snapshots.front()->time) return -1;
    const int last = int(snapshots.size()) - 1;
    if (time >= snapshots[last]->time) return last;
    for (int i = 0; i < last; ++i) {
        if (snapshots[i]->time <= time && time < snapshots[i + 1]->time) return i;
    }
    return -1;
}

}  // namespace game
