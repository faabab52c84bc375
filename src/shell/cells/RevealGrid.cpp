/*
 * Lays out the finds of a draw in centered rows and pops them in one after another, each in a cell
 * that is reused from one draw to the next. Show picks the best find, plans the places and
 * schedules a PopIn for each index. PopIn hands its CellFind a callback, which runs once the find
 * lies open, and for the best one that leads to Shine. All turns run as tweens owned by the grid
 * or by the cell, so that disabling either stops what it still had to do.
 */
#include "shell/cells/RevealGrid.h"

#include "core/looks/KxRes.h"
#include "core/rewards/Rewards.h"
#include "engine/sound/Sound.h"
#include "shell/cells/RewardLook.h"
#include "shell/frames/Felt.h"

namespace game {

namespace {

constexpr double Step = 0.01;  // between two cells
constexpr double PopSeconds = 0.15;
constexpr float FindGap = 16;
constexpr float BestScale = 1.08F;
constexpr double SlowSpread = 0.3;  // a few finds take as long to arrive as thirty do
constexpr double CapsuleSeconds = 0.45;
constexpr Color WaitingBeams{0.55F, 0.45F, 0.9F, 1};

struct Shelving {
    int Most;
    int Columns;
    float Size;
};
// Ordered by size, since the first entry with room for the count is taken.
constexpr Shelving Shelvings[] = {{10, 3, 200}, {20, 4, 148}, {30, 5, 120}};

// How many stand in each row. Large ones take turns in twos and threes.
std::vector<int> RowsOfFinds(int count, int columns) {
    static const std::vector<int> Large[] = {{},        {1},          {2},         {3},
                                             {2, 2},    {2, 3},       {1, 2, 3},   {2, 3, 2},
                                             {3, 2, 3}, {2, 3, 2, 2}, {2, 3, 2, 3}};
    // The index is the count itself: 7 finds stand as 2, 3 and 2. Counts above 10 are worked out
    // below.
    if (count < std::ssize(Large)) return Large[count];
    const int rows = (count + columns - 1) / columns;
    // Rounding the number of rows up keeps each row within the columns, and the remainder goes to
    // the last rows. 17 finds in 4 columns need 5 rows: 3, 3, 3, 4, 4.
    std::vector<int> lengths(rows, count / rows);
    for (int extra = 0; extra < count % rows; ++extra) ++lengths[rows - 1 - extra];
    return lengths;
}

// Rarer first by grade, then by stars, then what is new.
std::tuple<int, int, bool> WorthOf(const RevealGrid::Find& find) {
    const ItemLook look = RewardLook::Of(find.Reward).Item;
    return {Utils::GetGradeToIdx(look.Grade), look.Stars, find.IsNew};
}

bool IsRare(std::string_view grade) { return Utils::GetStringToGrade(grade) >= eGrade::a; }

}  // namespace

// One find: its capsule, and then the thing. Creatures come alive.
class CellFind : public Component {
public:
    DESCRIBE(CellFind);

    // The face is laid out smaller and magnified, so that its letters and stars grow with it.
    void Place(Vector2 at, float size) {
        // A cell of 200 lays its face out at 132 and magnifies it by about 1.52. A cell of 120 is
        // below the face size, so it keeps a scale of 1.
        Rect& box = *GetGameObject().GetComponent<Rect>();
        box.W = box.H = size;
        box.At = at;
        const float face = std::min(size, FaceSize);
        _zoom->W = _zoom->H = face;
        _zoom->GetGameObject().Scale = {size / face, size / face, 1};
    }

    void Show(const RevealGrid::Find& find, eReveal reveal, std::function<void()> onOpen) {
        RewardData reward = find.Reward;
        // Works on a copy, so the grid's own find keeps its count.
        if (reward._cnt == 1) reward._cnt = 0;  // says nothing
        const ItemLook look = RewardLook::Of(reward).Item;
        _cellReward->Init(reward);
        _goFace->SetActive(false);
        _goBest->SetActive(false);
        _light->GetGameObject().SetActive(false);
        _goNew->SetActive(find.IsNew);
        ShowCreature(look.Icon);
        // From here the capsule decides when onOpen runs. Things without a grade have no capsule
        // and open at once, even in a slow reveal, so onOpen then runs before Show returns.
        if (reveal == eReveal::Slow && !look.Grade.empty()) {
            return Rattle(look.Grade, std::move(onOpen));
        }
        Open();
        if (reveal != eReveal::None) {
            _cellReward->ShowFx(look.Grade, eReveal::AtOnce, look.Grade.empty());
        }
        onOpen();
    }

    void MarkAsBest() { _goBest->SetActive(true); }

private:
    static constexpr float FaceSize = 132;

