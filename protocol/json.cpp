/*
 * Carries data between Value and JSON trees. Writing recurses through lists and records down to
 * scalars; reading does the same through read and readObject, which call each other and pass the
 * depth along. A record keeps its names in the shape and its values in a parallel vector, so both
 * directions rely on equal length and order.
 */
#include "protocol/json.h"

namespace protocol {

using nlohmann::json;
using nlohmann::ordered_json;

namespace {

constexpr auto classMember = "_class";
constexpr int deepest = 64;

Value read(const json& json, int depth);

Value readObject(const json& json, int depth)
{
    Shape shape;
    std::vector<Value> values;
    for (const auto& [name, member] : json.items()) {
        // Only a text here names the class; in {"_class": 5} it stays an ordinary member.
        if (name == classMember && member.is_string()) {
            shape.className = member;
            continue;
        }
        shape.names.push_back(name);
        values.push_back(read(member, depth));
    }
    return Record(std::make_shared<const Shape>(std::move(shape)), std::move(values));
}

Value read(const json& json, int depth)
{
    if (json.is_boolean()) return json.get<bool>();
    // Must precede is_number, which holds for integers too: 5 stays whole, 5.0 becomes a double.
    if (json.is_number_integer()) return json.get<std::int64_t>();
    if (json.is_number()) return json.get<double>();
    if (json.is_string()) return json.get<std::string>();
    // Scalars have returned by now, so only containers are cut: with the root at depth 0, 64
    // nested levels survive and a 65th reads as a default Value.
    if (depth == deepest) return {};
    if (json.is_object()) return readObject(json, depth + 1);
    if (!json.is_array()) return {};
    List entries;
    for (const auto& entry : json) entries.push_back(read(entry, depth + 1));
    return entries;
}

}  // namespace

ordered_json jsonOfValue(const Value& value)
{
    if (const List* list = value.list()) {
        ordered_json array = ordered_json::array();
        for (const Value& entry : *list) array.push_back(jsonOfValue(entry));
        return array;
    }
    if (const Record* record = value.record()) {
        ordered_json object = ordered_json::object();
        // Set before the other members because ordered_json keeps insertion order.
        if (!record->className().empty()) object[classMember] = record->className();
        for (std::size_t place = 0; place < record->values.size(); ++place) object[record->shape->names[place]] = jsonOfValue(record->values[place]);
        return object;
    }
    if (auto flag = std::get_if<bool>(&value)) return *flag;
    if (auto whole = std::get_if<std::int64_t>(&value)) return *whole;
    if (auto real = std::get_if<double>(&value)) return *real;
    if (auto text = std::get_if<std::string>(&value)) return *text;
    return nullptr;
}

Value valueOfJson(const json& source) { return read(source, 0); }

}  // namespace protocol
