#pragma once

#include <memory>

#include "ui/lists/view_pool.h"
#include "ui/text_view.h"

namespace game {

class InteractableZone;

// Writes beside each finger which zone holds it, for whoever works on the controls. At most six at a time.
class TouchDebug : public Component {
public:
    // Notes that the zone holds a finger.
    void AddInfo(const InteractableZone& zone);
    void Clear();

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<TextView> _debugPrefab;
    std::unique_ptr<ViewPool<TextView>> debugViews;
};

}  // namespace game
