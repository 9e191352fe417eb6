/*
 * Builds each object with its main component and a RoomView, and hands it out by class name: the
 * one lasting object of a template, or a free one of a pool, which counts as taken until it
 * returns. Registration also enters an object in the room service's list; a template overwrites an
 * entry there, a pool only fills a gap. A poolable gets PreInitialize once after it is built,
 * Initialize at each handing out and OnReturnToPool at each accepted return.
 */
#include "core/assets/template_registry.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "room/room_client.h"

namespace game {

// The object's name is the key by which Destroy later finds its template or pool, so it must not
// be renamed while it is in use.
static Ref<Object> Build(const ClassInfo& type, const Ref<Object>& parent) {
    const Ref<Object> object = Object::Make(type.shortName, parent);
    const Ref<Component> main = object->Add(type);
    const Ref<RoomView> view = object->Add<RoomView>();
    // What it streams reaches the others without another word.
    if (const Ref<RoomStreamer> streamer = main->Find<RoomStreamer>()) {
        view->SetObserved({streamer});
        view->SetMode(RoomView::Mode::Unreliable);
    }
    return object;
}

void TemplateRegistry::RegisterTemplate(const ClassInfo& type) {
    const std::string& name = type.shortName;
    LoggerOf<TemplateRegistry>().Info("Register prefab " + name);
    // Checked before Build, so that a refused second registration leaves no extra object in the
    // scene.
    if (templates.contains(name)) throw DuplicateKeyException(name);
    const Ref<Object> object = Build(type, nullptr);
    const Ref<IPoolable> poolable = GetRequiredComponent<IPoolable>(*object);
    templates[name] = {object, poolable};
    RoomClient::Current().Objects().Templates()[name] = object;
    poolable->PreInitialize();
}

std::string TemplateRegistry::RegisterPool(const ClassInfo& type, const Ref<Object>& parent, int count) {
    // A class registered again starts over with empty lists, where RegisterTemplate would throw.
    PoolInfo& pool = pools[type.shortName] = {&type, parent, {}, {}};
    for (int i = 0; i < count; ++i) AddPoolInstance(pool);
    return type.shortName;
}

void TemplateRegistry::AddPoolInstance(PoolInfo& pool) {
    const Ref<Object> object = Build(*pool.type, pool.parent);
    const Ref<IPoolable> poolable = GetRequiredComponent<IPoolable>(*object);
    pool.free.push_back({object, poolable});
    // Only the first object under a name enters the list: a pool of 3 makes one entry and one log
    // line.
    const auto [entry, isFirst] =
        RoomClient::Current().Objects().Templates().try_emplace(object->Name(), object);
    if (isFirst) LoggerOf<TemplateRegistry>().Info("Register " + object->Name());
    poolable->PreInitialize();
}

Ref<Object> TemplateRegistry::Instantiate(const std::string& name, Vector3 position,
                                          const Quaternion& rotation) {
    LoggerOf<TemplateRegistry>().Info("Get from pool " + name);
    TemplateEntry entry;
    if (const auto single = templates.find(name); single != templates.end()) {
        entry = single->second;
    } else if (const auto found = pools.find(name); found != pools.end()) {
        PoolInfo& pool = found->second;
        // Covers a pool that began with 0 objects as well as one with all of them out; after it,
        // front is valid.
        if (pool.free.empty()) AddPoolInstance(pool);
        entry = pool.free.front();
        // Taken from the front and returned to the back, so the object that has rested longest
        // goes out next.
        pool.free.pop_front();
        pool.taken.push_back(entry);
    } else {
        return nullptr;
    }
    entry.poolable->Initialize();
    return entry.object;
}

void TemplateRegistry::Destroy(const Ref<Object>& object) {
    LoggerOf<TemplateRegistry>().Info("Return to pool " + object->Name());
    if (const auto single = templates.find(object->Name()); single != templates.end()) {
        // A template's object was never moved to another list, so there is nothing to put back.
        single->second.poolable->OnReturnToPool();
    } else if (const auto found = pools.find(object->Name()); found != pools.end()) {
        PoolInfo& pool = found->second;
        const auto place = std::find_if(pool.taken.begin(), pool.taken.end(),
                                        [&](const TemplateEntry& entry) { return entry.object == object; });
        // An object returned twice is no longer among the taken. Going on would put it into free
        // twice and hand it to two users at once.
        if (place == pool.taken.end()) return;
        // Copied first, since erase makes place invalid.
        const TemplateEntry entry = *place;
        pool.taken.erase(place);
        pool.free.push_back(entry);
        entry.poolable->OnReturnToPool();
    }
}

void TemplateRegistry::MakeMissingAgain() {
    for (const auto& [name, entry] : templates) {
        const Ref<RoomView> view = entry.object->Find<RoomView>();
        // Managers that have never been there are made when the match needs them.
        if (view->Id() >= 0) continue;
        LoggerOf<TemplateRegistry>().Warning("{0} was missing", name);
        const RoomList data = view->Data();
        RoomClient::Current().Objects().InstantiateForRoom(name, {}, {}, 0, data);
    }
}

void TemplateRegistry::ClearTemplateCache() {
    RoomClient::Current().Objects().Templates().clear();
}

}  // namespace game
