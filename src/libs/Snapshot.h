#pragma once
#include "protocol/shared.h"

/// A record that is handed out while it goes on changing: whoever has asked for it keeps it as it was then.
template <class Record> class Snapshot {
public:
    Snapshot& operator=(Record record)
    {
        record_ = std::make_shared<Record>(std::move(record));
        return *this;
    }
    void clear() { record_.reset(); }

    explicit operator bool() const { return record_ != nullptr; }
    const Record* operator->() const { return &*record_; }
    const Record& operator*() const { return *record_; }
    protocol::Shared<const Record> get() const { return record_; }

    /// To be changed at once, and not kept.
    Record& change()
    {
        if (record_.use_count() > 1) record_ = std::make_shared<Record>(*record_);
        return *record_;
    }

private:
    protocol::Shared<Record> record_;
};
