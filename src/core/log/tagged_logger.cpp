#include "core/log/tagged_logger.h"

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/base/ref.h"

namespace game {

TaggedLogger::TaggedLogger(std::string tag) : tag(std::move(tag)) {
    Log::SetEnabled(true);
}

void TaggedLogger::Info(std::string_view message) const {
    Log::Info(tag, message);
}
void TaggedLogger::Warning(std::string_view message) const {
    Log::Warning(tag, message);
}
void TaggedLogger::Error(std::string_view message) const {
    Log::Error(tag, message);
}

void TaggedLogger::Error(std::string_view message, const RefTarget& context) const {
    Log::Error(tag, std::string(message) + " @ " + context.Describe());
}

void TaggedLogger::Error(const std::exception& failure) const {
    Log::Error(tag, DescribeFailure(failure));
}
void TaggedLogger::Error(const std::exception_ptr& failure) const {
    Log::Error(tag, DescribeFailure(failure));
}

}  // namespace game
