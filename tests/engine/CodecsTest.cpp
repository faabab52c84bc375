#include "engine/base/Codecs.h"

#include <gtest/gtest.h>

namespace engine {

TEST(CodecsTest, Utf8IsCheckedToTheLetter) {
    for (const std::string text : {"", "a", "é", "칼ー", "😀", "\x7F", "\xF4\x8F\xBF\xBF"}) {
        EXPECT_TRUE(IsUtf8(text)) << text;
    }
    for (const std::string text : {"\x80", "a\xC3", "\xED\xA0\x80", "\xC0\x80", "\xE0\x80\x80",
                                   "\xF4\x90\x80\x80", "\xF8\x88\x80\x80\x80", "\xC3(", "\xFF"}) {
        EXPECT_FALSE(IsUtf8(text)) << testing::PrintToString(text);
    }
}

TEST(CodecsTest, WhatIsCompressedComesBackAndDamageIsNoticed) {
    for (const std::string& text :
         {std::string(), std::string("칼\0칼", 7), std::string(MostDecodedBytes, 'x')}) {
        EXPECT_TRUE(Decompress(Compress(text)) == text) << text.size();
    }
    const std::string gzip = Compress("the record of a long game");
    for (std::size_t size = 0; size < gzip.size(); ++size) {
        EXPECT_EQ(Decompress(gzip.substr(0, size)), std::nullopt) << size;
    }
    for (std::size_t i = gzip.size() - 8; i < gzip.size(); ++i) {
        std::string damaged = gzip;
        damaged[i] ^= 1;
        EXPECT_EQ(Decompress(damaged), std::nullopt) << "byte " << i << " of the trailer";
    }
    EXPECT_EQ(Decompress(gzip + "x"), std::nullopt);
    EXPECT_EQ(Decompress(Compress(std::string(MostDecodedBytes + 1, 'x'))), std::nullopt);
}

TEST(CodecsTest, AnyConformingGzipIsRead) {
    std::string gzip = Compress("old");
    gzip[3] = 8;  // a file name follows the header
    gzip[9] = 7;  // another system
    gzip.insert(10, std::string("save\0", 5));
    EXPECT_EQ(Decompress(gzip), "old");
}

TEST(CodecsTest, Base64IsStrict) {
    const std::vector<std::pair<std::string, std::string>> cases = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFB\xEF\xFF", "++//"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    for (const std::string text :
         {"Zg", "Zg=", "Z===", "====", "Zh==", "Zm9=", "Zm9v\n", "Zm-v", "Zg==Zg==", "Zm 9"}) {
        EXPECT_EQ(FromBase64(text), std::nullopt) << text;
    }
}

TEST(CodecsTest, DigestsAreLowerCaseHex) {
    EXPECT_EQ(Sha256(""), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
    EXPECT_EQ(Sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

}  // namespace engine
