#pragma once

namespace game {

class OrvexPlayerApi;

// All services that the game uses:
//
//     OrvexPlayerApi::Init(gameId, version, platform, AddPlayerServices);
void AddPlayerServices(OrvexPlayerApi& api);

}  // namespace game
