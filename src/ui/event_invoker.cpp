/*
 * Logs a listener's exception here, so the header needs no logger.
 */
#include "ui/event_invoker.h"

#include "core/log/tagged_logger.h"

namespace game {

void EventInvoker::LogFailure(const std::exception_ptr& failure) {
    LoggerOf<EventInvoker>().Error(failure);
}

}  // namespace game
