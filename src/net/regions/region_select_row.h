#pragma once

#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// One region in a list.
class RegionSelectRow : public View {
public:
    // Called by a tap.
    Action<> ActionHandler;

    const Ref<Text>& RegionNameText() const { return _regionNameText; }
    const Ref<Text>& PingText() const { return _pingText; }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnClick() { ActionHandler(); }

    Ref<Text> _regionNameText;
    Ref<Text> _pingText;
};

}  // namespace game
