#pragma once

#include <optional>
#include <string>
#include <string_view>

// The form in which large texts are stored and sent: ten fixed bytes and a gzip member, as Base64.
namespace game::Utils {

std::string CompressString(std::string_view text);

// None for a damaged text. Whoever might overwrite what it reads asks in this way.
std::optional<std::string> TryDecompressString(std::string_view saveText);
// "" for a damaged text.
std::string DecompressString(std::string_view saveText);

std::string ComputeSHA256Hash(std::string_view text);

}  // namespace game::Utils
