#include "play/play_options.h"

#include "core/log/tagged_logger.h"
#include "core/storage/cloud_file_store.h"

namespace game {

static constexpr const char* fileName = "play_options";

std::optional<PlayOptions> PlayOptions::LoadLast() {
    try {
        PlayOptions options = CloudFileStore().Load<PlayOptions>(fileName, {});
        if (!options.GameMode.empty()) return options;
    } catch (const std::exception& failure) {
        LoggerOf<PlayOptions>().Error(failure);
    }
    return std::nullopt;
}

Routine PlayOptions::SaveAsLast() const {
    // The store has no state of its own, but its routine needs it to the end.
    constexpr auto save = [](PlayOptions options) -> Routine {
        CloudFileStore store;
        co_yield store.Save(fileName, options);
    };
    return save(*this);
}

}  // namespace game
