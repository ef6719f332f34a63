#pragma once

#include <concepts>
#include <optional>

namespace protocol {

/// What an answer may leave out, or has not come yet. Whoever uses it unasked gets an error that the player is told, and the game goes on.
template <class T> class Optional : public std::optional<T> {
public:
    using std::optional<T>::optional;
    Optional(std::optional<T> value) : std::optional<T>(std::move(value)) {}

    T& operator*() { return this->value(); }
    const T& operator*() const { return this->value(); }
    T* operator->() { return &this->value(); }
    const T* operator->() const { return &this->value(); }
};

/// The same for one that another record holds, as a look-up finds it, or not.
template <class T> class Optional<T&> {
public:
    Optional() = default;
    Optional(std::nullopt_t) {}
    Optional(T& value) : value_(&value) {}

    /// To nothing but a flag, also as an argument.
    template <std::same_as<bool> Flag> operator Flag() const { return value_ != nullptr; }
    T& operator*() const { return value_ ? *value_ : throw std::bad_optional_access(); }
    T* operator->() const { return &**this; }

private:
    T* value_ = nullptr;
};

}  // namespace protocol
