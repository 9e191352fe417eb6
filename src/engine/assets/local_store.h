#pragma once

#include <string>
#include <string_view>

namespace game {

// Persistence: a key-value store of preferences, small values that are saved on the device for the current
// client. Main thread only.
//
// Reads see a change at once; the next run sees it only after a flush.
class LocalStore {
public:
    // An empty text when there is none.
    static std::string GetText(std::string_view key);
    static int GetInt(std::string_view key, int defaultValue = 0);
    static bool Contains(std::string_view key);

    static void SetText(std::string_view key, std::string value);
    static void SetInt(std::string_view key, int value);
    static void Delete(std::string_view key);
    // False (and logged) when the file couldn't be written; the values stay readable in this run.
    static bool Flush();

    // The file that keeps the values; read here. Until it is set nothing outlives the client. In place of a
    // damaged file, its copy counts that was made when it was last read whole; the damaged one stays as
    // FILE.damaged.
    static void SetFile(std::string path);

private:
    struct State;
    static State& Get();
};

}  // namespace game
