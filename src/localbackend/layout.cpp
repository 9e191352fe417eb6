#include "localbackend/layout.h"

#include <filesystem>
#include <iterator>

#include "engine/base/error.h"
#include "engine/base/log.h"

namespace game {

namespace {

// What makes each layout out of the one before it. A change of a table adds a step here, and its number
// below.
using Step = std::vector<Sql>;
const Step steps[] = {
    {"ALTER TABLE account ADD COLUMN type INTEGER NOT NULL DEFAULT 0",
     "ALTER TABLE ticket ADD COLUMN type INTEGER NOT NULL DEFAULT 0", "PRAGMA user_version = 1"},
};
constexpr Sql thisLayout = "PRAGMA user_version = 1";
constexpr int newest = std::size(steps);

// Whether the file has this layout now.
bool BringUp(Database& data, int layout) {
    Transaction transaction(data);
    if (layout == 0) {
        // The first layout had no number, and neither have new files and those of other programs.
        const int tables = *data.Find<int>("SELECT count(*) FROM sqlite_master");
        const int known = *data.Find<int>(
            "SELECT count(*) FROM sqlite_master WHERE name IN ('player', 'account', 'ticket')");
        if (tables > 0 && known < 3) return false;
        if (tables == 0) {
            data.Run(thisLayout);
            layout = newest;
        }
    }
    if (layout < 0 || layout > newest) return false;
    for (; layout < newest; ++layout) {
        for (const Sql& change : steps[layout]) data.Run(change);
    }
    transaction.Commit();
    return true;
}

// Gives the new name.
std::string PutAside(const std::string& file) {
    std::string kept;
    for (int number = 1; kept.empty() || std::filesystem::exists(kept); ++number)
        kept = file + ".old" + std::to_string(number);
    // Changes that haven't reached the file yet stand beside it, and must not reach the fresh one.
    for (const char* part : {"", "-wal", "-shm"}) {
        std::error_code error;
        std::filesystem::rename(file + part, kept + part, error);
        if (error && !*part) throw InvalidOperationException("Can't rename " + file + ": " + error.message());
    }
    return kept;
}

// Opens a file; none, with the reason, when it can't be used.
std::unique_ptr<Database> TryOpen(const std::string& file, std::string& reason) {
    try {
        auto data = std::make_unique<Database>(file);
        const auto fault = data->Find<std::string>("PRAGMA quick_check(1)");
        if (fault != "ok") throw DamagedFileException(fault.value_or("nothing can be read"));
        const int layout = *data->Find<int>("PRAGMA user_version");
        if (BringUp(*data, layout)) return data;
        reason = "has another layout, " + std::to_string(layout);
    } catch (const DamagedFileException& damage) {
        reason = "is damaged, " + damage.Message();
    }
    return nullptr;
}

}  // namespace

std::unique_ptr<Database> OpenData(const std::string& file, std::string& keptAs, std::string reason) {
    if (reason.empty()) {
        if (std::unique_ptr<Database> data = TryOpen(file, reason)) return data;
    }
    keptAs = PutAside(file);
    Log::Warning("BackEnd", file + " " + reason + "; it is kept as " + keptAs + ", and a fresh one begins");
    return OpenData(file, keptAs);
}

void RemoveDamagedRecords(Database& data) {
    // By the schema's numbers. A sale keeps its player's item: what may have been one is one again, and they can take the
    // item back.
    const Sql repairs[] = {"DELETE FROM relationship WHERE status NOT BETWEEN 1 AND 5",
                           "UPDATE request SET type = 1 WHERE type NOT IN (1, 2) AND quantity = 1",
                           "DELETE FROM request WHERE type NOT IN (1, 2)"};
    int count = 0;
    for (const Sql& repair : repairs) count += data.Run(repair);
    if (count > 0) Log::Error("BackEnd", std::to_string(count) + " damaged records are mended or removed");
}

}  // namespace game
