#pragma once

namespace game {

class OrvexGameServerApi;
class OrvexPlayerApi;

// All services that the game uses:
//
//     OrvexPlayerApi::Init(gameId, version, platform, AddPlayerServices);
void AddPlayerServices(OrvexPlayerApi& api);

// The same for a dedicated game server.
void AddGameServerServices(OrvexGameServerApi& api);

}  // namespace game
