#include "engine/text/ChineseWords.h"

#include <algorithm>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/text/Characters.h"

namespace engine {

static constexpr std::u32string_view Particles = U"的了們嗎呢吧喔";

static constexpr std::u32string_view Words =
    // Fights and stats
    U"攻擊力 攻擊速度 技能 傷害 爆擊率 強化 普通 增益 被動 超級 超能 極限 核心 鬥志 史詩 "
    U"究極 傳說 專精 生命值 防禦力 命中率 閃避 移動 魔力 冷卻 恢復 減免 提升 最終 額外 基礎 "
    U"附加 專屬 屬性 效果 持續 疊加 機率 倍率 數值 上限 等級 階級 階段 範圍 距離 間隔 秒內 "
    U"秒後 四周 目標 怪物 首領 敵人 對手 英雄 隊長 我方 單一目標時 異常 狀態 暈眩 無敵 擊退 "
    U"貫穿 連鎖 閃電 爆開 衝刺 衝撞 反彈 追蹤 分身 影子 流星 漩渦 刀刃 "
    // Things
    U"裝備 武器 短劍 戒指 項鍊 鎧甲 靴子 卡片 粉末 羈絆 符文 碎片 骰子 水晶 寶石 金幣 代幣 "
    U"經驗值 點數 精華 翅膀 時裝 布料 蠟燭 祭壇 黎明 素材 材料 門票 禮包 禮物 道具 點心 寵物 "
    U"稱號 圖鑑 幸運草 轉盤 太陽 陽光 早晨 早餐 餐桌 枕頭 棉被 夢話 搖籃 衣櫃 鬧鐘 落葉 印章 "
    U"圖案 格子 盤子 商店 商品 信箱 信件 公會 會長 成員 徽章 村民 喚醒師 玩家 名字 名稱 暱稱 "
    U"帳號 裝置 紀錄 存檔 伺服器 版本 遊戲 公告 通知 廣告 排行榜 排名 名次 積分 段位 賽季 "
    U"比賽 競技場 副本 關卡 任務 活動 慶典 通行證 探險 獎勵 費用 價格 次數 數量 數字 時間 "
    U"小時 分鐘 星期 期間 位置 空位 空格 空間 清單 列表 按鈕 畫面 設定 條件 種類 選單 "
    // What one does
    U"哄睡 召喚 合成 分解 突破 超越 覺醒 升級 訓練 培養 切換 更換 更改 替換 轉換 兌換 交換 "
    U"裝上 卸下 鑲上 使用 施放 開啟 開放 關閉 開始 結束 繼續 停止 完成 通過 前進 前往 抵達 "
    U"到達 達到 進入 離開 加入 參加 選擇 決定 收集 獲得 取得 領取 購買 消耗 需要 所需 掉落 "
    U"留下 發現 尋找 挑戰 戰鬥 戰勝 獲勝 休息 起床 睡覺 打呼 瞌睡 哈欠 連結 連線 登入 確認 "
    U"檢查 調整 整理 準備 累積 結算 縮短 增加 減少 生效 失去 消失 出現 存在 保留 保管 隱藏 "
    U"解鎖 鎖定 鑑定 觀看 聊天 聯絡 告訴 謝謝 歡迎 喜歡 練習 排練 幫忙 安靜 "
    // Little words
    U"一個 一次 一隻 一張 一件 一顆 一份 一片 一格 一點 一下 一起 一樣 一直 一定 一邊 一半 "
    U"兩個 兩張 兩次 幾個 幾天 哪個 哪一 這個 這裡 這次 這張 這件 這份 那裡 每個 每次 每隻 "
    U"每張 每件 每支 每片 每秒 每天 每日 每週 本週 上週 下週 隔週 今天 明天 昨天 目前 現在 "
    U"之後 以後 稍後 最後 隨時 立即 已經 正在 還沒 沒有 沒關係 無法 不能 不用 不會 不到 可以 "
    U"可能 即可 就能 就會 也能 也會 都會 才能 能夠 應該 請先 請再 再次 重新 自動 直接 免費 "
    U"隨機 永久 全部 所有 其他 其中 只有 只要 最多 最少 最高 最低 最大 最新 最遠 至少 更多 "
    U"多餘 剩餘 相同 同款 以上 以下 以內 周圍 附近 上方 下方 下面 上面 裡面 我們 你們 牠們 "
    U"他們 大家 自己 什麼 怎麼 因為 所以 如果 但是 而且 或是 還是 只是 就是 不是 偶爾 有時 "
    U"時候 東西 地方 好像 覺得 知道 看看 成功 大成功 大範圍 追加 影響 操作 這段時間 聽不懂 "
    U"睡夢 透過 宣布 空氣 時鐘 凌晨 晚上 早上 晚餐";

bool IsInsideChineseWord(char32_t before, char32_t after) {
    using Pair = std::pair<char32_t, char32_t>;
    static const std::vector<Pair> pairs = [] {
        std::vector<Pair> result;
        for (std::size_t i = 1; i < Words.size(); ++i) {
            if (!IsBlank(Words[i - 1]) && !IsBlank(Words[i])) {
                result.emplace_back(Words[i - 1], Words[i]);
            }
        }
        std::ranges::sort(result);
        return result;
    }();
    return Particles.find(after) != Particles.npos ||
           std::ranges::binary_search(pairs, Pair(before, after));
}

}  // namespace engine
