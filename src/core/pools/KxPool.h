#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "engine/data/Enum.h"

namespace game {

class KxPool;

ENUM(ePool, objects, monsters, notices);

// Puts its template into a pool, under the name of the template:
//   object #EnemyDewSlime Pooled pool=monsters poolCount=2
class Pooled : public Component {
public:
    DESCRIBE(Pooled);
    FIELD(ePool, pool) = ePool::objects;
    FIELD(int, poolCount) = 1;   // made ahead of need, at least one
    FIELD(int, maxCount) = 150;  // no more are ever made, also when some were lost; 0 is no limit

    bool IsIdle() const { return _isIdle; }

    // Back to the pool that made this copy; nothing happens when that is gone.
    void Return();

    // Returns all copies below an object. Whoever destroys a map or an actor calls it first, since
    // a copy that is destroyed with its parent is never replaced.
    static void ReturnAllBelow(GameObject& object);

private:
    friend class PooledObject;

    Ref<KxPool> _home;
    const std::string* _entryName = nullptr;  // lives as long as the pool
    bool _isIdle = false;
};

// The copies of one template. The idle one that has waited longest is handed out first.
class PooledObject {
public:
    PooledObject(KxPool& pool, std::string name) : _pool(pool), _name(std::move(name)) {}
    PooledObject(const PooledObject&) = delete;

    // Makes the next of the copies for which the template asks; false when all are there.
    bool MakeAhead();

    int CreatedCount() const { return _createdCount; }
    int IdleCount() const { return static_cast<int>(_idleCount); }

    GameObject* Pop(GameObject& parent);
    void Push(GameObject& item);

private:
    bool CreateItem();
    void Enqueue(Pooled& copy);

    KxPool& _pool;
    std::string _name;
    int _firstCount = 1;
    int _maxCount = 1;
    int _createdCount = 0;
    std::vector<Ref<Pooled>> _idle;  // a ring with room for every copy
    std::size_t _head = 0;
    std::size_t _idleCount = 0;
};

// Hands out inactive copies of templates by name, so that a battle creates and destroys nothing.
// Idle copies wait below the pool's own object. Those that a template asks for are made one a
// frame, since all at once would hold up the game; whoever needs one earlier has it made then.
class KxPool : public Component {
public:
    // Comes inactive, for the caller to place and activate. Null when all copies are out, and for
    // an unknown name, which is reported once.
    GameObject* PopFromPool(std::string_view itemName, GameObject* parent = nullptr);

    // Also ends the timers of the copy; one that is idle already stays as it is. False for an
    // unknown name.
    bool PushToPool(std::string_view itemName, GameObject& item);

    const PooledObject* GetPoolItem(std::string_view itemName) const;

protected:
    void Fill(ePool pool);

private:
    Routine MakeAhead();

    std::map<std::string, PooledObject, std::less<>> _entries;
    std::vector<std::string> _unknownNames;
};

// A pool that everyone reaches through `instance`, which is empty while there is none.
template <class Self, ePool Kind>
class SharedPool : public KxPool {
public:
    static inline Ref<Self> instance;

private:
    void OnCreate() override {
        Fill(Kind);
        instance = static_cast<Self*>(this);
    }
};

// Effects, projectiles, hit areas, numbers and drops.
class KxObjectPool : public SharedPool<KxObjectPool, ePool::objects> {
public:
    DESCRIBE(KxObjectPool);

private:
    // A scene that is going down asks for no more effects.
    void OnDisable() override;
};

class KxMonsterPool : public SharedPool<KxMonsterPool, ePool::monsters> {
public:
    DESCRIBE(KxMonsterPool);
};

// Short notices of the screens.
class KxUiPool : public SharedPool<KxUiPool, ePool::notices> {
public:
    DESCRIBE(KxUiPool);
};

}  // namespace game
