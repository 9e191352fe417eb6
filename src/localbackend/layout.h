#pragma once

#include <memory>
#include <string>

#include "localbackend/database.h"

namespace game {

// The back end's file, as the tables of this program need it. One of a known older layout is brought up to
// this one. Any other is kept under another name, which keptAs receives, and a fresh one begins.
std::unique_ptr<Database> OpenData(const std::string& file, std::string& keptAs);

}  // namespace game
