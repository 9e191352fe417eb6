#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/storage_message.pb.h"

namespace game {

// The signed-in player's files.
class StorageRemoteService : public RpcService {
public:
    explicit StorageRemoteService(RpcClient* client) : RpcService("StorageRemoteService", client) {}

    RpcMethod<void(std::string filename, std::vector<uint8_t> file)> WriteFile{this, "writeFile"};
    RpcMethod<void(std::string filename)> DeleteFile{this, "deleteFile"};
    RpcMethod<std::vector<schema::storage::Storage>()> ReadAllFiles{this, "readAllFiles"};
    // None when there is no such file.
    RpcMethod<std::optional<std::vector<uint8_t>>(std::string filename)> ReadFile{this, "readFile"};
};

}  // namespace game
