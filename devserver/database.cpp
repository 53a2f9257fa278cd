/*
 * Wraps SQLite: opens and upgrades the database file, runs statements with bound values, and
 * reports failures as DatabaseError. Query prepares a statement and binds its values; nothing runs
 * until Next steps it, which Do does once. The constructor's order matters: the function lower
 * comes before the upgrades, and the columns naming players are looked up after them. From then on
 * a hook adds the players of each changed row to `touched`, where they stay until a caller removes
 * them. Transaction groups changes with savepoints on the same connection.
 */
#include "devserver/database.h"
#include "base/format.h"
#include "base/numbers.h"
#include "base/text.h"
#include "protocol/mode_rules.h"
#include <cwctype>
#define SQLITE_ENABLE_PREUPDATE_HOOK   // the system's library has it
#include <sqlite3.h>

namespace DevServer {
namespace {
// The handle is null if SQLite couldn't even allocate it, and then there is no message to ask for.
void Check(int result, sqlite3* database) {
    if (result != SQLITE_OK) throw DatabaseError(database ? sqlite3_errmsg(database) : "out of memory");
}

// Notes the numbers in these columns of a row that is about to change.
void NoteNumbers(sqlite3* database, int change, const std::vector<int>& columns,
                 std::vector<std::int64_t>& numbers) {
    const auto note = [&](int (*read)(sqlite3*, int, sqlite3_value**), int column) {
        sqlite3_value* value = nullptr;
        // Columns that hold NULL name no player and are skipped.
        if (read(database, column, &value) == SQLITE_OK && sqlite3_value_type(value) == SQLITE_INTEGER)
            numbers.push_back(sqlite3_value_int64(value));
    };
    for (const int i : columns) {
        // An inserted row has no old values and a deleted one no new values. An update notes both:
        // moving a row from role 5 to role 8 notes 5 and 8, and one that keeps role 5 notes it
        // twice.
        if (change != SQLITE_INSERT) note(sqlite3_preupdate_old, i);
        if (change != SQLITE_DELETE) note(sqlite3_preupdate_new, i);
    }
}

// Replaces SQLite's function lower, which only knows A to Z.
void Lower(sqlite3_context* context, int, sqlite3_value** values) {
    static const locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    const auto* const text = reinterpret_cast<const char*>(sqlite3_value_text(values[0]));
    // NULL stays NULL, and without the locale the text is returned unchanged.
    if (!text || !letters) return sqlite3_result_value(context, values[0]);
    std::u16string units = ToUtf16(text);
    for (char16_t& unit : units) unit = char16_t(towlower_l(unit, letters));
    const std::string lower = ToUtf8(units);
    // SQLite has to copy the text, because the string is destroyed on return.
    sqlite3_result_text(context, lower.c_str(), int(lower.size()), SQLITE_TRANSIENT);
}

// The columns of all tables that refer to `roles`, each with its table.
constexpr const char* referringToRoles = R"(
SELECT tables.name, columns.cid FROM sqlite_schema AS tables, pragma_table_info(tables.name) AS columns
JOIN pragma_foreign_key_list(tables.name) AS keys ON keys."from" = columns.name WHERE keys."table" = 'roles'
)";
}   // namespace

void Rows::Finalize::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
// Unlike sqlite3_close, this puts off closing while statements exist, so Rows may outlive their
// Database.
void Database::Close::operator()(sqlite3* database) const { sqlite3_close_v2(database); }

void Rows::Bind(int place, std::int64_t value) {
    Check(sqlite3_bind_int64(statement_.get(), place, value), sqlite3_db_handle(statement_.get()));
}

// The text is copied, since a temporary passed to Query is gone before Next runs the statement.
void Rows::Bind(int place, std::string_view value) {
    Check(sqlite3_bind_text(statement_.get(), place, value.data(), int(value.size()), SQLITE_TRANSIENT),
          sqlite3_db_handle(statement_.get()));
}

// A row and the end are both results other than SQLITE_OK, so they must not reach Check. Don't
// call this again after false: SQLite would start the statement anew.
bool Rows::Next() {
    const int result = sqlite3_step(statement_.get());
    if (result != SQLITE_ROW && result != SQLITE_DONE) Check(result, sqlite3_db_handle(statement_.get()));
    return result == SQLITE_ROW;
}

std::int64_t Rows::Number(int column) const { return sqlite3_column_int64(statement_.get(), column); }

std::string Rows::Text(int column) const {
    // SQLite returns null for NULL and for empty bytes; both become an empty string. The explicit
    // size keeps zero bytes within the data.
    const void* const bytes = sqlite3_column_blob(statement_.get(), column);
    const int size = sqlite3_column_bytes(statement_.get(), column);
    return bytes ? std::string(static_cast<const char*>(bytes), size) : std::string();
}

void Rows::ExpectColumns(int count) const {
    if (const int columns = sqlite3_column_count(statement_.get()); columns != count)
        throw DatabaseError(Format("{0} columns are read into {1} variables: {2}", columns, count,
                                   sqlite3_sql(statement_.get())));
}

