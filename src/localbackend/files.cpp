#include "backend/rpc/remote/storage_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "localbackend/back_end.h"
#include "localbackend/limits.h"
#include "localbackend/services.h"

namespace game {

void AddFiles(BackEnd& backEnd) {
    using Bytes = Database::Bytes;
    Database& data = backEnd.Data();
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS file (
        player INTEGER NOT NULL REFERENCES player, name TEXT NOT NULL, bytes BLOB NOT NULL, PRIMARY KEY (player, name)))");

    backEnd.ForPlayers(&StorageRemoteService::WriteFile,
                       [&](PlayerId player, const std::string& name, const Bytes& bytes) {
                           data.Run("INSERT OR REPLACE INTO file VALUES (?, ?, ?)", player, name, bytes);
                           // Each counts as a little more than it holds.
                           if (*data.Find<int64_t>("SELECT sum(length(bytes) + length(CAST(name AS BLOB)) + "
                                                   "100) FROM file WHERE player = ?",
                                                   player) > maxFilesBytes) {
                               throw ConstraintViolationRpcException();
                           }
                       });
    backEnd.ForPlayers(&StorageRemoteService::ReadFile, [&](PlayerId player, const std::string& name) {
        return data.Find<Bytes>("SELECT bytes FROM file WHERE player = ? AND name = ?", player, name);
    });
    backEnd.ForPlayers(&StorageRemoteService::DeleteFile, [&](PlayerId player, const std::string& name) {
        data.Run("DELETE FROM file WHERE player = ? AND name = ?", player, name);
    });
    backEnd.ForPlayers(&StorageRemoteService::ReadAllFiles, [&](PlayerId player) {
        std::vector<schema::storage::Storage> files;
        for (const auto& [name, bytes] : data.All<std::string, std::string>(
                 "SELECT name, bytes FROM file WHERE player = ? ORDER BY name", player)) {
            schema::storage::Storage& file = files.emplace_back();
            file.set_filename(name);
            file.set_file(bytes);
        }
        return files;
    });
}

}  // namespace game