    FIELD(Ref<Rect>, _zoom);
    FIELD(Ref<GameObject>, _goFace);
    FIELD(Ref<CellReward>, _cellReward);
    FIELD(Ref<Figure>, _creature);
    FIELD(Ref<Image>, _imgCapsule);
    FIELD(Ref<Effect>, _light);
    FIELD(Ref<GameObject>, _goNew);
    FIELD(Ref<GameObject>, _goBest);

    // The creature stands where the picture would, below grade, stars and count.
    void OnCreate() override {
        const ItemTile* tile = _goFace->GetComponentInChildren<ItemTile>();
        _creature->GetGameObject().SetParent(tile->GetGameObject().Find("_imgIcon"));
    }
    // Ends a capsule that is still rocking; its onOpen is then not called.
    void OnDisable() override { Tween::Kill("", this); }

    void ShowCreature(const std::string& icon) {
        const bool isCreature = icon.ends_with("/portrait");
        _creature->GetGameObject().SetActive(isCreature);
        if (!isCreature) return;
        // The model's name is the picture's path without its last part: "a/b/portrait" gives
        // "a/b". The flat picture is emptied below, or it would show together with the figure.
        _creature->ModelName = icon.substr(0, icon.rfind('/'));
        _goFace->GetComponentInChildren<ItemTile>()->SetIcon("");
    }

    void Open() {
        _imgCapsule->GetGameObject().SetActive(false);
        _goFace->SetActive(true);
    }

