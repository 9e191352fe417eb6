#pragma once

#include <atomic>
#include <concepts>
#include <cstddef>
#include <new>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace game {

// Smart pointers: weak references that can't dangle, and why the game has its own.
//
// Things of a scene end when the game says so: an object is destroyed, a scene goes, an asset is unloaded.
// Others still refer to them then. Such a reference has to read as missing from that moment on, in every
// copy; it must not keep the thing in the game, as a shared pointer would, nor need a lock and a second
// object for each look, as a weak one does. And a hook of the thing itself may be the one that ends it, and
// goes on for some lines.
//
// So a Ref keeps the memory of its target, and asks the record in front of it whether the target is still
// present: one load from the same cache line. Memory goes when the last reference does; what only destroyed
// things still refer to is freed by the frame loop.

class RefTarget;
template <class T>
class Ref;

// What all references to one target share. It stands before the target in one block of memory, which goes
// when nobody looks at it any more.
class alignas(std::max_align_t) RefLife {
public:
    // Room for a target of this size behind the new record; free it by Unwatch.
    static RefLife* Allocate(size_t targetSize);
    constexpr explicit RefLife(bool present) : present(present) {}
    void* Room() { return this + 1; }

    bool IsPresent() const { return present.load(std::memory_order_relaxed); }

    // Keeps the target's memory.
    void Hold() {
        if (holds.fetch_add(1, std::memory_order_relaxed) == 0) Watch();
    }
    void Release();
    // Keeps only this record.
    void Watch() { watches.fetch_add(1, std::memory_order_relaxed); }
    void Unwatch();

    // Keeps the target's memory even against Free: for running work of the target itself.
    void Pin() {
        Hold();
        pins.fetch_add(1, std::memory_order_relaxed);
    }
    void Unpin() {
        pins.fetch_sub(1, std::memory_order_relaxed);
        Release();
    }
    // How many references there are.
    int HoldCount() const { return holds.load(std::memory_order_relaxed); }
    bool IsPinned() const { return pins.load(std::memory_order_relaxed) > 0; }

    // Ends a target that nothing but other destroyed things may still refer to, with all that it holds.
    // References left over stay safe: they read as missing, and Kept() gives none.
    void Free();

    // Null once the target has ended.
    const RefTarget* Target() const { return target; }

private:
    friend class RefTarget;
    friend class RefBirth;
    void End();
    std::atomic<int> holds{0};
    std::atomic<int> pins{0};
    // One for the target while it exists, one for all holds together, one for each that only watches.
    std::atomic<int> watches{0};
    std::atomic<bool> present;
    // Whether the last reference frees the target: not yet while it is being constructed, never on the stack.
    bool counted = false;
    RefTarget* target = nullptr;
};

// What references without a target share, so that reading one takes a single test. Never counted.
inline constinit RefLife noRefLife{false};

// Tells whether a target is still there without keeping its memory.
class RefWatch {
public:
    explicit RefWatch(RefLife* life) : life(life) { life->Watch(); }
    RefWatch(const RefWatch& other) : RefWatch(other.life) {}
    RefWatch& operator=(const RefWatch&) = delete;
    ~RefWatch() { life->Unwatch(); }
    bool IsPresent() const { return life->IsPresent(); }

private:
    RefLife* life;
};

// Keeps the memory of a target for as long as work of its own runs.
class RefPin {
public:
    RefPin() = default;
    explicit RefPin(RefLife* life) : life(life) {
        if (life) life->Pin();
    }
    RefPin(RefPin&& other) noexcept : life(std::exchange(other.life, nullptr)) {}
    RefPin& operator=(RefPin other) noexcept {
        std::swap(life, other.life);
        return *this;
    }
    ~RefPin() {
        if (life) life->Unpin();
    }

private:
    RefLife* life = nullptr;
};

// While MakeRef constructs a target: gives it the room and hands its record to the constructor.
class RefBirth {
public:
    explicit RefBirth(size_t targetSize);
    ~RefBirth();
    RefBirth(const RefBirth&) = delete;
    RefBirth& operator=(const RefBirth&) = delete;

