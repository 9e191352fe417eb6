#pragma once

#include <vector>

#include "engine/animation/animation_clip.h"
#include "engine/animation/name_hash.h"

namespace game {

enum class ParameterKind { Float, Integer, Bool, Trigger };
ENUM_NAMES(ParameterKind, {"Float", ParameterKind::Float}, {"Integer", ParameterKind::Integer},
           {"Bool", ParameterKind::Bool}, {"Trigger", ParameterKind::Trigger});

// How a transition looks at a parameter: bools and triggers are set or not, numbers are compared with a
// value.
enum class Comparison { Set, NotSet, Greater, Less, Equal, NotEqual };
ENUM_NAMES(Comparison, {"Set", Comparison::Set}, {"NotSet", Comparison::NotSet},
           {"Greater", Comparison::Greater}, {"Less", Comparison::Less}, {"Equal", Comparison::Equal},
           {"NotEqual", Comparison::NotEqual});

// An animation state machine: what an animator plays and when it goes from one thing to the next. Read-only
// content, shared by all animators that show it.
//
//     {"parameters": [{"name": "open", "kind": "Trigger"}],
//      "layers": [{"start": "Closed",
//                  "states": [{"name": "Closed"}, {"name": "Opening", "motion": {"clip": "UI/Clips/Open"}}],
//                  "transitions": [{"to": "Opening", "when": [{"parameter": "open"}]}]}]}
class StateMachine : public Asset {
public:
    struct Parameter {
        std::string name;
        ParameterKind kind = ParameterKind::Float;
        float start = 0;

        NameHash nameHash;
        void VisitFields(FieldVisitor& visit);
    };

    // One clip, or a blend tree: several clips blended by where one or two float parameters stand among them.
    struct Motion {
        Ref<AnimationClip> clip;
        std::vector<Motion> blend;
        std::string x;
        std::string y;
        // Where this motion lies in the blend tree around it.
        Vector2 at;
        // A float parameter that says how far it is, 0 to 1, in place of the state's own time.
        std::string progress;

        int clipIndex = -1;
        int xIndex = -1;
        int yIndex = -1;
        int progressIndex = -1;
        void VisitFields(FieldVisitor& visit);
    };

    struct State {
        std::string name;
        Motion motion;
        // Additive animations: each moves the nodes from where `motion` has them, or from where they stand
        // without it, by as much as it differs from its own first moment. So one clip serves things whose
        // parts lie in different places.
        std::vector<Motion> added;
        float speed = 1;
        // A float parameter that multiplies the speed.
        std::string speedBy;

        NameHash nameHash;
        NameHash pathHash;
        int speedIndex = -1;
        // Indices of the transitions that can leave this state, in order.
        std::vector<int> transitions;
        void VisitFields(FieldVisitor& visit);
    };

    struct Condition {
        std::string parameter;
        Comparison is = Comparison::Set;
        float value = 0;

        int index = -1;
        void VisitFields(FieldVisitor& visit);
    };

    // The way to another state. Only a transition with a trigger among its conditions can lead into the state
    // that is on already, and starts it anew.
    struct Transition {
        // What Animator::CurrentTransition calls it.
        std::string name;
        // The state from which the transition leads. Empty for any: such a transition also breaks into a
        // running one.
        std::string from;
        std::string to;
        std::vector<Condition> when;
        // How far the state must be, in loops; below 0 it doesn't matter.
        float after = -1;
        // Seconds of blending.
        float duration = 0;
        // Where the new state begins, in loops.
        float offset = 0;

        NameHash nameHash;
        int target = -1;
        // Index of the trigger that the transition waits for; -1 for none.
        int trigger = -1;
        void VisitFields(FieldVisitor& visit);
    };

    struct Layer {
        std::string name = "Base";
        std::string start;
        std::vector<State> states;
        // The first transition that is possible is taken.
        std::vector<Transition> transitions;
        // The layer moves only these nodes and what is below them; everything when empty.
        std::vector<std::string> nodes;

        int startIndex = 0;
        // The index of a state by its name or its path ("Base.Closed"); -1 when there is none.
        int FindState(NameHash name) const;
        void VisitFields(FieldVisitor& visit);
    };

    std::vector<Parameter> parameters;
    std::vector<Layer> layers;

    void VisitFields(FieldVisitor& visit) override;

    int FindParameter(NameHash name) const;

    // --- for the animator ---

    // Where a property track of any clip leads.
    struct Target {
        std::string node;
        std::string component;
        std::string field;
    };
    struct Clip {
        Ref<AnimationClip> clip;
        // Indices into nodes, targets and parameters, by the clip's own order.
        std::vector<int> bones;
        std::vector<int> properties;
        std::vector<int> parameters;
    };

    // Resolves all names; unknown ones are logged and left out. Once, before the first use.
    void Prepare();
    const std::vector<Clip>& Clips() const { return clips; }
    const std::vector<std::string>& Nodes() const { return nodes; }
    const std::vector<Target>& Targets() const { return targets; }

private:
    void Prepare(Motion& motion);
    int ParameterIndex(const std::string& name);
    int AddClip(const Ref<AnimationClip>& clip);

    bool prepared = false;
    std::vector<Clip> clips;
    std::vector<std::string> nodes;
    std::vector<Target> targets;
};

}  // namespace game
