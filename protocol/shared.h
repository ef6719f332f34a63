#pragma once

#include <memory>
#include <stdexcept>

namespace protocol {

/// A record that several holders share and change in place. A look-up may have found none: whoever uses it unasked gets an error that the
/// player is told, and the game goes on.
template <class T> class Shared : public std::shared_ptr<T> {
public:
    using std::shared_ptr<T>::shared_ptr;
    Shared(std::shared_ptr<T> record) : std::shared_ptr<T>(std::move(record)) {}

    T& operator*() const
    {
        if (T* record = this->get()) return *record;
        throw std::logic_error("a record is used that is not there");
    }
    T* operator->() const { return &**this; }
};

}  // namespace protocol
