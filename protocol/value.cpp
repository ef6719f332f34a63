#include "protocol/value.h"

#include <algorithm>

namespace protocol {
namespace {

bool sameFields(const Record& left, const Record& right)
{
    if (left.className() != right.className() || left.values.size() != right.values.size()) return false;
    for (std::size_t place = 0; place < left.values.size(); ++place) {
        const Value* other = right.find(left.shape->names[place], place);
        if (!other || !(left.values[place] == *other)) return false;
    }
    return true;
}

}  // namespace

Value::Value() = default;
Value::Value(const Value& other) = default;
Value::Value(Value&& other) noexcept = default;
Value& Value::operator=(const Value& other) = default;
Value& Value::operator=(Value&& other) noexcept = default;
Value::~Value() = default;

Value::Value(List entries) : variant(std::make_shared<const List>(std::move(entries))) {}

Value::Value(Record record) : variant(std::make_shared<const Record>(std::move(record))) {}

const List* Value::list() const
{
    auto held = std::get_if<std::shared_ptr<const List>>(this);
    return held ? held->get() : nullptr;
}

const Record* Value::record() const
{
    auto held = std::get_if<std::shared_ptr<const Record>>(this);
    return held ? held->get() : nullptr;
}

Record::Record(std::string className, std::initializer_list<std::pair<std::string, Value>> fields)
{
    Shape own{std::move(className), {}};
    for (const auto& [name, value] : fields) {
        own.names.push_back(name);
        values.push_back(value);
    }
    shape = std::make_shared<const Shape>(std::move(own));
}

const Value* Record::find(std::string_view name, std::size_t expectedPlace) const
{
    const auto& names = shape->names;
    if (expectedPlace < names.size() && names[expectedPlace] == name) return &values[expectedPlace];
    auto found = std::find(names.begin(), names.end(), name);
    return found == names.end() ? nullptr : &values[found - names.begin()];
}

bool operator==(const Value& left, const Value& right)
{
    if (left.list() && right.list()) return *left.list() == *right.list();
    if (left.record() && right.record()) return sameFields(*left.record(), *right.record());
    using Base = std::variant<std::monostate, bool, std::int64_t, double, std::string, std::shared_ptr<const List>, std::shared_ptr<const Record>>;
    return static_cast<const Base&>(left) == static_cast<const Base&>(right);
}

}  // namespace protocol
