#include "core/text/SaveText.h"

#include "engine/base/Codecs.h"

namespace game::Utils {

using namespace engine;

// Looks like the start of a gzip member, but readers skip it unseen.
constexpr std::string_view Prefix("\x1F\x8B\x08\0\0\0\0\0\0\0", 10);

std::string CompressString(std::string_view text) {
    return ToBase64(std::string(Prefix) + Compress(text));
}

std::optional<std::string> TryDecompressString(std::string_view saveText) {
    const std::optional<std::string> bytes = FromBase64(saveText);
    if (!bytes || bytes->size() < Prefix.size()) return std::nullopt;
    return Decompress(std::string_view(*bytes).substr(Prefix.size()));
}

std::string DecompressString(std::string_view saveText) {
    return TryDecompressString(saveText).value_or("");
}

std::string ComputeSHA256Hash(std::string_view text) { return Sha256(text); }

}  // namespace game::Utils
