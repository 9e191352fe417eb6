#include "engine/assets/unused_assets.h"

#include <unordered_map>

#include "engine/assets/asset.h"
#include "engine/objects/component.h"
#include "engine/objects/object.h"

namespace game {

namespace {

struct Member {
    size_t group;
    // References from elsewhere.
    int holds;
};

class Counter : public FieldVisitor {
public:
    explicit Counter(size_t groups) : uses(groups) {}

    void Add(const RefTarget& target, int ownHolds) {
        members[target.Life()] = {group, target.Life()->HoldCount() - ownHolds};
    }

    void AddTree(const Object& object) {
        // An object is held by its place in the tree, and by what its components know of it. A root has a
        // place in its scene.
        Add(object, 1 + object.ComponentCount());
        for (int i = 0; i < object.ComponentCount(); ++i) Add(*object.ComponentAt(i), 1);
        for (const Ref<Object>& child : object.Children()) AddTree(*child);
    }

    void WalkTree(const Object& object) {
        for (int i = 0; i < object.ComponentCount(); ++i) object.ComponentAt(i)->VisitFields(*this);
        for (const Ref<Object>& child : object.Children()) WalkTree(*child);
    }

    std::unordered_map<const RefLife*, Member> members;
    std::vector<std::vector<size_t>> uses;
    size_t group = 0;

private:
    void VisitReference(const char*, const ReferenceField& field) override {
        const RefTarget* target = field.Get();
        const auto member = target ? members.find(target->Life()) : members.end();
        if (member == members.end()) return;
        --member->second.holds;
        uses[group].push_back(member->second.group);
    }
};

class Finder : public FieldVisitor {
public:
    bool found = false;

private:
    void VisitReference(const char*, const ReferenceField& field) override {
        found |= field.Get() != nullptr;
    }
};

class Releaser : public FieldVisitor {
    void VisitReference(const char*, const ReferenceField& field) override { field.Set(nullptr); }
};

}  // namespace

std::vector<size_t> FindUnusedAssets(const std::vector<std::vector<Ref<RefTarget>>>& groups) {
    Counter counter(groups.size());
    const auto eachAsset = [&](auto&& visit) {
        for (counter.group = 0; counter.group < groups.size(); ++counter.group) {
            for (const Ref<RefTarget>& asset : groups[counter.group]) {
                if (asset) visit(*asset);
            }
        }
    };
    eachAsset([&](RefTarget& asset) {
        if (const Object* object = dynamic_cast<Object*>(&asset)) {
            counter.AddTree(*object);
            --counter.members[object->Life()].holds;
        } else {
            counter.Add(asset, 1);
        }
    });
    eachAsset([&](RefTarget& asset) {
        if (const Object* object = dynamic_cast<Object*>(&asset)) counter.WalkTree(*object);
        if (Asset* typed = dynamic_cast<Asset*>(&asset)) typed->VisitFields(counter);
    });

    // What is referred to from elsewhere, and all that it uses in turn.
    std::vector<bool> isUsed(groups.size());
    std::vector<size_t> open;
    const auto use = [&](size_t group) {
        if (!isUsed[group]) open.push_back(group);
        isUsed[group] = true;
    };
    for (const auto& [life, member] : counter.members) {
        if (member.holds > 0) use(member.group);
    }
    while (!open.empty()) {
        const size_t group = open.back();
        open.pop_back();
        for (const size_t other : counter.uses[group]) use(other);
    }

    std::vector<size_t> unused;
    for (size_t i = 0; i < groups.size(); ++i) {
        if (!isUsed[i]) unused.push_back(i);
    }
    return unused;
}

bool RefersToAny(RefTarget& asset) {
    Finder finder;
    if (Asset* typed = dynamic_cast<Asset*>(&asset)) typed->VisitFields(finder);
    // A template's parts refer to their objects.
    return finder.found || dynamic_cast<Object*>(&asset);
}

void ReleaseReferences(RefTarget& asset) {
    Releaser release;
    if (Asset* typed = dynamic_cast<Asset*>(&asset)) typed->VisitFields(release);
}

}  // namespace game
