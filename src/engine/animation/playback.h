#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/animation/animator.h"

namespace game {

// What one animator is doing: where each layer stands, and which objects and fields it moves.
class Playback {
public:
    // The values are those of the parameters, and stay the caller's.
    Playback(Object& root, const Ref<StateMachine>& machine, const Ref<Rig>& rig, std::vector<float>& values);

    bool HasLayer(int layer) const { return layer >= 0 && layer < int(layers.size()); }

    bool IsInTransition(int layer) const { return layers[layer].next.state >= 0; }
    Animator::StateInfo Current(int layer) const { return Describe(layer, layers[layer].current); }
    Animator::StateInfo Next(int layer) const { return Describe(layer, layers[layer].next); }
    Animator::TransitionInfo Transition(int layer) const;

    void Play(int layer, int state, float time);
    void CrossFade(int layer, int state, float normalizedDuration, float offset);

    void Advance(float seconds);
    // The operations that clips have called since the last time.
    std::vector<std::string> TakeEvents() { return std::exchange(events, {}); }

private:
    struct Playing {
        int state = -1;
        // Loops since the state began.
        float time = 0;
    };
    struct NodePose {
        Quaternion rotation{0, 0, 0, 0};
        Vector3 position;
        // How much of the rotation and of the position is there, 0 to 1.
        float turned = 0;
        float moved = 0;
    };
    struct Sum {
        float value = 0;
        float weight = 0;
    };
    struct Pose {
        std::vector<NodePose> nodes;
        std::vector<Sum> fields;
    };
    struct Layer {
        Playing current;
        // Where a transition leads; its state is -1 outside of one.
        Playing next;
        NameHash transition;
        float fade = 0;
        float duration = 0;
        // What a transition showed when another one broke into it. Stands in for the current state until it
        // is over.
        Pose left;
        // What Play or CrossFade asked for.
        Playing forced;
        float forcedDuration = 0;
        std::vector<bool> moves;
    };
    struct Node {
        Ref<Object> object;
        // Where it stands while nothing moves it: as the rig has it, else as it was found.
        Quaternion rotation;
        Vector3 position;
        // Whether the rig has the node, so that it always goes back there.
        bool rests = false;
    };
    // The weights of a blend, and the parameters for which they hold.
    struct Blend {
        Vector2 at;
        std::vector<float> weights;
    };
    struct Field {
        Ref<Object> object;
        Ref<Component> component;
        enum Kind { None, Float, Bool, Active, Position, Rotation, Scale } kind = None;
        void* at = nullptr;
        int axis = 0;
    };
    // A clip that is part of a motion, and which part of it is on: 0 to 1.
    struct Leaf {
        const StateMachine::Clip* tracks;
        float part;
        float weight;
    };

    using NodeNames = std::unordered_map<std::string_view, int>;
    // The first object of each name; `moving` says which layers may move it.
    void BindNodes(const Ref<Object>& object, NodeNames& names, std::vector<bool> moving);
    static Field BindField(Object& root, const StateMachine::Target& target);
    static void Write(const Field& field, float value);

    Animator::StateInfo Describe(int layer, const Playing& playing) const;
    const StateMachine& Machine() const { return *machine.Kept(); }
    const StateMachine::State& StateOf(int layer, int state) const {
        return Machine().layers[layer].states[state];
    }
    float Parameter(int index, float otherwise) const { return index >= 0 ? values[index] : otherwise; }
    // How much each part of a blend counts; together 1.
    const std::vector<float>& Weights(const StateMachine::Motion& motion) const;
    float LengthOf(const StateMachine::Motion& motion) const;
    void CollectLeaves(const StateMachine::Motion& motion, float time, float weight);

    void Step(int layer, float seconds);
    void Continue(int layer, Playing& playing, float seconds);
    void Begin(int layer, const Playing& playing, NameHash transition, float duration);
    // Collects the clips' events between an earlier moment and now; that moment itself counts only if asked
    // for.
    void CollectEvents(int layer, const Playing& playing, float from, bool withFrom);
    const StateMachine::Transition* FindTransition(int layer);
    bool Holds(const StateMachine::Transition& transition) const;

    void Show(int layer, Pose& pose);
    void AddState(int layer, const Playing& playing, float weight, Pose& pose);
    void AddDifference(int layer, const Playing& playing, float weight, Pose& pose);
    void Apply();

    Ref<StateMachine> machine;
    std::vector<float>& values;
    std::vector<Sum> driven;
    std::vector<int> usedTriggers;
    std::vector<Layer> layers;
    std::vector<Node> nodes;
    std::vector<Field> fields;
    std::vector<Leaf> leaves;
    mutable std::unordered_map<const StateMachine::Motion*, Blend> blends;
    std::vector<std::string> events;
    // What the layer at hand shows, and all layers together.
    Pose sum;
    Pose result;
};

}  // namespace game
