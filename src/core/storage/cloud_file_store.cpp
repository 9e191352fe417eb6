/*
 * Loads and saves settings as files of the storage service, turning text into bytes and back.
 * Loading answers at once; saving is a routine that waits for the write, then sorts the outcome
 * into success, lost connection or other failure.
 */
#include "core/storage/cloud_file_store.h"

#include "backend/rpc/connection_error.h"
#include "backend/services/storage/orvex_storage_service.h"
#include "core/log/tagged_logger.h"

namespace game {

std::string CloudFileStore::LoadText(const std::string& key) {
    const std::optional<OrvexStorageService::File> file = OrvexStorageService::Instance()->ReadFile(key);
    LoggerOf<CloudFileStore>().Info("Load file " + key + " (" + (file ? std::to_string(file->size()) : "") +
                                    ")");
    // No file and an empty file both give an empty text.
    return file ? std::string(file->begin(), file->end()) : "";
}

Task<> CloudFileStore::WriteText(const std::string& key, const std::string& text) {
    LoggerOf<CloudFileStore>().Info("Save file " + key + " (" + std::to_string(text.size()) + " bytes) " +
                                    text);
    return OrvexStorageService::Instance()->WriteFile(key,
                                                      OrvexStorageService::File(text.begin(), text.end()));
}

// Takes its texts by value, since the frame needs them after the wait. Nothing is sent until the
// routine is started.
Routine CloudFileStore::SaveText(std::string key, std::string text) {
    const Task<> write = WriteText(key, text);
    co_yield Wait::For(write);
    // The failure is fetched rather than thrown, so that success is logged only when there is
    // none.
    const std::exception_ptr failure = write.Failure();
    if (!failure) {
        LoggerOf<CloudFileStore>().Info("Files " + key + " successfully saved");
        co_return;
    }
    LoggerOf<CloudFileStore>().Info("Files " + key + " save failed");
    try {
        // Thrown again only to tell its type: a lost connection is logged as information, the rest
        // as errors.
        std::rethrow_exception(failure);
    } catch (const ConnectionFailedException& lost) {
        // Connections get lost on the way, and the next session is told of it elsewhere.
        LoggerOf<CloudFileStore>().Info(lost.Message());
    } catch (...) {
        LoggerOf<CloudFileStore>().Error(failure);
    }
    // Raised for both kinds of failure, after they are logged.
    SaveFailed(key);
}

}  // namespace game
