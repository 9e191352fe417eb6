#include "matchdata/surface_type.h"

#include <optional>

#include "core/log/tagged_logger.h"

namespace game {

namespace {

constexpr std::string_view Prefix = "SurfaceType/";

// Casts ask this for every surface on their way: no memory is taken.
std::optional<SurfaceType> Find(std::string_view tag) {
    if (!tag.starts_with(Prefix)) return std::nullopt;
    tag.remove_prefix(Prefix.size());
    for (const EnumName& name : EnumNamesOf(SurfaceType())) {
        if (name.name == tag) return SurfaceType(name.value);
    }
    return std::nullopt;
}

}  // namespace

std::string SurfaceTypeTags::GetTag(SurfaceType type) {
    return std::string(Prefix) + std::string(ToText(type));
}

SurfaceType SurfaceTypeTags::GetSurfaceType(std::string_view tag) {
    const std::optional<SurfaceType> type = Find(tag);
    if (!type) LoggerOf<SurfaceTypeTags>().Error("Unsupported SurfaceType " + std::string(tag));
    return type.value_or(SurfaceType::Unknown);
}

bool SurfaceTypeTags::IsSurfaceTag(std::string_view tag) {
    return Find(tag).has_value();
}

}  // namespace game
