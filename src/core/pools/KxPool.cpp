/*
 * Lends out inactive copies of templates by name and takes them back. Fill gives each template of
 * one kind an entry and starts a routine that builds the asked-for copies over several frames. Pop
 * takes the longest idle copy from the entry's ring, or builds one on the spot when the ring is
 * empty, and Push switches a copy off and queues it again. The Pooled component on a copy links it
 * to its pool and entry, and its idle flag keeps it from being queued twice.
 */
#include "core/pools/KxPool.h"

#include <utility>

#include "engine/base/Errors.h"
#include "engine/ui/templates/Library.h"

namespace game {

COMPONENT(Pooled);
COMPONENT(KxObjectPool);
COMPONENT(KxMonsterPool);
COMPONENT(KxUiPool);

void Pooled::Return() {
    if (_home) _home->PushToPool(*_entryName, GetGameObject());
}

void Pooled::ReturnAllBelow(GameObject& object) {
    for (Pooled* copy : object.GetComponentsInChildren<Pooled>()) {
        if (&copy->GetGameObject() != &object) copy->Return();
    }
}

// _firstCount is 1 until the first copy is built and its poolCount read, so poolCount=3 shows only
// after one copy exists. A failed build also answers false, which ends the making ahead for this
// entry.
bool PooledObject::MakeAhead() { return _createdCount < _firstCount && CreateItem(); }

GameObject* PooledObject::Pop(GameObject& parent) {
    if (_idleCount == 0) {
        // The larger of both limits counts: poolCount=5 with maxCount=3 still allows five copies,
        // while maxCount=0 never fills up.
        const bool isFull = _maxCount != 0 && _createdCount >= std::max(_maxCount, _firstCount);
        if (isFull || !CreateItem()) return nullptr;
    }
    Pooled* copy = _idle[_head].Get();
    _head = (_head + 1) % _idle.size();
    --_idleCount;
    if (!copy) return nullptr;
    copy->_isIdle = false;
    GameObject& item = copy->GetGameObject();
    if (item.Parent() != &parent) item.SetParent(&parent);
    return &item;
}

// The copy counts as idle before its hooks run, since they may push it again, and it can be handed
// out only after them.
void PooledObject::Push(GameObject& item) {
    Pooled* copy = item.GetComponent<Pooled>();
    // An object that this pool did not make can be pushed too. It is missing from _createdCount,
    // so idle copies may outnumber created ones.
    if (!copy) copy = &item.AddComponent<Pooled>();
    if (std::exchange(copy->_isIdle, true)) return;
    item.SetActive(false);
    item.EndLife();
    if (item.Parent() != &_pool.GetGameObject()) item.SetParent(&_pool.GetGameObject());
    Enqueue(*copy);
}

// A template that cannot be built is reported, and costs the game only that one thing.
bool PooledObject::CreateItem() {
    // Counted before the attempt, so a failure uses up a place. If the very first build fails
    // before the limits are read, 1 of 1 is reached and later pops do not try again.
    ++_createdCount;
    return Guard([this] {
        GameObject& item = Templates::Create(_name, &_pool.GetGameObject(), false);
        Pooled& copy = *Ref<Pooled>(item.GetComponent<Pooled>());
        _firstCount = copy.poolCount;
        _maxCount = copy.maxCount;
        copy._home = &_pool;
        // The address stays good because a std::map does not move its entries when it grows.
        copy._entryName = &_name;
        copy._isIdle = true;
        item.Name = _name;
        item.Prepare();
        Enqueue(copy);
    });
}

void PooledObject::Enqueue(Pooled& copy) {
    const std::size_t room = std::max<std::size_t>(_createdCount, _idleCount + 1);
    if (_idle.size() < room) {
        // The oldest copy moves to slot 0 before the ring grows. With three idle copies and head 2
        // the order is slots 2, 0, 1; growing without the turn would put the new empty slot 3
        // after slot 2.
        std::rotate(_idle.begin(), _idle.begin() + std::exchange(_head, 0), _idle.end());
        _idle.resize(room);
    }
    _idle[(_head + _idleCount++) % _idle.size()] = &copy;
}

GameObject* KxPool::PopFromPool(std::string_view itemName, GameObject* parent) {
    const auto entry = _entries.find(itemName);
    if (entry != _entries.end()) return entry->second.Pop(parent ? *parent : GetGameObject());
    if (std::ranges::count(_unknownNames, itemName) == 0) {
        ReportError("no template " + _unknownNames.emplace_back(itemName) + " is in this pool");
    }
    return nullptr;
}

bool KxPool::PushToPool(std::string_view itemName, GameObject& item) {
    const auto entry = _entries.find(itemName);
    if (entry == _entries.end()) return false;
    entry->second.Push(item);
    return true;
}

const PooledObject* KxPool::GetPoolItem(std::string_view itemName) const {
    const auto entry = _entries.find(itemName);
    return entry == _entries.end() ? nullptr : &entry->second;
}

void KxPool::Fill(ePool pool) {
    for (const std::string& name : Templates::NamesWith(Pooled::TypeName)) {
        ePool own = ePool::objects;
        ReadSetting(Library::FirstLineSetting(name, "pool"), own);
        if (own == pool) _entries.try_emplace(name, *this, name);
    }
    StartRoutine(MakeAhead());
}

Routine KxPool::MakeAhead() {
    co_await NextFrame();
    for (auto& [name, entry] : _entries) {
        while (entry.MakeAhead()) co_await NextFrame();
    }
}

void KxObjectPool::OnDisable() {
    // Another pool may have become the instance by now, and that one must stay.
    if (instance.Get() == this) instance = {};
}

}  // namespace game
