#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/base/error.h"

struct sqlite3;
struct sqlite3_stmt;

namespace game {

// The text of a statement, which is always a literal: no value can ever become a part of it.
struct Sql {
    consteval Sql(const char* text) : text(text) {}
    const char* text;
};

// The database file is damaged.
class DamagedFileException : public InvalidOperationException {
public:
    using InvalidOperationException::InvalidOperationException;
};

// The file can't be kept: what it says tells the player what to do.
class StorageException : public InvalidOperationException {
public:
    using InvalidOperationException::InvalidOperationException;
};

// A database: one SQLite file, for one thread of one process. Values travel as parameters, one "?" each, or
// "?1" to use one twice:
//
//     data.Run("UPDATE player SET name = ? WHERE id = ?", name, player);
//     const auto name = data.Find<std::string>("SELECT name FROM player WHERE id = ?", player);
//     for (const auto& [file, bytes] : data.All<std::string, Bytes>("SELECT name, bytes FROM file")) ...
//
// Values are numbers, enumerations, texts, bytes, and a std::optional of these for NULL. What fails throws
// InvalidOperationException.
class Database {
public:
    using Bytes = std::vector<uint8_t>;
    // An encoded message: Run("INSERT ...", Blob{schema::Encode(message)}). Read back as std::string.
    struct Blob {
        std::string bytes;
    };

    // Makes the file when it isn't there. An empty name is a database in memory.
    explicit Database(const std::string& file);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    // Returns how many rows it changed.
    template <class... Params>
    int Run(Sql sql, const Params&... params) {
        Query query(*this, sql, params...);
        while (query.Next()) {
        }
        return query.ChangedRows();
    }
    // Makes a table unless it is there. DamagedFileException when that one lacks a column.
    void MakeTable(Sql sql);
    // A row is a std::tuple, or the plain value when there is one column.
    template <class... Columns, class... Params>
    auto All(Sql sql, const Params&... params) {
        std::vector<typename RowOf<Columns...>::Type> rows;
        Query query(*this, sql, params...);
        while (query.Next()) rows.push_back(query.Row<Columns...>());
        return rows;
    }
    // The first row, if there is any.
    template <class... Columns, class... Params>
    auto Find(Sql sql, const Params&... params) {
        std::optional<typename RowOf<Columns...>::Type> row;
        Query query(*this, sql, params...);
        if (query.Next()) row = query.Row<Columns...>();
        return row;
    }
    // The id of the row inserted last.
    int64_t LastId() const;

private:
    template <class... Columns>
    struct RowOf {
        using Type = std::tuple<Columns...>;
    };
    template <class Column>
    struct RowOf<Column> {
        using Type = Column;
    };

    // One use of a statement. Its values are counted from 0.
    class Query {
    public:
        template <class... Params>
        Query(Database& data, Sql sql, const Params&... params) : data(data), statement(data.Prepare(sql)) {
            int index = 0;
            (Bind(index++, params), ...);
        }
        ~Query();

        // Whether there is another row.
        bool Next();
        int ChangedRows() const;

        template <class... Columns>
        typename RowOf<Columns...>::Type Row() const {
            int column = 0;
            // Braces keep the order.
            return typename RowOf<Columns...>::Type{Read<Columns>(column++)...};
        }

    private:
        template <class T>
        void Bind(int index, const T& value) {
            if constexpr (std::is_floating_point_v<T>) {
                BindNumber(index, value);
            } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
                BindInteger(index, int64_t(value));
            } else if constexpr (std::is_same_v<T, Bytes>) {
                BindBytes(index, value);
            } else if constexpr (std::is_same_v<T, Blob>) {
                BindBytes(index, Bytes(value.bytes.begin(), value.bytes.end()));
            } else {
                BindText(index, value);
            }
        }
        // Without a value it stays NULL.
        template <class T>
        void Bind(int index, const std::optional<T>& value) {
            if (value) Bind(index, *value);
        }
        template <class T>
        T Read(int column) const {
            if constexpr (std::is_floating_point_v<T>) {
                return T(ReadNumber(column));
            } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
                return T(ReadInteger(column));
            } else if constexpr (std::is_same_v<T, Bytes>) {
                return ReadBytes(column);
            } else if constexpr (std::is_same_v<T, std::string>) {
                return ReadText(column);
            } else {
                return IsNull(column) ? T() : T(Read<typename T::value_type>(column));
            }
        }

        void BindInteger(int index, int64_t value);
        void BindNumber(int index, double value);
        void BindText(int index, std::string_view value);
        void BindBytes(int index, const Bytes& value);
        bool IsNull(int column) const;
        int64_t ReadInteger(int column) const;
        double ReadNumber(int column) const;
        std::string ReadText(int column) const;
        Bytes ReadBytes(int column) const;

        Database& data;
        sqlite3_stmt* const statement;
    };

    sqlite3_stmt* Prepare(Sql sql);
    void Close();
    void Check(int result) const;

    const std::string file;
    sqlite3* handle = nullptr;
    // The statements so far, each of which is prepared once.
    std::unordered_map<const char*, sqlite3_stmt*> statements;
};

// A transaction: undoes everything since it was made, unless it is committed. Transactions don't nest.
class Transaction {
public:
    explicit Transaction(Database& data) : data(data) { data.Run("BEGIN"); }
    ~Transaction();
    void Commit();

private:
    Database& data;
    bool isOpen = true;
};

}  // namespace game
