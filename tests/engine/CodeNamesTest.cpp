#include "engine/dev/CodeNames.h"

#include "EngineTest.h"

namespace engine {

TEST(CodeNamesTest, FindsWholeNamesWithTheirPlaceAndLeavesOutWhatIsPutTogether) {
    constexpr std::string_view Code = R"(
void Popup::Show(std::string name) {
    _title->Key = "plain";
    _title->Key = name == "compared" ? "yes"
                                     : "no";
    _title->Key = "prefix_" + Name("inner") + "_suffix";
    _title->Key = "";  // _title->Key = "remark";
}
class Cell : public Component {
private:
    void Fill() { _name->Key = "inside"; }
};)";
    Lines found;
    for (const auto& [name, place, type, subject] : CodeNames::Find("->Key = ", "a.cpp", Code)) {
        found.push_back(place + ": " + type + " " + subject + " " + name);
    }
    EXPECT_EQ(found,
              Lines({"a.cpp, line 3: Popup _title plain", "a.cpp, line 4: Popup _title yes",
                     "a.cpp, line 4: Popup _title no", "a.cpp, line 11: Cell _name inside"}));
}

}  // namespace engine
