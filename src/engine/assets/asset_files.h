#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/mutex.h"
#include "engine/text/json.h"

namespace game {

// What lies in a folder of assets. It never changes, so that clients on any thread can share it: those of one
// process read the program's own folder only once.
class AssetFiles {
public:
    // One file, or a line of a list of small ones.
    struct File {
        // The path below the folder, without the ending.
        std::string path;
        // The name for messages, and to read the file: "UI/Dialogs.json", or "Skins.list:12".
        std::string name;
        // ".json" for lines, too.
        std::string ending;
        // What the line says; empty for a file of its own.
        std::string line;
    };

    // The program's own files: in the folder assets/ beside the program or above it, unless told otherwise.
    static std::shared_ptr<AssetFiles> Own();
    // Tells all clients of this program where its own files are. Called before there is any.
    static void SetOwnFolder(std::string folder);
    explicit AssetFiles(std::string folder);

    const std::string& Folder() const { return folder; }
    const std::vector<File>& All() const { return files; }
    // What a .json file says; null, and a line in the log, when it can't be read.
    std::shared_ptr<const Json> Parse(const File& file);

private:
    void AddLines(const File& list);

    std::string folder;
    std::vector<File> files;
    Mutex mutex;
    // A program with one client needs the memory more than the time.
    bool isKept GUARDED_BY(mutex) = false;
    std::map<const File*, std::shared_ptr<const Json>> kept GUARDED_BY(mutex);
};

}  // namespace game
