#include "core/pools/PushObject.h"

#include "core/pools/KxPool.h"
#include "engine/time/Time.h"

namespace game {

COMPONENT(PushObject);

void PushObject::PushObj() {
    if (KxObjectPool::instance) KxObjectPool::instance->PushToPool(_name, GetGameObject());
}

void PushObject::SetDestroyDelay(float delay) {
    if (_isNotAutoPush) return;
    _destroyDelay = delay;
    _pushTime = Time::Now() + delay;
}

void PushObject::OnCreate() {
    if (_name.empty()) _name = GetGameObject().Name;
}

void PushObject::OnEnable() { _pushTime = Time::Now() + _destroyDelay; }

// A look at the clock, unlike a timer, allocates nothing and cannot outlast its showing.
void PushObject::OnUpdate() {
    if (!_isNotAutoPush && Time::Now() >= _pushTime) PushObj();
}

}  // namespace game
