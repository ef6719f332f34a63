#pragma once

#include "protocol/described.h"
#include "protocol/id.h"
#include "protocol/optional.h"
#include "protocol/shared.h"
#include "protocol/value.h"

namespace protocol {

/// One conversion for each kind of field. `read` says false when the value is of another kind, and leaves its target as it was; also when
/// something lacks that has no default, and then the target is of no use.
template <class T> struct Convert;

/// The value as a T; what is missing or mistyped keeps its default.
template <class T> T fromValue(const Value& value)
{
    T result{};
    Convert<T>::read(value, result);
    return result;
}

/// The same for who gives it to others: nothing when it is not the record that it should be, or lacks a shared one. So whoever holds a
/// shared record that is not `Optional` need not ask whether it is there.
template <class T> Optional<T> usable(const Value& value);

template <class T> Value toValue(const T& source) { return Convert<T>::write(source); }

template <> struct Convert<Value> {
    static bool read(const Value& value, Value& target) { return target = value, true; }
    static Value write(const Value& source) { return source; }
};

template <> struct Convert<bool> {
    static bool read(const Value& value, bool& target);
    static Value write(bool source) { return source; }
};

/// Also takes a whole double and a decimal text, in which large numbers travel.
template <> struct Convert<std::int64_t> {
    static bool read(const Value& value, std::int64_t& target);
    static Value write(std::int64_t source) { return source; }
};

template <> struct Convert<int> {
    static bool read(const Value& value, int& target);
    static Value write(int source) { return std::int64_t{source}; }
};

template <> struct Convert<EntryId> {
    static bool read(const Value& value, EntryId& target)
    {
        int number = 0;
        return Convert<int>::read(value, number) && (target = EntryId{number}, true);
    }
    static Value write(EntryId source) { return Convert<int>::write(static_cast<int>(source)); }
};

template <> struct Convert<double> {
    static bool read(const Value& value, double& target);
    static Value write(double source) { return source; }
};

template <> struct Convert<std::string> {
    static bool read(const Value& value, std::string& target);
    static Value write(const std::string& source) { return source; }
};

template <> struct Convert<Id> {
    static bool read(const Value& value, Id& target);
    static Value write(const Id& source);
};

/// A list whose empty places have a meaning, such as a hero's slots for equipment.
template <class T> struct Places : std::vector<T> {
    using std::vector<T>::vector;
};

template <class T> constexpr bool isShared = false;
template <class T> constexpr bool isShared<Shared<T>> = true;
template <class... Kinds> constexpr bool isShared<std::variant<Kinds...>> = true;

/// Whether a field can do without its value. A shared record can't, nor can what holds one by value.
template <class T> constexpr bool hasDefault = true;
template <class T> constexpr bool hasDefault<Shared<T>> = false;
template <class... Kinds> constexpr bool hasDefault<std::variant<Kinds...>> = (hasDefault<Kinds> && ...);
template <Described T> constexpr bool hasDefault<T> = []<template <class...> class List, class... Member>(List<Member...>) {
    return (hasDefault<std::remove_reference_t<decltype(std::declval<T&>().*Member::pointer)>> && ...);
}(Members<T>{});

template <class T> struct Convert<std::vector<T>> {
    /// Left out are entries of an unknown kind, and empty places where shared records stand: nobody has to look for them.
    static bool read(const Value& value, std::vector<T>& target)
    {
        const List* entries = value.list();
        if (!entries) return false;
        target.clear();
        target.reserve(entries->size());
        for (const Value& entry : *entries) {
            T field{};
            if (entry.isNothing() && isShared<T>) continue;
            if (Convert<T>::read(entry, field) || entry.isNothing()) target.push_back(std::move(field));
        }
        return true;
    }
    static Value write(const std::vector<T>& source)
    {
        List entries;
        entries.reserve(source.size());
        for (const T& entry : source) entries.push_back(Convert<T>::write(entry));
        return entries;
    }
};

template <class T> struct Convert<Places<T>> {
    static bool read(const Value& value, Places<T>& target)
    {
        const List* entries = value.list();
        if (!entries) return false;
        target.clear();
        for (const Value& entry : *entries) Convert<T>::read(entry, target.emplace_back());
        return true;
    }
    static Value write(const Places<T>& source) { return Convert<std::vector<T>>::write(source); }
};

template <class T> struct Convert<Optional<T>> {
    static bool read(const Value& value, Optional<T>& target)
    {
        target.reset();
        if (value.isNothing()) return true;
        T content{};
        if (!Convert<T>::read(value, content)) return false;
        target = std::move(content);
        return true;
    }
    static Value write(const Optional<T>& source) { return source ? Convert<T>::write(*source) : Value{}; }
};

/// A record that several holders share and change in place. One that may be absent is `Optional`.
template <class T> struct Convert<Shared<T>> {
    static bool read(const Value& value, Shared<T>& target);
    static Value write(const Shared<T>& source);
};

// Outside of the class, so that a record can be handed on where only its name is known: see services/common.h.
template <class T> bool Convert<Shared<T>>::read(const Value& value, Shared<T>& target)
{
    target.reset();
    if (value.isNothing()) return false;
    auto content = std::make_shared<std::remove_const_t<T>>();
    if (!Convert<std::remove_const_t<T>>::read(value, *content)) return false;
    target = std::move(content);
    return true;
}

template <class T> Value Convert<Shared<T>>::write(const Shared<T>& source)
{
    return source ? Convert<std::remove_const_t<T>>::write(*source) : Value{};
}

template <class T> struct ClassName {
    static constexpr std::string_view value = [] {
        if constexpr (requires { T::className; }) return std::string_view(T::className);
        return std::string_view{};
    }();
};
template <class T> struct ClassName<Shared<T>> : ClassName<T> {
};

/// One of several records, told apart by the name of its class.
template <class... Kinds> struct Convert<std::variant<Kinds...>> {
    static bool read(const Value& value, std::variant<Kinds...>& target)
    {
        const Record* record = value.record();
        return record && (readAs<Kinds>(*record, value, target) || ...);
    }
    static Value write(const std::variant<Kinds...>& source)
    {
        return std::visit([](const auto& held) { return Convert<std::remove_cvref_t<decltype(held)>>::write(held); }, source);
    }

private:
    template <class Kind> static bool readAs(const Record& record, const Value& value, std::variant<Kinds...>& target)
    {
        if (std::is_same_v<Kind, std::monostate> || record.className() != ClassName<Kind>::value) return false;
        return Convert<Kind>::read(value, target.template emplace<Kind>());
    }
};

template <> struct Convert<std::monostate> {
    static bool read(const Value& value, std::monostate&) { return value.isNothing(); }
    static Value write(std::monostate) { return {}; }
};

template <class... Kinds> std::variant<Kinds...> variantUnder(const std::variant<Kinds...>*);
/// A variant with a name of its own, which may hold itself.
template <class T>
concept NamedVariant = std::is_class_v<T> && !std::is_same_v<T, Value> && requires(const T* value)
{
    variantUnder(value);
};

template <NamedVariant T> struct Convert<T> {
    using Variant = decltype(variantUnder(static_cast<const T*>(nullptr)));
    static bool read(const Value& value, T& target) { return Convert<Variant>::read(value, target); }
    static Value write(const T& source) { return Convert<Variant>::write(source); }
};

/// A field whose name is a word of C++ carries a final "_" in the struct only.
constexpr std::string_view nameOnTheWire(std::string_view member)
{
    if (member.ends_with('_')) member.remove_suffix(1);
    return member;
}

template <Described T> struct Convert<T> {
    static_assert(describesAll<T>(), "BOOST_DESCRIBE_STRUCT must name every field");

    static bool read(const Value& value, T& target)
    {
        const Record* record = value.record();
        if (!record) return false;
        std::size_t place = 0;
        bool whole = true;
        boost::mp11::mp_for_each<Members<T>>([&](auto member) {
            auto& field = target.*member.pointer;
            using Field = std::remove_reference_t<decltype(field)>;
            const Value* found = record->find(nameOnTheWire(member.name), place++);
            const bool read = found && Convert<Field>::read(*found, field);
            whole = whole && (read || hasDefault<Field>);
        });
        return whole;
    }
    static Value write(const T& source)
    {
        std::vector<Value> values;
        values.reserve(boost::mp11::mp_size<Members<T>>::value);
        boost::mp11::mp_for_each<Members<T>>([&](auto member) {
            const auto& field = source.*member.pointer;
            values.push_back(Convert<std::remove_cvref_t<decltype(field)>>::write(field));
        });
        return Record(shape(), std::move(values));
    }

private:
    static const std::shared_ptr<const Shape>& shape()
    {
        static const std::shared_ptr<const Shape> shared = [] {
            Shape made{std::string(ClassName<T>::value), {}};
            boost::mp11::mp_for_each<Members<T>>([&](auto member) { made.names.emplace_back(nameOnTheWire(member.name)); });
            return std::make_shared<const Shape>(std::move(made));
        }();
        return shared;
    }
};

template <class T> Optional<T> usable(const Value& value)
{
    Optional<T> result(std::in_place);
    if (!Convert<T>::read(value, *result) && (Described<T> || !hasDefault<T>)) result.reset();
    return result;
}

}  // namespace protocol
