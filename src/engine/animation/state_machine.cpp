/*
 * Resolves the names in a state machine's stored fields to hashes and indices. VisitFields names
 * the stored fields, and Prepare later walks the layers once and fills in the rest within the same
 * objects. Clips, node names and property targets go into tables that all layers share, where
 * equal entries appear once. These tables only grow, so an index stays good once it is given out.
 * An index of -1 stands for a name that is empty or unknown.
 */
#include "engine/animation/state_machine.h"

#include <algorithm>

#include "engine/base/log.h"

namespace game {

REGISTER_CLASS(StateMachine);

namespace {

// The place of an equal entry, which is added if there is none.
template <class T, class Same>
int Place(std::vector<T>& list, T entry, Same&& same) {
    // With the list {"Hip", "Knee"}, "Knee" gives 1, while "Foot" is appended and gives 2.
    const auto found = std::find_if(list.begin(), list.end(), same);
    if (found != list.end()) return int(found - list.begin());
    list.push_back(std::move(entry));
    return int(list.size()) - 1;
}

}  // namespace

void StateMachine::Parameter::VisitFields(FieldVisitor& visit) {
    visit(FIELD(name));
    visit(FIELD(kind));
    visit(FIELD(start));
}

void StateMachine::Motion::VisitFields(FieldVisitor& visit) {
    visit(FIELD(clip));
    visit(FIELD(blend));
    visit(FIELD(x));
    visit(FIELD(y));
    visit(FIELD(at));
    visit(FIELD(progress));
}

void StateMachine::State::VisitFields(FieldVisitor& visit) {
    visit(FIELD(name));
    visit(FIELD(motion));
    visit(FIELD(added));
    visit(FIELD(speed));
    visit(FIELD(speedBy));
}

void StateMachine::Condition::VisitFields(FieldVisitor& visit) {
    visit(FIELD(parameter));
    visit(FIELD(is));
    visit(FIELD(value));
}

void StateMachine::Transition::VisitFields(FieldVisitor& visit) {
    visit(FIELD(name));
    visit(FIELD(from));
    visit(FIELD(to));
    visit(FIELD(when));
    visit(FIELD(after));
    visit(FIELD(duration));
    visit(FIELD(offset));
}

void StateMachine::Layer::VisitFields(FieldVisitor& visit) {
    visit(FIELD(name));
    visit(FIELD(start));
    visit(FIELD(states));
    visit(FIELD(transitions));
    visit(FIELD(nodes));
}

void StateMachine::VisitFields(FieldVisitor& visit) {
    visit(FIELD(parameters));
    visit(FIELD(layers));
}

// Two layers may use the same state name, since the search stays within this layer. If several
// states match, the first one counts.
int StateMachine::Layer::FindState(NameHash name) const {
    const auto found = std::find_if(states.begin(), states.end(), [name](const State& state) {
        return state.nameHash == name || state.pathHash == name;
    });
    return found == states.end() ? -1 : int(found - states.begin());
}

int StateMachine::FindParameter(NameHash name) const {
    for (size_t i = 0; i < parameters.size(); ++i) {
        if (parameters[i].nameHash == name) return int(i);
    }
    return -1;
}

// An empty name means that the field isn't used and gives -1 without a warning. The lookup
// compares hashes, so the parameters must have theirs before this is called.
int StateMachine::ParameterIndex(const std::string& name) {
    if (name.empty()) return -1;
    const int index = FindParameter(name);
    if (index < 0) Log::Warning("StateMachine", Describe() + " has no parameter " + name);
    return index;
}

int StateMachine::AddClip(const Ref<AnimationClip>& clip) {
    for (size_t i = 0; i < clips.size(); ++i) {
        if (clips[i].clip == clip) return int(i);
    }
    // The reference holds through the loops below because they add to the nodes and targets, not
    // to the clips.
    Clip& added = clips.emplace_back();
    added.clip = clip;
    for (const AnimationClip::Bone& bone : clip->bones) {
        added.bones.push_back(
            Place(nodes, bone.name, [&](const std::string& node) { return node == bone.name; }));
    }
    for (const AnimationClip::Property& property : clip->properties) {
        added.properties.push_back(
            Place(targets, {property.node, property.component, property.field}, [&](const Target& target) {
                return target.node == property.node && target.component == property.component &&
                       target.field == property.field;
            }));
    }
    for (const AnimationClip::Parameter& parameter : clip->parameters) {
        // An unknown parameter still takes its place as -1, which keeps this list in step with the
        // clip's own.
        added.parameters.push_back(ParameterIndex(parameter.name));
    }
    return int(clips.size()) - 1;
}

// Calls itself for the parts of a blend tree, to any depth. Without a clip, clipIndex keeps its
// -1.
void StateMachine::Prepare(Motion& motion) {
    if (motion.clip) motion.clipIndex = AddClip(motion.clip);
    motion.xIndex = ParameterIndex(motion.x);
    motion.yIndex = ParameterIndex(motion.y);
    motion.progressIndex = ParameterIndex(motion.progress);
    for (Motion& part : motion.blend) Prepare(part);
}

void StateMachine::Prepare() {
    if (prepared) return;
    // A second run would append the same transitions to the states again.
    prepared = true;
    // This comes first because every ParameterIndex call below searches by these hashes.
    for (Parameter& parameter : parameters) parameter.nameHash = parameter.name;
    for (Layer& layer : layers) {
        for (State& state : layer.states) {
            state.nameHash = state.name;
            state.pathHash = layer.name + "." + state.name;
            state.speedIndex = ParameterIndex(state.speedBy);
            Prepare(state.motion);
            for (Motion& motion : state.added) Prepare(motion);
        }
        // Needs the state hashes from the loop above, as do the transitions below, which may lead
        // to any state of the layer.
        layer.startIndex = layer.start.empty() ? 0 : layer.FindState(layer.start);
        for (size_t i = 0; i < layer.transitions.size(); ++i) {
            Transition& transition = layer.transitions[i];
            transition.nameHash = transition.name;
            transition.target = layer.FindState(transition.to);
            for (Condition& condition : transition.when) {
                condition.index = ParameterIndex(condition.parameter);
                // Only a condition that waits for the trigger to be set counts, not one with
                // NotSet. With several such conditions, the last one is remembered.
                if (condition.index >= 0 && parameters[condition.index].kind == ParameterKind::Trigger &&
                    condition.is == Comparison::Set)
                    transition.trigger = condition.index;
            }
            // -1 means either any state or an unknown one, so the check below looks at the name
            // again to tell them apart.
            const int from = transition.from.empty() ? -1 : layer.FindState(transition.from);
            if (transition.target < 0 || (from < 0 && !transition.from.empty())) {
                Log::Warning("StateMachine", Describe() + " has no state " +
                                                 (transition.target < 0 ? transition.to : transition.from));
                // The transition stays in the layer's list, so the indices of the others don't
                // shift, but no state refers to it.
                continue;
            }
            for (State& state : layer.states) {
                // Going through the transitions in the layer's order keeps each state's list in
                // that order too. One that leads from any state is also added to its own target.
                if (from < 0 || &state == &layer.states[from]) state.transitions.push_back(int(i));
            }
        }
    }
}

}  // namespace game
