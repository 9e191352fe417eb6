#pragma once

#include "engine/base/error.h"

namespace game {

// There is no connection to the back end, or it ended during a call.
class ConnectionFailedException : public Exception {
public:
    ConnectionFailedException() : Exception("Not connected to the back end") {}
    explicit ConnectionFailedException(const std::string& message, std::exception_ptr inner = nullptr)
        : Exception(message), inner(std::move(inner)) {}

    // What made it fail; may be none.
    const std::exception_ptr& Inner() const { return inner; }

private:
    std::exception_ptr inner;
};

// The back end didn't answer a call in time. The call may still have taken effect there.
class RequestTimeoutException : public Exception {
public:
    using Exception::Exception;
};

}  // namespace game
