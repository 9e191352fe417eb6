/*
 * Starts the player API for the current client. It makes the dispatcher object, reads the launch
 * notification, initializes the API with its services and then sets the address on it. A launch
 * text that can't be read leaves no notification pending and doesn't stop the start.
 */
#include "core/backend/backend_engine_bridge.h"

#include "backend/rpc/orvex_player_api.h"
#include "backend/services/player_services.h"
#include "core/backend/backend_main_thread_dispatcher.h"
#include "core/backend/orvex_settings.h"
#include "engine/assets/device_info.h"
#include "engine/assets/files.h"

namespace game {

void BackendEngineBridge::Init() {
    // A second object would end the API with its own end.
    if (OrvexPlayerApi::IsInitialized()) throw OrvexException("OrvexPlayerApi already initialized");
    const std::string gameId = OrvexSettings::Instance()->GameId();
    const DeviceInfo& device = DeviceInfo::Current();
    // The API's life hangs on this object: its OnRemoved destroys the API.
    Object::MakeWith<BackendMainThreadDispatcher>("OrvexEngineApi");
    *notification = OrvexNotification::FromJson(device.launchData);
    OrvexPlayerApi::SetTempPath(Files::TemporaryFolder());
    OrvexPlayerApi::Init(gameId, device.version, device.platform, AddPlayerServices);
    OrvexPlayerApi& api = OrvexPlayerApi::Instance();
    api.Dns = api.Ip = Address->Host;
    api.Port = Address->Port;
}

}  // namespace game
