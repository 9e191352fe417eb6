/*
 * Finds the asset folder, indexes its files by path and parses their JSON on demand. The
 * constructor scans the folder once, and a .list file also contributes one entry for each of its
 * lines that has a blank. Own shares a single instance for the program's own folder. From its
 * second call on, parsed files are kept and handed out again.
 */
#include "engine/assets/asset_files.h"

#include <algorithm>
#include <filesystem>

#include "engine/assets/files.h"
#include "engine/base/log.h"

namespace game {

// Given on the command line; empty unless it was.
static std::string ownFolder;

// Without a folder from the command line, this climbs from the program's place: for
// /opt/game/bin/run it tries /opt/game/bin/assets, then /opt/game/assets, then /opt/assets. If the
// link can't be read, the path is empty, the loop is skipped and the working directory decides.
static std::string FindFolder() {
    if (!ownFolder.empty()) return ownFolder;
    std::error_code error;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", error);
    for (std::filesystem::path at = program.parent_path(); at.has_relative_path(); at = at.parent_path()) {
        if (std::filesystem::is_directory(at / "assets", error)) return (at / "assets").string();
    }
    return "assets";
}

// Has an effect only before the first call of Own, which looks for the folder just once.
void AssetFiles::SetOwnFolder(std::string folder) {
    ownFolder = std::move(folder);
}

std::shared_ptr<AssetFiles> AssetFiles::Own() {
    static Mutex mutex;
    static std::shared_ptr<AssetFiles> own GUARDED_BY(mutex);
    const Lock lock(mutex);
    if (!own) return own = std::make_shared<AssetFiles>(FindFolder());
    // Here is a second client.
    const Lock keeping(own->mutex);
    // A lone client parses without keeping anything; keeping starts once there is someone to share
    // with.
    own->isKept = true;
    return own;
}

AssetFiles::AssetFiles(std::string path) : folder(std::move(path)) {
    while (folder.size() > 1 && folder.ends_with('/')) folder.pop_back();
    std::error_code error;
    for (const auto& item : std::filesystem::recursive_directory_iterator(folder, error)) {
        if (!item.is_regular_file(error)) continue;
        File file;
        // With the folder "assets", "assets/UI/Open.json" gets the name "UI/Open.json" and the
        // path "UI/Open".
        file.name = item.path().generic_string().substr(folder.size() + 1);
        file.ending = item.path().extension().string();
        file.path = file.name.substr(0, file.name.size() - file.ending.size());
        if (file.ending == ".list") AddLines(file);
        files.push_back(std::move(file));
    }
    if (error) Log::Error("Assets", "The folder " + folder + " can't be read: " + error.message());
}

// Each line is a path below the list's folder, a blank, and what a file there would hold.
void AssetFiles::AddLines(const File& list) {
    // For a list directly in the folder, rfind finds nothing, and adding 1 to npos wraps to 0,
    // which leaves the prefix empty.
    const std::string below = list.name.substr(0, list.name.rfind('/') + 1);
    const std::string content = Files::Read(folder + "/" + list.name).value_or("");
    int number = 0;
    for (size_t start = 0; start < content.size();) {
        const size_t end = std::min(content.find('\n', start), content.size());
        const size_t blank = content.find(' ', start);
        ++number;
        if (blank < end) {
            files.push_back({below + content.substr(start, blank - start),
                             list.name + ":" + std::to_string(number), ".json",
                             content.substr(blank + 1, end - blank - 1)});
        }
        start = end + 1;
    }
}

std::shared_ptr<const Json> AssetFiles::Parse(const File& file) {
    {
        // The lock is released before reading and parsing, so slow files don't hold up other
        // threads.
        const Lock lock(mutex);
        if (const auto found = kept.find(&file); found != kept.end()) return found->second;
    }
    try {
        const std::string text =
            file.line.empty() ? Files::Read(folder + "/" + file.name).value_or("") : file.line;
        const auto json = std::make_shared<const Json>(Json::Parse(text, file.name.c_str()));
        const Lock lock(mutex);
        // Entries are keyed by the File's address, so it must not move. If two threads parse the
        // same file at once, emplace keeps the first result, and each thread returns its own.
        if (isKept) kept.emplace(&file, json);
        return json;
    } catch (const std::exception& failure) {
        Log::Error("Assets", failure.what());
        // A failure isn't kept, so the next call tries again.
        return nullptr;
    }
}

}  // namespace game
