/*
 * Builds the message for a failed connection: a localized sentence, then a bracketed line with the
 * server's location, name, address and the cause.
 */
#include "play/connection_failure_text.h"

#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"
#include "net/photon_exceptions.h"
#include "net/server_registry.h"

namespace game {

std::string DescribeConnectionFailure(const PhotonConnectionFailedException& failure) {
    // There may be no selected server; the location is then left blank.
    const ServerRegistry::Server selected = ServerRegistry::GetSelectedServer();
    return LocalizedTexts::Common::ServerConnectionFailed() +
           FormatText("\n({0} {1} {2} {3})", selected ? selected->Location : "", failure.Server(),
                      failure.ServerAddress(), failure.Cause());
}

}  // namespace game
