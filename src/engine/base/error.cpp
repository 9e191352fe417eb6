/*
 * Puts together the texts of failures: a range exception's message from parameter and value, as in
 * "index: 7", and a log text from an exception's dynamic type and its message.
 */
#include "engine/base/error.h"

#include "engine/base/type_name.h"

namespace game {

ArgumentOutOfRangeException::ArgumentOutOfRangeException(const std::string& parameter,
                                                         const std::string& value)
    : ArgumentException(value.empty() ? parameter : parameter + ": " + value),
      parameter(parameter),
      value(value) {}

std::string DescribeFailure(const std::exception& failure) {
    return ShortTypeName(typeid(failure)) + ": " + failure.what();
}

std::string DescribeFailure(const std::exception_ptr& failure) {
    if (!failure) return "no failure";
    try {
        // A kept failure shows its type only when thrown again, so the handlers below sort it.
        std::rethrow_exception(failure);
    } catch (const std::exception& error) {
        return DescribeFailure(error);
    } catch (...) {
        return "unknown failure";
    }
}

}  // namespace game
