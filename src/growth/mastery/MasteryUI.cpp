// The page of the training screen on which mastery points are spent.

#include "core/rules/PlayRules.h"
#include "engine/base/Angles.h"
#include "engine/ui/widgets/ScrollArea.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "growth/mastery/MasteryTree.h"
#include "playerdata/growth/MasteryUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/Screen.h"
#include "shell/guide/UIMission.h"
#include "shell/widgets/TwoTouchChecker.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/guide/GuideTables.h"

namespace game {

namespace {

constexpr float NodeSize = 96;
constexpr float LineWidth = 8;

// From the upper left corner of the tree, downwards.
Vector2 MiddleOf(const MasteryPlace& place) {
    // Column 2 in row 1 has its middle at 360, 216.
    return {96 + 132 * static_cast<float>(place.Column), 72 + 144 * static_cast<float>(place.Row)};
}

void PlaceAround(const GameObject& object, Vector2 middle, Vector2 size) {
    Rect& box = *object.GetComponent<Rect>();
    box.W = size.X;
    box.Left = middle.X - size.X / 2;
    box.Top = middle.Y - size.Y / 2;
}

Color ColorOfLinesFrom(const MasteryNode& node) {
    constexpr Color Untouched{0.33F, 0.34F, 0.55F, 1};
    constexpr Color Learned{0.45F, 0.75F, 1, 1};
    constexpr Color Full{1, 0.82F, 0.35F, 1};
    // Full has to be asked first, since a full node also has a level above 0.
    return node.IsMaxLevel() ? Full : node.Level() > 0 ? Learned : Untouched;
}

}  // namespace

// A node of the tree, or its likeness in the panel below.
class CellMastery : public Component {
public:
    DESCRIBE(CellMastery);

    const MasteryNode& Node() const { return _node; }
    // For cells of the tree: _goSelect is optional and is not tested here. The same goes for
    // _guide in the next method.
    void SetSelected(bool isSelected) { _goSelect->SetActive(isSelected); }
    void SetGuidePath(std::string path) { _guide->SetPath(std::move(path)); }
    // The line is kept by the node it comes from, as its colour tells how far that node is
    // learned.
    void AddLine(Image& line) { _lines.emplace_back(&line); }

    void Init(MasteryNode node) {
        _node = std::move(node);
        RefreshUI();
    }

    void RefreshUI() {
        constexpr Color Dull{0.55F, 0.55F, 0.7F, 1};
        const int level = _node.Level();
        const bool isLocked = _node.IsLocked();
        // Locked goes before all levels, so a node that already has points but is locked still
        // looks locked.
        _imgNode->Skin = isLocked             ? "node-locked"
                         : _node.IsMaxLevel() ? "node-full"
                         : level > 0          ? "node-learned"
                                              : "node-open";
        _imgIcon->Sprite = KxRes::GetHeroMasteryIconSprite(_node.Row->rNo);
        _imgIcon->Tint = isLocked ? Dull : White;
        _goLock->SetActive(isLocked);
        _progress->Show(level, _node.Row->max_level);
        // Asks the same action that the button of the panel runs, so the dot follows the same
        // rules as the purchase.
        if (_goRedDot) _goRedDot->SetActive(LearnMastery(_node).IsAllowed());
        for (const Ref<Image>& line : _lines) line->Tint = ColorOfLinesFrom(_node);
    }

private:
    FIELD(Ref<Image>, _imgNode);
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<GameObject>, _goLock);
    FIELD(Ref<ProgressBar>, _progress);
    FIELD(Ref<GameObject>, _goSelect, eRule::Optional);
    FIELD(Ref<GameObject>, _goRedDot, eRule::Optional);
    FIELD(Ref<GuidContent>, _guide, eRule::Optional);

    MasteryNode _node;
    std::vector<Ref<Image>> _lines;  // to the nodes that follow it
};
COMPONENT(CellMastery);

// The chosen node: what it gives now and at the next level, and the button that buys that.
class MasteryInfo : public Component {
public:
    DESCRIBE(MasteryInfo);

    // Raised after a level was bought. MasteryUI then refreshes the tree, which in turn calls Init
    // on this panel with the new level.
    Event<> Learned;

