#pragma once

#include <string>

namespace game {

class BackEnd;
class Inventory;
struct BackEndSettings;

// Each subject adds its methods to the back end, and its tables to the database. The players come first.

// Signing in, sessions and topics.
void AddAccounts(BackEnd& backEnd, const BackEndSettings& settings);
// The player themselves, avatars, and what others see of them.
void AddPlayers(BackEnd& backEnd);
// The players' files.
void AddFiles(BackEnd& backEnd);
// The game's settings and the advertisement of the main menu, from settings.jsonc.
void AddGameSettings(BackEnd& backEnd, const std::string& content);
// Statistics, which statistics.jsonc lists, and counts of events.
void AddStatistics(BackEnd& backEnd, const std::string& content);

// Friendships, requests, blocks, and the search for players.
void AddFriends(BackEnd& backEnd);
// Parties: players who are together before and after matches.
void AddLobbies(BackEnd& backEnd);
// Clans with roles, requests, levels and a chat.
void AddClans(BackEnd& backEnd, Inventory& inventory);
// Messages between friends, in groups, and to everybody.
void AddChats(BackEnd& backEnd);

}  // namespace game
