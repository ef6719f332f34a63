#pragma once

#include <algorithm>
#include <map>

#include "protocol/convert.h"

/// A table of the server's own records: [key, value, key, value …].
template <class Key, class T> struct protocol::Convert<std::map<Key, T>> {
    static bool read(const Value& value, std::map<Key, T>& target)
    {
        const List* entries = value.list();
        if (!entries) return false;
        target.clear();
        for (std::size_t place = 0; place + 1 < entries->size(); place += 2)
            target[fromValue<Key>((*entries)[place])] = fromValue<T>((*entries)[place + 1]);
        return true;
    }
    static Value write(const std::map<Key, T>& source)
    {
        List entries;
        for (const auto& [key, entry] : source) entries.insert(entries.end(), {toValue(key), toValue(entry)});
        return entries;
    }
};

namespace server {

/// Whether the value is what the source would be written as. A quick look that makes nothing: false may also mean "who knows".
template <class T> bool says(const protocol::Value& value, const T& source);
template <class T> bool says(const protocol::Value& value, const protocol::Shared<T>& source);
template <class T> bool says(const protocol::Value& value, const std::vector<T>& source);

template <class T> bool says(const protocol::Value& value, const T& source)
{
    if constexpr (std::is_same_v<T, int> || std::is_same_v<T, std::int64_t>) {
        const auto* number = std::get_if<std::int64_t>(&value);
        return number && *number == source;
    } else if constexpr (std::is_same_v<T, std::string>) {
        const auto* text = std::get_if<std::string>(&value);
        return text && *text == source;
    } else if constexpr (protocol::Described<T>) {
        const protocol::Record* record = value.record();
        if (!record || record->className() != protocol::ClassName<T>::value) return false;
        bool same = true;
        std::size_t place = 0;
        boost::mp11::mp_for_each<protocol::Members<T>>([&](auto member) {
            const protocol::Value* field = same ? record->find(protocol::nameOnTheWire(member.name), place++) : nullptr;
            same = field && says(*field, source.*member.pointer);
        });
        return same;
    } else {
        return protocol::toValue(source) == value;
    }
}
template <class T> bool says(const protocol::Value& value, const protocol::Shared<T>& source)
{
    return source ? says(value, *source) : value.isNothing();
}
template <class T> bool says(const protocol::Value& value, const std::vector<T>& source)
{
    const protocol::List* entries = value.list();
    return entries && std::equal(entries->begin(), entries->end(), source.begin(), source.end(), [](const auto& entry, const T& each) {
        return says(entry, each);
    });
}

/// What the services keep: described records, held by their type under their `className`. A record begins with its defaults, one
/// that says `static constexpr bool daily = true` again every day.
class States {
public:
    template <protocol::Described Record> Record& get(std::int64_t today)
    {
        static_assert(!protocol::ClassName<Record>::value.empty(), "a record is kept by its className");
        constexpr bool daily = requires { requires Record::daily; };
        Held& held = find(protocol::ClassName<Record>::value, kindOf<Record>, daily ? today : 0);
        held.used = true;
        return *static_cast<Record*>(held.record.get());
    }
    /// One to which somebody keeps a reference, and may write at any time.
    template <protocol::Described Record> Record& hold()
    {
        find(protocol::ClassName<Record>::value, kindOf<Record>, 0).isHeld = true;
        return get<Record>(0);
    }

    /// A record as it was stored, with the day for which it holds; 0 for always.
    void load(std::string_view name, protocol::Value value, std::int64_t day);

    struct Change {
        std::string_view name;
        std::int64_t day;
        protocol::Value value;
    };
    /// What differs from what was last kept, among the records that somebody has asked for since.
    std::vector<Change> changes();
    /// The last `changes` are kept now.
    void keep();
    /// Everything is again as it was last kept. References to records stay good.
    void undo();

private:
    struct Kind {
        std::shared_ptr<void> (*make)();
        void (*read)(const protocol::Value& value, void* record);  // what the value lacks gets its default
        protocol::Value (*write)(const void* record);
        bool (*says)(const protocol::Value& value, const void* record);
    };
    template <class Record> static constexpr Kind kindOf{[]() -> std::shared_ptr<void> { return std::make_shared<Record>(); },
        [](const protocol::Value& value, void* record) { *static_cast<Record*>(record) = protocol::fromValue<Record>(value); },
        [](const void* record) { return protocol::toValue(*static_cast<const Record*>(record)); },
        [](const protocol::Value& value, const void* record) { return server::says(value, *static_cast<const Record*>(record)); }};

    struct Held {
        protocol::Value kept;
        std::int64_t keptDay = 0, day = 0;
        std::optional<protocol::Value> next;  // to be kept
        std::shared_ptr<void> record;         // null until somebody asks
        const Kind* kind = nullptr;
        bool used = false, isHeld = false;
    };
    Held& find(std::string_view name, const Kind& kind, std::int64_t day);

    std::map<std::string, Held, std::less<>> held_;
};

}  // namespace server
