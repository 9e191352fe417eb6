#pragma once

namespace game {

// One-time changes of what players have stored. There is none left to make.
struct MigrateStateStore {
    struct MigrateState {
        bool MedalsMigrated = false;
    };

    static constexpr const char* Key = "migrate_state";

    static void Migrate() {}
};

}  // namespace game
