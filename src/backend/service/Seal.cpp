/*
 * Adds up a checksum of each schema entry and each row, and keeps the total in the table seal.
 * Because it is a plain sum, the order of rows does not matter and triggers can adjust it row by
 * row. Keep accepts whatever it finds as true, so IsUnbroken has to be asked before it.
 */
#include "backend/service/Seal.h"

namespace game::service::Seal {

// For each table the call that sums up one of its rows, in which "{row}" stands for the row's name.
static constexpr Sql RowSums = R"(
    CREATE TEMP VIEW IF NOT EXISTS rowSums AS
    SELECT t.name AS name,
           printf('checksum(%Q, %s)', t.name, group_concat(printf('{row}."%w"', c.name))) AS call
    FROM main.sqlite_schema AS t, pragma_table_info(t.name, 'main') AS c
    WHERE t.type = 'table' AND t.name != 'seal' AND t.name NOT LIKE 'sqlite%' GROUP BY t.name)";

// The view leaves out seal itself, whose row would otherwise change the very sum that it holds.
static std::int64_t SumOfAll(Database& database) {
    database.RunScript(RowSums);
    std::int64_t sum =
        database
            .First("SELECT sum(checksum(type, name, tbl_name, sql)) AS sum FROM main.sqlite_schema")
                ["sum"]
            .ToWhole();
    const engine::JsonValue sums = database.RunComposed(R"(
        SELECT printf('SELECT sum(%s) AS sum FROM main."%w" AS r', replace(call, '{row}', 'r'), name)
        FROM rowSums)");
    for (const engine::JsonValue& table : sums.Elements()) sum += table["sum"].ToWhole();
    return sum;
}

void Keep(Database& database) {
    // The table has to exist before SumOfAll runs, as the sum covers its schema entry too.
    database.RunScript(
        "CREATE TABLE IF NOT EXISTS seal (id INTEGER PRIMARY KEY, sum INTEGER NOT NULL)");
    database.Run(
        "INSERT INTO seal VALUES (1, ?1) ON CONFLICT DO UPDATE SET sum = ?1 WHERE sum != ?1",
        {SumOfAll(database)});
    // Without this, the row that a REPLACE removes would fire no trigger.
    database.RunScript("PRAGMA recursive_triggers = ON");
    // If a row's checksum goes from 7 to 12, a sum of 100 becomes 100 + 12 - 7 = 105. An insert
    // subtracts 0 and a delete adds 0. Temporary triggers stay out of main.sqlite_schema, so they
    // do not alter the sum.
    database.RunComposed(R"(
        SELECT printf('CREATE TEMP TRIGGER "%w %s" AFTER %s ON main."%w" BEGIN '
                      || 'UPDATE seal SET sum = sum + %s - %s; END', name, column1, column1, name,
                      iif(column1 = 'DELETE', 0, replace(call, '{row}', 'new')),
                      iif(column1 = 'INSERT', 0, replace(call, '{row}', 'old')))
        FROM rowSums, (VALUES ('INSERT'), ('UPDATE'), ('DELETE')))");
}

bool IsUnbroken(Database& database) {
    if (database.First("SELECT 1 FROM main.sqlite_schema WHERE 'seal' IN (name, tbl_name)")
            .IsNull())
        return true;
    return database.First("SELECT sum FROM seal")["sum"].ToWhole() == SumOfAll(database);
}

}  // namespace game::service::Seal
