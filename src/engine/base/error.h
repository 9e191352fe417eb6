#pragma once

#include <exception>
#include <string>

namespace game {

// The root of every failure that the client raises itself. The message is for the log and for callers that
// compare it; players see localised texts.
class Exception : public std::exception {
public:
    explicit Exception(std::string message) : message(std::move(message)) {}
    const char* what() const noexcept override { return message.c_str(); }
    const std::string& Message() const { return message; }

private:
    std::string message;
};

// An argument has a value that can't be used.
class ArgumentException : public Exception {
public:
    using Exception::Exception;
};

// An argument is absent (not merely empty). The message is the parameter's name.
class ArgumentNullException : public ArgumentException {
public:
    explicit ArgumentNullException(const std::string& parameter) : ArgumentException(parameter) {}
    const std::string& Parameter() const { return Message(); }
};

// An argument lies outside what is allowed.
class ArgumentOutOfRangeException : public ArgumentException {
public:
    explicit ArgumentOutOfRangeException(const std::string& parameter, const std::string& value = "");
    const std::string& Parameter() const { return parameter; }
    const std::string& Value() const { return value; }

private:
    std::string parameter;
    std::string value;
};

// The object's state doesn't allow the call.
class InvalidOperationException : public Exception {
public:
    using Exception::Exception;
};

class KeyNotFoundException : public Exception {
public:
    using Exception::Exception;
};

class DuplicateKeyException : public ArgumentException {
public:
    using ArgumentException::ArgumentException;
};

class InvalidCastException : public Exception {
public:
    using Exception::Exception;
};

// A text doesn't have the form it should have.
class FormatException : public Exception {
public:
    using Exception::Exception;
};

class NotSupportedException : public Exception {
public:
    using Exception::Exception;
};

class NotImplementedException : public Exception {
public:
    using Exception::Exception;
};

// A reference was used that is not set, or whose target has been destroyed.
class NullReferenceException : public Exception {
public:
    using Exception::Exception;
};

// The work was cancelled; nothing went wrong.
class CanceledException : public Exception {
public:
    CanceledException() : Exception("The operation was cancelled") {}
};

// "TypeName: message" of a kept failure, for the log.
std::string DescribeFailure(const std::exception_ptr& failure);
std::string DescribeFailure(const std::exception& failure);

}  // namespace game
