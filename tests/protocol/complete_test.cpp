// A field that BOOST_DESCRIBE_STRUCT leaves out would arrive as 0, and nothing would complain. So each record is counted when this compiles.
#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <concepts>
#include <utility>

namespace {

/// Becomes a field of any kind; never the whole record.
template <class Record> struct AnyField {
    template <class Field>
    requires(!std::same_as<Record, Field>) operator Field() const { throw; }
};

template <class Record, std::size_t... places> constexpr bool takes(std::index_sequence<places...>)
{
    return requires { Record{(static_cast<void>(places), AnyField<Record>{})...}; };
}

/// An aggregate takes as many values as it has bases and fields of its own, and not one more.
template <class Record> constexpr bool describesAll()
{
    using namespace boost::describe;
    constexpr std::size_t described =
        boost::mp11::mp_size<describe_bases<Record, mod_any_access>>::value + boost::mp11::mp_size<describe_members<Record, mod_any_access>>::value;
    return takes<Record>(std::make_index_sequence<described>{}) && !takes<Record>(std::make_index_sequence<described + 1>{});
}

struct Whole {
    int kept = 0;
    bool lost = false;
};
BOOST_DESCRIBE_STRUCT(Whole, (), (kept, lost))
struct Leaky : Whole {
    int kept = 0;
    bool lost = false;
};
BOOST_DESCRIBE_STRUCT(Leaky, (Whole), (kept))
static_assert(describesAll<Whole>() && !describesAll<Leaky>());

}  // namespace

#define COMPLETE(Record) static_assert(describesAll<protocol::Record>(), "BOOST_DESCRIBE_STRUCT must name every field of " #Record);
#include "all_records.inc"
