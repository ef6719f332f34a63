// How many there are of a kind: what grows from day to day shows itself here first.
#pragma once

namespace stage {

/// A member of what is counted, and of what only the main thread makes and ends.
template <class Kind> class Counted {
public:
    Counted() { ++count_; }
    Counted(const Counted&) { ++count_; }
    Counted& operator=(const Counted&) = default;
    ~Counted() { --count_; }
    static int count() { return count_; }

private:
    static inline int count_ = 0;
};

}  // namespace stage
