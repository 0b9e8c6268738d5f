#include "utils/Database.h"

#include <sqlite3.h>

#include <cstdio>

std::string Database::Row::text(int column) const {
    // The text is fetched before its length, since fetching may convert the value and change the
    // length. NULL reads as empty.
    auto bytes = reinterpret_cast<const char*>(sqlite3_column_text(m_statement, column));
    return bytes ? std::string(bytes, size_t(sqlite3_column_bytes(m_statement, column))) : std::string();
}

int Database::Row::integer(int column) const {
    return sqlite3_column_int(m_statement, column);
}

bool Database::open(const std::string& path) {
    close();
    m_damaged = false;
    // With a write-ahead log, a single change need not wait for the disk.
    const bool opened =
        succeeded(sqlite3_open(path.c_str(), &m_connection)) && exec("PRAGMA journal_mode=WAL") &&
        exec("PRAGMA synchronous=NORMAL") &&
        exec("PRAGMA integrity_check(1)", {}, [&](Row row) { m_damaged = row.text(0) != "ok"; });
    if (opened && !m_damaged) return true;
    close();
    return false;
}

void Database::close() {
    // SQLite refuses to close a connection that still has statements, so they go first.
    for (auto& [sql, statement] : m_statements) sqlite3_finalize(statement);
    m_statements.clear();
    sqlite3_close(m_connection);
    m_connection = nullptr;
}

void Database::remove(const std::string& path) {
    for (const char* suffix : {"", "-wal", "-shm", "-journal"}) std::remove((path + suffix).c_str());
}

bool Database::exec(const char* sql, Values values, const std::function<void(Row)>& onRow) {
    if (!m_connection) return false;
    auto known = m_statements.find(sql);
    if (known == m_statements.end()) {
        sqlite3_stmt* prepared = nullptr;
        if (!succeeded(sqlite3_prepare_v2(m_connection, sql, -1, &prepared, nullptr))) return false;
        known = m_statements.emplace(sql, prepared).first;
    }
    sqlite3_stmt* statement = known->second;
    for (int place = 1; auto& value : values) {
        // A null pointer would bind NULL instead of an empty text. SQLITE_STATIC makes no copy, so
        // the texts must last until the bindings are cleared below.
        if (auto text = std::get_if<std::string_view>(&value))
            sqlite3_bind_text(statement, place++, text->empty() ? "" : text->data(), int(text->size()),
                              SQLITE_STATIC);
        else
            sqlite3_bind_int64(statement, place++, std::get<int64_t>(value));
    }
    int result;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW)
        if (onRow) onRow(Row(statement));
    sqlite3_reset(statement);
    sqlite3_clear_bindings(statement);
    return succeeded(result);
}

bool Database::transaction(const std::function<bool()>& changes) {
    if (!exec("BEGIN TRANSACTION")) return false;
    if (!changes() || !exec("COMMIT")) {
        exec("ROLLBACK");
        return false;
    }
    // With synchronous=NORMAL a commit does not sync the log; the checkpoint does, before it moves
    // pages into the database file.
    exec("PRAGMA wal_checkpoint");
    return true;
}

const char* Database::lastError() const {
    return m_connection ? sqlite3_errmsg(m_connection) : "not open";
}

bool Database::succeeded(int result) {
    m_damaged |= result == SQLITE_CORRUPT || result == SQLITE_NOTADB;
    return result == SQLITE_OK || result == SQLITE_DONE;
}
