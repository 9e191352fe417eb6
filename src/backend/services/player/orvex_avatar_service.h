#pragma once

#include <cstdint>
#include <exception>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "backend/rpc/orvex_event.h"
#include "backend/rpc/service.h"
#include "backend/services/player/orvex_player.h"
#include "engine/base/mutex.h"
#include "engine/text/enum_names.h"

namespace game {

class FriendsRemoteService;
class RpcClient;

// Whether downloaded avatars are kept on disk. Those that are there are always used.
enum class OrvexCacheMode : int32_t { ByPass = 0, Use = 1 };
ENUM_NAMES(OrvexCacheMode, {"ByPass", OrvexCacheMode::ByPass}, {"Use", OrvexCacheMode::Use});

struct AvatarLoadedEventArgs {
    // Each player once; one whose avatar wasn't found has none still.
    std::vector<std::shared_ptr<OrvexPlayer>> Players;
    // None on success.
    std::exception_ptr Exception;

    bool Success() const { return !Exception; }
    // The image files by avatar id, of the players that have one.
    std::map<std::string, std::shared_ptr<const std::vector<uint8_t>>> Images() const;
};

// Fills in the avatars of players, from the files on disk or else from the back end.
class OrvexAvatarService : public OrvexService<OrvexAvatarService> {
public:
    static constexpr const char* Folder = "orvex_avatars";
    static constexpr const char* JpgExtension = ".jpg";

    // Keeps its files in a folder of its own below this path.
    OrvexAvatarService(RpcClient& client, const std::string& path);
    ~OrvexAvatarService() override;

    // Raised for each batch of queued players.
    OrvexEvent<const AvatarLoadedEventArgs&> AvatarsLoadedEvent;

    // Queues the player, unless they wait already.
    void LoadAvatarAsync(const std::shared_ptr<OrvexPlayer>& player, OrvexCacheMode mode);
    // Blocks until it is done, and raises no event. Players with an image, or without an avatar, are left
    // alone.
    void LoadAvatar(const std::vector<std::shared_ptr<OrvexPlayer>>& players, OrvexCacheMode mode);

    // A file that can't be written is logged, no more.
    void SaveToCache(const std::string& avatarId, const std::vector<uint8_t>& avatar);
    bool IsCached(const std::string& avatarId) const;

    // The job: loads what was queued.
    void ProcessQueue();

    void Load() override {}

private:
    using Players = std::vector<std::shared_ptr<OrvexPlayer>>;

    // Empty for an id that is no file name. Ids come from the back end.
    std::string PathOf(const std::string& avatarId) const;
    std::shared_ptr<const std::vector<uint8_t>> ReadFromCache(const std::string& avatarId) const;
    void Process(Players players, OrvexCacheMode mode);

    const std::unique_ptr<FriendsRemoteService> remote;
    const std::string path;
    Mutex mutex;
    Players queues[2] GUARDED_BY(mutex);
};

}  // namespace game
