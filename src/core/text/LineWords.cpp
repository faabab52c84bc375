// The words of the game's texts at which lines do or do not break.
#include "engine/text/LineWords.h"

namespace game {

// Those of its Chinese words that dictionaries lack.
static const bool areWordsKept = engine::LineWords::Keep(
    // Fights and stats
    "爆擊率 超能 攻擊速度 命中率 生命值 單一目標時 秒內 秒後 疊加 爆開 久戰 打呼 哄睡 "
    // Things
    "短劍 羽箭 符文 代幣 經驗值 圖鑑 盤子 幸運草 夢話 突破石 集章 賽季 空位 繪本 抱枕 羽絨被 "
    // Who one meets
    "喚醒師 守燭人 史萊姆 哥布林 橡果 盹盹 風向雞 暖暖 蹦蹦 愛睏 晨霧 "
    "貝果 可麗餅 麻糬 起司 優格 馬芬 司康 蛋餅 "
    // What one does
    "解鎖 升階 重擲 擲骰 擲出 換上 取下 集滿 疊滿 "
    // Little words
    "就能 這張 這份 這段時間 每片 下週 兩張 兩個 一格 大成功 大範圍");

static const bool arePartsKnown =
    engine::LineWords::Part({U"スキル", U"ダメージ", U"バフ", U"コイン", U"アリーナ", U"ダンジョン",
                             U"クエスト", U"パック"});

}  // namespace game
