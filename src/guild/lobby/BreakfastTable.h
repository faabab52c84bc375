#pragma once

#include "core/online/ShownUser.h"
#include "engine/figure/Figure.h"
#include "guild/client/GuildMembers.h"
#include "shell/Screen.h"

namespace game {

// A member at the breakfast table, in his costume.
class GuildSeat : public Component {
public:
    DESCRIBE(GuildSeat);

    void Show(const GuildMembers::MemberInfo* member);  // null: nobody sits there

private:
    FIELD(Ref<Figure>, _figure);

    void Wear(int profileIcon);

    std::string _inDate;
    std::string _nickname;
    ShownUser _user;
};

// We sit in the middle; around us those who are online, then the latest to have been.
class BreakfastTable : public Component {
public:
    DESCRIBE(BreakfastTable);

    void Show(const GuildMembers& members);

private:
    FIELD(Ref<GameObject>, _goCompany);          // nobody has breakfast alone
    FIELD(std::vector<Ref<GuildSeat>>, _seats);  // from the back to the front, which is the middle
};

}  // namespace game