    // A rare capsule swells and rocks ever faster, while light gathers in it.
    void Rattle(const std::string& grade, std::function<void()> onOpen) {
        const bool isRare = IsRare(grade);
        const Suspense suspense = Suspense::Of(grade);
        // Rare finds wait at least 1 second, by Suspense; all others burst after 0.45.
        const double seconds = isRare ? suspense.Seconds : CapsuleSeconds;
        // Grades beyond SSS share the SSS capsule picture.
        const eGrade shown = std::min(Utils::GetStringToGrade(grade), eGrade::sss);
        _imgCapsule->Sprite = Format("props/capsule-{0}", ToName(shown));
        _imgCapsule->GetGameObject().SetActive(true);
        if (isRare) {
            _light->ModelName = suspense.Flash;
            _light->GetGameObject().Scale = {suspense.FlashSize, suspense.FlashSize, 1};
            _light->GetGameObject().SetActive(true);
            _light->GetGameObject().SetSiblingIndex(0);
            _light->Play("loop");
            Sound::Play(suspense.Sound);
        }
        // The phase grows with share * (1 + share), so the rocking speeds up from 16 to 48 radians
        // per second whatever the length of the wait. The swing widens from nothing to 20 for a
        // rare capsule or 10 for others, and a rare one ends at 1.3 times its size.
        const auto rock = [=, this](double time) {
            const auto share = static_cast<float>(time);
            const float size = 1 + (isRare ? 0.3F * share * share : 0);
            GameObject& capsule = _imgCapsule->GetGameObject();
            capsule.Rotation = std::sin(share * (1 + share) * static_cast<float>(seconds) * 16) *
                               (isRare ? 20 : 10) * share;
            capsule.Scale = {size, size, 1};
        };
        // Opens the face before celebrating, because the flash and the pop are applied to that
        // face.
        const auto burst = [=, this] {
            Open();
            Celebrate(
                {.Flash = _goFace.Get(), .Pop = _goFace.Get(), .Sound = isRare ? "levelUp" : "eq"});
            if (isRare) {
                _light->GetGameObject().SetSiblingIndex(-1);
                _light->Play("play");
            }
            onOpen();
        };
        // Puts a reused capsule back to its plain size and angle, which the last burst left
        // swollen and tilted, before the tween's first step.
        rock(0);
        Tween::Start(this).Animate(0, 1, seconds, rock, eEase::Linear).Call(burst).RealTime();
    }
};

COMPONENT(CellFind);
COMPONENT(RevealGrid);

double RevealGrid::Show(std::vector<Find> finds, eReveal reveal) {
    // Turns left from an earlier call would pop in cells by index from the list that is replaced
    // below.
    Tween::Kill("", this);
    for (const Ref<CellFind>& cell : _cellList) cell->GetGameObject().SetActive(false);
    _finds = std::move(finds);
    _flash->Alpha = 0;
    if (_finds.empty()) return 0;
    // Of equally good finds the first one wins, as max_element keeps the earliest.
    _best = static_cast<int>(std::ranges::max_element(_finds, {}, &WorthOf) - _finds.begin());
    PlanPlaces();
    // Until the best find opens, the beams wait faintly in the middle, so they do not give away
    // its place.
    if (reveal == eReveal::Slow) {
        _beams->Tint = WaitingBeams;
        _beams->Alpha = 0.4F;
        _beams->GetGameObject().GetComponent<Rect>()->At = Vector2();
    }

    const int count = static_cast<int>(_finds.size());
    // 3 slow finds come 0.1 seconds apart and 30 or more come 0.01 apart. For 3 the answer is 2 *
    // 0.1 + 0.15 = 0.35 seconds, which leaves out the time that capsules take to open.
    const double step = reveal == eReveal::Slow ? std::max(Step, SlowSpread / count) : Step;
    Tween& turns = Tween::Start(this).RealTime();
    for (int index = 0; index < count; ++index) {
        turns.At(index * step).Call([=, this] { PopIn(index, reveal); });
    }
    const auto scroll = [this](double y) { _scrollRect->SetPosition({0, static_cast<float>(y)}); };
    scroll(1);
    Tween::Start(this).Animate(1, 0, count * Step, scroll, eEase::Linear).RealTime();
    return (count - 1) * step + PopSeconds;
}

void RevealGrid::PlanPlaces() {
    const int count = static_cast<int>(_finds.size());
    // The search stops before the last entry, so more than 30 finds fall back to the smallest size
    // and the result can always be read.
    const Shelving& shelving = *std::find_if(Shelvings, std::end(Shelvings) - 1,
                                             [=](const Shelving& it) { return count <= it.Most; });
    const std::vector<int> rows = RowsOfFinds(count, shelving.Columns);
    const float pitch = shelving.Size + FindGap, middle = static_cast<float>(rows.size() - 1) / 2;
    _cellSize = shelving.Size;
    _places.clear();
    for (float row = 0; const int length : rows) {
        for (int column = 0; column < length; ++column) {
            // Centers every row on 0. At a pitch of 216, three cells stand at -216, 0 and 216, and
            // two at -108 and 108. Rows are centered likewise, the first having the largest y.
            _places.push_back(
                {static_cast<float>(2 * column + 1 - length) * pitch / 2, (middle - row) * pitch});
        }
        ++row;
    }
    _rtContent->H = pitch * static_cast<float>(rows.size());
}

// Cells are made as their turn comes, so that no frame makes all of them.
void RevealGrid::PopIn(int index, eReveal reveal) {
    // Turns come in rising order, so at most one cell is missing here. Cells from earlier draws
    // are used again first.
    if (index == std::ssize(_cellList)) {
        _cellList.push_back(&_cell.Create<CellFind>(&_rtContent->GetGameObject()));
    }
    CellFind& cell = *_cellList[index];
    GameObject& object = cell.GetGameObject();
    cell.Place(_places[index], _cellSize);
    object.SetActive(true);
    object.Scale = {0, 0, 1};
    Tween::Start(this)
        .To(&object, &Transform::Scale, {1, 1, 1}, PopSeconds, eEase::OutBack)
        .RealTime();
    // The callback may run inside this very call, so the cell must already be in the list, placed
    // and active.
    cell.Show(_finds[index], reveal, [=, this] {
        if (index == _best) Shine(reveal == eReveal::Slow);
    });
}

void RevealGrid::Shine(bool isAwaited) {
    const ItemLook look = RewardLook::Of(_finds[_best].Reward).Item;
    GameObject& best = _cellList[_best]->GetGameObject();
    const bool isGraded = !look.Grade.empty();
    best.SetSiblingIndex(-1);
    // Without a grade the best find gets neither beams of its own nor a mark; the beams stay in
    // the middle.
    _beams->GetGameObject().GetComponent<Rect>()->At = isGraded ? _places[_best] : Vector2();
    const bool isPlain = Utils::GetStringToGrade(look.Grade) == eGrade::d;
    _beams->Tint = isPlain ? WaitingBeams : KxRes::GetGradeColor(look.Grade);
    Tween::Start(this).To(_beams, &Group::Alpha, IsRare(look.Grade) ? 1 : 0.6F, 0.25).RealTime();
    if (!isGraded) return;
    _cellList[_best]->MarkAsBest();
    // When nothing was awaited, the cell is still growing to full size, and two tweens would pull
    // at one scale. After a capsule that growth is long over, as 0.45 seconds exceed 0.15.
    Tween::Start(this)
        .Wait(isAwaited ? 0 : PopSeconds)
        .To(&best, &Transform::Scale, {BestScale, BestScale, 1}, 0.2, eEase::OutBack)
        .RealTime();
    // The flash belongs to slow reveals alone: strong and with a sound from S upward, weaker for
    // the rare grades below.
    if (!isAwaited || !IsRare(look.Grade)) return;
    const bool isGreat = Utils::GetStringToGrade(look.Grade) >= eGrade::s;
    if (isGreat) Sound::Play("rareFind");
    _flash->Alpha = isGreat ? 0.6F : 0.25F;
    Tween::Start(this).To(_flash, &Group::Alpha, 0, 0.45, eEase::OutQuad).RealTime();
}

}  // namespace game
