// The rules of texts, each in its own language.
#include "engine/app/Build.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "tables/checks/Sheet.h"
#include "tables/checks/TableChecks.h"

namespace game {
namespace {

// The digits that follow an opening brace.
std::set<char> Placeholders(std::string_view text) {
    std::set<char> digits;
    for (std::size_t i = 1; i < text.size(); ++i) {
        if (text[i - 1] == '{' && text[i] >= '0' && text[i] <= '9') digits.insert(text[i]);
    }
    return digits;
}

bool StartsWithAny(std::string_view text, std::string_view beginnings) {
    return std::ranges::any_of(Split(beginnings, ' '),
                               [text](std::string_view part) { return text.starts_with(part); });
}

// Inside a text a full-width blank follows them.
bool HasBlanksAfterMarks(std::string_view japanese) {
    for (const std::string_view mark : {"！", "？"}) {
        for (std::size_t at = 0; (at = japanese.find(mark, at)) != japanese.npos;) {
            const std::string_view rest = japanese.substr(at += mark.size());
            if (!rest.empty() && !StartsWithAny(rest, "　 ！ ？ 」 』 ） < \n \\n")) return false;
        }
    }
    return true;
}

// "等級" is a level; the grades from D to SSS are "階級".
bool MistakesGradeForLevel(const SheetRow& row) {
    const std::string english = ReplaceAll(ToLower(row.Text("en")), "upgrade", "");
    return Contains(row.Text("tw"), "等級") && Contains(english, "grade") &&
           !Contains(english, "lv.") && !Contains(english, "level");
}

// Keepers who speak in a bubble are friends, so they do not end in the polite form.
void CheckSayings(Workbook& book) {
    std::set<std::string> sayings;
    for (const std::string& file : ListFiles(Build::SourceFolder + "/src", ".ui")) {
        const std::string screen = ReadFile(file).value_or("");
        constexpr std::string_view Lead = "saying \"";
        for (std::size_t at = 0; (at = screen.find(Lead, at)) != screen.npos;) {
            at += Lead.size();
            sayings.insert(screen.substr(at, screen.find('"', at) - at));
        }
    }
    for (const std::string& file : book.TextFiles()) {
        book[file].Each([&](const SheetRow& row) {
            std::string_view korean = row.Text("kr");
            while (StartsWithAny(korean.substr(korean.size() - !korean.empty()), ". ! ?"))
                korean.remove_suffix(1);
            row.Demand(!sayings.contains(row.Text("key")) || !korean.ends_with("요"), "key",
                       "is said in a bubble, but ends politely in kr");
        });
    }
}

}  // namespace

void CheckTexts(Workbook& book) {
    std::set<std::string> keys;
    for (const std::string& file : book.TextFiles()) {
        book[file].Each([&](const SheetRow& row) {
            row.Demand(keys.insert(row.Text("key")).second, "key", "stands twice");
            for (const char* language : {"kr", "jp", "tw", "en"}) {
                const std::string& text = row.Text(language);
                row.Demand(!text.empty(), "key", Format("has no text in {0}", language));
                row.Demand(text.empty() || Placeholders(text) == Placeholders(row.Text("en")),
                           "key", Format("has other placeholders in {0} than in en", language));
            }
            row.Demand(HasBlanksAfterMarks(row.Text("jp")), "key",
                       "lacks a full-width blank after ！ or ？ in jp");
            row.Demand(!MistakesGradeForLevel(row), "key", "says 等級 for a grade in tw");
        });
    }
    CheckSayings(book);
}

}  // namespace game
