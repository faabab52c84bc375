#include "core/text/SaveText.h"

#include <gtest/gtest.h>

#include "engine/base/Codecs.h"

namespace game {
namespace {

using namespace Utils;

TEST(SaveText, ComesBackUnchanged) {
    for (const char* text : {"", R"({"nick":"해님ひるね"})"}) {
        EXPECT_EQ(TryDecompressString(CompressString(text)), text);
    }
    EXPECT_TRUE(CompressString("a").starts_with("H4sIAAAAAAAAAB+L"));
}

TEST(SaveText, ThePrefixIsNotLookedAt) {
    EXPECT_EQ(DecompressString(engine::ToBase64("0123456789" + engine::Compress("record"))),
              "record");
}

TEST(SaveText, DamageIsToldApartFromAnEmptyText) {
    const std::string whole = CompressString("a record of some length");
    const std::string damaged[] = {"", "no base 64!", "AAAA", whole.substr(0, whole.size() - 8)};
    for (const std::string& text : damaged) {
        EXPECT_FALSE(TryDecompressString(text)) << text;
        EXPECT_EQ(DecompressString(text), "");
    }
}

}  // namespace
}  // namespace game
