#include "backend/services/player/orvex_avatar_service.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <unordered_map>

#include <unistd.h>

#include "backend/rpc/logger.h"
#include "backend/rpc/remote/friends_remote_service.h"

namespace game {

std::map<std::string, std::shared_ptr<const std::vector<uint8_t>>> AvatarLoadedEventArgs::Images() const {
    std::map<std::string, std::shared_ptr<const std::vector<uint8_t>>> images;
    for (const std::shared_ptr<OrvexPlayer>& player : Players) {
        if (const auto image = player->Avatar.Get()) images.emplace(player->AvatarId, image);
    }
    return images;
}

OrvexAvatarService::OrvexAvatarService(RpcClient& client, const std::string& path)
    : remote(std::make_unique<FriendsRemoteService>(&client)), path(std::filesystem::path(path) / Folder) {
    std::error_code failed;
    std::filesystem::create_directories(this->path, failed);
    Logger::Debug("OrvexAvatars path is " + this->path);
}

OrvexAvatarService::~OrvexAvatarService() = default;

void OrvexAvatarService::LoadAvatarAsync(const std::shared_ptr<OrvexPlayer>& player, OrvexCacheMode mode) {
    const Lock lock(mutex);
    Players& queue = queues[mode != OrvexCacheMode::ByPass];
    for (const std::shared_ptr<OrvexPlayer>& waiting : queue) {
        if (*waiting == *player) return;
    }
    queue.push_back(player);
}

void OrvexAvatarService::ProcessQueue() {
    Players use, byPass;
    {
        const Lock lock(mutex);
        byPass.swap(queues[0]);
        use.swap(queues[1]);
    }
    if (!use.empty()) Process(std::move(use), OrvexCacheMode::Use);
    if (!byPass.empty()) Process(std::move(byPass), OrvexCacheMode::ByPass);
}

void OrvexAvatarService::Process(Players players, OrvexCacheMode mode) {
    std::exception_ptr failure;
    try {
        LoadAvatar(players, mode);
    } catch (...) {
        failure = std::current_exception();
    }
    AvatarsLoadedEvent.Invoke({std::move(players), failure});
}

void OrvexAvatarService::LoadAvatar(const Players& players, OrvexCacheMode mode) {
    Players missing;
    std::vector<std::string> ids;
    for (const std::shared_ptr<OrvexPlayer>& player : players) {
        const std::string id = player->AvatarId;
        if (id.empty() || player->Avatar.Get()) continue;
        if (IsCached(id)) {
            player->Avatar = ReadFromCache(id);
        } else {
            missing.push_back(player);
            ids.push_back(id);
        }
    }
    if (missing.empty()) return;

    std::unordered_map<std::string, std::shared_ptr<const std::vector<uint8_t>>> images;
    for (const schema::common::AvatarBinary& avatar : remote->GetAvatars(ids)) {
        images[avatar.id()] =
            std::make_shared<const std::vector<uint8_t>>(avatar.avatar().begin(), avatar.avatar().end());
    }
    for (size_t i = 0; i < missing.size(); i++) {
        const auto found = images.find(ids[i]);
        if (found == images.end() || found->second->empty()) continue;
        // The player may have chosen another avatar meanwhile.
        if (missing[i]->AvatarId == ids[i]) missing[i]->Avatar = found->second;
        if (mode == OrvexCacheMode::Use) SaveToCache(ids[i], *found->second);
    }
}

std::string OrvexAvatarService::PathOf(const std::string& avatarId) const {
    const std::string_view separators("/\\:\0", 4);
    if (avatarId.empty() || avatarId.find_first_of(separators) != std::string::npos ||
        avatarId.find("..") != std::string::npos) {
        return {};
    }
    return path + "/" + avatarId + JpgExtension;
}

bool OrvexAvatarService::IsCached(const std::string& avatarId) const {
    std::error_code failed;
    const std::string file = PathOf(avatarId);
    // A power cut may leave a new file empty, for ever.
    return !file.empty() && std::filesystem::exists(file, failed) &&
           std::filesystem::file_size(file, failed) != 0;
}

std::shared_ptr<const std::vector<uint8_t>> OrvexAvatarService::ReadFromCache(
    const std::string& avatarId) const {
    const std::string file = PathOf(avatarId);
    std::error_code failed;
    const uintmax_t size = std::filesystem::file_size(file, failed);
    auto bytes = std::make_shared<std::vector<uint8_t>>(failed ? 0 : size);
    std::ifstream in(file, std::ios::binary);
    in.read(reinterpret_cast<char*>(bytes->data()), std::streamsize(bytes->size()));
    if (failed || !in) {
        Logger::Error("Can't read " + file);
        bytes->clear();
    }
    return bytes;
}

void OrvexAvatarService::SaveToCache(const std::string& avatarId, const std::vector<uint8_t>& avatar) {
    const std::string file = PathOf(avatarId);
    if (file.empty()) return;
    // Under another name first, so that no half-written picture stays.
    std::string part = file + ".XXXXXX";
    const int created = mkstemp(part.data());
    if (created >= 0) close(created);
    std::ofstream out(part, std::ios::binary);
    out.write(reinterpret_cast<const char*>(avatar.data()), std::streamsize(avatar.size()));
    out.close();
    std::error_code failed;
    if (out) std::filesystem::rename(part, file, failed);
    if (!out || failed) {
        Logger::Error("Can't write " + file);
        std::filesystem::remove(part, failed);
    }
}

}  // namespace game
