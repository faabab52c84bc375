// A road of gifts along the first missions.

#include "core/rewards/RewardList.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/daily/PassUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/CvsSafeMode.h"
#include "shell/Screen.h"
#include "shell/guide/UiUnlockBtn.h"
#include "shell/hud/CvsInGame.h"
#include "shell/widgets/UIRedDot.h"
#include "tables/live/PassTables.h"

namespace game {

namespace {

constexpr int RoadColumns = 4;
// Grow and Pulse share this step, so that squares move one after another along the road.
constexpr double SecondsBetweenSquares = 0.05;
constexpr double RoadGiftSeconds = 2;

// One row of the road as a claim. It keeps only a reference to the row, which must outlive it, and
// asks the record anew at each call, so a gift made before a claim still answers rightly after it.
class RoadGift final : public Claim {
public:
    explicit RoadGift(const PassSpecData& row) : _row(row) {}

    bool IsReached() const { return _row.condtion_cnt <= KxUserData::GetMission()._missionLv; }
    // The paid count serves as a mark here: exactly 1 means rare, and Offer hands out the free
    // rewards alone.
    bool IsRare() const { return _row.paid_reward_count == 1; }

    // Taken is tested first, so a gift on record as taken stays so even if its mission does not
    // count as reached.
    eClaim State() const override {
        if (KxUserData::IsNewUserMissionRewarded(_row.rNo)) return eClaim::Taken;
        return IsReached() ? eClaim::Ready : eClaim::Locked;
    }
    std::vector<RewardData> Offer() const override {
        return Utils::RewardsOf(_row.free_reward_type, _row.free_reward_count);
    }
    std::string DotPath() const override {
        return "btn_new_user_mission/cell_new_user_mission" + ToText(_row.rNo);
    }
    // A locked gift names the mission it waits for. A taken one has its own text, and a gift that
    // is ready has nothing to refuse, so the text is empty.
    std::string RefusalText() const override {
        if (State() == eClaim::Locked)
            return ToLocalizedStringFormat("new_user_alert_desc1", _row.condtion_cnt);
        return State() == eClaim::Taken && IsReached() ? ToLocalizedString("new_user_alert_desc2")
                                                       : "";
    }

private:
    void Take() override { KxUserData::SetNewUserMissionReward(_row.rNo); }

    const PassSpecData& _row;
};

// Without any road the callers get a lasting empty list, so the reference stays valid and their
// loops simply do nothing.
const PassSteps& RoadRows() {
    static const PassSteps none;
    const std::vector<PassSteps>& roads = KxSpecData::GetPassList(ePassType::new_user_mission);
    return roads.empty() ? none : roads.front();
}

// Also the place where a finished road registers its title; this runs again at each check once all
// gifts are taken.
void CheckRoadDots(int) {
    if (KxUserData::IsNewUserMissionAllRewarded()) TitleUserData::RegisterCompleteMissionMarathon();
    for (const PassSpecData* row : RoadRows()) RoadGift(*row).RefreshDot();
}

const bool hasRoadRule = KxNoti::AddRule(eNoti::CheckNewUserMissionNoti, &CheckRoadDots);

// The road winds: every other line runs from right to left. This leads from a step to its place in
// the grid, and back.
int Wound(int index) {
    const int line = index / RoadColumns;
    const int column = index % RoadColumns;
    return line * RoadColumns + (line % 2 == 0 ? column : RoadColumns - 1 - column);
}

}  // namespace

struct RoadSquare {
    int Step = 0;  // may lie beyond the end, to fill the last line
    bool HasMarker = false;
};

class CellNewUserMission : public ListCell<RoadSquare> {
public:
    DESCRIBE(CellNewUserMission);

    // A step beyond the last row has no data: the square is hidden and RefreshUI, which needs the
    // row, is left out.
    void Show(const RoadSquare& square) override {
        _step = square.Step;
        _specData = _step < std::ssize(RoadRows()) ? RoadRows()[_step] : nullptr;
        _goSquare->SetActive(_specData != nullptr);
        _goChar->SetActive(square.HasMarker);
        _goChar->IsTurned = Direction() < 0;
        ShowRoad();
        if (_specData) RefreshUI();
    }

    // The wait goes by step, not by place, so the squares appear in the order of the road: step 6
    // starts after 6 * 0.05 = 0.3 seconds.
    void Grow() {
        _goSquare->Scale = Vector3{0, 0, 1};
        Tween::Start(this)
            .RealTime()
            .Wait(_step * SecondsBetweenSquares)
            .To(_goSquare, &Transform::Scale, {1, 1, 1}, 0.15);
    }

