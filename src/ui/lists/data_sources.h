#pragma once

#include <exception>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/task.h"

namespace game {

// Where lists that load page by page get their models. Pages count from 0; one with fewer models than asked
// for is the last. Each call ends in exactly one of its actions, on the main thread. No list asks for the
// count.
template <class T>
class IPagedDataSource {
public:
    using Failed = Action<std::exception_ptr>;
    virtual ~IPagedDataSource() = default;
    virtual void LoadCount(Action<int> success, Failed failed) = 0;
    virtual void LoadData(int page, int size, Action<const std::vector<T>&> success, Failed failed) = 0;
};

template <class T>
class IAsyncPagedDataSource {
public:
    virtual ~IAsyncPagedDataSource() = default;
    // The number of all models.
    virtual Task<int> LoadCount() = 0;
    virtual Task<std::vector<T>> LoadData(int page, int size) = 0;
};

// A source that gives the whole list at once.
template <class T>
class IAsyncDataSource {
public:
    virtual ~IAsyncDataSource() = default;
    virtual Task<std::vector<T>> LoadData() = 0;
};

}  // namespace game
