#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace DevServer {

struct DatabaseError : std::runtime_error {
    using runtime_error::runtime_error;
};

// The database stores short lists of numbers as texts.
std::string JoinNumbers(const std::vector<int>& numbers);
std::vector<int> ParseNumbers(std::string_view text);

// The rows of a query. Values are bound, never part of its text.
//
//     for (Rows role = database.Query("SELECT name, level FROM roles WHERE id = ?", id); role.Next();)
//         role.Into(message.Name, message.Level);
class Rows {
public:
    bool Next();

    // Writes each column into the variable at its place: a number, a text or a list of numbers. std::ignore
    // skips a column. Throws DatabaseError if there are more or fewer columns than variables.
    template <class... Variables> void Into(Variables&... variables) const {
        ExpectColumns(sizeof...(variables));
        int column = 0;
        (Read(column++, variables), ...);
    }

    std::int64_t Number(int column) const;
    std::string Text(int column) const;   // also for bytes

private:
    friend class Database;

    struct Finalize {
        void operator()(sqlite3_stmt* statement) const;
    };

    void Bind(int place, std::int64_t value);
    void Bind(int place, std::string_view value);
    void ExpectColumns(int count) const;

    template <class T> void Read(int column, T& variable) const {
        if constexpr (requires { variable = Text(column); }) {
            variable = Text(column);
        } else if constexpr (requires { variable.clear(); }) {
            const std::vector<int> numbers = ParseNumbers(Text(column));
            variable.assign(numbers.begin(), numbers.end());
        } else
            variable = T(Number(column));
    }

    std::unique_ptr<sqlite3_stmt, Finalize> statement_;
};

int Number(Rows row, int column = 0);   // the number in the first row; 0: no rows

// An SQLite file, or ":memory:" for none.
class Database {
public:
    explicit Database(const std::string& file);
    Database(const Database&) = delete;

    template <class... Values> Rows Query(std::string_view sql, const Values&... values) {
        Rows rows = Prepare(sql);
        int place = 0;
        (rows.Bind(++place, values), ...);
        return rows;
    }

    // Executes a statement, and returns how many rows have changed.
    template <class... Values> int Do(std::string_view sql, const Values&... values) {
        Query(sql, values...).Next();
        return LastChangeCount();
    }

    std::int64_t LastId() const;   // the id of the row inserted last
    int ChangedRowCount() const;   // number of changed rows since the start
    bool InTransaction() const;

    // The players in changed rows, until somebody takes them. Columns that refer to `roles` name them.
    std::vector<std::int64_t> touched;

private:
    struct Close {
        void operator()(sqlite3* database) const;
    };

    Rows Prepare(std::string_view sql);
    int LastChangeCount() const;

    std::map<std::string, std::vector<int>> playerColumns_;   // by table
    std::unique_ptr<sqlite3, Close> database_;
};

// Changes made during its lifetime are undone unless Commit() is called. Transactions can be nested.
class Transaction {
public:
    explicit Transaction(Database& database);
    ~Transaction();
    Transaction(const Transaction&) = delete;
    void Commit();   // if it throws DatabaseError, nothing is kept

private:
    Database& database_;
    bool open_ = true;
};

// ---- upgrades.cpp
std::span<const char* const> Upgrades();   // what each version of this server has changed in the file, as SQL
}   // namespace DevServer
