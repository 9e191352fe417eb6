/*
 * Finds, reads and keeps the assets of a client, through an index from paths to the files that
 * share them. The index is built at the first use and stays until the folder changes. A load goes
 * from Find to Load, which reads the file with TemplateReader or a registered reader, and on to
 * Pick, which chooses the part that fits. TemplateReader calls back into State for templates,
 * theme values and references, so loads nest. Forgotten assets that refer to others wait until
 * UnloadUnused or the end of the State releases them.
 */
#include "engine/assets/assets.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <optional>

#include "engine/assets/asset_files.h"
#include "engine/assets/find_part.h"
#include "engine/assets/generated_template.h"
#include "engine/assets/template_reader.h"
#include "engine/assets/unused_assets.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "engine/objects/scene.h"

namespace game {

namespace {

struct FileReader {
    std::string ending;
    std::vector<const std::type_info*> classes;
    Assets::Reader read;
};

// By ending; filled before main.
std::vector<FileReader>& Readers() {
    // Made at the first call, because AddReader runs from initialisers of static variables, whose
    // order across source files is not fixed.
    static std::vector<FileReader> readers;
    return readers;
}

// Makes new root objects land in a scene for a while.
class ActiveScene {
public:
    // Nested loads each put back the scene that they found, and the destructor does so after an
    // exception, too.
    explicit ActiveScene(Scene& scene) : before(Scenes::Active()) { Scenes::SetActive(scene); }
    ~ActiveScene() { Scenes::SetActive(before); }

private:
    Scene& before;
};

}  // namespace

struct Assets::State : AssetSource {
    // A file, and what it gave.
    struct Entry {
        // Points into files, as reader points into Readers(); neither list may change while there
        // is an index.
        const AssetFiles::File* file;
        // None for .json files.
        const FileReader* reader = nullptr;
        // Scenes, texts and the theme are read by others.
        bool isAsset = true;
        // Kept for templates, which other ones may contain.
        std::shared_ptr<const Json> json;
        bool isParsed = false;
        bool isLoaded = false;
        std::vector<Ref<RefTarget>> assets;
    };

    // Empty for the program's own.
    std::string folder;
    std::shared_ptr<AssetFiles> files;
    std::optional<std::map<std::string, std::vector<Entry>, std::less<>>> index;
    // Unloaded ones that refer to others, and so perhaps to themselves.
    std::vector<std::vector<Ref<RefTarget>>> forgotten;
    // Files that are being read, and read ones whose content can go.
    int openFiles = 0;
    std::vector<Entry*> spent;

    // Assets that refer to each other in a circle keep each other alive, so dropping our
    // references isn't enough: they must let go of theirs. ForgetAll comes first, as it adds to
    // forgotten.
    ~State() override {
        ForgetAll();
        for (const auto& group : forgotten) Release(group);
    }

    // Sets an entry back to unloaded, so that the next load reads the file again. Assets with
    // references move to forgotten, where UnloadUnused can still find a circle; others just lose
    // our reference.
    void Forget(Entry& entry) {
        if (std::any_of(entry.assets.begin(), entry.assets.end(),
                        [](const auto& asset) { return asset && RefersToAny(*asset); })) {
            forgotten.push_back(std::move(entry.assets));
        }
        entry = {entry.file, entry.reader, entry.isAsset};
    }

    void ForgetAll() {
        if (!index) return;
        for (auto& [path, entries] : *index) {
            for (Entry& entry : entries) Forget(entry);
        }
        index.reset();
    }

    // Destroys objects at once. Other assets only let go of what they refer to, which breaks
    // circles, and end with their last reference.
    static void Release(const std::vector<Ref<RefTarget>>& group) {
        for (const Ref<RefTarget>& asset : group) {
            if (!asset) continue;
            if (Object* object = dynamic_cast<Object*>(asset.Get())) {
                Object::DestroyNow(Ref<Object>(object));
            } else {
                ReleaseReferences(*asset);
            }
        }
    }

