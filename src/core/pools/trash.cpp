#include "core/pools/trash.h"

#include <algorithm>

#include "core/log/tagged_logger.h"

namespace game {

static void PutBack(const Ref<Object>& item, const Ref<Object>& parent) {
    item->SetParent(parent);
    item->SetActive(true);
}

std::vector<Trash::Items>::iterator Trash::Find(const Ref<Object>& parent) {
    return std::find_if(itemsByParent.begin(), itemsByParent.end(),
                        [&](const Items& entry) { return entry.parent == parent; });
}

void Trash::Drop(const Ref<Object>& itemTransform) {
    if (!itemTransform) throw ArgumentNullException("itemTransform");
    const Ref<Object> parent = itemTransform->Parent();
    if (parent == &GetObject()) return;
    if (!parent) throw ArgumentNullException("parent");
    auto entry = Find(parent);
    if (entry == itemsByParent.end()) entry = itemsByParent.insert(entry, {parent, {}});
    entry->items.push_back(itemTransform);
    itemTransform->SetActive(false);
    itemTransform->SetParent(Ref<Object>(&GetObject()));
}

void Trash::Return(const Ref<Object>& item, const Ref<Object>& parent) {
    const auto entry = Find(parent);
    if (entry == itemsByParent.end())
        throw Exception("Trash items for parent " + parent->Name() + " not found");
    if (const auto found = std::find(entry->items.begin(), entry->items.end(), item);
        found != entry->items.end()) {
        entry->items.erase(found);
    }
    PutBack(item, parent);
}

bool Trash::Contains(const Ref<Object>& item, const Ref<Object>& parent) {
    const auto entry = Find(parent);
    return entry != itemsByParent.end() &&
           std::find(entry->items.begin(), entry->items.end(), item) != entry->items.end();
}

void Trash::ReturnAll(const Ref<Object>& parent) {
    const auto entry = Find(parent);
    if (entry == itemsByParent.end())
        return LoggerOf<Trash>().Warning("Trash items for parent " + parent->Name() + " not found");
    const std::vector<Ref<Object>> items = std::move(entry->items);
    itemsByParent.erase(entry);
    for (const Ref<Object>& item : items) {
        if (item) PutBack(item, parent);
    }
}

}  // namespace game
