/*
 * Evaluates a state machine for one tree of objects. The constructor turns the names of nodes and
 * fields into indexes and pointers once; after that each Advance first steps the layers through
 * their states and transitions, then mixes the clips of each layer into a pose, lays the layers
 * over each other and writes the result to the objects. Events are only gathered here while time
 * moves on. The members leaves and sum are scratch space shared by several methods, so what one
 * call leaves there lasts only until the next one fills it.
 */
#include "engine/animation/playback.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <functional>

#include "engine/base/log.h"
#include "engine/maths/maths.h"

namespace game {

namespace {

float Dot(const Quaternion& a, const Quaternion& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

// Adds a part of a rotation to a sum, on the nearer of the two sides that mean the same.
void Accumulate(Quaternion& sum, const Quaternion& part, float weight) {
    // A quaternion and its negative are the same rotation, and adding two from opposite sides
    // would cancel them out. The sum is not of unit length; Show normalizes it when all parts are
    // in.
    if (Dot(sum, part) < 0) weight = -weight;
    sum = {sum.x + part.x * weight, sum.y + part.y * weight, sum.z + part.z * weight,
           sum.w + part.w * weight};
}

// Looks for one stored field of a component that can follow a curve.
class FieldFinder : public FieldVisitor {
public:
    // The path "_colour.g" gives the name "_colour" and the part 'g'; "_alpha" leaves the part at
    // 0.
    FieldFinder(std::string_view path) : name(path.substr(0, path.find('.'))) {
        if (name.size() < path.size()) part = path[name.size() + 1];
    }
    float* number = nullptr;
    bool* flag = nullptr;

private:
    bool Is(const char* other) const { return other && name == other; }
    void Visit(const char* other, bool& field) override {
        if (Is(other)) flag = &field;
    }
    void Visit(const char* other, float& field) override {
        if (Is(other)) number = &field;
    }
    void Visit(const char* other, Vector2& field) override { Take(other, &field.x, "xy"); }
    void Visit(const char* other, Vector3& field) override { Take(other, &field.x, "xyz"); }
    void Visit(const char* other, Colour& field) override { Take(other, &field.r, "rgba"); }
    bool BeginRecord(const char* other) override { return false; }
    size_t BeginList(const char* other, size_t size) override {
        inList = true;
        return size;
    }
    void EndList() override { inList = false; }

    // The index of the letter is the offset from the first float: 'g' in "rgba" is 1. The parts
    // must therefore stay adjacent floats in this order. Without a letter, or inside a list,
    // nothing is taken.
    void Take(const char* other, float* first, std::string_view parts) {
        const size_t index = parts.find(part);
        if (Is(other) && !inList && part && index != std::string_view::npos) number = first + index;
    }

    std::string_view name;
    char part = 0;
    bool inList = false;
};

}  // namespace

Playback::Playback(Object& root, const Ref<StateMachine>& machine, const Ref<Rig>& rig,
                   std::vector<float>& values)
    : machine(machine), values(values) {
    NodeNames names;
    // The machine's nodes come first because the bone numbers of its clips index this table. A
    // name that is already there keeps its number, so the numbers have no gaps.
    for (const std::string& node : machine->Nodes()) names.emplace(node, int(names.size()));
    if (rig) {
        // Bones that no clip moves belong to it too: code may turn them, and finds them at rest in the next
        // frame.
        for (const Rig::Bone& bone : rig->bones) names.emplace(bone.name, int(names.size()));
    }
    nodes.resize(names.size());
    layers.resize(machine->layers.size());
    for (Layer& layer : layers) layer.moves.resize(nodes.size());
    if (rig) {
        // Rest poses must be set before BindNodes runs, which takes an object's present pose for
        // every node that has none.
        for (const Rig::Bone& bone : rig->bones) {
            Node& node = nodes[names[bone.name]];
            node.rests = true;
            node.rotation = Quaternion::Euler(bone.angles);
            node.position = bone.position;
        }
    }
    std::vector<bool> moving;
    // A layer that names no nodes moves all of them; any other starts with none and gains them
    // below its named tops.
    for (const StateMachine::Layer& layer : machine->layers) moving.push_back(layer.nodes.empty());
    for (const Ref<Object>& child : root.Children()) BindNodes(child, names, moving);
    // Fields stand in the order of the machine's targets, since clips refer to them by that index.
    // One that can't be found keeps its place and is skipped when writing.
    for (const StateMachine::Target& target : machine->Targets()) fields.push_back(BindField(root, target));

    for (size_t i = 0; i < layers.size(); ++i) {
        if (machine->layers[i].states.empty()) continue;
        // Without a valid start state the layer begins in its first one. Events at time 0 of that
        // state count as well.
        layers[i].current.state = std::max(machine->layers[i].startIndex, 0);
        CollectEvents(int(i), layers[i].current, 0, true);
    }
}

// Walks the tree depth first and ties names to objects. The flags are passed by value: a layer
// that is switched on at a node stays on for everything below it, but not for the node's siblings.
void Playback::BindNodes(const Ref<Object>& object, NodeNames& names, std::vector<bool> moving) {
    for (size_t i = 0; i < moving.size(); ++i) {
        const std::vector<std::string>& tops = machine->layers[i].nodes;
        if (std::find(tops.begin(), tops.end(), object->Name()) != tops.end()) moving[i] = true;
    }
    // The first object of a name wins; later ones of that name are not moved, though their
    // children are still searched.
    if (const auto found = names.find(object->Name()); found != names.end() && !nodes[found->second].object) {
        Node& node = nodes[found->second];
        node.object = object;
        // Without a rig the pose at this moment is kept as the base that added motions start from
        // when no clip moves the node.
        if (!node.rests) {
            node.rotation = object->LocalRotation();
            node.position = object->LocalPosition();
        }
        for (size_t i = 0; i < moving.size(); ++i) layers[i].moves[found->second] = moving[i];
    }
    for (const Ref<Object>& child : object->Children()) BindNodes(child, names, moving);
}

// Finds what a target means. Without a component it is a property of the object itself, otherwise
// a stored field of the first matching component that has it. A failure is logged once here and
// leaves the kind at None, so the rest still plays.
Playback::Field Playback::BindField(Object& root, const StateMachine::Target& target) {
    Field field;
    const std::string path =
        (target.node.empty() ? "" : target.node + ": ") + target.component + " " + target.field;
    field.object = target.node.empty() ? Ref<Object>(&root) : root.FindDeep(target.node);
    if (!field.object) {
        Log::Warning("Animator", root.Describe() + " has nothing to animate for " + path);
        return field;
    }
    if (target.component.empty()) {
        const size_t dot = target.field.find('.');
        const std::string_view name = std::string_view(target.field).substr(0, dot);
        // "position.y" gives axis 1. A path without a dot gives 3 and an unknown letter a far
        // larger number, and neither passes the tests for an axis below.
        const size_t axis = dot == std::string::npos ? 3 : std::string_view("xyz").find(target.field.back());
        if (name == "active") field.kind = Field::Active;
        if (axis < 3 && name == "position") field.kind = Field::Position;
        if (axis < 3 && name == "rotation") field.kind = Field::Rotation;
        if (axis < 3 && name == "scale") field.kind = Field::Scale;
        field.axis = int(axis);
    } else {
        FieldFinder finder(target.field);
        // A component of the right class without such a field does not end the search. Both the
        // short and the full class name are accepted.
        for (int i = 0; i < field.object->ComponentCount() && !finder.number && !finder.flag; ++i) {
            const Ref<Component>& component = field.object->ComponentAt(i);
            const ClassInfo& info = component.Kept()->Class();
            if (info.shortName != target.component && info.fullName != target.component) continue;
            component.Kept()->VisitFields(finder);
            field.component = component;
        }
        if (finder.number) field.kind = Field::Float;
        if (finder.flag) field.kind = Field::Bool;
        field.at = finder.number ? static_cast<void*>(finder.number) : finder.flag;
    }
    if (field.kind == Field::None) Log::Warning("Animator", root.Describe() + " can't animate " + path);
    return field;
}

void Playback::Write(const Field& field, float value) {
    // The address points into the component, so the reference to that component is tested before
    // every write, not just when binding.
    if (!field.object || (field.at && !field.component)) return;
    Object& object = *field.object;
    // A curve drives a single axis; the other two keep what the object has at the moment of
    // writing.
    const auto with = [&](Vector3 all) {
        (&all.x)[field.axis] = value;
        return all;
    };
    switch (field.kind) {
        case Field::None:
            return;
        case Field::Active:
            return object.SetActive(value > 0.5f);
        case Field::Position:
            return object.SetLocalPosition(with(object.LocalPosition()));
        case Field::Rotation:
            return object.SetLocalAngles(with(object.LocalAngles()));
        case Field::Scale:
            return object.SetLocalScale(with(object.LocalScale()));
        case Field::Float:
            // The exchange stores the value and tells whether it differs. A curve that stands
            // still thus doesn't call OnValidate in every frame.
            if (std::exchange(*static_cast<float*>(field.at), value) == value) return;
            break;
        case Field::Bool:
            if (std::exchange(*static_cast<bool*>(field.at), value > 0.5f) == value > 0.5f) return;
            break;
    }
    field.component->OnValidate();
}

// --- states and transitions ---

Animator::StateInfo Playback::Describe(int layer, const Playing& playing) const {
    if (playing.state < 0) return {};
    const StateMachine::State& state = StateOf(layer, playing.state);
    return {state.nameHash,         state.pathHash, playing.time,
            LengthOf(state.motion), state.speed,    Parameter(state.speedIndex, 1)};
}

Animator::TransitionInfo Playback::Transition(int layer) const {
    if (!IsInTransition(layer)) return {};
    return {layers[layer].transition, layers[layer].fade};
}

// Leaves a request for the next Step and replaces one that has not begun. A duration of 0 makes
// Begin cut straight to the state.
void Playback::Play(int layer, int state, float time) {
    layers[layer].forced = {state, time};
    layers[layer].forcedDuration = 0;
}

void Playback::CrossFade(int layer, int state, float normalizedDuration, float offset) {
    Layer& at = layers[layer];
    // What counts is where the layer will end up: a waiting request goes before the target of a
    // transition, and that before the current state.
    const int goingTo = at.forced.state >= 0 ? at.forced.state
                        : at.next.state >= 0 ? at.next.state
                                             : at.current.state;
    if (goingTo == state) return;
    at.forced = {state, offset};
    // The part becomes seconds: 0.5 of a state that is 1 second long is 0.5, while the same part
    // of a 0.5 second state is 0.25.
    at.forcedDuration = normalizedDuration * Current(layer).length;
}

// Moves one layer on in time. Running states advance first, then a finished transition is closed,
// and only then is a new one looked for, so the state just reached can be left in the same step.
// At most one transition begins per step.
void Playback::Step(int layer, float seconds) {
    Layer& at = layers[layer];
    if (at.current.state < 0) return;
    if (at.forced.state >= 0) {
        // Shown as asked for, without a step of its own.
        Begin(layer, std::exchange(at.forced, {}), NameHash(), at.forcedDuration);
        return;
    }
    Continue(layer, at.current, seconds);
    if (at.next.state >= 0) {
        Continue(layer, at.next, seconds);
        // The duration is above 0 whenever there is a next state, because Begin sets one only
        // then.
        at.fade += seconds / at.duration;
        if (at.fade >= 1) {
            at.current = std::exchange(at.next, {});
            at.left = {};
        }
    }
    if (const StateMachine::Transition* transition = FindTransition(layer)) {
        Begin(layer, {transition->target, transition->offset}, transition->nameHash, transition->duration);
    }
}

void Playback::Continue(int layer, Playing& playing, float seconds) {
    const Animator::StateInfo info = Describe(layer, playing);
    const float from = playing.time;
    // Time is counted in loops, not seconds: 0.1 seconds of a clip that lasts 0.5 add 0.2 at speed
    // 1.
    playing.time += seconds * info.speed * info.speedMultiplier / info.length;
    CollectEvents(layer, playing, from, false);
}

// Enters a state, by a blend when there is a duration and at once otherwise. During a blend the
// old state stays current and keeps running until Step closes the transition.
void Playback::Begin(int layer, const Playing& playing, NameHash transition, float duration) {
    Layer& at = layers[layer];
    if (duration > 0) {
        // Breaking into a transition would lose one of its two states, so the mixture shown now is
        // frozen and becomes what the new blend starts from. This must happen before next and fade
        // are overwritten.
        if (at.next.state >= 0) {
            Show(layer, sum);
            at.left = sum;
        }
        at.next = playing;
        at.transition = transition;
        at.fade = 0;
        at.duration = duration;
    } else {
        at.current = playing;
        at.next = {};
        at.left = {};
    }
    // An event exactly at the starting time counts here; Continue leaves it out, so it isn't
    // called twice.
    CollectEvents(layer, playing, playing.time, true);
}

// Returns the first transition in the state's order that may begin, or null. During a blend it
// looks from the state being entered, not from the one being left.
const StateMachine::Transition* Playback::FindTransition(int layer) {
    const Layer& at = layers[layer];
    const StateMachine::Layer& data = Machine().layers[layer];
    const bool blending = at.next.state >= 0;
    const Playing& shown = blending ? at.next : at.current;
    for (const int index : data.states[shown.state].transitions) {
        const StateMachine::Transition& transition = data.transitions[index];
        // Most wait for a trigger.
        if (transition.trigger >= 0 && values[transition.trigger] == 0) continue;
        // A blend can be broken into only by transitions that start from any state.
        if (blending && !transition.from.empty()) continue;
        // Without a trigger, such a transition into its own state would restart it in each step
        // for as long as its conditions hold.
        if (transition.target == shown.state && transition.trigger < 0) continue;
        if (transition.after >= 0 && shown.time < transition.after) continue;
        if (!Holds(transition)) continue;
        for (const StateMachine::Condition& condition : transition.when) {
            if (condition.index >= 0 &&
                Machine().parameters[condition.index].kind == ParameterKind::Trigger) {
                // Triggers are noted here and cleared by Advance after the last layer, so one
                // trigger can start a transition in several layers at once.
                usedTriggers.push_back(condition.index);
            }
        }
        return &transition;
    }
    return nullptr;
}

// All conditions must hold, so an empty list does. A condition on an unknown parameter never holds
// and blocks its transition.
bool Playback::Holds(const StateMachine::Transition& transition) const {
    return std::all_of(transition.when.begin(), transition.when.end(),
                       [this](const StateMachine::Condition& condition) {
                           if (condition.index < 0) return false;
                           const float value = values[condition.index];
                           switch (condition.is) {
                               case Comparison::Set:
                                   return value != 0;
                               case Comparison::NotSet:
                                   return value == 0;
                               case Comparison::Greater:
                                   return value > condition.value;
                               case Comparison::Less:
                                   return value < condition.value;
                               case Comparison::Equal:
                                   return value == condition.value;
                               case Comparison::NotEqual:
                                   return value != condition.value;
                           }
                           return false;
                       });
}

// --- motions ---

const std::vector<float>& Playback::Weights(const StateMachine::Motion& motion) const {
    const Vector2 at{Parameter(motion.xIndex, 0), Parameter(motion.yIndex, 0)};
    Blend& blend = blends[&motion];
    std::vector<float>& weights = blend.weights;
    if (!weights.empty() && blend.at == at) return weights;
    blend.at = at;
    weights.clear();
    // Each part loses weight on the way to any other; where it is reached, the other one has all.
    float all = 0;
    for (const StateMachine::Motion& part : motion.blend) {
        float weight = 1;
        for (const StateMachine::Motion& other : motion.blend) {
            const Vector2 way = other.at - part.at;
            // Parts at the same point don't push each other away; this also avoids a division by
            // zero.
            if (way.LengthSquared() == 0) continue;
            weight = std::min(weight, 1 - Vector2::Dot(at - part.at, way) / way.LengthSquared());
        }
        weights.push_back(std::max(weight, 0.0f));
        all += weights.back();
    }
    // If no part has any weight left, all share equally.
    for (float& weight : weights) weight = all > 0 ? weight / all : 1 / float(weights.size());
    return weights;
}

float Playback::LengthOf(const StateMachine::Motion& motion) const {
    if (motion.clipIndex >= 0) return motion.clip.Kept()->length;
    // A state that plays nothing counts as 1 second long, so its time still runs and Continue has
    // something to divide by.
    if (motion.blend.empty()) return 1;
    const std::vector<float>& weights = Weights(motion);
    float length = 0;
    for (size_t i = 0; i < weights.size(); ++i) {
        // The length is blended like the pose, so clips of different lengths stay in step: half of
        // 1 second and half of 0.5 give 0.75.
        if (weights[i] > 0) length += weights[i] * LengthOf(motion.blend[i]);
    }
    return length;
}

// Breaks a motion down to the clips that count, each with its place from 0 to 1 and its share.
// Shares multiply on the way down: half of a blend that itself has 0.5 gives 0.25. It appends, so
// callers clear the list first.
void Playback::CollectLeaves(const StateMachine::Motion& motion, float time, float weight) {
    time = Parameter(motion.progressIndex, time);
    if (motion.clipIndex >= 0) {
        // At time 2.5 a looping clip is at 0.5, while any other stays at its end, 1.
        const float part = motion.clip.Kept()->loops ? time - std::floor(time) : Clamp01(time);
        leaves.push_back({&machine->Clips()[motion.clipIndex], part, weight});
    }
    if (motion.blend.empty()) return;
    // The reference is held while nested blends add entries of their own to the cache, so the
    // container must not move its elements.
    const std::vector<float>& weights = Weights(motion);
    for (size_t i = 0; i < weights.size(); ++i) {
        if (weights[i] > 0) CollectLeaves(motion.blend[i], time, weight * weights[i]);
    }
}

void Playback::CollectEvents(int layer, const Playing& playing, float from, bool withFrom) {
    leaves.clear();
    CollectLeaves(StateOf(layer, playing.state).motion, playing.time, 1);
    // The events of a blend are those of the clip that counts most.
    const auto leaf = std::max_element(leaves.begin(), leaves.end(),
                                       [](const Leaf& a, const Leaf& b) { return a.weight < b.weight; });
    if (leaf == leaves.end()) return;
    const AnimationClip& clip = *leaf->tracks->clip.Kept();
    for (const AnimationClip::Event& event : clip.events) {
        const float place = event.time / clip.length;
        // The last time that the clip has been there.
        const float passed = clip.loops ? place + std::floor(playing.time - place) : place;
        // Since only the last passage is looked at, an event is gathered at most once per step,
        // even if the step spans several loops.
        if (passed <= playing.time && passed >= 0 && (passed > from || (withFrom && passed == from)))
            events.push_back(event.operation);
    }
}

// --- poses ---

void Playback::AddState(int layer, const Playing& playing, float weight, Pose& pose) {
    leaves.clear();
    CollectLeaves(StateOf(layer, playing.state).motion, playing.time, weight);
    for (const auto& [tracks, part, share] : leaves) {
        const AnimationClip& clip = *tracks->clip.Kept();
        for (size_t i = 0; i < tracks->bones.size(); ++i) {
            NodePose& node = pose.nodes[tracks->bones[i]];
            if (!clip.bones[i].angles.empty()) {
                Accumulate(node.rotation, clip.Rotation(i, part), share);
                node.turned += share;
            }
            if (!clip.bones[i].positions.empty()) {
                node.position += clip.Position(i, part) * share;
                node.moved += share;
            }
        }
        for (size_t i = 0; i < tracks->properties.size(); ++i) {
            Sum& field = pose.fields[tracks->properties[i]];
            // Curves run in seconds, so the place in the clip is multiplied by its length.
            field.value += clip.properties[i].curve(part * clip.length) * share;
            field.weight += share;
        }
        for (size_t i = 0; i < tracks->parameters.size(); ++i) {
            if (tracks->parameters[i] < 0) continue;
            Sum& parameter = driven[tracks->parameters[i]];
            parameter.value += clip.parameters[i].curve(part * clip.length) * share;
            parameter.weight += share;
        }
    }
}

// Lays the added motions of a state over a finished pose. What counts is how far a clip has gone
// from its own first frame, so a recoil from 0 to -40 degrees, half way, takes a hand aimed at 90
// to 70. Only bones are affected.
void Playback::AddDifference(int layer, const Playing& playing, float weight, Pose& pose) {
    leaves.clear();
    for (const StateMachine::Motion& motion : StateOf(layer, playing.state).added)
        CollectLeaves(motion, playing.time, weight);
    for (const auto& [tracks, part, share] : leaves) {
        const AnimationClip& clip = *tracks->clip.Kept();
        for (size_t i = 0; i < tracks->bones.size(); ++i) {
            NodePose& node = pose.nodes[tracks->bones[i]];
            const Node& rest = nodes[tracks->bones[i]];
            if (!clip.bones[i].angles.empty()) {
                // A node that no clip has turned starts from its base rotation, and from here on
                // counts as fully turned.
                if (std::exchange(node.turned, 1.0f) <= 0) node.rotation = rest.rotation;
                const Quaternion turn =
                    clip.Rotation(i, 0).Normalized().Inverse() * clip.Rotation(i, part).Normalized();
                // Multiplying on the right applies the turn in the bone's own space, and a smaller
                // share goes only part of the way.
                node.rotation = node.rotation * Quaternion::Lerp(Quaternion(), turn, share);
            }
            if (!clip.bones[i].positions.empty()) {
                if (std::exchange(node.moved, 1.0f) <= 0) node.position = rest.position;
                node.position += (clip.Position(i, part) - clip.Position(i, 0)) * share;
            }
        }
    }
}

// Works out what a layer looks like now, without moving time. The order matters: sum the weighted
// clips, bring the sums to full weight, then add differences, which need a finished pose beneath
// them.
void Playback::Show(int layer, Pose& pose) {
    const Layer& at = layers[layer];
    pose.nodes.assign(nodes.size(), {});
    pose.fields.assign(fields.size(), {});
    if (at.current.state < 0) return;
    const bool blending = at.next.state >= 0;
    const float rest = blending ? 1 - at.fade : 1;
    if (at.left.nodes.empty()) {
        AddState(layer, at.current, rest, pose);
    } else {
        for (size_t i = 0; i < nodes.size(); ++i) {
            const NodePose& from = at.left.nodes[i];
            NodePose& node = pose.nodes[i];
            // The frozen pose is already at full weight, so it enters with the whole share of the
            // old side; parts it doesn't move add no weight.
            if (from.turned > 0) Accumulate(node.rotation, from.rotation, rest);
            node.position += from.position * rest;
            node.turned += from.turned > 0 ? rest : 0;
            node.moved += from.moved > 0 ? rest : 0;
        }
        for (size_t i = 0; i < fields.size(); ++i) {
            pose.fields[i] = {at.left.fields[i].value * rest, at.left.fields[i].weight > 0 ? rest : 0};
        }
    }
    if (blending) AddState(layer, at.next, at.fade, pose);

    // What only one side moves is blended with the rest pose; without one that side has all.
    for (size_t i = 0; i < nodes.size(); ++i) {
        NodePose& node = pose.nodes[i];
        if (nodes[i].rests && node.turned > 0 && node.turned < 1)
            Accumulate(node.rotation, nodes[i].rotation, 1 - node.turned);
        // A weighted sum of rotations is shorter than a unit quaternion, so it is scaled back
        // before use.
        if (node.turned > 0) node.rotation = node.rotation.Normalized();
        if (node.moved <= 0) continue;
        if (nodes[i].rests && node.moved < 1) {
            node.position += nodes[i].position * (1 - node.moved);
        } else if (!nodes[i].rests) {
            // With a share of 0.25 and nothing from the other side, dividing by 0.25 gives the
            // clip's full position again.
            node.position = node.position / node.moved;
        }
    }
    for (Sum& field : pose.fields) {
        if (field.weight > 0) field = {field.value / field.weight, 1};
    }
    // A frozen pose came out of this method with its differences in it, so they are not added a
    // second time.
    if (at.left.nodes.empty()) AddDifference(layer, at.current, rest, pose);
    if (blending) AddDifference(layer, at.next, at.fade, pose);
}

// Runs one evaluation. All layers are stepped before any is shown, so they see the same triggers
// and parameters.
void Playback::Advance(float seconds) {
    usedTriggers.clear();
    for (size_t i = 0; i < layers.size(); ++i) Step(int(i), seconds);
    for (const int trigger : usedTriggers) values[trigger] = 0;

    result.nodes.assign(nodes.size(), {});
    result.fields.assign(fields.size(), {});
    // Cleared only after stepping, because a broken transition calls Show during Step and adds to
    // these sums as well.
    driven.assign(values.size(), {});
    for (size_t i = 0; i < layers.size(); ++i) {
        // Later layers replace earlier ones outright, but only for nodes that they move and their
        // clips touch. Fields are not limited by a layer's nodes.
        Show(int(i), sum);
        for (size_t node = 0; node < nodes.size(); ++node) {
            if (!layers[i].moves[node]) continue;
            const NodePose& from = sum.nodes[node];
            NodePose& to = result.nodes[node];
            if (from.turned > 0) {
                to.rotation = from.rotation;
                to.turned = 1;
            }
            if (from.moved > 0) {
                to.position = from.position;
                to.moved = 1;
            }
        }
        for (size_t field = 0; field < fields.size(); ++field) {
            if (sum.fields[field].weight > 0) result.fields[field] = sum.fields[field];
        }
    }
    // Parameters that clips drive are written when all layers are done, so conditions and blends
    // see them from the next evaluation on.
    for (size_t i = 0; i < values.size(); ++i) {
        if (driven[i].weight > 0) values[i] = driven[i].value / driven[i].weight;
    }
    Apply();
}

// Writes the result to the objects. A node with a rest pose is set in every frame, so a turn made
// by code doesn't pile up; one without is touched only where a clip moves it.
void Playback::Apply() {
    for (size_t i = 0; i < nodes.size(); ++i) {
        const Node& node = nodes[i];
        if (!node.object) continue;
        const NodePose& pose = result.nodes[i];
        Object& object = *node.object.Kept();
        if (pose.turned > 0 || node.rests)
            object.SetLocalRotation(pose.turned > 0 ? pose.rotation : node.rotation);
        if (pose.moved > 0 || node.rests)
            object.SetLocalPosition(pose.moved > 0 ? pose.position : node.position);
    }
    // Fields are written after the nodes, so a curve for one axis of a bone overrides that axis of
    // its pose.
    for (size_t i = 0; i < fields.size(); ++i) {
        if (result.fields[i].weight > 0) Write(fields[i], result.fields[i].value);
    }
}

}  // namespace game
