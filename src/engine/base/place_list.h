#pragma once

#include <utility>
#include <vector>

namespace game {

// Pointers in the order in which they came. Each item keeps its place, so that leaving needs no search,
// however long the list is: it leaves a gap, which is closed when somebody looks.
template <class T>
class PlaceList {
public:
    // For an item that stands in no list.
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
    // Who leaves while somebody walks over them is null from then on.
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
