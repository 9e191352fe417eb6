/*
 * Reads the launch text as a JSON object and copies the known fields, each only if it has the
 * right kind. A wrong kind throws a FormatException that the same function catches, so the caller
 * gets a whole notification or none, and the log a warning.
 */
#include "core/backend/orvex_notification.h"

#include "core/log/tagged_logger.h"
#include "engine/base/error.h"
#include "engine/text/json.h"

namespace game {

std::optional<OrvexNotification> OrvexNotification::FromJson(std::string_view text) {
    // A start without a notification is ordinary and gives no warning.
    if (text.empty()) return std::nullopt;
    try {
        const Json json = Json::Parse(text);
        if (!json.Is(Json::Kind::Object)) throw FormatException("Not an object");
        OrvexNotification notification;
        if (const Json* type = json.Find("orvexType")) {
            if (!type->Is(Json::Kind::Integer)) throw FormatException("orvexType");
            notification.Type = int(type->integer);
        }
        const std::pair<const char*, std::string*> texts[] = {{"orvexFriendId", &notification.FriendId},
                                                              {"orvexLobbyId", &notification.LobbyId},
                                                              {"orvexMessage", &notification.OrvexMessage}};
        // An absent or null text leaves its field empty. Any other kind rejects everything: with
        // type 5 and an object as friend id, the type already read is dropped too.
        for (const auto& [name, field] : texts) {
            const Json* value = json.Find(name);
            if (!value || value->Is(Json::Kind::Null)) continue;
            if (!value->Is(Json::Kind::Text)) throw FormatException(name);
            *field = value->text;
        }
        return notification;
    } catch (const FormatException& error) {
        LoggerOf<OrvexNotification>().Warning("The launch notification can't be read: " + error.Message());
        return std::nullopt;
    }
}

}  // namespace game
