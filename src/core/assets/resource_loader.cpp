/*
 * Writes the log lines for loading and unloading and refuses a missing path or asset. The loader's
 * templates call these functions before they turn to Assets, and End after it, so a refused call
 * never gets there.
 */
#include "core/assets/resource_loader.h"

#include "core/log/tagged_logger.h"

namespace game {

void ResourceLoader::Begin(const char* what, std::string_view path) {
    // Only a view without data is refused; an empty string passes.
    if (!path.data()) throw ArgumentNullException("path");
    LoggerOf<ResourceLoader>().Info(std::string("Loading ") + what + " " + std::string(path));
}

void ResourceLoader::End(const char* what, std::string_view path) {
    LoggerOf<ResourceLoader>().Info(std::string(what) + " " + std::string(path) + " successfully loaded");
}

void ResourceLoader::LogAsync(std::string_view path) {
    LoggerOf<ResourceLoader>().Info("Loading async resource " + std::string(path));
}

void ResourceLoader::LogUnload(const Ref<RefTarget>& asset) {
    if (!asset) throw ArgumentNullException("o");
    LoggerOf<ResourceLoader>().Info("Unloading resource " + asset->Describe());
}

}  // namespace game