    std::map<std::string, std::vector<Entry>, std::less<>>& Index() {
        if (index) return *index;
        index.emplace();
        files = folder.empty() ? AssetFiles::Own() : std::make_shared<AssetFiles>(folder);
        for (const AssetFiles::File& file : files->All()) {
            const auto reader = std::find_if(Readers().begin(), Readers().end(),
                                             [&](const FileReader& r) { return r.ending == file.ending; });
            const bool isJson = file.ending == ".json";
            if (!isJson && reader == Readers().end()) continue;
            // No list in the index is empty, since each gets an entry as soon as it is made.
            // FindTemplate relies on that when it takes the first.
            std::vector<Entry>& entries = (*index)[file.path];
            Entry entry{&file};
            entry.isAsset = !file.name.starts_with("Scenes/") && !file.name.starts_with("Texts/") &&
                            file.name != "Theme.json";
            if (!isJson) entry.reader = &*reader;
            // What a .json file says comes before what others of the same name say.
            entries.insert(isJson ? entries.begin() : entries.end(), std::move(entry));
        }
        return *index;
    }

    // The pointer is good while the entry keeps its json. Load drops that of assets other than
    // objects once no file is open, and a later call parses the file again. A failed file stays
    // marked as parsed, so it isn't tried each time.
    const Json* Parse(Entry& entry) {
        if (!std::exchange(entry.isParsed, true)) entry.json = files->Parse(*entry.file);
        return entry.json.get();
    }

    // Reads a file once. isLoaded is set at the start, so a reference that leads back to a file
    // still being read returns at once instead of recursing without end.
    void Load(const std::string& path, Entry& entry) {
        if (!entry.isAsset || std::exchange(entry.isLoaded, true)) return;
        const std::string name = path.substr(path.rfind('/') + 1);
        if (entry.reader) {
            try {
                entry.assets = entry.reader->read(files->Folder() + "/" + entry.file->name);
            } catch (const std::exception& failure) {
                Log::Error("Assets", entry.file->name + ": " + failure.what());
            }
            for (const Ref<RefTarget>& made : entry.assets) {
                Asset* asset = dynamic_cast<Asset*>(made.OrNull());
                if (asset && asset->Name().empty()) asset->SetName(name);
            }
        } else if (const Json* json = Parse(entry)) {
            const ActiveScene templates(Scenes::Templates());
            TemplateReader reader(*this);
            ++openFiles;
            // Stored before its fields are read: if Axe refers to Saw and Saw back to Axe, the
            // inner search finds the unfinished Axe here instead of nothing.
            entry.assets = {reader.Make(*json, name)};
            reader.ReadFields();
            --openFiles;
            if (!dynamic_cast<Object*>(entry.assets[0].OrNull())) spent.push_back(&entry);
        }
        // Files that are still being read may contain them.
        if (openFiles > 0) return;
        for (Entry* done : spent) {
            done->json = nullptr;
            done->isParsed = false;
        }
        spent.clear();
    }

    // A file with an asset holds nothing else, so that its first word tells: most are much longer. Null when
    // it doesn't.
    const ClassInfo* FirstClass(const Entry& entry) const {
        std::string start = entry.file->line.substr(0, 100);
        if (start.empty()) {
            start.resize(100);
            std::ifstream file(files->Folder() + "/" + entry.file->name, std::ios::binary);
            file.read(start.data(), std::streamsize(start.size()));
            start.resize(size_t(file.gcount()));
        }
        // Without a quote from is 0, as npos + 1 wraps around. For {"Ware": {}} from is 2 and to
        // is 6, which gives Ware.
        const size_t from = start.find('"') + 1;
        const size_t to = from > 0 ? start.find('"', from) : start.npos;
        if (to == start.npos) return nullptr;
        const ClassInfo* const info = ClassInfo::Find(start.substr(from, to - from));
        return info && !info->isComponent ? info : nullptr;
    }

