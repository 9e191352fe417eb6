#include "player/animation/mecanim_state_synchronizer.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace {

// What others take for a fresh transition, in seconds.
constexpr float freshTransition = 0.7f;

bool Contains(const std::vector<std::string>& names, NameHash hash) {
    return std::any_of(names.begin(), names.end(), [=](const std::string& name) { return hash == name; });
}

}  // namespace

void MecanimStateSynchronizer::Configure(const Ref<PlayerMecanimConfig>& value) {
    config = value;
    for (auto& state : config->ExcludedStates) state.NameHash = NameHash(state.Name).value;
}

void MecanimStateSynchronizer::SetAnimator(const Ref<Animator>& value) {
    animator = value;
    RemapEnabled = true;
    layerChanges = {};
    floats.clear();
    for (const StateMachine::Parameter& parameter : animator->Parameters()) {
        if (parameter.kind != ParameterKind::Float) continue;
        if (Contains(config->nonSyncParatetres, parameter.nameHash)) continue;
        // Values travel as -5 to 5, and this one is an angle.
        floats.push_back({parameter.nameHash, parameter.nameHash == "RotAngle" ? 36.0f : 1.0f});
    }
}

// --- capture ---

const MecanimTransitionInfo* MecanimStateSynchronizer::FindTransition(int layer) const {
    const NameHash name = animator->CurrentTransition(layer).name;
    for (MecanimTransitionInfo& transition : config->transitionList) {
        if (name == transition.GetNameHash()) return &transition;
    }
    return nullptr;
}

void MecanimStateSynchronizer::TrackLayerChanges(float time) {
    currentTime = time;
    if (!animator) return;
    for (int layer = 0; layer < int(layerChanges.size()); ++layer) {
        LayerChange& change = layerChanges[layer];
        const bool changes = animator->IsInTransition(layer);
        const NameHash state = (changes ? animator->NextState(layer) : animator->CurrentState(layer)).name;
        if (state == change.state) continue;
        change = {state, time, changes ? FindTransition(layer) : nullptr};
    }
}

void MecanimStateSynchronizer::CaptureRecord(MecanimStateRecord& record) const {
    record.floatValues.clear();
    for (const SyncedFloat& synced : floats)
        record.floatValues.push_back(animator->GetFloat(synced.name) / synced.scale);
    record.layers.assign(layerChanges.size(), {});
    if (!animator) return;
    for (int layer = 0; layer < int(layerChanges.size()); ++layer) {
        const LayerChange& change = layerChanges[layer];
        const Animator::StateInfo playing =
            animator->IsInTransition(layer) ? animator->NextState(layer) : animator->CurrentState(layer);
        MecanimLayerState& state = record.layers[layer];
        state.time = currentTime;
        state.layerIndex = layer;
        state.stateHash = playing.name.value;
        state.normalizedTime = playing.normalizedTime;
        if (playing.length > 0)
            state.normalizedSpeed = playing.speed * playing.speedMultiplier / playing.length;
        state.stateEnterTime = change.time;
        if (!change.transition || currentTime - change.time >= freshTransition) continue;
        state.inTransition = true;
        state.transitionDuration = change.transition->duration;
        state.transitionOffset = change.transition->offset;
    }
}

// --- playback ---

void MecanimStateSynchronizer::ApplyRecord(const MecanimStateRecord& record, bool visible) {
    if (record.layers.empty()) return;
    lastRecord = record;
    if (RemapEnabled) {
        for (MecanimLayerState& state : lastRecord.layers) Remap(state);
    }
    if (!visible || !animator) return;
    const size_t count = std::min(floats.size(), lastRecord.floatValues.size());
    for (size_t i = 0; i < count; ++i)
        animator->SetFloat(floats[i].name, lastRecord.floatValues[i] * floats[i].scale);
    for (const MecanimLayerState& state : lastRecord.layers) Show(state);
}

void MecanimStateSynchronizer::Remap(MecanimLayerState& state) const {
    for (const PlayerMecanimConfig::StatePair& pair : config->StateRemaper) {
        if (pair.SourceStateHash != state.stateHash) continue;
        state.stateHash = pair.TargetStateHash;
        state.inTransition = false;
        return;
    }
}

void MecanimStateSynchronizer::Show(const MecanimLayerState& state) {
    // Bones would never recover from what isn't a number, and these come from other players.
    if (!std::isfinite(state.normalizedTime + state.transitionDuration + state.transitionOffset)) return;
    for (const auto& excluded : config->ExcludedStates) {
        if (excluded.NameHash == state.stateHash) return;
    }
    if (state.inTransition) {
        const float length = animator->CurrentState(state.layerIndex).length;
        animator->CrossFade(state.stateHash, state.layerIndex,
                            length > 0 ? state.transitionDuration / length : 0, state.transitionOffset);
    } else {
        animator->Play(state.stateHash, state.layerIndex, state.normalizedTime);
    }
}

MecanimLayerState MecanimStateSynchronizer::GetLayerState(int layer) const {
    if (layer < 0 || layer >= int(lastRecord.layers.size())) return {};
    MecanimLayerState state = lastRecord.layers[layer];
    state.fromSnapshot = true;
    return state;
}

}  // namespace game
