#pragma once

#include <atomic>

#include "protocol/convert.h"
#include "server/store.h"

namespace server {

/// The way from the web service into the game. A letter is kept before `post` returns, and is dealt with once, in the game's next
/// step or in the server's next life: see `ServiceTable::receive`.
class Inbox {
public:
    explicit Inbox(Store& store) : store_(store) {}

    /// From any thread. False, and nothing happens, when there has ever been a letter of that name: a receipt, or a code and who used it.
    template <protocol::Described Letter> bool post(const std::string& name, const Letter& letter)
    {
        const bool isNew = store_.add({.owner = owner, .name = name, .value = protocol::toValue(letter)});
        if (isNew) waiting_ = true;
        return isNew;
    }

    /// The next `take` brings what could not be dealt with, too.
    void lookAgain() { waiting_ = true; }

    /// What has come since the last call; at first also what an earlier life has left.
    std::vector<Store::Entry> take()
    {
        if (!waiting_.exchange(false)) return {};
        std::vector<Store::Entry> letters = store_.all(owner);
        std::erase_if(letters, [](const Store::Entry& letter) { return letter.value.isNothing(); });
        return letters;
    }

private:
    static constexpr auto owner = "inbox";

    Store& store_;
    std::atomic<bool> waiting_ = true;
};

}  // namespace server
