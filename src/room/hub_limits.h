#pragma once

#include <cstddef>
#include <cstdint>

namespace game {

// How much clients can ask of a hub, have it keep, and have it send to others; those who play come nowhere near.
// What a client may send in a second and all rooms may keep are options (RoomHubOptions), and nobody can take more
// than their share of the hub's time. Sizes are in bytes, times in milliseconds.

// What counts beside the bytes that a client sends: for each message and each state, since everybody's device has to
// work it off; for each entry, since the hub sends them all of the room.
constexpr size_t messageCost = 200, entryCost = 32 * 1024;
// How many times its size a message counts that goes on to the others in the room. Whatever they say waits behind it on
// their lines; and somebody who comes and goes would fill the room with what is kept for those who join later.
constexpr size_t relayedCost = 10;
// What a client may send in so many seconds may also come at once.
constexpr int secondsAtOnce = 6;

// Names, ids and versions.
constexpr size_t maxName = 200;
constexpr size_t maxExpectedUsers = 64, maxListedProperties = 32;
// The values of a call, a state or a new object.
constexpr int maxArguments = 64;
// What a search looks for. It is compared with all rooms at once, and even those who play wait for that.
constexpr size_t maxFilter = 1000, maxConditions = 8, maxWanted = 1000;

// A search waits so long, at most, for somebody who has looked for the same in vain and makes a room now.
constexpr uint32_t roomMakingTime = 1000;

// The players of a room: more than any match has, since what they cost the hub grows with the square of their
// number.
constexpr int maxPlaces = 32;
// Each new one may say much at once. For each place so many may enter in a row, and then one in so long a time: from one
// address, so that nobody keeps others out.
constexpr int entriesByPlace = 2;
constexpr uint32_t entryInterval = 1000;
// A player is one object, their voice another. New ones may come before the last ones are gone, also after a lost
// connection.
constexpr int maxPlayerObjects = 6;
// What is stored of one player for those who join later, instantiations and buffered calls: some thousand bytes in a
// long match.
constexpr size_t maxStoredBySender = 1024 * 1024;
// What a player's table may take in memory; pictures of players are in it, of up to 7 KB, and some 2 KB more. At the
// end of a match the master writes the tables of all players, up to 18, into the room's: that has to fit into one
// message, and into what a client may send at once.
constexpr size_t maxPlayerProperties = 20 * 1024;
constexpr size_t maxRoomProperties = 512 * 1024;

// How long a room waits for players, and a place for its player.
constexpr uint32_t maxTimeToLive = 60 * 1000;

// A connection that says nothing sensible for this long, or this often, is closed.
constexpr uint32_t loginTime = 10 * 1000;
constexpr int maxBadMessages = 50;

}  // namespace game
