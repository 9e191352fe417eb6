#include "ui/event_invoker.h"

#include "core/log/tagged_logger.h"

namespace game {

static const TaggedLogger Logger = TaggedLogger::Create<EventInvoker>();

void EventInvoker::LogFailure(const std::exception_ptr& failure) {
    Logger.Error(failure);
}

}  // namespace game
