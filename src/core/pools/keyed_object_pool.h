#pragma once

#include <algorithm>
#include <deque>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/error.h"
#include "engine/base/type_name.h"
#include "engine/text/format_text.h"

namespace game {

// An object pool. Objects that come and go many times in a match (weapons, grenades, players) are built once
// and used again. For each key the pool keeps what it knows of the template, and the free instances, longest
// free first.
//
// A subclass builds the instances, calls Init, and overrides Return to put the instance out of sight before
// it calls the base: the base only keeps count.
//
// TInstance is a Ref<T>; TPrefabAttr and TInstanceAttr are what the subclass wants to keep about a template
// and about one instance.
template <class TKey, class TInstance, class TPrefabAttr, class TInstanceAttr>
class KeyedObjectPool {
public:
    virtual ~KeyedObjectPool() = default;
    KeyedObjectPool(const KeyedObjectPool&) = delete;
    KeyedObjectPool& operator=(const KeyedObjectPool&) = delete;

    // Builds another instance when none is free. An unknown key throws KeyNotFoundException.
    virtual TInstance Get(const TKey& key) {
        if (GetFreeQueue(key).empty()) AddInstance(key);
        std::deque<size_t>& free = GetFreeQueue(key);
        const size_t slot = free.front();
        free.pop_front();
        taken.push_back(slot);
        return slots[slot].instance;
    }

    // An instance that is not handed out throws KeyNotFoundException, and nothing changes.
    virtual void Return(const TInstance& instance) {
        const auto found = FindTaken(instance);
        if (found == taken.end()) throw KeyNotFoundException("The instance is not taken from pool " + Name());
        GetFreeQueue(slots[*found].key).push_back(*found);
        taken.erase(found);
    }

    // Whether no free instance is left.
    bool IsEmpty(const TKey& key) const { return GetFreeQueue(key).empty(); }
    bool IsTaken(const TInstance& instance) const { return FindTaken(instance) != taken.end(); }

    // All instances, those handed out first.
    std::vector<TInstance> GetAllInstances() const {
        std::vector<TInstance> all;
        all.reserve(slots.size());
        EachSlot([&](size_t slot) { all.push_back(slots[slot].instance); });
        return all;
    }

    // Sets up all templates and instances again, after a change of settings.
    void Refresh() {
        SetupTemplates();
        EachSlot([&](size_t slot) { Setup(slots[slot]); });
    }

protected:
    struct PooledInstance {
        TInstance Instance;
        TInstanceAttr Attributes;
    };

    KeyedObjectPool() = default;

    virtual std::map<TKey, TPrefabAttr> LoadTemplates() = 0;
    virtual PooledInstance Create(const TKey& key, TPrefabAttr& templateAttr) = 0;
    virtual void SetupTemplate(TPrefabAttr& templateAttr) = 0;
    virtual void SetupInstance(const TInstance& instance, TInstanceAttr& instanceAttr,
                               TPrefabAttr& templateAttr) = 0;
    virtual void SetupTemplates() {
        for (auto& [key, templateAttr] : templates) SetupTemplate(templateAttr);
    }

    // Loads the templates and builds so many instances of each, so that a match builds none. Only once.
    void Init(int countPerKey) {
        if (initialized) throw InvalidOperationException("Pool already initialized");
        templates = LoadTemplates();
        SetupTemplates();
        Prewarm(countPerKey);
        initialized = true;
    }

    // What is kept about an instance that is handed out; KeyNotFoundException when it isn't.
    TInstanceAttr& AttributesOf(const TInstance& instance) {
        const auto found = FindTaken(instance);
        if (found == taken.end()) throw KeyNotFoundException("The instance is not taken from pool " + Name());
        return slots[*found].attributes;
    }

    std::map<TKey, TPrefabAttr> templates;

private:
    struct Slot {
        TInstance instance;
        TInstanceAttr attributes;
        TKey key;
    };

    void Prewarm(int countPerKey) {
        for (const auto& [key, templateAttr] : templates) {
            freeInstances[key].clear();
            for (int i = 0; i < countPerKey; ++i) AddInstance(key);
        }
    }

    void AddInstance(const TKey& key) {
        std::deque<size_t>& free = GetFreeQueue(key);
        PooledInstance built = Create(key, templates.at(key));
        free.push_back(slots.size());
        slots.push_back({std::move(built.Instance), std::move(built.Attributes), key});
        Setup(slots.back());
    }

    void Setup(Slot& slot) { SetupInstance(slot.instance, slot.attributes, templates.at(slot.key)); }

    const std::deque<size_t>& GetFreeQueue(const TKey& key) const {
        const auto found = freeInstances.find(key);
        if (found == freeInstances.end()) {
            throw KeyNotFoundException(FormatText("Key {0} not found in pool {1}", key, Name()));
        }
        return found->second;
    }
    std::deque<size_t>& GetFreeQueue(const TKey& key) {
        return const_cast<std::deque<size_t>&>(std::as_const(*this).GetFreeQueue(key));
    }

    std::vector<size_t>::const_iterator FindTaken(const TInstance& instance) const {
        // Not by ==: destroyed instances are all equally missing.
        return std::find_if(taken.begin(), taken.end(),
                            [&](size_t slot) { return slots[slot].instance.Kept() == instance.Kept(); });
    }

    template <class F>
    void EachSlot(F&& visit) const {
        for (const size_t slot : taken) visit(slot);
        for (const auto& [key, free] : freeInstances) {
            for (const size_t slot : free) visit(slot);
        }
    }

    std::string Name() const { return ShortTypeName(typeid(*this)); }

    // Every instance ever built, and which of them are free or handed out.
    std::vector<Slot> slots;
    std::map<TKey, std::deque<size_t>> freeInstances;
    std::vector<size_t> taken;
    bool initialized = false;
};

}  // namespace game
