#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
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

// The resource store of the current client, over the files below assets/. Main thread only. docs/templates.md
// shows what the files look like; what is wrong in one costs a log line with its place, and the rest of the
// file is still read.
//
// Paths have no extension: "Settings/SoundSettings". Only names in the index of files ever become paths, so a
// name that came from outside can't leave the folder. The same path gives the same asset until it is
// unloaded.
class Assets {
public:
    // The asset of this path and class (subclasses count), or a missing reference. T is an asset class,
    // Object for an object template, or a component that stands on a template's root. Templates are never
    // active themselves: clone them.
    template <class T>
    static Ref<T> Load(std::string_view path) {
        return Ref<T>(dynamic_cast<T*>(Load(path, Wanted::Of<T>()).OrNull()));
    }
    // All of a class in a folder and below, sorted by path.
    template <class T>
    static std::vector<Ref<T>> LoadAll(std::string_view folder) {
        return Cast<T>(LoadAll(folder, Wanted::Of<T>()));
    }
    // Returns at once, without any check; the asset is there a frame later.
    template <class T>
    static std::shared_ptr<AssetRequest> LoadAsync(std::string_view path) {
        return LoadAsync(path, Wanted::Of<T>());
    }
    // Whether the path is in the index, whatever its class.
    static bool Exists(std::string_view path);

    // Forgets one asset; the next load reads it again. Whoever still refers to it keeps it. Harmless for what
    // isn't loaded. Object templates are left to UnloadUnused.
    static void Unload(const Ref<RefTarget>& asset);
    // Drops every asset that nothing refers to.
    static void UnloadUnused();
    // Every loaded asset of a class.
    template <class T>
    static std::vector<Ref<T>> Loaded() {
        return Cast<T>(Loaded(Wanted::Of<T>()));
    }

    // How files of an ending other than .json become assets: one file may give several, of different classes
    // (all that it can give are named here). Once per process, before any load:
    //     static const bool reader =
    //         Assets::AddReader(".png", {&typeid(Texture), &typeid(Sprite)}, &ReadPicture);
    using Reader = std::vector<Ref<RefTarget>> (*)(const std::string& file);
    static bool AddReader(const char* ending, std::initializer_list<const std::type_info*> classes,
                          Reader reader);

    // Where the files are: the folder assets/ beside the program or above it, unless set.
    static const std::string& Folder();
    static void SetFolder(std::string folder);

    // Makes the root objects of "Scenes/" + name in the active scene. Without such a file, a screen's class
    // of that name gets a generated one; false when there is none either.
    static bool ReadScene(const std::string& name);
    // Whether ReadScene would make something.
    static bool HasScene(const std::string& name);

private:
    // A class that is asked for.
    struct Wanted {
        const std::type_info* type;
        bool (*accepts)(const RefTarget& target);

        template <class T>
        static Wanted Of() {
            return {&typeid(T),
                    [](const RefTarget& target) { return dynamic_cast<const T*>(&target) != nullptr; }};
        }
    };
    template <class T>
    static std::vector<Ref<T>> Cast(const std::vector<Ref<RefTarget>>& targets) {
        std::vector<Ref<T>> all;
        for (const Ref<RefTarget>& target : targets) all.push_back(Ref<T>(dynamic_cast<T*>(target.Get())));
        return all;
    }
    static Ref<RefTarget> Load(std::string_view path, const Wanted& wanted);
    static std::vector<Ref<RefTarget>> LoadAll(std::string_view folder, const Wanted& wanted);
    static std::shared_ptr<AssetRequest> LoadAsync(std::string_view path, const Wanted& wanted);
    static std::vector<Ref<RefTarget>> Loaded(const Wanted& wanted);

    struct State;
    static State& Get();
};

}  // namespace game
