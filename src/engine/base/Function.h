#pragma once

#include <functional>
#include <type_traits>
#include <utility>

#include "engine/base/Recycled.h"

namespace engine {

template <class Signature>
class Function;

// As `std::function`, but what it captures lies in recycled memory: for timers, handlers and the
// callbacks of a battle.
template <class Result, class... Args>
class Function<Result(Args...)> {
public:
    Function() = default;
    Function(std::nullptr_t) {}

    template <class Callable>
    requires(!std::is_same_v<Callable, Function> && std::is_invocable_v<Callable&, Args...>)
        Function(Callable callable) {
        if constexpr (MayBeEmpty<Callable>) {
            if (!callable) return;
        }
        _closure = new Closure<Callable>{{}, std::move(callable)};
        _kind = &Closure<Callable>::OwnKind;
    }

    Function(const Function& other)
        : _closure(other ? other._kind->Copy(other._closure) : nullptr), _kind(other._kind) {}
    Function(Function&& other) noexcept
        : _closure(std::exchange(other._closure, nullptr)), _kind(other._kind) {}
    Function& operator=(Function other) noexcept {
        std::swap(_closure, other._closure);
        std::swap(_kind, other._kind);
        return *this;
    }
    ~Function() {
        if (_closure) _kind->Destroy(_closure);
    }

    explicit operator bool() const { return _closure != nullptr; }
    Result operator()(Args... args) const {
        if (!_closure) throw std::bad_function_call();
        return _kind->Call(_closure, std::forward<Args>(args)...);
    }

private:
    // Pointers and other wrappers; a lambda without captures only turns into a pointer.
    template <class Callable>
    static constexpr bool MayBeEmpty =
        std::is_constructible_v<bool, Callable&> && !std::is_empty_v<Callable>;

    struct Kind {
        Result (*Call)(void* closure, Args... args);
        void* (*Copy)(const void* closure);
        void (*Destroy)(void* closure);
    };

    template <class Callable>
    struct Closure : Recycled::Base {
        Callable Run;

        static Result Call(void* self, Args... args) {
            return static_cast<Result>(
                static_cast<Closure*>(self)->Run(std::forward<Args>(args)...));
        }
        static void* Copy(const void* self) {
            return new Closure(*static_cast<const Closure*>(self));
        }
        static void Destroy(void* self) { delete static_cast<Closure*>(self); }
        static constexpr Kind OwnKind{&Call, &Copy, &Destroy};
    };

    void* _closure = nullptr;
    const Kind* _kind = nullptr;
};

}  // namespace engine