    // At level 0 there is nothing to tell of the present, and at the full level nothing of the
    // next. With a max_level of 10, level 0 shows the text of level 1 alone, level 3 those of 3
    // and 4, and level 10 its own text alone.
    void Init(const MasteryNode& node) {
        const int level = node.Level();
        const bool isFull = node.IsMaxLevel();
        // The page hides the whole panel while no node is chosen, so it has to be switched on
        // again here.
        GetGameObject().SetActive(true);
        _cellMastery->Init(node);
        _txtName->Value = Format("{0} <color=yellow>Lv.{1}</color>",
                                 ToLocalizedString("mastery_of_" + node.Row->mastery_type), level);
        _txtDesc->GetGameObject().SetActive(level > 0);
        if (level > 0) _txtDesc->Value = node.GetMasteryDesc(level);
        _goNext->SetActive(!isFull);
        if (!isFull) _txtNextDesc->Value = node.GetMasteryDesc(level + 1);
        _goMaxLevel->SetActive(isFull);
        _goLock->SetActive(!isFull && node.IsLocked());
        _txtLock->Value = node.LockText();
        _goLvUpBtn->Show(LearnMastery(node));
        // Together with the lines above, exactly one of three is visible: the mark of the full
        // level, the lock or the button.
        _goLvUpBtn->GetGameObject().SetActive(!isFull && !node.IsLocked());
    }

private:
    FIELD(Ref<CellMastery>, _cellMastery);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<GameObject>, _goNext);
    FIELD(Ref<Text>, _txtNextDesc);
    FIELD(Ref<PriceButton>, _goLvUpBtn);
    FIELD(Ref<GameObject>, _goMaxLevel);
    FIELD(Ref<GameObject>, _goLock);
    FIELD(Ref<Text>, _txtLock);

    HANDLER(OnClickLevelUp) {
        // The node comes from the cell in the panel, so the purchase is always for the node on
        // show. If it is refused, the button is stopped, and neither the effects nor Learned
        // follow.
        if (!KxUi::Try(LearnMastery(_cellMastery->Node()))) return _goLvUpBtn->Stop();
        Celebrate({.Sparks = &_goLvUpBtn->GetGameObject(),
                   .Flash = &_txtName->GetGameObject(),
                   .Pop = &_cellMastery->GetGameObject()});
        Learned();
    }
};
COMPONENT(MasteryInfo);

// The cells and lines are made once in OnCreate, and the tabs share them: RefreshUI fetches the
// tree of the current type and hands its nodes to the cells by place. _lastCell is the chosen cell
// or null, and Choose is the one place that sets it, so that the marks, the hint and the panel
// stay in step. After a purchase the panel reports through Learned and the tree is drawn again,
// because a new level may open later nodes.
class MasteryUI : public Component {
public:
    DESCRIBE(MasteryUI);

private:
    // Used for the warning as well as for _resetTouch, so that both keep the same time.
    static constexpr double ResetDelay = 1.5;

    FIELD(Ref<ScrollArea>, _scroll);
    FIELD(Ref<Rect>, _rtTree);
    FIELD(Ref<GameObject>, _goLines);
    FIELD(Ref<GameObject>, _goCells);
    FIELD(Ref<MasteryInfo>, _masteryInfo);
    FIELD(Ref<GameObject>, _goHint);
    FIELD(Ref<Button>, _btnReset);

    void OnCreate() override {
        // The order matters: AddCell looks up the cells of the places before it, which must
        // already be in _cells.
        for (const MasteryPlace& place : MasteryPlaces()) AddCell(place);
        // Relies on the last place standing in the lowest row. For row 17 the middle is at 2520,
        // which makes the tree 2616 high.
        _rtTree->H = MiddleOf(MasteryPlaces().back()).Y + NodeSize;
        _cells.front()->SetGuidePath("cell_mastery1");
        _masteryInfo->Learned.Add(this, &MasteryUI::OnLearned);
        KxEventHandler::CallHeroLevelUp.Add(this, [this] {
            // A new hero level can unlock nodes. A hidden page need not follow, since OnEnable
            // refreshes it anyway.
            if (IsActiveAndEnabled()) RefreshUI();
        });
    }

