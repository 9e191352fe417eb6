#pragma once

#include <utility>
#include <vector>

namespace game {

// A list of pointers in the order in which they came, from which one is removed without a search. Each item
// keeps its own place; whoever leaves leaves a gap, which is closed when somebody looks.
template <class T>
class PlaceList {
public:
    // The place of an item that stands in no list.
    static constexpr int Nowhere = -1;

    // The list writes the place whenever it changes, until the item leaves.
    void Add(T& item, int& place) {
        place = int(items.size());
        items.push_back(&item);
        places.push_back(&place);
    }
    void Remove(int& place) {
        if (place == Nowhere) return;
        items[size_t(std::exchange(place, Nowhere))] = nullptr;
        hasGaps = true;
    }
    // An item that is removed while somebody walks over the list is null there from then on.
    const std::vector<T*>& Items() {
        if (std::exchange(hasGaps, false)) CloseGaps();
        return items;
    }

private:
    void CloseGaps() {
        size_t count = 0;
        for (size_t i = 0; i < items.size(); ++i) {
            if (!items[i]) continue;
            items[count] = items[i];
            places[count] = places[i];
            *places[count] = int(count);
            ++count;
        }
        items.resize(count);
        places.resize(count);
    }

    std::vector<T*> items;
    std::vector<int*> places;
    bool hasGaps = false;
};

}  // namespace game
