#pragma once

#include <vector>

#include "ui/view.h"

namespace game {

// A view whose direct children are views of different classes, found by class:
//
//     co_yield container->Init();
//     container->GetView<HealthView>()->Show();
class ViewContainer : public View {
public:
    // Finds the children, and activates them for one frame so that they are created. All are hidden in the
    // end. They can be asked for after the first step; children added later are not found.
    virtual Routine Init();

    // The last child of exactly this class. InvalidOperationException before Init, KeyNotFoundException
    // without one.
    template <class T>
    Ref<T> GetView() const {
        return Ref<T>(static_cast<T*>(GetView(ClassInfo::Of<T>()).Kept()));
    }

protected:
    // Throws InvalidOperationException "Not initialized yet".
    void EnsureInitialized() const;

private:
    const Ref<View>& GetView(const ClassInfo& info) const;
    void FindViews(bool activate);

    // The views, one of each class.
    std::vector<Ref<View>> views;
    bool isInitialized = false;
};

}  // namespace game