    // Whether the file could give such an asset, told without loading it.
    bool MayGive(Entry& entry, const Wanted& wanted) {
        if (entry.isLoaded || !entry.isAsset) return entry.isAsset;
        if (entry.reader) {
            const auto& classes = entry.reader->classes;
            return *wanted.type == typeid(Asset) ||
                   std::any_of(classes.begin(), classes.end(),
                               [&](auto type) { return *type == *wanted.type; });
        }
        // accepts does a dynamic_cast and so needs an instance; a fresh one of the class serves.
        // Content that is parsed already makes the peek needless.
        if (const ClassInfo* info = entry.isParsed ? nullptr : FirstClass(entry))
            return *wanted.type != typeid(Object) && wanted.accepts(*info->make().Get());
        const Json* json = Parse(entry);
        if (!json) return false;
        const std::vector<const ClassInfo*> classes = TemplateReader::Classes(*json, *this);
        // A root without any class is still an object, perhaps one that just has children.
        // Otherwise the first class tells a template, which has components, from an asset.
        if (*wanted.type == typeid(Object)) return classes.empty() || classes[0]->isComponent;
        return std::any_of(classes.begin(), classes.end(),
                           [&](const ClassInfo* info) { return wanted.accepts(*info->make().Get()); });
    }

    // The asset of an entry that fits: itself, or a component of a template's root.
    template <class F>
    static Ref<RefTarget> Pick(const Entry& entry, F&& fits) {
        for (const Ref<RefTarget>& asset : entry.assets) {
            const Ref<RefTarget> part = asset ? FindPart(*asset, fits) : nullptr;
            if (part) return part;
        }
        return nullptr;
    }

    // Tries the entries of a path in order, and loads one only when those before it gave nothing
    // that fits. With Axe.json and Axe.png, the picture stays unread if the first has the wanted
    // class.
    template <class F>
    Ref<RefTarget> Find(std::string_view path, F&& fits) {
        const auto found = Index().find(path);
        if (found == Index().end()) return nullptr;
        for (Entry& entry : found->second) {
            Load(found->first, entry);
            if (const Ref<RefTarget> asset = Pick(entry, fits)) return asset;
        }
        return nullptr;
    }

    // --- for the files ---

