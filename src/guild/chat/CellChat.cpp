/*
 * Draws one line of the chat into a cell that is used again and again. Show copies the line and
 * picks notice or bubble; for others the face and title arrive later from the service, while frame
 * and tint follow from the guild's members. The other methods work on the stored copy, so Show has
 * to come first.
 */
#include "guild/chat/CellChat.h"

#include "core/text/Names.h"
#include "engine/text/Markup.h"
#include "guild/cells/GuildPlayerUI.h"
#include "guild/client/MyGuild.h"
#include "playerdata/ProfileUserData.h"
#include "tables/collection/CostumeTables.h"

namespace game {

COMPONENT(CellChat);

constexpr float FaceRoom = 92, FarRoom = 56;
// 672 - 92 - 56 leaves 524 for the bubble.
constexpr float BubbleRoom = 672 - FaceRoom - FarRoom;
constexpr Color LeftGuild{0.55F, 0.55F, 0.6F, 1};  // of who is no longer a member

void CellChat::Show(const ChatData& line) {
    _chatData = line;
    _isRetry = false;
    // Done ahead of the branch for notices, so a cell that turns from a bubble into a notice lets
    // go of its former sender too.
    _user.Forget();
    _goUserContent->SetActive(!line._isSystem);
    _goNoticeContent->SetActive(line._isSystem);
    if (line._isSystem) {
        _txtNoticeContent->Value = line._message;
        return;
    }
    PlaceOn(line._isOwner);
    _txtUserContent->Value = line._message;
    // Measured from the text, which therefore has to be set first.
    _bubble->W = _txtUserContent->WidthWithin(BubbleRoom);
    RefreshTime();
    if (line._isOwner) {
        ShowFace(KxUserData::GetProfileIcon(), KxUserData::GetEquipTitleRno(),
                 ToLocalizedString("chat_mine"));
    } else {
        // The name from the line and no face stand in until the answer comes, and stay if it
        // brings no user.
        _txtUserName->Value = EscapeTags(line._nickname);
        _imgFace->Sprite = "";
        _user.Ask(line._nickname, line._indate, [this](const OtherUserServerData* user) {
            if (user) ShowFace(user->_equipCostumeId, user->_titleRno, user->_nickName);
        });
    }
    RefreshSender();
}

void CellChat::PlaceOn(bool isRight) {
    // Sets one side and clears the other, since the cell may have held a line of the opposite side
    // before.
    const auto place = [isRight](Rect& rect) {
        const std::optional<float> here(0), nowhere;
        rect.Left = isRight ? nowhere : here;
        rect.Right = isRight ? here : nowhere;
    };
    for (Rect* rect : {&*_face, &*_head, &*_bubble}) place(*rect);
    _content->Left = isRight ? FarRoom : FaceRoom;
    _content->Right = isRight ? FaceRoom : FarRoom;
    _imgChatBG->Skin = isRight ? "bubble-own" : "bubble";
}

void CellChat::ShowFace(int profileIcon, int titleRno, const std::string& name) {
    const CostumeSpecData* costume = KxSpecData::GetCostume(profileIcon);
    _imgFace->Sprite = KxRes::GetProfileIcon(costume ? costume->costume_id : 0);
    const std::string title = Utils::GetTitleName(titleRno, true, false);
    // Tags in the name are escaped because a player chose it; the title goes in as it is.
    _txtUserName->Value = title.empty() ? EscapeTags(name) : title + ' ' + EscapeTags(name);
}

void CellChat::RefreshSender() {
    if (_chatData._isSystem) return;
    const GuildMembers* members = MyGuild::Get().Members();
    const GuildMembers::MemberInfo* sender = members ? members->Find(_chatData._indate) : nullptr;
    _imgFrame->Sprite = sender ? GuildFrameOf(sender->_position) : "";
    // Grey needs proof: a list that lacks the sender. While there is no list he stays white.
    const Color tint = sender || !members ? White : LeftGuild;
    _imgFace->Tint = tint;
    _imgChatBG->Tint = tint;
    // The flag is set only when a list is there and lacks the sender. The callback below comes
    // back here, so without the flag a sender who has left would have the members read without
    // end.
    if (sender || !members || std::exchange(_isRetry, true)) return;
    MyGuild::Get().GetMyGuildMemberInfo(
        true, [cell = Ref(this), index = _chatData._idx](const GuildMembers*) {
            // By the time of the answer the cell may be gone or hold another line, which the index
            // tells.
            if (cell && cell->_chatData._idx == index) cell->RefreshSender();
        });
}

void CellChat::RefreshTime() {
    _txtTimeAgo->Value = _chatData._isOwner ? "" : Utils::DateAgoToString(_chatData._writeDate);
}

void CellChat::SlideIn() {
    constexpr float Way = 60;
    constexpr double Seconds = 0.2;
    GameObject& shown = _chatData._isSystem ? *_goNoticeContent : *_goUserContent;
    // Our own lines come in from the right, those of others from the left; a notice starts at 0
    // and so doesn't move.
    const float from = _chatData._isSystem ? 0 : _chatData._isOwner ? Way : -Way;
    const auto slide = [&shown, from](double share) {
        shown.Position = {from * static_cast<float>(1 - share), shown.Position->Y, 0};
    };
    Tween::Start(this).Animate(0, 1, Seconds, slide, eEase::OutQuad).RealTime().Id("SlideIn");
}

}  // namespace game
