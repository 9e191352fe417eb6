#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "backend/rpc/service.h"
#include "engine/base/mutex.h"
#include "engine/base/task.h"

namespace game {

class RpcClient;
class StorageRemoteService;

// Small files of the signed-in player that the back end keeps. All of them are loaded with the session.
class OrvexStorageService : public OrvexService<OrvexStorageService> {
public:
    using File = std::vector<uint8_t>;

    explicit OrvexStorageService(RpcClient& client);
    ~OrvexStorageService() override;

    // A file's copy on this client; none when there is no such file.
    std::optional<File> ReadFile(const std::string& filename) const;
    bool IsFileExist(const std::string& filename) const;

    // Changes a file at the back end; the copy here follows once that has happened. Changes of one file
    // happen in the order of the calls, so that the last one stays.
    Task<> WriteFile(const std::string& filename, const File& file);
    Task<> DeleteFile(const std::string& filename);
    // The file as the back end holds it now. The copy here stays as it is, if there is one.
    Task<std::optional<File>> ReadFileFromServer(const std::string& filename);

    void Load() override;
    void Unload() override;

private:
    Task<> Change(const std::string& filename, std::function<void()> change);

    const std::unique_ptr<StorageRemoteService> remote;
    mutable Mutex mutex;
    std::map<std::string, File> files GUARDED_BY(mutex);
    std::map<std::string, Task<>> lastChanges GUARDED_BY(mutex);
};

}  // namespace game
