#pragma once

#include <vector>

#include "ui/view.h"

namespace game {

// The parts of the first tab after a match: views of different classes directly below it, hidden until their
// time comes.
class ResultTabView : public View {
public:
    // The last view of exactly this class. KeyNotFoundException without one.
    template <class T>
    Ref<T> GetView() const {
        return Ref<T>(static_cast<T*>(GetView(ClassInfo::Of<T>()).Kept()));
    }

    void OnCreate() override;

private:
    const Ref<View>& GetView(const ClassInfo& info) const;

    std::vector<Ref<View>> views;
};

}  // namespace game
