/*
 * Passes the raising of an event to the player API, to run on the main thread, and logs listeners
 * added twice or failing.
 */
#include "backend/rpc/orvex_event.h"

#include "backend/rpc/logger.h"
#include "backend/rpc/orvex_player_api.h"
#include "engine/base/type_name.h"

namespace game {

void OrvexEventBase::Post(std::function<void()> raise) {
    OrvexPlayerApi::Instance().ExecuteInMainThread(std::move(raise));
}

void OrvexEventBase::LogAlreadyAdded(const std::type_info& listener) {
    Logger::Error("EventListener (" + ShortTypeName(listener) + ") already added");
}

// To be called inside a catch block, where std::current_exception gives the failure.
void OrvexEventBase::LogFailure(const std::type_info& listener) {
    Logger::Error("EventListener (" + ShortTypeName(listener) + ") failed. " +
                  DescribeFailure(std::current_exception()));
}

}  // namespace game
