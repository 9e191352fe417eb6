#pragma once

#include <concepts>
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "core/pools/poolable.h"
#include "room/room_objects.h"

namespace game {

// Builds the networked objects of a match in code and serves them to the room service: one object for each
// manager, handed out again and again, and pools for what there are many of. Their template name, which also
// travels to the other clients, is the short name of the main component's class, so every client registers
// the same classes.
//
// The objects go with the scene.
class TemplateRegistry : public RoomObjectPool {
public:
    // One object of the class, at the root of the scene. A second time throws DuplicateKeyException.
    template <std::derived_from<IPoolable> T>
    void RegisterTemplate() {
        RegisterTemplate(ClassInfo::Of<T>());
    }

    // Objects of the class below the parent, so many to begin with; more are built when they run out.
    template <std::derived_from<IPoolable> T>
    std::string RegisterPool(const Ref<Object>& parent, int count) {
        return RegisterPool(ClassInfo::Of<T>(), parent, count);
    }

    // Missing for a name that was never registered. Position and rotation are the object's own affair.
    Ref<Object> Instantiate(const std::string& name, Vector3 position, const Quaternion& rotation) override;
    // Ignores what is not its own and what has already come back.
    void Destroy(const Ref<Object>& object) override;
    bool IsForRoomOnly(const std::string& name) const override { return templates.contains(name); }

    // To be called by a new master: makes the managers again that the last one has taken from the room, with
    // the same data.
    void MakeMissingAgain();

    // Empties the room service's whole list of templates, not only of what is registered here.
    void ClearTemplateCache();

private:
    struct TemplateEntry {
        Ref<Object> object;
        Ref<IPoolable> poolable;
    };
    struct PoolInfo {
        const ClassInfo* type;
        Ref<Object> parent;
        std::deque<TemplateEntry> free;
        std::vector<TemplateEntry> taken;
    };

    void RegisterTemplate(const ClassInfo& type);
    std::string RegisterPool(const ClassInfo& type, const Ref<Object>& parent, int count);
    void AddPoolInstance(PoolInfo& pool);

    std::map<std::string, TemplateEntry> templates;
    std::map<std::string, PoolInfo> pools;
};

}  // namespace game
