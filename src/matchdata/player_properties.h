#pragma once

#include "room/room_player.h"

namespace game {

// Health and armour: how a player fares in the match, and what protects them. Every client works these out by
// itself from the same calls, and keeps them in its own copy of the player's properties: nothing here is sent
// but ClearProperties. Times are seconds of RoomClient::Time.
struct PlayerProperties {
    // A property; the fallback when there is none. A value of another type throws InvalidCastException.
    template <class T>
    static T GetProperty(const RoomPlayer& player, std::string_view key, T fallback) {
        return player.Properties().Get(key, std::move(fallback));
    }

    // The health points. Below 1 they are dead; so is who never spawned.
    static int GetHealth(const RoomPlayer& player) { return GetProperty(player, "health", 0); }
    static bool IsDead(const RoomPlayer& player) { return GetHealth(player) < 1; }
    // Whether the player is there and lives.
    static bool IsPlaying(const RoomPlayer& player) {
        return player && !player.IsInactive() && !IsDead(player);
    }
    // Tells this client's listeners of a change as if it had come from the room: first "health", then
    // "isDeath" when they died or came back.
    static void SetHealth(const RoomPlayer& player, int health);

    // The armour, 0 to 100.
    static int GetArmor(const RoomPlayer& player) { return GetProperty(player, "armor", 0); }
    static void SetArmor(const RoomPlayer& player, int armor);
    static bool HasHelmet(const RoomPlayer& player) { return GetProperty(player, "helmet", false); }
    static void SetHelmet(const RoomPlayer& player, bool value) { Set(player, "helmet", value); }

    static double GetSpawnTime(const RoomPlayer& player) { return GetProperty(player, "spawn_time", 0.0); }
    static void SetSpawnTime(const RoomPlayer& player, double time) { Set(player, "spawn_time", time); }
    static double GetDeathTime(const RoomPlayer& player) { return GetProperty(player, "death_time", 0.0); }
    static void SetDeathTime(const RoomPlayer& player, double time) { Set(player, "death_time", time); }

    // Whether the player is under spawn protection: nothing hurts them until it ends or is taken back.
    static bool IsUntouchable(const RoomPlayer& player, double now);
    static void SetUntouchable(const RoomPlayer& player, bool value) { Set(player, "untouchable", value); }
    static double GetUntouchableDuration(const RoomPlayer& player) {
        return GetProperty(player, "untouchableDuration", 0.0);
    }
    static void SetUntouchableDuration(const RoomPlayer& player, double seconds) {
        Set(player, "untouchableDuration", seconds);
    }

    // Removes all properties of a player, these and every other, for everybody.
    static void ClearProperties(const RoomPlayer& player);

private:
    static void Set(const RoomPlayer& player, const char* key, RoomValue value) {
        player.LocalProperties().Set(key, std::move(value));
    }
};

}  // namespace game
