// Who owns a callback: everything that calls back later asks its owner first whether it is still there.
#pragma once
#include <concepts>
#include <memory>

namespace stage {

/// The life of one object. It ends with the object, or earlier when the object is disposed while others still hold it.
class Lifetime {
public:
    Lifetime() = default;
    Lifetime(const Lifetime&) : Lifetime() {}  // a copied object has a life of its own
    Lifetime& operator=(const Lifetime&) { return *this; }
    void end() { mark_.reset(); }
    bool over() const { return !mark_; }

private:
    friend class Owner;
    std::shared_ptr<const char> mark_ = std::make_shared<const char>();
};

/// Something with a life of its own, that callbacks can be bound to.
template <class T>
concept Living = requires(const T& object)
{
    {
        object.lifetime()
        } -> std::convertible_to<const Lifetime&>;
};

/// What a timer, request, load or listener is bound to. Without an owner it stays until it is removed.
class Owner {
public:
    Owner() = default;
    Owner(const Lifetime& life) : mark_(life.mark_), bound_(true) {}
    template <Living T> Owner(const T* object) : Owner(object->lifetime()) {}
    bool gone() const { return bound_ && mark_.expired(); }

private:
    std::weak_ptr<const char> mark_;
    bool bound_ = false;
};

}  // namespace stage
