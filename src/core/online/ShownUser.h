#pragma once

#include <memory>
#include <string>
#include <utility>

#include "core/online/UserRuntimeData.h"

namespace game {

// The other player whom a cell shows. Cells turn to somebody else while an answer is on its way,
// so only the answer to the latest question comes, and none after the cell is gone.
class ShownUser {
public:
    // At once if he is known. Null when he cannot be read.
    void Ask(const std::string& nickname, const std::string& inDate, UserRuntimeData::Answer show) {
        _question = std::make_shared<bool>();
        UserRuntimeData::GetOtherUserData(
            nickname, inDate,
            [question = std::weak_ptr(_question), show = std::move(show)](const auto* user) {
                if (!question.expired()) show(user);
            });
    }

    void Forget() { _question.reset(); }

private:
    std::shared_ptr<bool> _question;
};

}  // namespace game
