#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/asset.h"
#include "engine/objects/object.h"

namespace game {

// An asynchronous load; done when IsDone is true. The asset is missing when there is none.
class AssetRequest {
public:
    bool IsDone() const { return done; }
    const Ref<RefTarget>& Asset() const { return asset; }

private:
    friend class Assets;
    bool done = false;
    Ref<RefTarget> asset;
};

// The resource store of the current client, over the files below assets/. Main thread only.
//
// Paths have no extension: "Settings/SoundSettings". Only names in the index of files ever become paths, so a name that
// came from outside can't leave the folder. The same path gives the same asset for as long as anybody holds it.
class Assets {
public:
    // The asset of this path and class (subclasses count), or a missing reference. T is an asset class, or Object for
    // an object template: an object that is never active itself; clone it.
    template <class T>
    static Ref<T> Load(std::string_view path) {
        return Ref<T>(dynamic_cast<T*>(Load(path, Accepts<T>).OrNull()));
    }
    // All of a class in a folder and below, sorted by path.
    template <class T>
    static std::vector<Ref<T>> LoadAll(std::string_view folder) {
        std::vector<Ref<T>> all;
        for (const Ref<RefTarget>& asset : LoadAll(folder, Accepts<T>)) all.push_back(Ref<T>(dynamic_cast<T*>(asset.Get())));
        return all;
    }
    // Returns at once, without any check; the asset is there some frames later.
    template <class T>
    static std::shared_ptr<AssetRequest> LoadAsync(std::string_view path) {
        return LoadAsync(path, Accepts<T>);
    }
    // The path is in the index, whatever its class.
    static bool Exists(std::string_view path);

    // Forgets one asset; the next load reads it again. Harmless for what is not loaded, or still shown.
    static void Unload(const Ref<RefTarget>& asset);
    // Drops every asset that nothing refers to.
    static void UnloadUnused();
    // Every loaded asset of a class.
    template <class T>
    static std::vector<Ref<T>> Loaded() {
        std::vector<Ref<T>> all;
        for (const Ref<RefTarget>& asset : Loaded(Accepts<T>)) all.push_back(Ref<T>(dynamic_cast<T*>(asset.Get())));
        return all;
    }

    // How files of an ending other than .json become assets; registered once per process, before any load:
    // static const bool reader = Assets::AddReader(".png", &ReadTexture);
    using Reader = Ref<RefTarget> (*)(const std::string& file);
    static bool AddReader(const char* ending, Reader reader);

    // Where the files are: the folder assets/ beside the program or above it, unless set.
    static const std::string& Folder();
    static void SetFolder(std::string folder);

private:
    using Filter = bool (*)(const RefTarget& asset);
    template <class T>
    static bool Accepts(const RefTarget& asset) {
        return dynamic_cast<const T*>(&asset) != nullptr;
    }
    static Ref<RefTarget> Load(std::string_view path, Filter filter);
    static std::vector<Ref<RefTarget>> LoadAll(std::string_view folder, Filter filter);
    static std::shared_ptr<AssetRequest> LoadAsync(std::string_view path, Filter filter);
    static std::vector<Ref<RefTarget>> Loaded(Filter filter);
};

}  // namespace game
