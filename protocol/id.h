#pragma once

#include <concepts>
#include <functional>
#include <ostream>
#include <string>
#include <string_view>

namespace protocol {

/// Where something lies in its pack. Equipment, treasures and star stones have an id of their own besides, which no request takes for it.
enum class EntryId : int {};

/// The id of a player, a hero, an item or a guild. Some come as numbers and some as texts, even for the same thing, so
/// ids are equal when their texts are; each one travels on in the form in which it came.
class Id {
public:
    Id() = default;
    Id(std::integral auto number) : text_(std::to_string(number)), number_(true) {}
    Id(std::string text) : text_(std::move(text)) {}
    Id(const char* text) : text_(text) {}
    explicit Id(EntryId entry) : Id(static_cast<int>(entry)) {}

    const std::string& text() const { return text_; }
    bool isNumber() const { return number_; }
    /// Nobody, nothing: "" and 0 both say so.
    bool none() const { return text_.empty() || text_ == "0"; }
    explicit operator bool() const { return !none(); }

    friend bool operator==(const Id& left, const Id& right) { return left.text_ == right.text_; }
    friend auto operator<=>(const Id& left, const Id& right) { return left.text_ <=> right.text_; }
    friend std::ostream& operator<<(std::ostream& out, const Id& id) { return out << id.text_; }

private:
    std::string text_;
    bool number_ = false;
};

}  // namespace protocol

template <> struct std::hash<protocol::Id> {
    std::size_t operator()(const protocol::Id& id) const { return std::hash<std::string>{}(id.text()); }
};