    const Json* FindTemplate(std::string_view path) override {
        const auto found = Index().find(path);
        // A .json entry stands first if there is one, so looking at the first is enough. Scenes
        // and the theme come through here as well, since Parse doesn't ask for isAsset.
        return found != Index().end() && !found->second[0].reader ? Parse(found->second[0]) : nullptr;
    }
    bool Assign(std::string_view path, const ReferenceField& field) override {
        // Setting the field is the test: Set is tried on one candidate after the other, and the
        // search ends at the first that it takes.
        return bool(Find(path, [&](RefTarget& asset) { return field.Set(&asset); }));
    }
    const Json* FindNamed(std::string_view name) override {
        const Json* theme = FindTemplate("Theme");
        return theme ? theme->Find(name) : nullptr;
    }
};

// A scene is a file of root objects.
[[maybe_unused]] static const bool sceneReader =
    Scenes::SetDefaultReader([](const std::string& name) { return Assets::ReadScene(name); },
                             [](const std::string& name) { return Assets::HasScene(name); });

bool Assets::HasScene(const std::string& name) {
    const ClassInfo* info = ClassInfo::Find(name);
    return Get().FindTemplate("Scenes/" + name) || (info && info->isComponent);
}

bool Assets::ReadScene(const std::string& name) {
    const Json* json = Get().FindTemplate("Scenes/" + name);
    if (!json) {
        const ClassInfo* info = ClassInfo::Find(name);
        if (!info || !info->isComponent) return false;
        Log::Info("Assets",
                  "Scene " + name + " has no file; it is made from the fields of " + info->fullName);
        GeneratedTemplate::Make(*info, nullptr);
        return true;
    }
    TemplateReader reader(Get());
    // All roots are made before any field is read, so that a root can refer to one further down
    // the file.
    for (const Json& root : json->items) reader.Make(root, "");
    reader.ReadFields();
    return true;
}

Assets::State& Assets::Get() {
    static constinit ClientLocal<State> state;
    return *state;
}

Ref<RefTarget> Assets::Load(std::string_view path, const Wanted& wanted) {
    return Get().Find(path, wanted.accepts);
}

std::vector<Ref<RefTarget>> Assets::LoadAll(std::string_view folder, const Wanted& wanted) {
    State& state = Get();
    // The slash keeps "Wares" from matching "WaresOld/Axe". An empty folder gives an empty start,
    // which fits every path.
    const std::string start = folder.empty() ? "" : std::string(folder) + "/";
    std::vector<Ref<RefTarget>> all;
    // Paths with the same start lie side by side in the sorted map, so the walk ends at the first
    // that differs.
    for (auto at = state.Index().lower_bound(start);
         at != state.Index().end() && at->first.starts_with(start); ++at) {
        for (State::Entry& entry : at->second) {
            if (!state.MayGive(entry, wanted)) continue;
            state.Load(at->first, entry);
            const Ref<RefTarget> asset = State::Pick(entry, wanted.accepts);
            if (asset) all.push_back(asset);
            // One for each path.
            if (asset) break;
        }
    }
    return all;
}

std::shared_ptr<AssetRequest> Assets::LoadAsync(std::string_view path, const Wanted& wanted) {
    const auto request = std::make_shared<AssetRequest>();
    // The path is copied, as the caller's text may be gone when the queue runs. The shared request
    // lives on even if the caller drops it.
    Client::Current().Queue().Post([request, path = std::string(path), wanted] {
        request->asset = Load(path, wanted);
        request->done = true;
    });
    return request;
}

std::vector<Ref<RefTarget>> Assets::Loaded(const Wanted& wanted) {
    std::vector<Ref<RefTarget>> all;
    for (const auto& [path, entries] : Get().Index()) {
        for (const State::Entry& entry : entries) {
            if (const Ref<RefTarget> asset = State::Pick(entry, wanted.accepts)) all.push_back(asset);
        }
    }
    return all;
}

// Forgets the whole file, and so the other assets that it gave, too.
void Assets::Unload(const Ref<RefTarget>& asset) {
    if (!asset || dynamic_cast<Object*>(asset.Get()) || dynamic_cast<Component*>(asset.Get())) return;
    State& state = Get();
    for (auto& [path, entries] : state.Index()) {
        for (State::Entry& entry : entries) {
            if (std::find(entry.assets.begin(), entry.assets.end(), asset) != entry.assets.end())
                state.Forget(entry);
        }
    }
}

// groups holds one group for each loaded file, then the forgotten ones, so groups[i] belongs to
// loaded[i] while i < loaded.size(). No group starts empty, so an empty one at the end was unused.
// With 3 loaded files and 1 forgotten group, groups[3] returns to forgotten if it is still in use.
void Assets::UnloadUnused() {
    State& state = Get();
    std::vector<State::Entry*> loaded;
    std::vector<std::vector<Ref<RefTarget>>> groups;
    for (auto& [path, entries] : state.Index()) {
        for (State::Entry& entry : entries) {
            if (entry.assets.empty()) continue;
            loaded.push_back(&entry);
            // Moved, so that there is still one reference of ours.
            groups.push_back(std::move(entry.assets));
        }
    }
    for (auto& group : state.forgotten) groups.push_back(std::move(group));
    state.forgotten.clear();

    const std::vector<size_t> unused = FindUnusedAssets(groups);
    for (const size_t i : unused) {
        State::Release(groups[i]);
        groups[i].clear();
    }
    for (size_t i = 0; i < groups.size(); ++i) {
        if (groups[i].empty()) {
            if (i < loaded.size()) state.Forget(*loaded[i]);
        } else if (i < loaded.size()) {
            loaded[i]->assets = std::move(groups[i]);
        } else {
            state.forgotten.push_back(std::move(groups[i]));
        }
    }
}

bool Assets::Exists(std::string_view path) {
    return Get().Index().find(path) != Get().Index().end();
}

bool Assets::AddReader(const char* ending, std::initializer_list<const std::type_info*> classes,
                       Reader reader) {
    // The index points into this vector, whose content may move when it grows, so readers must be
    // added before an index is built.
    Readers().push_back({ending, classes, reader});
    return true;
}

const std::string& Assets::Folder() {
    // files is null until the index is built.
    Get().Index();
    return Get().files->Folder();
}

void Assets::SetFolder(std::string folder) {
    // The next use builds a new index, even for the same folder, which makes this a way to read
    // changed files again.
    Get().ForgetAll();
    Get().folder = std::move(folder);
}

}  // namespace game
