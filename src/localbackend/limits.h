#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

namespace game {

// How much clients can make the back end keep, and send to others. Sizes are in bytes.

// What a player writes. Others are sent most of it every time they see them. Versions and topics are as long as
// names, and the room in which somebody plays is as long as a message.
constexpr size_t maxNameBytes = 128, maxMessageBytes = 4096;
constexpr size_t maxClanNameBytes = 64, maxClanTagBytes = 16;
// Clients send 192 x 192 pixels.
constexpr size_t maxPictureBytes = 256 * 1024;
// All that is kept for one lobby, and all files of one player: either is sent in one piece.
constexpr size_t maxLobbyBytes = 64 * 1024;
constexpr int64_t maxFilesBytes = 8 << 20;
// What each member of a lobby keeps there for themselves: the rest is the owner's.
constexpr size_t maxMemberBytes = 4 * 1024;
// What stays when there is more: the last messages of a chat, and the last pictures that nobody has any more.
constexpr int32_t maxChatMessages = 10000, maxUnusedPictures = 1000;
// The kinds of events that are counted.
constexpr int32_t maxEventKinds = 10000;

// How many players may come anew in a minute, from everywhere and from one address: all are kept, and searched
// through.
constexpr int32_t maxNewcomers = 300, maxNewcomersOfAddress = 60;
// How often a player may change their picture in a minute: their friends keep each.
constexpr int32_t maxPictureChanges = 10;

// How many at once.
constexpr size_t maxTopics = 1000, maxGroupPlayers = 50, maxFilters = 32;
constexpr int32_t maxQuantity = 1000;

// What one answer holds.
constexpr int32_t maxRows = 10000, maxChats = 1000;
constexpr size_t maxPicturesBytes = 32 << 20;
// Players write what others are sent. Nobody can swamp them with it.
constexpr size_t maxEventBytes = 128 * 1024;

constexpr size_t maxConnections = 250;
constexpr size_t maxRequestBytes = 1 << 20;
// What may wait for all clients together; of those that don't read, the greediest one of the greediest address
// is cut off.
constexpr size_t maxOutputBytes = 64 << 20;
// Who sends something to a client for whom more is waiting waits as well.
constexpr size_t maxBacklogBytes = 1 << 20;

// Whether somebody can be called so: there is more than blanks, not too much, and nothing that can't be seen
// or turns the text around it.
bool IsName(std::string_view text, size_t maxBytes);

}  // namespace game
