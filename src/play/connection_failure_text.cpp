#include "play/connection_failure_text.h"

#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "net/operations/photon_exceptions.h"
#include "net/server_registry.h"

namespace game {

static const TaggedLogger connectionLogger = TaggedLogger::Create("Connection");

std::string DescribeConnectionFailure(const PhotonConnectionFailedException& failure) {
    const ServerRegistry::Server selected = ServerRegistry::GetSelectedServer();
    connectionLogger.Warning("No connection: {0} {1} {2} {3}", selected ? selected->Location : "",
                             failure.Server(), failure.ServerAddress(), failure.Cause());
    return LocalizedTexts::Common::ServerConnectionFailed();
}

}  // namespace game
