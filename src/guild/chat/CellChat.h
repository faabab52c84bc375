#pragma once

#include "core/online/ShownUser.h"
#include "guild/client/KxBackendChat.h"
#include "shell/Screen.h"

namespace game {

// A line of the chat: what somebody says in a bubble beside his face, or what happened to the
// guild. Our own lines stand on the right.
class CellChat : public Component {
public:
    DESCRIBE(CellChat);

    void Show(const ChatData& line);
    void RefreshSender();  // his position may have changed
    void RefreshTime();
    void SlideIn();

private:
    FIELD(Ref<GameObject>, _goUserContent);
    FIELD(Ref<GameObject>, _goNoticeContent);
    FIELD(Ref<Text>, _txtNoticeContent);
    FIELD(Ref<Rect>, _face);
    FIELD(Ref<Image>, _imgFace);
    FIELD(Ref<Image>, _imgFrame);
    FIELD(Ref<Rect>, _content);
    FIELD(Ref<Rect>, _head);
    FIELD(Ref<Text>, _txtUserName);
    FIELD(Ref<Text>, _txtTimeAgo);
    FIELD(Ref<Rect>, _bubble);
    FIELD(Ref<Image>, _imgChatBG);
    FIELD(Ref<Text>, _txtUserContent);

    void PlaceOn(bool isRight);
    void ShowFace(int profileIcon, int titleRno, const std::string& name);

    ChatData _chatData;
    bool _isRetry = false;  // the members have been read anew to find the sender
    ShownUser _user;
};

}  // namespace game
