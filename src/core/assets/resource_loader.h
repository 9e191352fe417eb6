#pragma once

#include <string>
#include <string_view>

#include "engine/assets/assets.h"
#include "engine/base/error.h"

namespace game {

// "Resource <what> not found"
class ResourceNotFoundException : public Exception {
public:
    explicit ResourceNotFoundException(const std::string& what)
        : Exception("Resource " + what + " not found") {}
};

// The way to assets by path, with a line in the log for each step. T is any class that Assets can load.
// A path that is none (a default string_view) throws ArgumentNullException.
class ResourceLoader {
public:
    template <class T>
    static Ref<T> Load(std::string_view path) {
        Begin("resource", path);
        Ref<T> asset = Assets::Load<T>(path);
        if (!asset) throw ResourceNotFoundException(std::string(path));
        End("Resource", path);
        return asset;
    }

    // A missing reference when there is no such asset.
    template <class T>
    static Ref<T> TryLoad(std::string_view path) {
        Begin("resource", path);
        Ref<T> asset = Assets::Load<T>(path);
        End("Resource", path);
        return asset;
    }

    // All of a class in the folder and below.
    template <class T>
    static std::vector<Ref<T>> LoadAll(std::string_view path) {
        Begin("resources", path);
        std::vector<Ref<T>> assets = Assets::LoadAll<T>(path);
        End("Resources", path);
        return assets;
    }

    // Returns at once; the caller looks at the request.
    template <class T>
    static std::shared_ptr<AssetRequest> LoadAsync(std::string_view path) {
        LogAsync(path);
        return Assets::LoadAsync<T>(path);
    }

    // The one asset of its class among the settings; it is not found when there are several.
    template <class T>
    static Ref<T> LoadSettings() {
        std::vector<Ref<T>> assets = LoadAll<T>("Settings");
        if (assets.size() != 1) throw ResourceNotFoundException("Settings with type " + FullTypeName<T>());
        return std::move(assets.front());
    }

    // Unloads an asset. One that others still show is harmless.
    static void Unload(const Ref<RefTarget>& asset) {
        LogUnload(asset);
        Assets::Unload(asset);
    }
    static void UnloadIfNotNull(const Ref<RefTarget>& asset) {
        if (asset) Unload(asset);
    }

private:
    static void Begin(const char* what, std::string_view path);
    static void End(const char* what, std::string_view path);
    static void LogAsync(std::string_view path);
    static void LogUnload(const Ref<RefTarget>& asset);
};

}  // namespace game
