#pragma once

#include <functional>
#include <limits>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "engine/data/Csv.h"

namespace game {

class Sheet;

// The member with exactly this name.
template <class Enum>
std::optional<Enum> ParseEnum(std::string_view name) {
    const std::optional<int> value = NamesOf<Enum>().Find(name, false);
    return value ? std::optional(static_cast<Enum>(*value)) : std::nullopt;
}

// The files of the design tables, cell by cell as the loader gets them, and the faults found in
// them. Cells are checked rather than loaded rows, because loading forgives: a misspelt member of
// an enumeration silently becomes the first one.
class Workbook {
public:
    explicit Workbook(const std::string& assets);

    // A file is named as in "Stage" or "texts/shop".
    Sheet operator[](const std::string& file);
    std::vector<std::string> TextFiles() const;
    std::string English(const std::string& textKey);

    std::map<std::string, Csv> Files;
    std::vector<std::string> Faults;

private:
    std::map<std::string, std::string> _english;
};

// One row of a file.
class SheetRow {
public:
    SheetRow(Workbook& book, const std::string& file, const Csv::Row& row)
        : _book(&book), _file(&file), _row(&row) {}

    const std::string& Text(std::string_view column) const;  // an unknown column throws
    double Number(std::string_view column) const;            // 0 when it is none
    bool IsBlank(std::string_view column) const;             // empty, 0 or "none"

    // Unless it holds: "assets/tables/Stage.csv:12: chapter '0' " and the complaint.
    void Demand(bool holds, std::string_view column, std::string_view complaint) const;

private:
    Workbook* _book;
    const std::string* _file;
    const Csv::Row* _row;
};

// Some rows of a file, and the rules that can be asked of them. `columns` and `values` are lists
// with blanks, in which "need_*" stands for all that begin so. Blank cells name nothing and break
// no rule about names.
class Sheet {
public:
    using Rules = const Sheet&;
    static constexpr double NoLimit = std::numeric_limits<double>::max();

    Sheet(Workbook& book, const std::string& file);

    // Choosing rows.
    Sheet Where(std::string_view column, std::string_view values) const;
    Sheet Except(std::string_view column, std::string_view values) const;
    Sheet Filled(std::string_view column) const;
    Sheet AllButLast() const;
    std::vector<Sheet> Groups(std::string_view columns) const;  // the rows that agree in these

    const std::vector<SheetRow>& Rows() const { return _rows; }
    std::set<std::string> Values(std::string_view column) const;

    // The rows as a whole.
    Rules AtLeast(int count, std::string_view what) const;
    Rules Has(std::string_view column, std::string_view values) const;
    Rules Unique(std::string_view columns) const;                 // taken together
    Rules Counts(std::string_view columns, int first = 1) const;  // without a gap
    Rules Rises(std::string_view columns) const;                  // from each row to the next
    Rules NeverFalls(std::string_view columns) const;

    // Numbers.
    Rules Within(std::string_view columns, double least, double most) const;
    Rules Positive(std::string_view columns) const;
    Rules Chance(std::string_view columns) const;  // in percent, above 0

    // Names.
    Rules OneOf(std::string_view columns, std::string_view values) const;
    Rules Refers(std::string_view columns, const Sheet& other, std::string_view key) const;
    Rules Stats(std::string_view columns) const;
    Rules Texts(std::string_view columns,
                std::string_view keys = "{0}") const;  // a list of formats
    // English has no plural of one: "{0} monsters" where the count is 1.
    Rules NoPluralOfOne(std::string_view column, std::string_view key,
                        std::string_view counts) const;
    template <class Enum>
    Rules Members(std::string_view columns) const {
        return Names(columns, "is no member of its enumeration",
                     [](const std::string& name) { return ParseEnum<Enum>(name).has_value(); });
    }

    // Each column of reward texts goes with the column of counts in the same place.
    Rules Rewards(std::string_view kinds = "reward_type*",
                  std::string_view counts = "reward_count*") const;

    Rules Each(const std::function<void(const SheetRow&)>& rule) const;

private:
    std::vector<std::string> Columns(std::string_view columns) const;
    Sheet Keep(const std::function<bool(const SheetRow&)>& isKept) const;
    Rules Names(std::string_view columns, std::string_view complaint,
                const std::function<bool(const std::string&)>& isKnown) const;
    Rules Numbers(std::string_view columns, std::string_view complaint,
                  const std::function<bool(double value, double above)>& isSound) const;

    Workbook* _book;
    const std::string* _file;
    std::vector<SheetRow> _rows;
};

}  // namespace game
