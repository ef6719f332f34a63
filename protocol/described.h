// Records that name their own fields, with BOOST_DESCRIBE_STRUCT.
#pragma once

#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <concepts>
#include <type_traits>
#include <utility>

namespace protocol {

template <class T>
concept Described = boost::describe::has_describe_members<T>::value && !std::is_union_v<T>;
template <class T> using Members = boost::describe::describe_members<T, boost::describe::mod_public | boost::describe::mod_inherited>;

/// Becomes a field of any kind; never the whole record.
template <class Record> struct AnyField {
    template <class Field>
    requires(!std::same_as<Record, Field>) operator Field() const;
};

template <class Record, std::size_t... places> constexpr bool takes(std::index_sequence<places...>)
{
    return requires { Record{(static_cast<void>(places), AnyField<Record>{})...}; };
}

/// A field that is left out would always be 0, and nothing would complain. So whoever reads or writes records asks this first.
/// An aggregate takes as many values as it has bases and fields of its own, and not one more.
template <class Record> constexpr bool describesAll()
{
    using namespace boost::describe;
    constexpr std::size_t described =
        boost::mp11::mp_size<describe_bases<Record, mod_any_access>>::value + boost::mp11::mp_size<describe_members<Record, mod_any_access>>::value;
    return !takes<Record>(std::make_index_sequence<described + 1>{});
}

}  // namespace protocol
