#pragma once

#include <cstdint>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace protocol {

struct Value;
struct Record;
using List = std::vector<Value>;

/// Anything that a message can carry: nothing, a flag, a number, a text, a list or a record.
/// Lists and records are never changed once made, so copies share them.
struct Value : std::variant<std::monostate, bool, std::int64_t, double, std::string, std::shared_ptr<const List>, std::shared_ptr<const Record>> {
    using variant::variant;
    Value(List entries);
    Value(Record record);

    // Made once in value.cpp: every file that handles requests would make them again.
    Value();
    Value(const Value& other);
    Value(Value&& other) noexcept;
    Value& operator=(const Value& other);
    Value& operator=(Value&& other) noexcept;
    ~Value();

    bool isNothing() const { return index() == 0; }
    const List* list() const;      // null when it is something else
    const Record* record() const;  // the same
};

/// What records of one kind have in common, made once and shared by all of them.
struct Shape {
    std::string className;  // "" for a plain object
    std::vector<std::string> names;
};

struct Record {
    std::shared_ptr<const Shape> shape;
    std::vector<Value> values;  // one for each name of the shape

    Record(std::shared_ptr<const Shape> sharedShape, std::vector<Value> itsValues) : shape(std::move(sharedShape)), values(std::move(itsValues)) {}
    Record(std::string className, std::initializer_list<std::pair<std::string, Value>> fields);

    const std::string& className() const { return shape->className; }
    /// Null when there is no such field. The place where the field is expected is looked at first.
    const Value* find(std::string_view name, std::size_t expectedPlace = 0) const;
};

/// Equal when they would read the same.
bool operator==(const Value& left, const Value& right);

}  // namespace protocol
