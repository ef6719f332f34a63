#include <bit>
#include <cmath>

#include "protocol/amf3.h"
#include "protocol/amf3_marker.h"

namespace protocol {
namespace {

using amf3::Marker;

constexpr std::size_t longestMessage = 4 << 20;
constexpr std::size_t mostValues = 1'000'000;
constexpr std::size_t mostText = 16 << 20;  // references can repeat one long text without end
constexpr int deepest = 64;

struct Refused {};

/// Reads one message. References share what they name, yet count as if it were written out: whoever walks through the value
/// afterwards walks through all of that.
class Reader {
public:
    explicit Reader(std::string_view bytes) : rest_(bytes) {}

    Value readMessage()
    {
        Value value = read();
        if (!rest_.empty()) throw Refused{};
        return value;
    }

private:
    struct Known {
        Value value;
        std::size_t values = 0;
        std::size_t text = 0;
        int height = 0;
        bool whole = false;  // false while it is being read: whoever names it then makes a circle
    };

    Value read()
    {
        count(1, 0);
        switch (static_cast<Marker>(readByte())) {
        case Marker::undefined:
        case Marker::null: return {};
        case Marker::no: return false;
        case Marker::yes: return true;
        case Marker::integer: return readInteger();
        case Marker::real: return readNumber();
        case Marker::text: return readText();
        case Marker::date: return readDate();
        case Marker::array: return readArray();
        case Marker::object: return readObject();
        }
        throw Refused{};
    }

    std::int64_t readInteger()
    {
        std::int64_t number = readVariable();
        return number > amf3::largestInteger ? number - (1 << 29) : number;
    }

    Value readNumber()
    {
        std::uint64_t bits = 0;
        for (char byte : take(8)) bits = bits << 8 | static_cast<std::uint8_t>(byte);
        auto number = std::bit_cast<double>(bits);
        bool whole = std::abs(number) <= 0x1p53 && std::trunc(number) == number && !(number == 0 && std::signbit(number));
        if (whole) return static_cast<std::int64_t>(number);
        return number;
    }

    const std::string& readText()
    {
        std::uint32_t head = readVariable();
        if (head == 1) return empty_;
        if (head & 1) texts_.emplace_back(take(head >> 1));
        const std::string& text = head & 1 ? texts_.back() : at(texts_, head >> 1);
        count(0, text.size());
        return text;
    }

    Value readDate()
    {
        std::uint32_t head = readVariable();
        if (!(head & 1)) return readReference(head >> 1);
        Value milliseconds = readNumber();
        known_.push_back({milliseconds, 0, 0, 0, true});
        return milliseconds;
    }

    Value readArray()
    {
        std::uint32_t head = readVariable();
        if (!(head & 1)) return readReference(head >> 1);
        return readWhole([&]() -> Value {
            if (!readText().empty()) throw Refused{};  // named entries: no list
            List entries;
            entries.reserve(room(head >> 1));
            for (std::uint32_t left = head >> 1; left > 0; --left) entries.push_back(read());
            return entries;
        });
    }

    Value readObject()
    {
        std::uint32_t head = readVariable();
        if (!(head & 1)) return readReference(head >> 1);
        return readWhole([&]() -> Value {
            Kind kind = readKind(head);
            std::vector<Value> values;
            values.reserve(room(kind.shape->names.size()));
            for (std::size_t left = kind.shape->names.size(); left > 0; --left) values.push_back(read());
            if (kind.open) readOpenFields(kind.shape, values);
            return Record(std::move(kind.shape), std::move(values));
        });
    }

    struct Kind {
        std::shared_ptr<const Shape> shape;
        bool open = false;  // an object may have further fields
    };

    Kind readKind(std::uint32_t head)
    {
        if (!(head & 0b10)) return at(kinds_, head >> 2);
        if (head & 0b100) throw Refused{};  // a format of its class's own
        Shape shape;
        shape.className = readText();
        shape.names.reserve(room(head >> 4));
        for (std::uint32_t left = head >> 4; left > 0; --left) shape.names.push_back(readText());
        kinds_.push_back({std::make_shared<const Shape>(std::move(shape)), (head & 0b1000) != 0});
        return kinds_.back();
    }

    void readOpenFields(std::shared_ptr<const Shape>& shape, std::vector<Value>& values)
    {
        std::string name = readText();
        if (name.empty()) return;
        Shape own = *shape;
        for (const std::string& copied : own.names) count(0, copied.size());
        for (; !name.empty(); name = readText()) {
            own.names.push_back(name);
            values.push_back(read());
        }
        shape = std::make_shared<const Shape>(std::move(own));
    }

    /// Reads a list or a record with `readContent`, under the number that references will name it by.
    template <class ReadContent> Value readWhole(ReadContent readContent)
    {
        std::size_t place = known_.size();
        known_.emplace_back();
        std::size_t valuesBefore = values_, textBefore = text_;
        int reachedBefore = std::exchange(reached_, ++depth_);
        if (depth_ > deepest) throw Refused{};
        Value value = readContent();
        known_[place] = {value, values_ - valuesBefore, text_ - textBefore, reached_ - depth_ + 1, true};
        --depth_;
        reached_ = std::max(reached_, reachedBefore);
        return value;
    }

    Value readReference(std::uint32_t place)
    {
        const Known& known = at(known_, place);
        if (!known.whole || depth_ + known.height > deepest) throw Refused{};
        reached_ = std::max(reached_, depth_ + known.height);
        count(known.values, known.text);
        return known.value;
    }

    template <class Entry> const Entry& at(const std::vector<Entry>& table, std::uint32_t place)
    {
        if (place >= table.size()) throw Refused{};
        return table[place];
    }

    void count(std::size_t values, std::size_t text)
    {
        values_ += values;
        text_ += text;
        if (values_ > mostValues || text_ > mostText) throw Refused{};
    }

    /// Everything takes at least a byte, so more than are left cannot come.
    std::size_t possible(std::size_t amount)
    {
        if (amount > rest_.size()) throw Refused{};
        return amount;
    }

    /// Memory to set aside for so many entries: not for all of them, as lists that merely claim to be long can stand in each other.
    std::size_t room(std::size_t amount) { return std::min<std::size_t>(possible(amount), 1024); }

    std::uint32_t readVariable()
    {
        std::uint32_t number = 0;
        for (int place = 0; place < 3; ++place) {
            std::uint8_t byte = readByte();
            number = number << 7 | (byte & 0x7f);
            if (!(byte & 0x80)) return number;
        }
        return number << 8 | readByte();
    }

    std::uint8_t readByte() { return take(1)[0]; }

    std::string_view take(std::size_t length)
    {
        std::string_view taken = rest_.substr(0, possible(length));
        rest_.remove_prefix(length);
        return taken;
    }

    std::string_view rest_;
    const std::string empty_;
    std::vector<std::string> texts_;
    std::vector<Known> known_;
    std::vector<Kind> kinds_;
    std::size_t values_ = 0;
    std::size_t text_ = 0;
    int depth_ = 0;
    int reached_ = 0;  // the greatest depth since the list or record at hand began
};

}  // namespace

std::optional<Value> decodeAmf3(std::string_view bytes)
{
    if (bytes.size() > longestMessage) return {};
    try {
        return Reader(bytes).readMessage();
    } catch (const Refused&) {
        return {};
    }
}

}  // namespace protocol