int Number(Rows row, int column) { return row.Next() ? int(row.Number(column)) : 0; }

Database::Database(const std::string& file) {
    sqlite3* database = nullptr;
    const int result = sqlite3_open(file.c_str(), &database);
    // Taken over before the check, because a failed open usually leaves a handle too, which must
    // be closed.
    database_.reset(database);
    Check(result, database);
    const auto run = [&](const std::string& sql) {
        Check(sqlite3_exec(database, sql.c_str(), nullptr, nullptr, nullptr), database);
    };
    Check(sqlite3_create_function(database, "lower", 1, SQLITE_UTF8 | SQLITE_DETERMINISTIC, nullptr, Lower,
                                  nullptr, nullptr),
          database);
    constexpr int busyTimeoutMs = 1000;   // while another program writes to the file
    sqlite3_busy_timeout(database, busyTimeoutMs);
    // SQLite keeps this setting for each connection, not in the file, so it is needed at every
    // start.
    run("PRAGMA foreign_keys = ON");
    run("PRAGMA journal_mode = WAL");   // so that readers, such as a backup, don't block anybody
    const auto upgrades = Upgrades();
    // Counts the upgrades already applied; a new file has 0. With 3 applied out of 5, the entries
    // 3 and 4 run and the number ends at 5, so existing entries must keep their places.
    const auto oldUpgradeCount = std::size_t(Number(Query("PRAGMA user_version")));
    if (oldUpgradeCount > upgrades.size())
        throw DatabaseError("The account database was written by a newer version of the server");
    for (std::size_t i = oldUpgradeCount; i < upgrades.size(); ++i)
        run("BEGIN;" + std::string(upgrades[i]) + "PRAGMA user_version = " + std::to_string(i + 1) +
            "; COMMIT");
    playerColumns_["roles"] = {0};   // the id
    for (Rows column = Query(referringToRoles); column.Next();)
        playerColumns_[column.Text(0)].push_back(int(column.Number(1)));
    const auto beforeChange = [](void* self, sqlite3* file, int change, auto, const char* table, auto, auto) {
        auto& own = *static_cast<Database*>(self);
        NoteNumbers(file, change, own.playerColumns_[table], own.touched);
    };
    // Registered after the upgrades, so their changes touch nobody. SQLite keeps the pointer, so
    // this object must stay at its address.
    sqlite3_preupdate_hook(database, beforeChange, this);
    // Temporary views vanish with the connection, so a changed rule for ranked modes applies at
    // the next start without an upgrade.
    run("CREATE TEMP VIEW ranked AS SELECT * FROM fought WHERE mode IN (" +
        JoinNumbers(MobaRoom::NumbersOf(MobaRoom::IsRanked)) + ")");
    // Without the computer's members of legions, whose accounts have no password.
    run("CREATE TEMP VIEW people AS SELECT roles.id, roles.name FROM roles JOIN accounts ON account = "
        "accounts.id WHERE digest != ''");
}

// Compiles only the first statement in the text; the constructor uses sqlite3_exec for its
// scripts.
Rows Database::Prepare(std::string_view sql) {
    sqlite3_stmt* statement = nullptr;
    Check(sqlite3_prepare_v2(database_.get(), sql.data(), int(sql.size()), &statement, nullptr),
          database_.get());
    Rows rows;
    rows.statement_.reset(statement);
    return rows;
}

// Counts for the last insert, update or delete. Other statements leave the old number, so what Do
// returns for them means nothing.
int Database::LastChangeCount() const { return sqlite3_changes(database_.get()); }
std::int64_t Database::LastId() const { return sqlite3_last_insert_rowid(database_.get()); }
int Database::ChangedRowCount() const { return sqlite3_total_changes(database_.get()); }
bool Database::InTransaction() const { return !sqlite3_get_autocommit(database_.get()); }

// Nested transactions share the name. SQLite picks the innermost savepoint of that name, so they
// must end in reverse order of their start.
Transaction::Transaction(Database& database) : database_(database) { database_.Do("SAVEPOINT part"); }

Transaction::~Transaction() {
    if (!open_ || !database_.InTransaction()) return;   // some errors have already undone everything
    try {
        // Rolling back keeps the savepoint itself, so it has to be released as well.
        database_.Do("ROLLBACK TO part");
        database_.Do("RELEASE part");
    } catch (const DatabaseError&) {   // the next transaction then can't begin, and reports it
    }
}

void Transaction::Commit() {
    database_.Do("RELEASE part");
    // Reached only if the release worked; otherwise the destructor still undoes the changes.
    open_ = false;
}

std::string JoinNumbers(const std::vector<int>& numbers) {
    std::string text;
    for (const int number : numbers) text += (text.empty() ? "" : ",") + std::to_string(number);
    return text;
}

// A piece that isn't a number becomes 0 and keeps its place: "4,x" gives 4 and 0.
std::vector<int> ParseNumbers(std::string_view text) {
    std::vector<int> numbers;
    for (const std::string& number : SplitNonEmpty(text, ","))
        numbers.push_back(ParseNumber<int>(number).value_or(0));
    return numbers;
}
}   // namespace DevServer