    void* Room() { return life->Room(); }
    // From now on references free the target.
    void Complete();

private:
    friend class RefTarget;
    RefLife* life;
    RefLife* outer;
};

// Base of all that Ref<T> can point to: objects, components and assets.
//
// Its memory is freed when nobody holds a reference any more; destroying it in the game's sense (MarkMissing)
// comes earlier, and every reference reads as missing from then on.
class RefTarget {
public:
    RefTarget();
    RefTarget(const RefTarget&) = delete;
    RefTarget& operator=(const RefTarget&) = delete;
    virtual ~RefTarget();

    // True once it has been destroyed. Its fields can still be read.
    bool IsMissing() const { return !life->IsPresent(); }

    // What messages call it: by default the type's name.
    virtual std::string Describe() const;

    RefLife* Life() const { return life; }

protected:
    void MarkMissing() { life->present.store(false, std::memory_order_relaxed); }

private:
    RefLife* const life;
};

// "saveButton (Button) has been destroyed" or "A reference to a Button is not set".
[[noreturn]] void ThrowMissing(const RefLife* life, const std::type_info& type);

// A reference that can't dangle. It reads as none from the moment its target is destroyed, wherever it is
// kept; the target's memory stays valid while anybody holds it. Using a missing one throws
// NullReferenceException with the target's name.
//
//     if (dialog) dialog->Hide();
//
// T is a RefTarget, or an interface that one implements.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    // Makes a reference from a plain pointer (`this`, mostly). None gives a missing reference.
    Ref(T* target) : target(target), life(target ? LifeOf(target) : &noRefLife) { Hold(); }
    Ref(const Ref& other) : target(other.target), life(other.life) { Hold(); }
    Ref(Ref&& other) noexcept
        : target(std::exchange(other.target, nullptr)), life(std::exchange(other.life, &noRefLife)) {}
    template <class U>
        requires(std::convertible_to<U*, T*> && !std::same_as<U, T>)
    Ref(const Ref<U>& other) : target(other.target), life(other.life) {
        Hold();
    }
    ~Ref() {
        if (life != &noRefLife) life->Release();
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(target, other.target);
        std::swap(life, other.life);
        return *this;
    }

    // Whether there is a target and it has not been destroyed.
    explicit operator bool() const { return life->IsPresent(); }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    // The target; throws when it is missing.
    T* Get() const {
        if (!*this) [[unlikely]]
            ThrowMissing(life, typeid(T));
        return target;
    }
    // The target, or a null pointer when it is missing.
    T* OrNull() const { return *this ? target : nullptr; }
    // The target even when it has been destroyed, for reading what it held; null when there never was one.
    T* Kept() const { return life->Target() ? target : nullptr; }

    // Two missing references are equal, whatever they once pointed to.
    template <class U>
    bool operator==(const Ref<U>& other) const {
        return OrNull() == other.OrNull();
    }
    bool operator==(std::nullptr_t) const { return !*this; }
    bool operator==(const T* other) const { return OrNull() == other; }

private:
    template <class U>
    friend class Ref;

    void Hold() {
        if (life != &noRefLife) life->Hold();
    }
    static RefLife* LifeOf(T* target) {
        if constexpr (std::is_base_of_v<RefTarget, T>) {
            return target->RefTarget::Life();
        } else {
            return dynamic_cast<const RefTarget&>(*target).Life();
        }
    }

    T* target = nullptr;
    RefLife* life = &noRefLife;
};

// A new target, held by the reference that is returned.
template <class T, class... Args>
Ref<T> MakeRef(Args&&... args) {
    static_assert(alignof(T) <= alignof(std::max_align_t));
    RefBirth birth(sizeof(T));
    Ref<T> ref(new (birth.Room()) T(std::forward<Args>(args)...));
    birth.Complete();
    return ref;
}

}  // namespace game