    void OnEnable() override {
        // Chosen to nothing before the refresh, so that RefreshUI does not fill the panel for a
        // cell from the last visit.
        Choose(nullptr);
        RefreshUI();
        KxNoti::Check(eNoti::CheckMasteryNoti);  // each preset has its own points
        // The hand leads to the first node, and has nothing to show once that is full.
        const bool isAsked =
            KxUserData::GetMissionCondition() == eMissionCondition::masteryPointUse;
        // Stands after RefreshUI, which sets _shown. If no node is shown, the first cell may not
        // have a Row yet, and IsMaxLevel would read through null.
        if (isAsked && UIMission::ins && _shown > 0 && _cells.front()->Node().IsMaxLevel())
            UIMission::ins->ClearGuidPath();
    }

    HANDLER(OnClickTab, int index) {
        // Stores the new type and compares the old one in a single step. A tap on the open tab
        // returns here and keeps the choice and the scroll position. The index is taken as the
        // enum value, so the tabs must stand in the order of eMasteryType.
        if (std::exchange(_curMasteryType, eMasteryType{index}) == eMasteryType{index}) return;
        Choose(nullptr);
        RefreshUI();
        _scroll->SetPosition({0, 1});
    }

    HANDLER(OnClickResetPoints) {
        // LooksEnabled is set by RefreshUI from the spent points. The click is still handled while
        // it is false, so that the player is told why nothing happens.
        if (!_btnReset->LooksEnabled)
            return KxUi::ShowAlert(ToLocalizedString("mastery_reset_none"));
        // The first touch only warns. The type goes along, so that touches on two different tabs
        // can be told apart.
        if (!_resetTouch.IsTwoTouch(static_cast<int>(_curMasteryType)))
            return KxUi::ShowAlert(ToLocalizedString("mastery_reset_desc"), ResetDelay);
        ResetMastery(_curMasteryType).Run();
        Celebrate({.Flash = &_scroll->GetGameObject(), .Sound = "eq"});
        // The choice is dropped before the refresh, which closes the panel instead of filling it
        // for the cleared node.
        Choose(nullptr);
        RefreshUI();
    }

    void AddCell(const MasteryPlace& place) {
        CellMastery& cell = Instantiate<CellMastery>(&*_goCells);
        PlaceAround(cell.GetGameObject(), MiddleOf(place), {NodeSize, NodeSize});
        cell.GetGameObject().GetComponent<Button>()->Click.Add(this,
                                                               [this, &cell] { Choose(&cell); });
        // Added for the start as well, though no line leads there, so that the index stays equal
        // to that of _cells.
        _linesInto.emplace_back();
        for (const int before : place.Needs) {
            if (before == MasteryPlace::None) continue;
            const Vector2 from = MiddleOf(MasteryPlaces()[before]);
            const Vector2 way = MiddleOf(place) - from;
            GameObject& line = Templates::Create("MasteryLine", &*_goLines);
            // The line is laid around the point halfway between both nodes and then turned. From
            // place 0 at 360, 72 to place 1 at 228, 216 the way is -132, 144, so the middle is
            // 294, 144 and the length about 195.
            PlaceAround(line, from + way * 0.5F, {Length(way), LineWidth});
            line.Rotation = -AngleOf(way);
            // Each line is kept twice: by the cell it comes from, which colours it, and under the
            // place it leads to, which decides whether it is visible.
            _cells[before]->AddLine(*line.GetComponent<Image>());
            _linesInto.back().emplace_back(&line);
        }
        _cells.emplace_back(&cell);
    }

    void RefreshUI() {
        std::vector<MasteryNode> nodes = GetMasteryTree(_curMasteryType);
        _shown = nodes.size();
        for (std::size_t place = 0; place < _cells.size(); ++place) {
            // If the table has fewer rows than there are places, the remaining cells are hidden
            // along with the lines into them.
            _cells[place]->GetGameObject().SetActive(place < _shown);
            for (const Ref<GameObject>& line : _linesInto[place]) line->SetActive(place < _shown);
            if (place < _shown) _cells[place]->Init(std::move(nodes[place]));
        }
        // Must follow the loop, which has just given the chosen cell its current node; before it,
        // the panel would get the node of the last refresh.
        if (_lastCell) _masteryInfo->Init(_lastCell->Node());
        _btnReset->LooksEnabled = GetSpentMasteryPoints(_curMasteryType, ActivePreset) > 0;
    }

    void Choose(CellMastery* cell) {
        // The old mark goes before the new one is set. The other way round, choosing the same cell
        // twice would leave it unmarked.
        if (_lastCell) _lastCell->SetSelected(false);
        _lastCell = cell;
        _goHint->SetActive(!cell);
        if (!cell) return _masteryInfo->GetGameObject().SetActive(false);
        cell->SetSelected(true);
        _masteryInfo->Init(cell->Node());
    }

