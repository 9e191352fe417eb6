#include "player/sound/ambient_type.h"

#include "core/log/tagged_logger.h"

namespace game {

static constexpr std::string_view Prefix = "AmbientType/";

static std::optional<AmbientType> Find(std::string_view tag) {
    if (!tag.starts_with(Prefix)) return std::nullopt;
    return ParseEnum<AmbientType>(tag.substr(Prefix.size()));
}

std::string AmbientTypeRegistry::GetTag(AmbientType type) {
    return std::string(Prefix) + ToText(type);
}

AmbientType AmbientTypeRegistry::GetAmbientType(std::string_view tag) {
    const std::optional<AmbientType> type = Find(tag);
    if (!type) LoggerOf<AmbientTypeRegistry>().Error("Unsupported AmbientType " + std::string(tag));
    return type.value_or(AmbientType::Unknown);
}

bool AmbientTypeRegistry::IsAmbientTag(std::string_view tag) {
    return Find(tag).has_value();
}

}  // namespace game
