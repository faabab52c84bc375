#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Decoders answer none for what is corrupt, so that it is told apart from an empty text. Texts of
// other players pass through them, so no more than this comes out of any.
constexpr std::size_t MostDecodedBytes = 64 << 20;

// Whether every character is one that may be written, in its shortest form.
bool IsUtf8(std::string_view text);

// One gzip member at the usual level.
std::string Compress(std::string_view bytes);
std::optional<std::string> Decompress(std::string_view gzip);

// With padding and without line breaks.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

std::string ToHex(std::string_view bytes);   // in small letters
std::string Sha256(std::string_view bytes);  // as 64 such digits

}  // namespace engine
