#include "core/pools/KxPool.h"

#include <utility>

#include "engine/base/Errors.h"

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

static Pooled& CreateCopy(const std::string& name, KxPool& pool) {
    GameObject& copy = Templates::Create(name, &pool.GetGameObject(), false);
    return *Ref<Pooled>(copy.GetComponent<Pooled>());
}

PooledObject::PooledObject(KxPool& pool, std::string name, Pooled& first)
    : _pool(pool), _name(std::move(name)), _maxCount(first.maxCount) {
    Adopt(first);
    while (_createdCount < first.poolCount) CreateItem();
}

GameObject* PooledObject::Pop(GameObject& parent) {
    if (_idleCount == 0) {
        if (_maxCount != 0 && _createdCount >= _maxCount) return nullptr;
        CreateItem();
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
    if (!copy) copy = &item.AddComponent<Pooled>();
    if (std::exchange(copy->_isIdle, true)) return;
    item.SetActive(false);
    item.EndLife();
    if (item.Parent() != &_pool.GetGameObject()) item.SetParent(&_pool.GetGameObject());
    Enqueue(*copy);
}

void PooledObject::CreateItem() { Adopt(CreateCopy(_name, _pool)); }

void PooledObject::Adopt(Pooled& copy) {
    ++_createdCount;
    copy._home = &_pool;
    copy._entryName = &_name;
    copy._isIdle = true;
    copy.GetGameObject().Name = _name;
    copy.GetGameObject().Prepare();
    Enqueue(copy);
}

void PooledObject::Enqueue(Pooled& copy) {
    const std::size_t room = std::max<std::size_t>(_createdCount, _idleCount + 1);
    if (_idle.size() < room) {
        std::ranges::rotate(_idle, _idle.begin() + std::exchange(_head, 0));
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

// A template that cannot be built is reported and costs the game only that one thing.
void KxPool::Fill(ePool pool) {
    for (const std::string& name : Templates::NamesWith(Pooled::TypeName)) {
        Guard([&] {
            Pooled& first = CreateCopy(name, *this);
            if (first.pool == pool) {
                _entries.try_emplace(name, *this, name, first);
            } else {
                first.GetGameObject().Destroy();
            }
        });
    }
}

void KxObjectPool::OnDisable() {
    if (instance.Get() == this) instance = {};
}

}  // namespace game
