#pragma once

#include <exception>
#include <optional>
#include <tuple>
#include <type_traits>
#include <vector>

#include "engine/base/task.h"

namespace game {

// Waits until all have ended, then throws the failure of the first one that has failed.
inline void WaitForAll(const std::vector<Task<>>& tasks) {
    std::exception_ptr first;
    for (const Task<>& task : tasks) {
        task.Wait();
        const std::exception_ptr failure = task.Failure();
        if (!first) first = failure;
    }
    if (first) std::rethrow_exception(first);
}

// Makes remote calls that don't need each other at the same time: on a mobile link each one takes long,
// however little it carries. Blocks until all have ended, also when one fails.
//
//     const auto [roles, levels] = CallTogether(remote->GetRoles, remote->GetLevels);
template <class... Call>
std::tuple<std::invoke_result_t<Call&>...> CallTogether(Call... calls) {
    std::tuple<std::optional<std::invoke_result_t<Call&>>...> results;
    std::apply([&](auto&... result) { WaitForAll({Task<>::Run([&] { result = calls(); })...}); }, results);
    return std::apply([](auto&... result) { return std::tuple(std::move(*result)...); }, results);
}

}  // namespace game