    // The tile swells, shrinks, and is redrawn at its smallest, 0.2 seconds after the delay. By
    // then the claim made in the same tap is on record, so the new look arrives within the
    // movement.
    void Pulse(double delay) {
        Tween::Start(this)
            .RealTime()
            .Wait(delay)
            .To(_goTile, &Transform::Scale, {1.15F, 1.15F, 1}, 0.1)
            .To(_goTile, &Transform::Scale, {0.9F, 0.9F, 1}, 0.1)
            .Call([this] { RefreshUI(); })
            .To(_goTile, &Transform::Scale, {1, 1, 1}, 0.1);
    }

private:
    // The order matters: the number becomes part of the sprite's name, such as "boards/step-2" for
    // Done, and the index into _txtColors, which needs an entry for each of the four or at()
    // throws.
    enum eSquare { Ahead, Due, Done, Rare };
    static constexpr Color Spent{0.5F, 0.5F, 0.6F, 1};

    FIELD(std::vector<Color>, _txtColors);
    FIELD(Ref<GameObject>, _roadRight);
    FIELD(Ref<GameObject>, _roadDown);
    FIELD(Ref<GameObject>, _goSquare);
    FIELD(Ref<GameObject>, _goTile);
    FIELD(Ref<Image>, _imgBg);
    FIELD(Ref<Group>, _shade);
    FIELD(Ref<CellReward>, _cellReward);
    FIELD(Ref<Text>, _txtMission);
    FIELD(Ref<GameObject>, _goCanReceive);
    FIELD(Ref<GameObject>, _goOnReward);
    FIELD(Ref<GameObject>, _goRareIcon);
    FIELD(Ref<GameObject>, _goChar);
    FIELD(Ref<UIRedDot>, _redDot);

    HANDLER(OnClickCell) {
        if (!KxUi::Try(RoadGift(*_specData), RoadGiftSeconds)) return;
        Celebrate({.Sparks = _goTile.Get(), .Sound = ""});
        Pulse(0);
        TellOfChange();
    }

    int Direction() const { return _step / RoadColumns % 2 == 0 ? 1 : -1; }

    // Each square draws the road to the right of it or below it, under the cells that come later.
    void ShowRoad() {
        // Wound(place) is the step that lies at a neighbouring place. A road joins the two only if
        // their steps follow each other and the later one exists. Below place 3 lies place 7 with
        // step 4, so step 3 leads down; below place 0 lies step 7, so step 0 does not.
        const auto leadsTo = [](int place, int step) {
            return std::abs(Wound(place) - step) == 1 &&
                   std::max(Wound(place), step) < std::ssize(RoadRows());
        };
        // After the last column the next index belongs to the line below, so there is no neighbour
        // to the right.
        const bool isLast = Index() % RoadColumns == RoadColumns - 1;
        _roadRight->SetActive(!isLast && leadsTo(Index() + 1, _step));
        _roadDown->SetActive(leadsTo(Index() + RoadColumns, _step));
    }

    void RefreshUI() {
        const RoadGift gift(*_specData);
        const eClaim state = gift.State();
        const bool isTaken = state == eClaim::Taken;
        // Taken wins over rare, and rare over due. A rare gift that can be claimed keeps its rare
        // board and shows that it is due through _goCanReceive.
        const eSquare look = isTaken                  ? Done
                             : gift.IsRare()          ? Rare
                             : state == eClaim::Ready ? Due
                                                      : Ahead;
        const std::vector<RewardData> rewards = gift.Offer();
        _imgBg->Sprite = Format("boards/step-{0}", static_cast<int>(look));
        _txtMission->Value =
            Format("{0} {1}", ToLocalizedString("mission"), _specData->condtion_cnt);
        _txtMission->Tint = _txtColors.at(look);
        // The square has room for one reward, so only the first is shown; a row without any shows
        // an empty one.
        _cellReward->Show(rewards.empty() ? RewardData() : rewards.front());
        _shade->Tint = isTaken ? Spent : White;
        _goCanReceive->SetActive(state == eClaim::Ready);
        _goOnReward->SetActive(isTaken);
        _goRareIcon->SetActive(gift.IsRare());
        _redDot->SetPath(gift.DotPath());
    }

    const PassSpecData* _specData = nullptr;
    int _step = 0;
};
COMPONENT(CellNewUserMission);

class PopupNewUserMission : public Popup {
public:
    DESCRIBE(PopupNewUserMission, Popup);

