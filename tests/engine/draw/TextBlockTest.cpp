#include "engine/text/TextBlock.h"

#include "EngineTest.h"

namespace engine {
namespace {

using TextBlockTest = EngineTest;

std::vector<MarkedLetter> Marked(std::string_view text, bool readsTags = true) {
    std::vector<MarkedLetter> letters;
    ReadMarkup(text, readsTags, letters);
    return letters;
}

std::u32string Printed(std::string_view text, bool readsTags = true) {
    std::u32string codes;
    for (const MarkedLetter& letter : Marked(text, readsTags)) codes += letter.Code;
    return codes;
}

TextBlock Laid(std::string_view text, TextStyle style = {}, float width = 0, float height = 0) {
    TextBlock block;
    block.Lay(text, style, width, height);
    return block;
}

TEST_F(TextBlockTest, TagsNestCloseInAnyOrderAndMayStayOpen) {
    const auto letters =
        Marked("<color=#ff0000>a<size=40><color=green>b</color>c</color>d</size></size><bounce>e");
    ASSERT_EQ(letters.size(), 5U);
    EXPECT_EQ(letters[0].Tint, Red);
    EXPECT_GT(letters[1].Tint->G, letters[1].Tint->R);
    EXPECT_EQ(letters[2].Tint, Red);
    EXPECT_FALSE(letters[3].Tint);
    EXPECT_EQ(letters[3].Size, 40);
    EXPECT_EQ(letters[4].Size, 0);
    EXPECT_TRUE(letters[4].Bounces);
}

TEST_F(TextBlockTest, WhatIsNoTagIsPrinted) {
    EXPECT_EQ(Printed("<b>1<2 <size=big><color=>"), U"<b>1<2 <size=big><color=>");
    EXPECT_EQ(Printed("<bounce>", false), U"<bounce>");
    EXPECT_EQ(Printed("<color=red>" + EscapeTags("</color><size=99>해")), U"</color><size=99>해");
    EXPECT_EQ(Printed("a\xff\xea\xb0"), U"a\uFFFD\uFFFD");
}

TEST_F(TextBlockTest, UnitsThatLookLikeDigitsAreSmallerThanThese) {
    const auto widthOf = [](std::string_view text) { return Laid(text, {.Size = 40}).Size().X; };
    for (const std::string unit : {"I", "O", "IB"})
        EXPECT_LT(widthOf("2.5" + unit), widthOf("2.5") + widthOf(unit) - 1) << unit;
    for (const std::string word : {"G", "BI"})
        EXPECT_NEAR(widthOf("2.5" + word), widthOf("2.5") + widthOf(word), 0.01F) << word;
}

TEST_F(TextBlockTest, ALongTextShrinksTo18AndThenWraps) {
    constexpr std::string_view text = "해님이 긴 낮잠을 자고 있어요";
    const float natural = Laid(text, {.Size = 36}).Size().X;
    const TextBlock shrunk = Laid(text, {.Size = 36}, natural * 0.6F);
    EXPECT_EQ(shrunk.LineCount(), 1);
    EXPECT_TRUE(shrunk.Fits());
    const TextBlock wrapped = Laid(text, {.Size = 36}, natural * 0.4F);
    EXPECT_EQ(wrapped.LineCount(), 2);
    EXPECT_EQ(wrapped.Size().Y, 2 * Laid(text, {.Size = 18}).Size().Y);
    EXPECT_FALSE(Laid(text, {.Size = 36}, natural * 0.4F, 24).Fits());
    const TextBlock paragraph = Laid(text, {.Size = 36, .WrapsFirst = true}, natural * 0.7F);
    EXPECT_EQ(paragraph.Size().Y, 2 * Laid(text, {.Size = 36}).Size().Y);
}

TEST_F(TextBlockTest, LinesBreakWhereTheLanguageAllows) {
    struct Case {
        const char *Text, *Room, *LastLine;
    };
    const Case cases[] = {{"long afternoon", "long afterno", "afternoon"},
                          {"해님의 낮잠", "해님의 낮", "낮잠"},
                          {"太陽的午睡。", "太陽的午睡", "午睡。"},
                          {"獲得怪物的經驗值", "獲得怪物的", "經驗值"},
                          {"おひるね「だよ」", "おひるね「だ", "「だよ」"},
                          {"しあわせクローバー", "しあわせクロー", "クローバー"},
                          {"무기를 바꾸면 5초 동안", "무기를 바꾸면 5초 동", "5초 동안"},
                          {"카드마다 버프 스킬 피해", "카드마다 버프 스킬 피", "버프 스킬 피해"},
                          {"피해 211 -> 431%", "피해 211 -> 431", "211 -> 431%"},
                          {"해님은 아직 자. 같이 깨우러 가자.", "해님은 아직 자. 같이 깨우러 가자",
                           "같이 깨우러 가자."},
                          {"今日の報酬を受け取る", "今日の報酬を受け取", "受け取る"},
                          {"最大6体にダメージ", "最大6体にダメー", "ダメージ"},
                          {"ハイパーバフスキル", "ハイパーバフスキ", "バフスキル"},
                          {"敵に大きなダメージ", "敵に大きなダ", "ダメージ"},
                          {"もっと強くなって", "もっと強くなっ", "強くなって"},
                          {"そろそろ起床。", "そろそろ起", "起床。"},
                          {"Some icons: CC BY 3.0", "Some icons: CC BY", "CC BY 3.0"},
                          {"nap nap nap nap nap nap", "nap nap nap nap nap", "nap nap nap"},
                          {"0000000000", "0000000", "00000"},
                          {"one\ntwo", "one two", "two"}};
    for (const auto& [text, room, lastLine] : cases) {
        const float width = Laid(room).Size().X + 1;
        const TextBlock block = Laid(text, {.ShrinksToFit = false}, width);
        EXPECT_EQ(block.LineCount(), 2) << text;
        EXPECT_NEAR(block.End().X + width / 2, Laid(lastLine).Size().X, 0.01) << text;
    }
}

}  // namespace
}  // namespace engine
