#include "matchdata/game_template_pool.h"

#include "core/log/tagged_logger.h"
#include "room/room_client.h"

namespace game {

GameTemplatePool::GameTemplatePool(Ref<IPlayerObjects> players) : players(std::move(players)) {
    for (const std::string& id : this->players->GetIds()) {
        RoomClient::Current().Objects().Templates()[id] = this->players->Template();
        playerIds.insert(id);
        LoggerOf<GameTemplatePool>().Info("Registered " + id + " in the room client's cache");
    }
}

Ref<Object> GameTemplatePool::Instantiate(const std::string& name, Vector3 position,
                                          const Quaternion& rotation) {
    if (playerIds.contains(name)) return players->GetFromPool(name, position, rotation);
    return TemplateRegistry::Instantiate(name, position, rotation);
}

void GameTemplatePool::Destroy(const Ref<Object>& object) {
    if (playerIds.contains(object->Name())) {
        LoggerOf<GameTemplatePool>().Info("Return to pool " + object->Name());
        players->ReturnToPool(object);
    } else {
        TemplateRegistry::Destroy(object);
    }
}

}  // namespace game
