#pragma once

#include <memory>
#include <string>

#include "localbackend/database.h"

namespace game {

// Opens the back end's file with the tables that this program needs. A file with a known older layout is
// migrated to this one. Any other is kept under another name, which keptAs receives, and a fresh one begins. With a
// reason this is done in any case.
std::unique_ptr<Database> OpenData(const std::string& file, std::string& keptAs, std::string reason = "");

// Removes records that only damage can have written, once all tables are there. Clients refuse the whole list that has
// one, and its players couldn't sign in.
void RemoveDamagedRecords(Database& data);

}  // namespace game
