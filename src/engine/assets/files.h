#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game {

// Reads and writes whole files. Failures are logged, not thrown.
class Files {
public:
    static std::string Join(std::string_view folder, std::string_view name);
    static bool Exists(const std::string& path);
    // Makes a folder with all folders above it. True when it's there afterwards.
    static bool CreateFolder(const std::string& path);

    // None when there is no such file, or (logged) it can't be read.
    static std::optional<std::string> Read(const std::string& path);
    // Replaces the file in one step: whatever happens, it holds the old content or the new. Only its user can
    // read it.
    static bool Write(const std::string& path, std::string_view content);
    // What the file holds. When there is none yet it gets this content; programs that do so at once all read the
    // same. Empty when it can't be written.
    static std::string ReadOrMake(const std::string& path, std::string_view content);

    // Read and Write for files that can be made anew: one that was damaged since reads as none.
    static std::optional<std::string> ReadCached(const std::string& path);
    static bool WriteCached(const std::string& path, std::string_view content);

    // Where the current client may put files that it can do without: the system's folder, unless set.
    static const std::string& TemporaryFolder();
    static void SetTemporaryFolder(std::string folder);
};

}  // namespace game
