#pragma once

#include <string>

namespace game {

class BackEnd;
class Inventory;
class Marketplace;

// Lets a new back end have some life in it, so that a lone player finds others: players with pictures and
// statistics, offers and deals on the marketplace; and for each newcomer a friend, a request, a conversation
// and enough to try everything out. All of it from people.jsonc. They do nothing by themselves.
void Populate(BackEnd& backEnd, Inventory& inventory, Marketplace& marketplace, const std::string& content);

}  // namespace game