    // The popup is kept for the next opening until all gifts are taken. The camera that RestCamera
    // switched off comes back here, and the HUD button is refreshed, as its state may depend on
    // the gifts.
    void OnClosed() override {
        _isDestroyPopup = KxUserData::IsNewUserMissionAllRewarded();  // he has no way back to it
        if (CvsSafeMode::ins) CvsSafeMode::ins->SetActiveCam(true);
        if (!CvsInGame::ins) return;
        for (UiUnlockBtn* button :
             CvsInGame::ins->GetGameObject().GetComponentsInChildren<UiUnlockBtn>()) {
            if (button->GetGameObject().Name == "btnNewUserMission") button->RefreshUI();
        }
    }

private:
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<Button>, _btn);

    void OnEnable() override {
        const auto isReached = [](const PassSpecData* row) { return RoadGift(*row).IsReached(); };
        // The marker stands on the last reached step: three reached rows give step 2, none gives
        // step 0. Counting works only while the rows are in ascending order of their mission.
        const int marked = std::max<int>(std::ranges::count_if(RoadRows(), isReached) - 1, 0);
        std::vector<RoadSquare> squares;
        // Runs on past the last row until the line is full: 6 rows make 8 squares. The second line
        // runs from right to left, so its places 4 and 5 hold the missing steps 7 and 6 and must
        // be filled for steps 5 and 4 to stand at the right.
        for (int place = 0; place < std::ssize(RoadRows()) || place % RoadColumns != 0; ++place) {
            squares.push_back({Wound(place), Wound(place) == marked});
        }
        _cells->Show(std::move(squares));
        // Only the first opening of this popup lets the squares grow; exchange sets the flag in
        // the same step.
        if (!std::exchange(_isNotFirst, true)) {
            for (CellNewUserMission* cell : _cells->Cells<CellNewUserMission>()) cell->Grow();
        }
        OnClaimed();
        StartRoutine(RestCamera());
    }

    // Once the screen has faded in, nothing of the field shows.
    Routine RestCamera() {
        co_await RealSeconds(0.3);
        // The popup may have closed during the wait. OnClosed has then switched the camera on
        // already, and it must stay on.
        if (IsActive() && CvsSafeMode::ins) CvsSafeMode::ins->SetActiveCam(false);
    }

    // The check comes before the dot is read, so that the button goes by the gifts as they are
    // after a claim.
    HANDLER(OnClaimed) {
        KxNoti::Check(eNoti::CheckNewUserMissionNoti);
        _btn->LooksEnabled = KxNoti::IsShow("btn_new_user_mission");
    }

    HANDLER(OnClickAllRec) {
        const std::vector<CellNewUserMission*> cells = _cells->Cells<CellNewUserMission>();
        Claims gifts;
        for (int step = 0; step < std::ssize(RoadRows()); ++step) {
            const auto gift = std::make_shared<RoadGift>(*RoadRows()[step]);
            if (!gift->IsAllowed()) continue;
            // Cells are ordered by place, so the step is turned into one. The delay counts the
            // gifts gathered so far, not the steps: the first allowed gift pulses at once, the
            // third after 0.1 seconds.
            cells.at(Wound(step))->Pulse(static_cast<double>(gifts.size()) * SecondsBetweenSquares);
            gifts.push_back(gift);
        }
        // All gifts go into one claim, so they are tried together after the loop; the pulses
        // started above redraw their squares only later.
        KxUi::Try(ClaimAll(std::move(gifts)), RoadGiftSeconds);
        OnClaimed();
    }

    bool _isNotFirst = false;
};
COMPONENT(PopupNewUserMission);

// Marks the first steps as rewarded without granting anything; taken must not exceed the number of
// rows, as they are indexed directly.
static void ShowRoadAt(int mission, int taken) {
    KxUserData::GetMission()._missionLv = mission;
    for (int step = 0; step < taken; ++step)
        KxUserData::SetNewUserMissionReward(RoadRows()[step]->rNo);
    Showcase::Open(ePopup::PopupNewUserMission);
    Finger::Wait(1);
}

static const bool isRoadShown =
    Showcase::Add("PopupNewUserMission/new", [] { ShowRoadAt(1, 0); }) &&
    Showcase::Add("PopupNewUserMission/underway", [] { ShowRoadAt(47, 4); }) &&
    Showcase::Measure("first_missions_open_ms", "PopupNewUserMission");

static const bool hasRoadErrand =
    Errands::Add({.Name = "first-missions",
                  .Screen = ePopup::PopupNewUserMission,
                  .Rest = 1,
                  .IsDue = [] { return KxNoti::IsShow("btn_new_user_mission"); },
                  .Do = [] { Finger::TryTap("btnClaimAll"); }});

}  // namespace game
