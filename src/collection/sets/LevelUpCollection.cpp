/*
 * Works out whether a collection can go up a level, what it lists and which stat it gives, and
 * carries out the step. Items matches the needed ids with the player's records, and Obstacle lets
 * the step pass when each item found has the level it needs. Do raises the level and then informs
 * the titles, the listeners and the red dots. GetCollections and the notification rule make a
 * short-lived LevelUpCollection for each table row to ask the same questions.
 */
#include "collection/sets/LevelUpCollection.h"

#include "playerdata/collection/CardUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/Screen.h"
#include "tables/collection/CardTables.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

namespace game {

// Any text other than equipment or skill counts as card, so a new type needs its own case here.
static eCollectionType TypeOfCollection(const CollectionSpecData& row) {
    if (row.collection_type == "equipment") return eCollectionType::equipment;
    return row.collection_type == "skill" ? eCollectionType::skill : eCollectionType::card;
}

// The higher stars of a card are kept in the record of its first.
static bool OwnsCard(const CardSpecData& row) {
    const bool isHigher = row.star > 1;
    // Steps back from a higher star to the first: number 103 with 3 stars gives 103 - 3 + 1 = 101.
    // The record found there must then have reached star 3.
    const CardUserData* card =
        KxUserData::GetCardList().Find(isHigher ? row.rNo - row.star + 1 : row.rNo);
    return card && card->_have > 0 && (!isHigher || card->_star >= row.star);
}

static std::optional<CollectedItem> FindCollected(eCollectionType type, int id, int need) {
    const UserDataEntity& player = KxUserData::Mine();
    if (type == eCollectionType::card) {
        const CardSpecData* row = KxSpecData::GetCard(id);
        if (!row) return {};
        // Owning a card counts as level 1, so a higher need is cut to 1, while the 0 of a complete
        // collection stays 0.
        return CollectedItem{type, id, OwnsCard(*row), std::min(need, 1)};
    }
    if (type == eCollectionType::skill) {
        if (!KxSpecData::GetSkill(id)) return {};
        const SkillUserData* skill = player.Skills()._list.Find(id);
        return CollectedItem{type, id, skill ? skill->_level : 0, need};
    }
    const EquipmentSpecData* row = KxSpecData::GetEquipment(id);
    if (!row) return {};
    // An sss piece is judged by its best star, so the id in the result can differ from the listed
    // one.
    const EquipmentUserData* item = row->grade == "sss" ? &player.GetEquipmentSssBestStar(id)
                                                        : player.Equipments()._list.Find(id);
    return CollectedItem{type, item ? item->_equipId : id, item ? item->_level : 0, need};
}

LevelUpCollection::LevelUpCollection(const CollectionSpecData& row)
    : _row(row), _type(TypeOfCollection(row)), _steps(KxSpecData::GetCollectionStats(row.rNo)) {}

// Row 0 only asks for the first level, unless it is the only one.
int LevelUpCollection::TopLevel() const {
    // No rows give 0, one or two rows give 1, and five rows give 4.
    return _steps.empty() ? 0 : std::max(static_cast<int>(_steps.size()) - 1, 1);
}

std::vector<CollectedItem> LevelUpCollection::Items() const {
    // The top is tested first, since a complete collection asks for nothing more. Below it, level
    // 2 reads row 2. The need is at least 1, so an item that is not owned cannot meet it.
    const int need = IsAtTop() ? 0 : std::max(_steps[std::max(Level(), 0)]->level, 1);
    std::vector<CollectedItem> items;
    for (const int id : _row.GetNeedIds()) {
        if (const auto item = FindCollected(_type, id, need)) items.push_back(*item);
    }
    return items;
}

std::string_view LevelUpCollection::StatKey() const {
    // Needs at least one stat row, which the collections from GetCollections have.
    return _steps[std::clamp<int>(Level(), 0, std::ssize(_steps) - 1)]->stat_type;
}

double LevelUpCollection::StatAt(int level) const {
    if (level <= 0) return 0;
    // The cap serves a collection with a single row, where level 1 reads row 0.
    const CollectionStatsSpecData& step = *_steps[std::min<int>(level, std::ssize(_steps) - 1)];
    return KxUserData::GetCollectionFactor(step) * step.stat_value;
}

std::string_view LevelUpCollection::Obstacle() const {
    if (IsAtTop()) return Silent;
    const std::vector<CollectedItem> items = Items();
    const auto isThere = [](const CollectedItem& item) { return item.Level >= item.Need; };
    // The test for an empty list matters, because all_of is true for no items and would let the
    // step through.
    return !items.empty() && std::ranges::all_of(items, isThere) ? "" : Silent;
}

void LevelUpCollection::Do() {
    // Comes first, so that the listeners and the dot check below see the new level.
    KxUserData::AddCollectionLevel(_row.rNo);
    if (_type == eCollectionType::equipment) TitleUserData::RegisterEquipmentCollectionLevel();
    if (_type == eCollectionType::skill) TitleUserData::RegisterSkillCollectionLevel();
    if (_type == eCollectionType::card) TitleUserData::RegisterCardCollectionLevel();
    KxEventHandler::CallCollectionStatsRefresh();
    KxNoti::Check(eNoti::CheckCollectNoti, static_cast<int>(_type));
}

std::string DotPathOf(const CollectionSpecData& row) {
    return Format("btn_collect/subtab_{0}/btn_levelup_{1}", row.collection_type, row.rNo);
}

std::vector<const CollectionSpecData*> GetCollections(eCollectionType type) {
    std::vector<const CollectionSpecData*> ready, others;
    for (const CollectionSpecData* row : KxSpecData::GetCollection(ToName(type))) {
        const LevelUpCollection step(*row);
        if (step.TopLevel() > 0) (step.IsAllowed() ? ready : others).push_back(row);
    }
    if (type == eCollectionType::card) std::ranges::reverse(ready);  // the best first
    ready.insert(ready.end(), others.begin(), others.end());
    return ready;
}

static void CheckCollectionDots(int type) {
    for (const CollectionSpecData* row : KxSpecData::GetCollection(ToName(eCollectionType{type}))) {
        // Rows that are not ready are set too, so a dot can go out again after a step.
        KxNoti::Set(DotPathOf(*row), LevelUpCollection(*row).IsAllowed());
    }
}

static const bool hasCollectionRule =
    KxNoti::AddRule(eNoti::CheckCollectNoti, &CheckCollectionDots,
                    {.Subjects = static_cast<int>(NamesOf<eCollectionType>().Members().size())});

}  // namespace game
