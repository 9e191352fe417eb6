#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/objects/component.h"

namespace game {

// Screens without a file of their own yet. Whatever a component's stored fields refer to is made from the
// list of these fields: `Ref<Button> _closeButton` gets a child "CloseButton" with a Button, `_tabs` gets
// "Tabs1" to "Tabs3", assets stay missing. What is made so is completed in turn. A class that already stands
// above is referred to, not made again.
class GeneratedTemplate {
public:
    // A new active object with such a component, named after its class.
    template <class T>
    static Ref<T> Make(const Ref<Object>& parent = nullptr) {
        return Ref<T>(static_cast<T*>(Make(ClassInfo::Of<T>(), parent).Get()));
    }
    static Ref<Component> Make(const ClassInfo& info, const Ref<Object>& parent);

    // Sets those references of a component that are not set yet: to the object below it that has the field's
    // name, or to a new one.
    static void Complete(Component& component);
    // Sets references like Complete, for "bind": true in a file. Fields that the file leaves empty on purpose
    // stay so. Below a drawn screen nothing is moved, and what had to be made is most likely a misspelt name:
    // returns its fields.
    static std::vector<std::string> Bind(Component& component, bool isDrawn, std::set<std::string> leftEmpty);

    // --- how it looks; registered once per process, before any use ---

    // Dresses each generated component of a class, or of one derived from it. The class's own fields are left
    // to it.
    //     static const bool look = GeneratedTemplate::Dress<Button>([](Button& button) { ... });
    template <class T>
    static bool Dress(void (*dress)(T& made)) {
        static void (*const kept)(T&) = dress;
        return AddDresser({&ClassInfo::Of<T>(), [](Component& made) {
                               T* typed = dynamic_cast<T*>(&made);
                               if (typed) kept(*typed);
                               return typed != nullptr;
                           }});
    }
    // Takes an object template in place of making one: for a component of this class, or of one derived from
    // it, whose further fields are then completed. `adjust` gets the copy with its new name.
    //     static const bool part = GeneratedTemplate::UsePart<SearchField>("UI/Parts/SearchField");
    template <class T>
    static bool UsePart(const char* path, void (*adjust)(Object& made) = nullptr) {
        return AddPart(
            {path, [](const RefTarget& made) { return dynamic_cast<const T*>(&made) != nullptr; }, adjust});
    }
    // What is made for a field of a class that can't stand for itself: Substitute<Graphic, Image>().
    template <class T, class Made>
    static bool Substitute() {
        return AddSubstitute(typeid(T), ClassInfo::Of<Made>());
    }
    // Places the children that an object has got.
    static bool Arrange(void (*arrange)(Object& parent));

private:
    friend class ReferenceMaker;
    struct Dresser {
        const ClassInfo* info;
        // False for a component of another class.
        bool (*dress)(Component& made);
    };
    struct Part {
        const char* path;
        bool (*fits)(const RefTarget& made);
        void (*adjust)(Object& made);
    };
    struct Looks;
    static Looks& GetLooks();
    static bool AddPart(const Part& part);
    static bool AddDresser(const Dresser& dresser);
    static bool AddSubstitute(const std::type_info& type, const ClassInfo& info);
};

}  // namespace game
