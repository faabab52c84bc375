#include "backend/service/Database.h"

#include <sqlite3.h>
#include <zlib.h>

#include <span>

#include "engine/base/Token.h"

namespace game::service {

using engine::JsonValue;

namespace {

struct Binder {
    sqlite3_stmt* Statement;
    int Place;

    int operator()(std::int64_t value) const { return sqlite3_bind_int64(Statement, Place, value); }
    int operator()(double value) const { return sqlite3_bind_double(Statement, Place, value); }
    int operator()(std::string_view text) const {
        return sqlite3_bind_text64(Statement, Place, text.empty() ? "" : text.data(), text.size(),
                                   SQLITE_STATIC, SQLITE_UTF8);
    }
};

JsonValue ReadCell(sqlite3_stmt* statement, int column) {
    switch (sqlite3_column_type(statement, column)) {
        case SQLITE_NULL:
            return {};
        case SQLITE_INTEGER:
            return static_cast<std::int64_t>(sqlite3_column_int64(statement, column));
        case SQLITE_FLOAT:
            return sqlite3_column_double(statement, column);
        default:
            const auto* text =
                reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
            return std::string(text, sqlite3_column_bytes(statement, column));
    }
}

// Of each value its kind, size and bytes. A whole number sums the same however it is stored.
void Checksum(sqlite3_context* context, int count, sqlite3_value** values) {
    uLong sum = 0;
    const auto add = [&](const void* bytes, std::size_t size) {
        if (size > 0) sum = crc32_z(sum, static_cast<const Bytef*>(bytes), size);
    };
    for (sqlite3_value* value : std::span(values, count)) {
        const int type = sqlite3_value_type(value);
        if (type == SQLITE_INTEGER || type == SQLITE_FLOAT) {
            const sqlite3_int64 whole = sqlite3_value_int64(value);
            const double number = sqlite3_value_double(value) + 0.0;  // without the sign of a zero
            add(&whole, sizeof whole);
            add(&number, sizeof number);
        } else {
            const void* bytes = sqlite3_value_blob(value);
            const int form[] = {type, sqlite3_value_bytes(value)};
            add(form, sizeof form);
            add(bytes, form[1]);
        }
    }
    sqlite3_result_int64(context, static_cast<sqlite3_int64>(sum));
}

eTrouble TroubleOf(int result) {
    switch (result) {
        case SQLITE_CORRUPT:
        case SQLITE_NOTADB:
            return eTrouble::Damage;
        case SQLITE_ERROR:
        case SQLITE_CONSTRAINT:
            return eTrouble::Statement;
        case SQLITE_FULL:
        case SQLITE_IOERR:
        case SQLITE_CANTOPEN:
        case SQLITE_READONLY:
            return eTrouble::Disk;
        default:
            return eTrouble::Other;
    }
}

}  // namespace

Database::Database(const std::string& path) {
    int result = sqlite3_open(path.c_str(), &_handle);
    if (result == SQLITE_OK) {
        result =
            sqlite3_create_function(_handle, "checksum", -1, SQLITE_UTF8 | SQLITE_DETERMINISTIC,
                                    nullptr, &Checksum, nullptr, nullptr);
    }
    if (result == SQLITE_OK) return;
    sqlite3_close(_handle);
    throw DatabaseError(path + ": " + sqlite3_errstr(result), TroubleOf(result));
}

Database::~Database() {
    for (const auto& [text, statement] : _statements) sqlite3_finalize(statement);
    sqlite3_close(_handle);
}

void Database::Check(int result) const {
    if (result == SQLITE_OK || result == SQLITE_DONE) return;
    throw DatabaseError(sqlite3_errmsg(_handle), TroubleOf(result));
}

sqlite3_stmt* Database::Prepare(Sql sql) {
    sqlite3_stmt*& statement = _statements[sql.Text];
    if (!statement) Check(sqlite3_prepare_v2(_handle, sql.Text, -1, &statement, nullptr));
    return statement;
}

void Database::RunScript(Sql statements) {
    Check(sqlite3_exec(_handle, statements.Text, nullptr, nullptr, nullptr));
}

int Database::Run(Sql sql, Parameters parameters) {
    All(sql, parameters);
    return sqlite3_changes(_handle);
}

JsonValue Database::All(Sql sql, Parameters parameters) {
    sqlite3_stmt* statement = Prepare(sql);
    const engine::Token resetting([statement] {
        sqlite3_reset(statement);
        sqlite3_clear_bindings(statement);
    });
    int place = 0;
    for (const Parameter& value : parameters) Check(std::visit(Binder{statement, ++place}, value));

    JsonValue rows = JsonValue::List();
    ReadRows(statement, rows);
    return rows;
}

JsonValue Database::RunComposed(Sql query) {
    const JsonValue composed = All(query);
    JsonValue rows = JsonValue::List();
    for (const JsonValue& row : composed.Elements()) {
        const auto& [column, cell] = row.Members().front();
        const std::string text = cell.ToText();
        sqlite3_stmt* statement = nullptr;
        Check(sqlite3_prepare_v2(_handle, text.c_str(), -1, &statement, nullptr));
        const engine::Token finalizing([statement] { sqlite3_finalize(statement); });
        ReadRows(statement, rows);
    }
    return rows;
}

void Database::ReadRows(sqlite3_stmt* statement, JsonValue& rows) {
    int result;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
        JsonValue row;
        for (int column = 0; column < sqlite3_column_count(statement); ++column) {
            row.Set(sqlite3_column_name(statement, column), ReadCell(statement, column));
        }
        rows.Add(std::move(row));
    }
    Check(result);
}

JsonValue Database::First(Sql sql, Parameters parameters) { return All(sql, parameters)[0]; }

bool Database::HasUncommittedWrites() const {
    return sqlite3_txn_state(_handle, nullptr) == SQLITE_TXN_WRITE;
}

void Database::RollBack() noexcept {
    if (!sqlite3_get_autocommit(_handle))
        sqlite3_exec(_handle, "ROLLBACK", nullptr, nullptr, nullptr);
}

std::string Database::Image() {
    sqlite3_int64 size = 0;
    unsigned char* bytes = sqlite3_serialize(_handle, "main", &size, 0);
    if (!bytes) throw DatabaseError("the database cannot be copied", eTrouble::Other);
    const engine::Token freeing([bytes] { sqlite3_free(bytes); });
    return std::string(bytes, bytes + size);
}

}  // namespace game::service