    void OnLearned() {
        // _lastCell is set here, because the panel with the button is visible only while a cell is
        // chosen.
        Celebrate({.Pop = &_lastCell->GetGameObject(), .Sound = ""});
        RefreshUI();
    }

    eMasteryType _curMasteryType = eMasteryType::attack;
    std::vector<Ref<CellMastery>> _cells;                  // by place
    std::vector<std::vector<Ref<GameObject>>> _linesInto;  // likewise
    std::size_t _shown = 0;
    Ref<CellMastery> _lastCell;
    TwoTouchChecker _resetTouch{*this, ResetDelay};
};
COMPONENT(MasteryUI);

namespace {

// Indexed by the value of eMasteryType in both functions below, so the order must match the enum.
constexpr std::pair<const char*, eButtonUnlockType> MasteryTabs[] = {
    {"tabAttack", eButtonUnlockType::None},
    {"tabSkill", eButtonUnlockType::mastery_skill_tab},
    {"tabBattle", eButtonUnlockType::mastery_battle_tab},
};

// The stand-in raises the lowest node that is open to him.
std::optional<MasteryNode> GetNextMastery() {
    std::optional<MasteryNode> next;
    for (int type = 0; type < std::ssize(MasteryTabs); ++type) {
        if (Utils::IsContentLock(MasteryTabs[type].second)) continue;
        for (const MasteryNode& node : GetMasteryTree(eMasteryType{type})) {
            // Strictly lower, so among equals the first found stays: the earlier tab, then the
            // earlier place. With allowed nodes at levels 2, 0 and 0 it is the first 0. Tabs that
            // are still locked are left out, and without any candidate the result is empty.
            if (LearnMastery(node).IsAllowed() && (!next || node.Level() < next->Level()))
                next = node;
        }
    }
    return next;
}

void ChooseMastery(const MasterySpecData& row) {
    // The tab comes first, since the cells hold the nodes of the open tab alone.
    Finger::Tap(MasteryTabs[static_cast<int>(row.GetMasteryType())].first);
    Finger::Tap(Finger::Find<CellMastery>([&](auto& cell) { return cell.Node().Row == &row; }));
}

void LearnMasteries() {
    constexpr int MostHolds = 12;
    if (!Finger::TryTap("tabMastery")) return;
    for (int holds = 0; holds < MostHolds && GetNextMastery(); ++holds) {
        const MasteryNode node = *GetNextMastery();
        // With many points it aims several levels higher in one hold: level 3 and 16 points give 3
        // + 1 + 2 = 6. The goal is fixed before the hold, while node.Level() in the condition
        // below reads the current level each time.
        const int goal = node.Level() + 1 + KxUserData::GetMasteryPoint() / 8;
        ChooseMastery(*node.Row);
        if (!Finger::HoldUntil("_goLvUpBtn", [&] { return node.Level() >= goal; })) return;
    }
}

const bool hasMasteryErrand =
    Errands::Add({.Name = "mastery",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupTraining,
                  .IsDue = [] { return KxUserData::GetMasteryPoint() > 4 && GetNextMastery(); },
                  .Do = &LearnMasteries});

auto ShowMastery(int rNo, int points = 0) {
    return [=] {
        // Given before the screen opens, so that the page is first drawn with these points. An rNo
        // of 0 leaves all nodes unchosen.
        Showcase::Give("masteryPoint", points);
        Showcase::Open(ePopup::PopupTraining);
        Finger::Tap("tabMastery");
        if (rNo != 0) ChooseMastery(*KxSpecData::GetMastery(rNo));
    };
}

const bool isMasteryShown =
    Showcase::Add("PopupTraining/mastery-new", ShowMastery(0, 3)) &&
    Showcase::Add("PopupTraining/mastery-locked", ShowMastery(2)) &&
    Showcase::Add("PopupTraining/mastery-day30", {.Day = 30}, ShowMastery(2, 5)) &&
    Showcase::Add("PopupTraining/mastery-full", {.Day = 365}, ShowMastery(3)) &&
    Showcase::Add("PopupTraining/mastery-long", {.Day = 365}, ShowMastery(28));

}  // namespace

}  // namespace game
