#pragma once

#include <cstdint>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/data/JsonValue.h"

struct sqlite3;
struct sqlite3_stmt;

namespace game::service {

enum class eTrouble {
    Damage,     // the file is no sound database
    Statement,  // it does not fit the schema, or breaks a constraint
    Disk,       // full, failing or closed to us
    Other,
};

class DatabaseError : public std::runtime_error {
public:
    DatabaseError(const std::string& text, eTrouble trouble)
        : std::runtime_error(text), Trouble(trouble) {}

    const eTrouble Trouble;
};

// A statement. Only a literal makes one, so no text from outside can become part of it.
struct Sql {
    consteval Sql(const char* text) : Text(text) {}
    const char* Text;
};

// One SQLite file. Whatever fails throws a DatabaseError. Statements may call `checksum(...)`.
class Database {
public:
    using Parameter = std::variant<std::int64_t, double, std::string_view>;
    using Parameters = std::initializer_list<Parameter>;

    explicit Database(const std::string& path);  // ":memory:" for none
    Database(const Database&) = delete;
    ~Database();

    void RunScript(Sql statements);
    int Run(Sql sql, Parameters parameters = {});  // answers how many rows it has changed

    // Rows are objects whose keys are the names of the columns.
    engine::JsonValue All(Sql sql, Parameters parameters = {});
    engine::JsonValue First(Sql sql, Parameters parameters = {});  // null when there is none
    // Runs the statements that a query composes from the schema, and answers all their rows.
    engine::JsonValue RunComposed(Sql query);

    bool HasUncommittedWrites() const;
    void RollBack() noexcept;  // if a transaction is open

    // The whole database as the contents of a file.
    std::string Image();

private:
    sqlite3_stmt* Prepare(Sql sql);
    void ReadRows(sqlite3_stmt* statement, engine::JsonValue& rows);
    void Check(int result) const;

    sqlite3* _handle = nullptr;
    std::map<const char*, sqlite3_stmt*> _statements;  // by the address of their literal
};

}  // namespace game::service
