#pragma once

namespace game {

class OrvexGameServerApi;
class OrvexPlayerApi;

// All services that the game uses:
//
//     OrvexPlayerApi::Init(gameId, version, platform, AddPlayerServices);
void AddPlayerServices(OrvexPlayerApi& api);

// All services that a dedicated game server uses.
void AddGameServerServices(OrvexGameServerApi& api);

}  // namespace game
