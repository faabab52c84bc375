#pragma once

#include <set>

#include "core/PlayerAction.h"
#include "playerdata/growth/EssenceUserData.h"
#include "tables/collection/EssenceTables.h"

// Essences are named by their numbers here, since a record goes when its essence is taken apart.
namespace game {

struct OptionSpecData;

void AppraiseEssence(EssenceUserData& essence);  // the caller saves

// The next level, which may begin the next grade.
class LevelUpEssence : public PlayerAction {
public:
    explicit LevelUpEssence(int rNo) : _rNo(rNo) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string RefusalText() const override;

    bool IsGradeUp() const;
    int NextGradeLevel() const;  // 0 in the last grade

private:
    void Do() override;
    eSave Saving() const override { return _hasRolled ? eSave::UploadSoon : eSave::Local; }

    const WingEssenceLevelSpecData* LevelRow(int ahead) const;

    int _rNo;
    bool _hasRolled = false;
};

// Draws another stat for one line of an essence.
class ChangeEssenceOption : public PlayerAction {
public:
    ChangeEssenceOption(int rNo, int line) : _rNo(rNo), _line(line) {}  // lines count from 1

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;

    int ChangesLeft() const;                 // lines that were never changed and still may be
    const OptionSpecData* PriceRow() const;  // null when this line cannot be changed
    // All have the same chance.
    std::vector<const WingEssenceDiceOptionSpecData*> Candidates() const;

private:
    void Do() override;
    eSave Saving() const override { return eSave::UploadSoon; }

    const EssenceDiceOptionUserData* Line() const;
    int ChangeIdx() const;  // 1 or 2 by the price that holds; 0 without one

    int _rNo;
    int _line;
};

// Turns essences into pieces. One that is set, locked or not appraised forbids it for all.
class DisassembleEssences : public PlayerAction {
public:
    explicit DisassembleEssences(std::set<int> rNos) : _rNos(std::move(rNos)) {}

    std::string_view Obstacle() const override;
    double Yield() const;

private:
    void Do() override;

    std::vector<EssenceUserData*> Essences() const;

    std::set<int> _rNos;
};

// Which essences are kept out of the list for taking apart. It is part of the player's record.
struct EssenceFilter {
    static constexpr int MostOptions = 6;

    bool IsHyper = false;
    bool IsUltra = false;
    int OptionCount = 1;
    std::array<bool, 7> Grades{};  // D to SSS

    static EssenceFilter Load();
    void Store() const;
    std::string_view Obstacle() const;  // the text key of the choice that is missing
    bool Keeps(const EssenceUserData& essence) const;
};

}  // namespace game
