#include "localbackend/database.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>

#include "engine/base/error.h"

namespace game {

Database::Database(const std::string& file) : file(file) {
    if (!file.empty()) {
        // Messages and proofs are nobody else's business; the files beside it get the same rights.
        const int made = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        fchmod(made, 0600);
        close(made);
    }
    const int result = sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &handle);
    try {
        Check(result);
        // Nobody else opens the file. What was committed survives the end of this process in any case; only a
        // power cut may take the last changes.
        Run("PRAGMA locking_mode = EXCLUSIVE");
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = NORMAL");
        Run("PRAGMA foreign_keys = ON");
    } catch (...) {
        Close();
        throw;
    }
}

Database::~Database() {
    Close();
}

void Database::Close() {
    for (const auto& [text, statement] : statements) sqlite3_finalize(statement);
    sqlite3_close(handle);
}

void Database::MakeTable(Sql sql) {
    Run(sql);
    Database fresh("");
    fresh.Run(sql);
    for (const auto& [table, column] :
         fresh.All<std::string, std::string>("SELECT made.name, info.name FROM sqlite_master AS made, "
                                             "pragma_table_info(made.name) AS info")) {
        if (!Find<int>("SELECT 1 FROM pragma_table_info(?) WHERE name = ? COLLATE NOCASE", table, column))
            throw DamagedFileException("no column " + column + " in " + table + " (" + file + ")");
    }
}

int64_t Database::LastId() const {
    return sqlite3_last_insert_rowid(handle);
}

sqlite3_stmt* Database::Prepare(Sql sql) {
    sqlite3_stmt*& statement = statements[sql.text];
    if (!statement)
        Check(sqlite3_prepare_v3(handle, sql.text, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr));
    return statement;
}

void Database::Check(int result) const {
    if (result == SQLITE_OK) return;
    const bool isFull = result == SQLITE_FULL || sqlite3_system_errno(handle) == ENOSPC;
    switch (result & 0xFF) {
        case SQLITE_FULL:
        case SQLITE_IOERR:
        case SQLITE_READONLY:
        case SQLITE_CANTOPEN:
            throw StorageException(
                isFull ? "There is no space left for " + file + ". Free some and start again."
                       : "Can't write " + file +
                             ". Make its folder writable, or choose another one with --data.");
        case SQLITE_BUSY:
            throw StorageException("Another program uses " + file +
                                   ". End that one, or choose another folder with --data.");
        case SQLITE_CORRUPT:
        case SQLITE_NOTADB:
            throw DamagedFileException(std::string("SQLite: ") + sqlite3_errmsg(handle) + " (" + file + ")");
        default:
            throw InvalidOperationException(std::string("SQLite: ") + sqlite3_errmsg(handle) +
                                            (file.empty() ? "" : " (" + file + ")"));
    }
}

Database::Query::~Query() {
    sqlite3_reset(statement);
    sqlite3_clear_bindings(statement);
}

bool Database::Query::Next() {
    const int result = sqlite3_step(statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE) data.Check(result);
    return result == SQLITE_ROW;
}

int Database::Query::ChangedRows() const {
    return sqlite3_changes(data.handle);
}

void Database::Query::BindInteger(int index, int64_t value) {
    data.Check(sqlite3_bind_int64(statement, index + 1, value));
}
void Database::Query::BindNumber(int index, double value) {
    data.Check(sqlite3_bind_double(statement, index + 1, value));
}
void Database::Query::BindText(int index, std::string_view value) {
    data.Check(sqlite3_bind_text64(statement, index + 1, value.data() ? value.data() : "", value.size(),
                                   SQLITE_TRANSIENT, SQLITE_UTF8));
}
void Database::Query::BindBytes(int index, const Bytes& value) {
    // Without an address it would be NULL.
    const void* const bytes = value.empty() ? static_cast<const void*>("") : value.data();
    data.Check(sqlite3_bind_blob64(statement, index + 1, bytes, value.size(), SQLITE_TRANSIENT));
}

bool Database::Query::IsNull(int column) const {
    return sqlite3_column_type(statement, column) == SQLITE_NULL;
}
int64_t Database::Query::ReadInteger(int column) const {
    return sqlite3_column_int64(statement, column);
}
double Database::Query::ReadNumber(int column) const {
    return sqlite3_column_double(statement, column);
}
std::string Database::Query::ReadText(int column) const {
    const auto* const text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    return text ? std::string(text, size_t(sqlite3_column_bytes(statement, column))) : std::string();
}
Database::Bytes Database::Query::ReadBytes(int column) const {
    const auto* const bytes = static_cast<const uint8_t*>(sqlite3_column_blob(statement, column));
    return bytes ? Bytes(bytes, bytes + sqlite3_column_bytes(statement, column)) : Bytes();
}

Transaction::~Transaction() {
    if (!isOpen) return;
    try {
        data.Run("ROLLBACK");
    } catch (const Exception&) {
        // SQLite has undone it by itself.
    }
}

void Transaction::Commit() {
    data.Run("COMMIT");
    isOpen = false;
}

}  // namespace game
