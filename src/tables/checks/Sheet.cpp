/*
 * Loads the table and text files into a Workbook and judges them with small rules that can be
 * chained. The Workbook hands out a Sheet, a list of row handles that point back into it, so it
 * must outlive its sheets. Selections such as Where and Groups return narrower copies, while rules
 * such as Counts and Refers look at the rows and add their complaints to the shared Faults. A
 * broken rule does not stop the check, but a missing file or column throws DataError. Most number
 * rules go through Numbers and most name rules through Names, and both report through Demand.
 */
#include "tables/checks/Sheet.h"

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "core/rewards/Rewards.h"
#include "engine/base/Errors.h"
#include "engine/base/Text.h"
#include "stats/Stat.h"
#include "tables/Localized.h"
#include "tables/collection/CostumeTables.h"
#include "tables/collection/EssenceTables.h"
#include "tables/collection/PetTables.h"
#include "tables/collection/WingTables.h"
#include "tables/loading/ShippedTables.h"

namespace game {

constexpr std::string_view TextsFolder = "texts/";

static std::string PathOf(const std::string& file) {
    return (file.starts_with(TextsFolder) ? "assets/" : "assets/tables/") + file + ".csv";
}

// Doubled spaces would leave empty words, and an empty word would fit empty cells in Fits, so they
// are dropped.
static std::vector<std::string_view> Words(std::string_view list) {
    std::vector<std::string_view> words = Split(list, ' ');
    std::erase(words, "");
    return words;
}

// A star is a wildcard at the end of a word alone: "event_*" fits "event_12". Anywhere else it is
// a plain character.
static bool Fits(std::string_view text, std::string_view word) {
    return word.ends_with('*') ? text.starts_with(word.substr(0, word.size() - 1)) : text == word;
}

static bool IsAmong(std::string_view text, std::string_view list) {
    return std::ranges::any_of(Words(list),
                               [=](std::string_view word) { return Fits(text, word); });
}

Workbook::Workbook(const std::string& assets) {
    for (const std::string& table : ShippedTableNames(assets)) {
        for (const std::string& path : ShippedTableFiles(assets, table)) {
            const std::string stem = std::filesystem::path(path).stem();
            // A file named like its table is kept under that name. The others get the prefix, by
            // which TextFiles finds them again and PathOf picks the folder.
            Files[stem == table ? stem : std::string(TextsFolder) + stem] = Csv::ReadFile(path);
        }
    }
}

Sheet Workbook::operator[](const std::string& file) {
    const auto found = Files.find(file);
    if (found == Files.end()) throw DataError(PathOf(file) + ": the file is missing");
    // The sheet keeps the address of the name it is given, so it gets the key inside Files and not
    // the caller's string, which may be a temporary.
    return {*this, found->first};
}

std::vector<std::string> Workbook::TextFiles() const {
    std::vector<std::string> files;
    for (const auto& entry : Files) {
        if (entry.first.starts_with(TextsFolder)) files.push_back(entry.first);
    }
    return files;
}

// The English texts are gathered at the first call and kept. An unknown key gives an empty text,
// and a key that stands in two files takes the text of the one read last.
std::string Workbook::English(const std::string& textKey) {
    if (_english.empty()) {
        for (const std::string& file : TextFiles()) {
            (*this)[file].Each(
                [&](const SheetRow& row) { _english[row.Text("key")] = row.Text("en"); });
        }
    }
    return _english[textKey];
}

// Rows

const std::string& SheetRow::Text(std::string_view column) const {
    const std::vector<std::string>& columns = _book->Files.at(*_file).Columns;
    const auto found = std::ranges::find(columns, column);
    if (found == columns.end())
        throw DataError(Format("{0}:1: no column {1}", PathOf(*_file), column));
    return _row->Cells[found - columns.begin()];
}

// An empty or unreadable cell counts as 0, which is why Positive and Chance also report missing
// numbers.
double SheetRow::Number(std::string_view column) const {
    return ParseDouble(Text(column)).value_or(0);
}

// These are the three ways to write "nothing". Filled drops such cells and Names lets them pass,
// so a column that must be filled needs another rule as well.
bool SheetRow::IsBlank(std::string_view column) const {
    const std::string& text = Text(column);
    return text.empty() || text == "0" || text == "none";
}

void SheetRow::Demand(bool holds, std::string_view column, std::string_view complaint) const {
    if (holds) return;
    _book->Faults.push_back(Format("{0}:{1}: {2} '{3}' {4}", PathOf(*_file), _row->Line, column,
                                   Text(column), complaint));
}

// Choosing rows and columns

Sheet::Sheet(Workbook& book, const std::string& file) : _book(&book), _file(&file) {
    for (const Csv::Row& row : book.Files.at(file).Rows) _rows.emplace_back(book, file, row);
}

// The names come in the order of the words, and within a word in the order of the header; Rewards
// depends on that to pair its columns. A word that fits no column throws, so a renamed column
// cannot silently switch a rule off.
std::vector<std::string> Sheet::Columns(std::string_view columns) const {
    std::vector<std::string> names;
    for (const std::string_view word : Words(columns)) {
        const std::size_t before = names.size();
        for (const std::string& name : _book->Files.at(*_file).Columns) {
            if (Fits(name, word)) names.push_back(name);
        }
        if (names.size() == before)
            throw DataError(Format("{0}:1: no column {1}", PathOf(*_file), word));
    }
    return names;
}

Sheet Sheet::Keep(const std::function<bool(const SheetRow&)>& isKept) const {
    Sheet kept = *this;
    std::erase_if(kept._rows, std::not_fn(isKept));
    return kept;
}

Sheet Sheet::Where(std::string_view column, std::string_view values) const {
    return Keep([=](const SheetRow& row) { return IsAmong(row.Text(column), values); });
}

Sheet Sheet::Except(std::string_view column, std::string_view values) const {
    return Keep([=](const SheetRow& row) { return !IsAmong(row.Text(column), values); });
}

Sheet Sheet::Filled(std::string_view column) const {
    return Keep([=](const SheetRow& row) { return !row.IsBlank(column); });
}

Sheet Sheet::AllButLast() const {
    Sheet kept = *this;
    if (!kept._rows.empty()) kept._rows.pop_back();
    return kept;
}

// Rows with the same key come together even when they stand apart. Groups follow the first
// appearance of their key, and rows keep the table order, on which Rises and Counts depend. The
// comma ends each part of the key: 1 and 12 give "1,12,", which stays apart from "11,2,".
std::vector<Sheet> Sheet::Groups(std::string_view columns) const {
    const std::vector<std::string> names = Columns(columns);
    const Sheet empty = Keep([](const SheetRow&) { return false; });
    std::map<std::string, std::size_t> places;
    std::vector<Sheet> groups;
    for (const SheetRow& row : _rows) {
        std::string key;
        for (const std::string& name : names) key += row.Text(name) + ',';
        const auto [place, isNew] = places.emplace(key, groups.size());
        if (isNew) groups.push_back(empty);
        groups[place->second]._rows.push_back(row);
    }
    return groups;
}

std::set<std::string> Sheet::Values(std::string_view column) const {
    std::set<std::string> values;
    for (const SheetRow& row : _rows) values.insert(row.Text(column));
    return values;
}

// The rows as a whole

Sheet::Rules Sheet::Each(const std::function<void(const SheetRow&)>& rule) const {
    std::ranges::for_each(_rows, rule);
    return *this;
}

Sheet::Rules Sheet::AtLeast(int count, std::string_view what) const {
    if (std::ssize(_rows) < count) {
        _book->Faults.push_back(Format("{0}: {1} rows for {2}, but {3} are needed", PathOf(*_file),
                                       _rows.size(), what, count));
    }
    return *this;
}

// Values are compared whole here, without wildcards, and one row for a value is enough.
Sheet::Rules Sheet::Has(std::string_view column, std::string_view values) const {
    const std::set<std::string> present = Values(column);
    for (const std::string_view value : Words(values)) {
        if (present.contains(std::string(value))) continue;
        _book->Faults.push_back(Format("{0}: no row has {1} '{2}'", PathOf(*_file), column, value));
    }
    return *this;
}

Sheet::Rules Sheet::Unique(std::string_view columns) const {
    for (const Sheet& group : Groups(columns)) {
        // A repeated key gives one fault, at its last row, however many rows share it.
        group._rows.back().Demand(group._rows.size() == 1, Words(columns).back(), "stands twice");
    }
    return *this;
}

// Numbers

// `above` is the number of the row before, and no number in the first row.
Sheet::Rules Sheet::Numbers(std::string_view columns, std::string_view complaint,
                            const std::function<bool(double, double)>& isSound) const {
    for (const std::string& column : Columns(columns)) {
        double above = NAN;
        for (const SheetRow& row : _rows) {
            const double value = row.Number(column);
            row.Demand(isSound(value, above), column, complaint);
            // A row is compared with its neighbour even if that one was at fault: Counts over 1,
            // 2, 4, 5 reports the 4 but not the 5.
            above = value;
        }
    }
    return *this;
}

Sheet::Rules Sheet::Counts(std::string_view columns, int first) const {
    return Numbers(columns, "leaves a gap or repeats", [=](double value, double above) {
        return value == (std::isnan(above) ? first : above + 1);
    });
}

Sheet::Rules Sheet::Rises(std::string_view columns) const {
    // Written as a negation because a comparison with NAN is false: this way the first row passes,
    // while a plain "value > above" would report it.
    return Numbers(columns, "is not above the row before",
                   [](double value, double above) { return !(value <= above); });
}

Sheet::Rules Sheet::NeverFalls(std::string_view columns) const {
    return Numbers(columns, "is below the row before",
                   [](double value, double above) { return !(value < above); });
}

Sheet::Rules Sheet::Within(std::string_view columns, double least, double most) const {
    const std::string complaint = most == NoLimit ? Format("is below {0}", least)
                                                  : Format("is not within {0} to {1}", least, most);
    return Numbers(columns, complaint,
                   [=](double value, double) { return least <= value && value <= most; });
}

Sheet::Rules Sheet::Positive(std::string_view columns) const {
    return Numbers(columns, "is not above 0", [](double value, double) { return value > 0; });
}

Sheet::Rules Sheet::Chance(std::string_view columns) const {
    return Numbers(columns, "is no chance in percent",
                   [](double value, double) { return value > 0 && value <= 100; });
}

// Names

Sheet::Rules Sheet::Names(std::string_view columns, std::string_view complaint,
                          const std::function<bool(const std::string&)>& isKnown) const {
    for (const std::string& column : Columns(columns)) {
        for (const SheetRow& row : _rows)
            row.Demand(row.IsBlank(column) || isKnown(row.Text(column)), column, complaint);
    }
    return *this;
}

Sheet::Rules Sheet::OneOf(std::string_view columns, std::string_view values) const {
    return Names(columns, Format("is none of: {0}", values),
                 [=](const std::string& name) { return IsAmong(name, values); });
}

Sheet::Rules Sheet::Refers(std::string_view columns, const Sheet& other,
                           std::string_view key) const {
    // The other sheet may be a selection, and then a key that was filtered out of it counts as
    // unknown.
    const std::set<std::string> keys = other.Values(key);
    return Names(columns, Format("is no fitting {0} of {1}", key, *other._file),
                 [&](const std::string& name) { return keys.contains(name); });
}

// A stat named atk needs two texts, "atk" and "name_atk".
Sheet::Rules Sheet::Stats(std::string_view columns) const {
    Names(columns, "is no stat",
          [](const std::string& key) { return Stat::FindAddKey(key).has_value(); });
    return Texts(columns, "{0} name_{0}");
}

Sheet::Rules Sheet::Texts(std::string_view columns, std::string_view keys) const {
    // The patterns are filled in with the cell one by one: "{0} {0}_desc" on the cell limit_1 asks
    // for the texts "limit_1" and "limit_1_desc".
    for (const std::string_view key : Words(keys)) {
        Names(columns, "has no text " + ReplaceAll(key, "{0}", "*"),
              [=](const std::string& name) { return KxSpecData::HasLocalized(Format(key, name)); });
    }
    return *this;
}

// "{0} monsters", also with one word between.
static bool CountsSeveral(std::string_view english) {
    constexpr std::string_view Count = "{0} ";
    const std::size_t at = english.find(Count);
    if (at == english.npos) return false;
    std::vector<std::string_view> words = Split(english.substr(at + Count.size()), ' ');
    // Cuts the list to two words without padding a shorter one.
    words.resize(std::min<std::size_t>(words.size(), 2));
    return std::ranges::any_of(words, [](std::string_view word) {
        // The length keeps out short words such as "was", while "this" and "less" are long enough
        // but no plurals.
        return word.size() > 3 && word.ends_with('s') && word != "this" && word != "less";
    });
}

Sheet::Rules Sheet::NoPluralOfOne(std::string_view column, std::string_view key,
                                  std::string_view counts) const {
    return Each([&](const SheetRow& row) {
        // The text is looked up just for a count of 1: with "Defeat {0} monsters" a count of 1 is
        // a fault and a count of 2 is not.
        row.Demand(row.Number(counts) != 1 ||
                       !CountsSeveral(_book->English(Format(key, row.Text(column)))),
                   column, "says several of one in en");
    });
}

// Wings, costumes, pets and random essences are only looked up when they are granted.
static bool CanBeGranted(const RewardData& reward) {
    using namespace KxSpecData;
    if (const WingEssenceSpecData* essence = reward._wingEssenceSpecData) {
        return GetEssenceGradeToFirstLevel(essence->group_item_type, essence->grade) > 0;
    }
    switch (reward._eItemType) {
        case eItemType::skillDice:  // has a name, but the player has no counter for it
            return false;
        case eItemType::wing:
            return GetWing(reward._id);
        case eItemType::costume:
            return GetCostume(reward._id);
        // If _subText reads as a grade, the reward is some pet of that grade, so at least one must
        // exist. Otherwise the id has to name a pet.
        case eItemType::pet_char: {
            const std::optional<eGrade> grade = ParseEnum<eGrade>(reward._subText);
            return grade ? !GetPets(*grade).empty() : GetPet(reward._id) != nullptr;
        }
        // Other kinds count as grantable once ReplaceRewardData has made a reward of them.
        default:
            return true;
    }
}

Sheet::Rules Sheet::Rewards(std::string_view kinds, std::string_view counts) const {
    const std::vector<std::string> kindColumns = Columns(kinds), countColumns = Columns(counts);
    for (std::size_t i = 0; i < kindColumns.size(); ++i) {
        // The first kind column goes with the first count column, and so on. With fewer count
        // columns than kinds, at() throws; surplus ones are ignored.
        const std::string &kind = kindColumns[i], &count = countColumns.at(i);
        // A row with a blank kind is skipped together with its count, so unused reward slots may
        // stay empty. A filled kind needs a count above 0 and a reward that can be granted.
        Filled(kind).Positive(count).Each([&](const SheetRow& row) {
            const auto reward = Utils::ReplaceRewardData(row.Text(kind), row.Number(count));
            row.Demand(reward && CanBeGranted(*reward), kind, "is no reward");
        });
    }
    return *this;
}

}  // namespace game
