/*
 * Keeps a copy of the player's files in memory, so that ReadFile and IsFileExist answer without a
 * remote call. Load fills the copy; writes and deletions run as tasks that change the back end
 * first and the copy after it. The mutex guards the copy and the table of last changes, and the
 * tasks take it only after their remote call.
 */
#include "backend/services/storage/orvex_storage_service.h"

#include "backend/rpc/logger.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/storage_remote_service.h"

namespace game {

OrvexStorageService::OrvexStorageService(RpcClient& client)
    : remote(std::make_unique<StorageRemoteService>(&client)) {}

OrvexStorageService::~OrvexStorageService() = default;

void OrvexStorageService::Load() {
    // Filled apart, so a failed read or a duplicate name leaves the former files in place.
    std::map<std::string, File> loaded;
    for (const schema::storage::Storage& file : remote->ReadAllFiles()) {
        if (Logger::LogDebug()) {
            Logger::Debug("Loaded " + file.filename() + " (" + std::to_string(file.file().size()) + ")");
        }
        const bool isNew = loaded.try_emplace(file.filename(), file.file().begin(), file.file().end()).second;
        if (!isNew) throw DuplicateKeyException("The file " + file.filename() + " comes twice");
    }
    const Lock lock(mutex);
    files.swap(loaded);
}

void OrvexStorageService::Unload() {
    const Lock lock(mutex);
    files.clear();
}

std::optional<OrvexStorageService::File> OrvexStorageService::ReadFile(const std::string& filename) const {
    const Lock lock(mutex);
    const auto found = files.find(filename);
    if (found == files.end()) return std::nullopt;
    return found->second;
}

bool OrvexStorageService::IsFileExist(const std::string& filename) const {
    const Lock lock(mutex);
    return files.contains(filename);
}

// Runs the changes to one file in the order they were asked for, as each task waits for the one
// before it. Changes to different files don't wait for each other.
Task<> OrvexStorageService::Change(const std::string& filename, std::function<void()> change) {
    const Lock lock(mutex);
    Task<>& last = lastChanges[filename];
    last = OrvexPlayerApi::Instance().Async([previous = last, change = std::move(change)] {
        // There is no task to wait for at the first change to a file.
        if (previous) previous.Wait();
        change();
    });
    return last;
}

Task<> OrvexStorageService::WriteFile(const std::string& filename, const File& file) {
    // Captures copies, as the task can run after the caller's arguments are gone.
    return Change(filename, [this, filename, file] {
        // Throws before the copy is touched when the back end refuses.
        remote->WriteFile(filename, file);
        const Lock lock(mutex);
        files[filename] = file;
    });
}

Task<> OrvexStorageService::DeleteFile(const std::string& filename) {
    return Change(filename, [this, filename] {
        remote->DeleteFile(filename);
        const Lock lock(mutex);
        files.erase(filename);
    });
}

Task<std::optional<OrvexStorageService::File>> OrvexStorageService::ReadFileFromServer(
    const std::string& filename) {
    return OrvexPlayerApi::Instance().Async([this, filename] {
        const std::optional<File> file = remote->ReadFile(filename);
        const Lock lock(mutex);
        // Adds only a file that the copy lacks; known content stays, even if what was read
        // differs.
        if (file) files.try_emplace(filename, *file);
        return file;
    });
}

}  // namespace game
