#pragma once

#include <algorithm>
#include <vector>

#include "ui/lists/copy_beside.h"

namespace game {

// An object pool of items below one parent, as many as are asked for. Those that are no longer needed are
// kept for later.
//
//     list.SetCount(int(players.size()), true);
//     for (size_t i = 0; i < players.size(); ++i) list.Items()[i]->SetPlayer(players[i]);
template <class T>
class PooledItemList {
public:
    // The template becomes the first item.
    PooledItemList(const Ref<T>& prefab, const Ref<Object>& parent)
        : prefab(prefab), parent(parent), free{prefab} {
        prefab->GetObject().SetActive(false);
    }

    // Changes the number of items. Those that stay keep what they show; the flag says whether new ones are
    // active.
    void SetCount(int count, bool active) {
        const size_t wanted = size_t(std::max(count, 0));
        while (items.size() > wanted) {
            const Ref<T> item = items[wanted];
            items.erase(items.begin() + wanted);
            free.push_back(item);
            item->GetObject().SetActive(false);
            item->GetObject().SetAsLastSibling();
        }
        while (items.size() < wanted) {
            if (free.empty()) {
                free.push_back(CopyBeside(prefab, parent));
                free.back()->GetObject().SetLocalScale(Vector3::One);
            }
            items.push_back(free.front());
            free.erase(free.begin());
            items.back()->GetObject().SetActive(active);
        }
    }

    const std::vector<Ref<T>>& Items() const { return items; }

private:
    const Ref<T> prefab;
    const Ref<Object> parent;
    std::vector<Ref<T>> items;
    // The items that are kept for later. The one that was given up first comes back first.
    std::vector<Ref<T>> free;
};

}  // namespace game
