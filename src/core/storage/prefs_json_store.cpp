#include "core/storage/prefs_json_store.h"

#include "core/log/tagged_logger.h"
#include "engine/assets/local_store.h"

namespace game {

std::string PrefsJsonStore::LoadText(const std::string& key) {
    std::string text = LocalStore::GetText(key);
    LoggerOf<PrefsJsonStore>().Info("Load " + key + " " + text);
    return text;
}

Routine PrefsJsonStore::SaveText(std::string key, std::string text) {
    LoggerOf<PrefsJsonStore>().Info("Save " + key + " " + text);
    LocalStore::SetText(key, std::move(text));
    if (!LocalStore::Flush()) SaveFailed(key);
    co_yield nullptr;
}

}  // namespace game
