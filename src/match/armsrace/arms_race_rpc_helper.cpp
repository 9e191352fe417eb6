#include "match/armsrace/arms_race_rpc_helper.h"

#include <algorithm>

#include "engine/text/format_text.h"
#include "match/armsrace/arms_race_controller.h"
#include "match/armsrace/arms_race_levels.h"

namespace game {

const RoomCalls& ArmsRaceRpcHelper::Calls() const {
    static const RoomCalls calls{
        {"LevelUpViaServer", &ArmsRaceRpcHelper::LevelUpViaServer, RoomSender::Anybody, RoomCalls::Buffered},
        {"LevelDownViaServer", &ArmsRaceRpcHelper::LevelDownViaServer, RoomSender::Anybody,
         RoomCalls::Buffered},
    };
    return calls;
}

void ArmsRaceRpcHelper::LevelUp() {
    const int level = ArmsRaceLevels::GetLevel(RoomClient::Current().LocalPlayer());
    CallAll(&ArmsRaceRpcHelper::LevelUpViaServer, level + 1);
}

void ArmsRaceRpcHelper::LevelDown() {
    const int level = ArmsRaceLevels::GetLevel(RoomClient::Current().LocalPlayer());
    CallAll(&ArmsRaceRpcHelper::LevelDownViaServer, level - 1);
}

void ArmsRaceRpcHelper::OnReturnToPool() {
    ScenePhotonBehavior::OnReturnToPool();
    climbs.Clear();
}

void ArmsRaceRpcHelper::LevelUpViaServer(int32_t level, const RoomMessageInfo& info) {
    log.Info(FormatText("LevelUpViaServer sender {0}", info.senderNumber));
    if (!climbs.Count(info)) return Refuse(info, "climbs too fast");
    Apply(level, info, &ArmsRaceLevels::ApplyLevelUp, OnLevelUp);
}

void ArmsRaceRpcHelper::LevelDownViaServer(int32_t level, const RoomMessageInfo& info) {
    log.Info(FormatText("LevelDownViaServer sender {0}", info.senderNumber));
    Apply(level, info, &ArmsRaceLevels::ApplyLevelDown, OnLevelDown);
}

void ArmsRaceRpcHelper::Apply(int level, const RoomMessageInfo& info, LevelChange change,
                              const Action<const RoomPlayer&, bool>& handler) const {
    if (!info.sender) return;
    const auto& armsRace = dynamic_cast<const ArmsRaceController&>(*GameController::Instance());
    const int last = int(armsRace.Weapons().size());
    // Nobody leaves out a rung on the way up.
    if (level > ArmsRaceLevels::GetLevel(info.sender) + 1) return Refuse(info, "leaves out a rung");
    change(info.sender, info.Time(), std::clamp(level, 0, last));
    handler(info.sender, !IsHistory(info));
}

}  // namespace game
