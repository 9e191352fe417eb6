#pragma once

#include "core/singleton.h"
#include "engine/base/task.h"

namespace game {

// A first try of ranked matches: one fixed room for four fixed players. What comes of it stands in the log.
class RankedMatchmakingManager : public Singleton<RankedMatchmakingManager> {
public:
    void CreateGame();

protected:
    void OnInit() override;
};

}  // namespace game
