#include "playerdata/UserData.h"

#include "core/Constants.h"
#include "core/text/SaveText.h"
#include "engine/base/Errors.h"
#include "engine/data/Json.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/RenamedStats.h"

namespace game {

RECORD(UserData);

// Many times the record of the most diligent player.
constexpr std::size_t LongestJson = 8 << 20;

template <class Record>
static std::unique_ptr<Record> FromUntrustedJson(std::string_view json) {
    if (json.size() > LongestJson || JsonReader(json).Peek() != '{') return nullptr;
    try {
        return FromJson<Record>(json);
    } catch (const DataError&) {
        return nullptr;
    }
}

std::unique_ptr<UserData> DecodeSave(std::string_view saveText) {
    auto save = FromUntrustedJson<UserData>(Utils::DecompressString(saveText));
    if (save) RenameStats(*save);
    return save;
}

std::unique_ptr<GuildUserData> DecodeGuild(std::string_view saveText) {
    return FromUntrustedJson<GuildUserData>(Utils::DecompressString(saveText));
}

std::unique_ptr<PvpUserDatas> DecodeArena(std::string_view json) {
    return FromUntrustedJson<PvpUserDatas>(json);
}

std::string KxUserData::GetUserDataString() { return Utils::CompressString(ToJson(Mine().Data())); }

// Each kill asks for the removal of adverts, so that answer is kept.
int UserData::GetProductBuyCnt(std::string_view productKey) {
    const auto lookUp = [&] {
        const ProductUserData* product = _profile.GetProduct(productKey);
        return product ? product->buy_cnt : 0;
    };
    if (productKey != Utils::PRODUCT_KEY_ADS_REMOVE) return lookUp();
    if (_adsRemove == NotLookedUp) _adsRemove = lookUp();
    return _adsRemove;
}

}  // namespace game
