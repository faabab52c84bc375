/*
 * Keeps a small set of texts in four languages inside the program itself, so that they can be
 * shown without any loaded data. A lookup walks the list from the top, compares the whole key and
 * picks the text by the number of the language. A key that is not in the list gives an empty
 * optional, which lets the caller tell an unknown key from a text.
 */
#include "tables/StartTexts.h"

namespace game {

namespace {

// Both members are views of string literals, which live as long as the program. A view that is
// handed out therefore never outlives its text.
struct StartText {
    std::string_view Key;
    // The order is Korean, Japanese, Traditional Chinese, English, and it has to match the numbers
    // of `eLanguage` from 0 to 3. A further language needs a larger array and a text in each
    // entry, because an entry with fewer texts still compiles and leaves an empty view in the last
    // places.
    std::string_view Texts[4];  // by language
};

// Most keys are short names, but two entries use the Korean sentence itself as the key. Such a key
// must stay the same to the letter, even when the Korean text beside it is reworded. Line breaks
// and color tags are part of the texts, so a translation has to carry them too.
constexpr StartText StartTexts[] = {
    {"nick_title", {"닉네임 설정", "ニックネーム設定", "設置暱稱", "Nickname"}},
    {"nick_desc1",
     {"2자 이상 16자 이하, 영어 또는 숫자 또는 한글\n(한글 초성 및 모음은 허용하지 않습니다)",
      "漢字・かな・英数字で2〜16文字。\n空白と記号は使えません。",
      "2個以上16個以下字符\n請輸入您的暱稱。",
      "Between 2 and 16 letters or numbers\nPlease enter your nickname."}},
    {"confirm", {"확인", "確認", "確認", "Confirm"}},
    {"nick_desc2", {"닉네임 입력...", "ニックネーム入力", "輸入暱稱…", "Enter Nickname"}},
    {"network_error", {"네트워크 에러", "ネットワークエラー", "網絡錯誤", "Network Error"}},
    {"network_error_desc1",
     {"네트워크를 확인해주세요.", "ネットワークを確認してください。", "請檢查一下網絡.",
      "Please check your connection."}},
    {"network_error_retry", {"재시도", "やり直し", "重試", "Retry"}},
    {"app_update", {"업데이트", "アップデート", "更新", "Update"}},
    {"app_update_desc1",
     {"새로운 버전이 나왔습니다.\n<color=orange>업데이트</color> 하시겠습니까?",
      "新しいバージョンが出ました。\n<color=orange>アップデート</color>しますか？",
      "新版本發布了.\n是否要 <color=orange>更新</color>",
      "A new version has been released.\nDo you want to <color=orange>update</color>?"}},
    {"touch_start", {"터치해서 스타트", "タッチして始めます", "點擊開始", "Touch to start"}},
    {"nick_alert_1",
     {"닉네임을 입력해주세요.", "ニックネームを入力してください。", "請輸入暱稱.",
      "Please enter your nickname."}},
    {"nick_alert_2",
     {"잘못된 닉네임 형식 입니다.", "誤ったニックネーム形式です。", "暱稱格式不正確.",
      "Incorrect nickname format."}},
    {"nick_alert_3",
     {"닉네임 설정 완료.", "ニックネームの設定が完了", "暱稱設置完畢.",
      "Nickname settings completed."}},
    {"nick_alert_4",
     {"중복된 닉네임 입니다.", "このニックネームはすでに登録済みです。", "暱稱重複了.",
      "It is a duplicate nickname."}},
    {"nick_alert_5",
     {"다른 닉네임을 사용해주세요.", "別のニックネームを使用してください。", "請用別的暱稱.",
      "Please choose a different nickname."}},
    {"cancel", {"취소", "キャンセル", "取消", "Cancel"}},
    {"guest_login", {"게스트 로그인", "ゲストログイン", "訪客登錄", "Guest Login"}},
    {"google_login", {"Google 로그인", "Googleログイン", "Google登錄", "Google Login"}},
    {"apple_login", {"Apple 로그인", "Appleログイン", "Apple登錄", "Apple Login"}},
    {"guest_login_desc",
     {"<color=red>주의!</color>\n로컬 데이터 삭제, 어플 재설치, 기기 변경, 로컬 데이터 손상 등의\n "
      "상황이 발생하면 게스트 계정에 접근할 수 없습니다.",
      "<color=red>注意！</"
      "color>"
      "\nローカルデータの削除、アプリケーションの再インストール、デバイスの変更、ローカルデータの損"
      "傷などの\n状況が発生した場合、ゲストアカウントにアクセスできません。",
      "<color=red>注意!</color>\n如果發生刪除本地數據, 重新下載APP, 更改機器, 本地數據損害等問題, "
      "無法連接訪客賬號.",
      "<color=red> Warning! </color>\nYou cannot access your Guest account in case of local data "
      "deletion, application reinstallation, device change, local data corruption, etc."}},
    {"network_error_2",
     {"서버 네트워크 에러", "サーバーネットワークエラー", "伺服器連線錯誤",
      "Server Network Error"}},
    {"network_error_3",
     {"서버 점검중..", "サーバー検査中...", "伺服器維護中…", "Server Maintenance"}},
    {"network_error_4",
     {"다른 기기에서 로그인되었습니다.", "他のデバイスからログインされました。",
      "已在其他裝置登入。", "Logged in from another device."}},
    {"popup_exit_title", {"게임 종료", "ゲーム終了", "退出遊戲", "Quit Game"}},
    {"popup_exit_desc",
     {"게임을 종료 하시겠습니까?", "ゲームを終了しますか", "確定要退出遊戲嗎？",
      "Do you want to quit the game?"}},
    {"app_update_desc2",
     {"계속하려면 새 버전이 필요해요.\n<color=orange>업데이트</color>해 주세요.",
      "続けるには新しいバージョンが必要です。\n<color=orange>アップデート</color>してください。",
      "需要新版本才能繼續。\n請先<color=orange>更新</color>。",
      "You need the new version to go on.\nPlease <color=orange>update</color>."}},
    {"차단된 유저",
     {"차단된 유저", "このアカウントは利用停止中です", "此帳號已被停用",
      "This account is blocked"}},
    {"데이터는 바로 삭제되지 않고, 호출 시간과 가장 가까운 시간 정시에 전부 삭제됩니다.",
     {"데이터는 바로 삭제되지 않고, 호출 시간과 가장 가까운 시간 정시에 전부 삭제됩니다.",
      "データはすぐには消えず、次の正時にすべて削除されます。",
      "資料不會立即刪除，將在下一個整點全部刪除。",
      "The old data is not gone yet. It is deleted at the next full hour."}},
    {"save_unreadable_desc",
     {"저장된 기록을 읽을 수 없어요. 기록은 그대로 있으니 게임을 지우지 마세요.",
      "セーブデータを読み込めません。データは残っていますので、ゲームを削除しないでください。",
      "無法讀取存檔。存檔仍然保留著，請不要刪除遊戲。",
      "Your save can't be read. It is still there: please don't delete the game."}},
    {"settings_contact", {"문의하기", "お問い合わせ", "聯絡我們", "Contact Us"}},
    {"storage_restored_desc",
     {"저장 파일이 손상되어 마지막 백업으로 되돌렸어요.",
      "セーブデータが壊れていたため、最後のバックアップに戻しました。",
      "存檔已損毀，已還原到最近一次的備份。",
      "A save file was damaged. The last good copy is in use."}},
    {"storage_lost_desc",
     {"손상된 파일을 복구하지 못했어요. 파일은 따로 보관해 두었어요.",
      "壊れたファイルを復元できませんでした。ファイルは別に保管してあります。",
      "無法還原損毀的檔案，已另外保留。",
      "A damaged file could not be restored. It has been kept aside."}},
    {"storage_write_failed_desc",
     {"저장하지 못했어요. 저장 공간을 확인해 주세요.",
      "セーブできません。空き容量を確認してください。", "無法存檔，請確認儲存空間。",
      "The game cannot be saved. Please check your storage space."}},
};

}  // namespace

// Takes time in proportion to the length of the list, which is short. If a key stood in it twice,
// the upper entry would win.
std::optional<std::string_view> FindStartText(std::string_view key, eLanguage language) {
    for (const StartText& text : StartTexts) {
        // The number of the language is used as an index without a check, so it must lie between 0
        // and 3. For "cancel", 3 gives "Cancel".
        if (text.Key == key) return text.Texts[static_cast<int>(language)];
    }
    // Reached only when no key matched; an empty text would have been returned above as a value.
    return std::nullopt;
}

}  // namespace game
