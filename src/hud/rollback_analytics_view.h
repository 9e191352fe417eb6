#pragma once

#include <memory>

#include "engine/objects/component.h"
#include "player/replication/rollback_analytics.h"

namespace game {

class Text;

// For developers: why the room's server has last corrected the player, such as "[PacketLoss]=250;".
class RollbackAnalyticsView : public Component {
public:
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _text;
    std::shared_ptr<const RollbackAnalytics::Entry> shownRecord;
};

}  // namespace game
