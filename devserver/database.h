#pragma once
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace DevServer {

struct DatabaseError : std::runtime_error {
    using runtime_error::runtime_error;
};

// Rows of a query. Values are never part of its text.
//
//     for (Rows role = database.Query("SELECT name FROM roles WHERE id = ?", id); role.Next();)
//         Show(role.Text(0));
class Rows {
public:
    bool Next();
    std::int64_t Number(int column) const;
    std::string Text(int column) const;   // also bytes

private:
    friend class Database;
    struct Finalize {
        void operator()(sqlite3_stmt* statement) const;
    };
    void Bind(int place, std::int64_t value);
    void Bind(int place, std::string_view value);

    std::unique_ptr<sqlite3_stmt, Finalize> statement_;
};
int Number(Rows row, int column = 0);   // of the first row; 0: there is none

// An SQLite file, or ":memory:".
class Database {
public:
    explicit Database(const std::string& file);
    Database(const Database&) = delete;

    template <class... Values> Rows Query(const char* sql, const Values&... values) {
        Rows rows = Prepare(sql);
        int place = 0;
        (rows.Bind(++place, values), ...);
        return rows;
    }
    // Does it, and returns how many rows have changed.
    template <class... Values> int Do(const char* sql, const Values&... values) {
        Query(sql, values...).Next();
        return Changes();
    }
    std::int64_t LastId() const;   // of the row that was inserted last
    int Changed() const;           // rows since the start
    bool InTransaction() const;

    // All numbers in rows that have changed, until somebody takes them. Those of the players whom it concerns
    // are among them.
    std::vector<std::int64_t> touched;

private:
    struct Close {
        void operator()(sqlite3* database) const;
    };
    Rows Prepare(const char* sql);
    int Changes() const;

    std::unique_ptr<sqlite3, Close> database_;
};

// What is changed while it lives stays only if Keep() is called. There may be another one within it.
class Transaction {
public:
    explicit Transaction(Database& database);
    ~Transaction();
    Transaction(const Transaction&) = delete;
    void Keep();   // throws DatabaseError: nothing stays

private:
    Database& database_;
    bool open_ = true;
};

// Short lists of numbers are texts in there.
std::string ListText(const std::vector<int>& numbers);
std::vector<int> NumbersIn(std::string_view text);
}   // namespace DevServer
