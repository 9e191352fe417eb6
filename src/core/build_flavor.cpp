#include "core/build_flavor.h"

#include <cctype>

#include "backend/services/player/orvex_player_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "core/app_version.h"

namespace game {

// Ids stand in the list with anything between them that is neither letter nor digit: 12 is not in "123, 512".
static bool Lists(const std::string& list, const std::string& id) {
    if (id.empty()) return false;
    const auto isPartOfId = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) != 0; };
    for (size_t at = list.find(id); at != list.npos; at = list.find(id, at + 1)) {
        const size_t end = at + id.size();
        const bool begins = at == 0 || !isPartOfId(list[at - 1]);
        const bool ends = end == list.size() || !isPartOfId(list[end]);
        if (begins && ends) return true;
    }
    return false;
}

bool BuildFlavor::IsTestBuild() {
    const std::string& version = AppVersion::GetVersion();
    return version.find('b') != version.npos || version.find("rc") != version.npos;
}

bool BuildFlavor::IsTestAccount() {
    const std::optional<std::string> accounts =
        OrvexSettingsService::Instance()->GetSetting("build_test_accounts");
    if (!accounts) return false;
    const std::shared_ptr<OrvexPlayer> player = OrvexPlayerService::Instance()->Player;
    return player && Lists(*accounts, player->Uid);
}

}  // namespace game
