#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <variant>

struct sqlite3;
struct sqlite3_stmt;

/// An SQLite file. Its statements are fixed texts, each prepared at its first use; values are only ever
/// bound. While it is not open, everything fails.
class Database {
public:
    using Values = std::initializer_list<std::variant<int64_t, std::string_view>>;

    /// Valid for the length of the call that gets it.
    class Row {
    public:
        explicit Row(sqlite3_stmt* statement) : m_statement(statement) {}
        std::string text(int column) const;
        int integer(int column) const;

    private:
        sqlite3_stmt* m_statement;
    };

    Database() = default;
    ~Database() { close(); }
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    /// Makes the file when it is missing. False also for one that is damaged.
    bool open(const std::string& path);
    void close();
    /// Deletes a closed database with its journals.
    static void remove(const std::string& path);

    /// One statement, to its end. A change outlives the process at once; a power cut may take back the
    /// latest.
    bool exec(const char* sql, Values values = {}, const std::function<void(Row)>& onRow = nullptr);
    /// Keeps all that `changes` does, also through a power cut, or nothing when it or the commit fails.
    bool transaction(const std::function<bool()>& changes);

    const char* lastError() const;
    /// A statement has found that the file is no sound database.
    bool isDamaged() const { return m_damaged; }

private:
    bool succeeded(int result);

    sqlite3* m_connection = nullptr;
    std::map<std::string, sqlite3_stmt*, std::less<>> m_statements;
    bool m_damaged = false;
};
