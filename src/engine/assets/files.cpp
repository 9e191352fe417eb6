#include "engine/assets/files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>

#include "engine/base/client.h"
#include "engine/base/log.h"

namespace game {

static constinit ClientLocal<std::string> temporaryFolder;

static bool Fail(const std::string& what, const std::string& path, const std::string& reason) {
    Log::Error("Files", what + " " + path + ": " + reason);
    return false;
}

std::string Files::Join(std::string_view folder, std::string_view name) {
    return (std::filesystem::path(folder) / name).string();
}

bool Files::Exists(const std::string& path) {
    std::error_code error;
    return std::filesystem::exists(path, error);
}

bool Files::CreateFolder(const std::string& path) {
    std::error_code error;
    std::filesystem::create_directories(path, error);
    return !error || Fail("Can't create", path, error.message());
}

std::optional<std::string> Files::Read(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) {
        if (errno != ENOENT && errno != ENOTDIR) Fail("Can't read", path, std::strerror(errno));
        return std::nullopt;
    }
    struct stat facts{};
    fstat(file, &facts);
    // One more, to see that it ends there.
    std::string content(size_t(facts.st_size) + 1, 0);
    size_t size = 0;
    ssize_t count;
    while ((count = read(file, content.data() + size, content.size() - size)) != 0) {
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) break;
        size += size_t(count);
        if (size == content.size()) content.resize(size * 2);
    }
    const std::string reason = std::strerror(errno);
    close(file);
    if (count < 0) {
        Fail("Can't read", path, reason);
        return std::nullopt;
    }
    content.resize(size);
    return content;
}

bool Files::Write(const std::string& path, std::string_view content) {
    // A name of its own: other programs may write the same file now.
    std::string fresh = path + ".XXXXXX";
    const int file = mkostemp(fresh.data(), O_CLOEXEC);
    if (file < 0) return Fail("Can't write", path, std::strerror(errno));
    bool isWritten = true;
    for (size_t at = 0; isWritten && at < content.size();) {
        const ssize_t count = write(file, content.data() + at, content.size() - at);
        if (count < 0 && errno == EINTR) continue;
        isWritten = count > 0;
        at += size_t(std::max<ssize_t>(count, 0));
    }
    // On the disk before it takes the old one's place.
    isWritten = isWritten && fsync(file) == 0;
    isWritten = close(file) == 0 && isWritten;
    if (isWritten && rename(fresh.c_str(), path.c_str()) == 0) return true;
    const std::string reason = std::strerror(errno);
    unlink(fresh.c_str());
    return Fail("Can't write", path, reason);
}

std::string Files::ReadOrMake(const std::string& path, std::string_view content) {
    // Others wait until the folder is closed.
    const int folder =
        open(std::filesystem::path(path).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    flock(folder, LOCK_EX);
    std::string kept = Read(path).value_or("");
    if (kept.empty() && Write(path, content)) kept = content;
    close(folder);
    return kept;
}

// Stands behind the content.
static std::string SealOf(std::string_view content) {
    const uint64_t facts[] = {content.size(), std::hash<std::string_view>()(content)};
    return {reinterpret_cast<const char*>(facts), sizeof(facts)};
}

std::optional<std::string> Files::ReadCached(const std::string& path) {
    std::optional<std::string> file = Read(path);
    const size_t sealSize = SealOf("").size();
    if (!file || file->size() < sealSize) return std::nullopt;
    const std::string seal = file->substr(file->size() - sealSize);
    file->resize(file->size() - sealSize);
    if (seal != SealOf(*file)) return std::nullopt;
    return file;
}

bool Files::WriteCached(const std::string& path, std::string_view content) {
    return Write(path, std::string(content) + SealOf(content));
}

const std::string& Files::TemporaryFolder() {
    if (temporaryFolder->empty()) *temporaryFolder = std::filesystem::temp_directory_path().string();
    return *temporaryFolder;
}

void Files::SetTemporaryFolder(std::string folder) {
    *temporaryFolder = std::move(folder);
}

}  // namespace game
