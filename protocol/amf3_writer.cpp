/*
 * Turns a Value tree into AMF3 bytes. encodeAmf3 makes one Writer per message; write picks a put
 * overload by the kind held, and lists and records call write again for what they contain. Texts
 * and shapes are numbered by first appearance over the whole message, and later uses send the
 * number only, so the order of output must be the order in which a reader counts.
 */
#include <bit>
#include <unordered_map>

#include "protocol/amf3.h"
#include "protocol/amf3_marker.h"

namespace protocol {
namespace {

using amf3::Marker;

class Writer {
public:
    void write(const Value& value)
    {
        std::visit([this](const auto& held) { put(held); }, value);
    }
    std::string take() { return std::move(bytes_); }

private:
    void put(std::monostate) { mark(Marker::null); }
    void put(bool flag) { mark(flag ? Marker::yes : Marker::no); }
    void put(std::int64_t number)
    {
        if (number < amf3::smallestInteger || number > amf3::largestInteger) return put(static_cast<double>(number));
        mark(Marker::integer);
        // The mask keeps 29 bits of the two's complement: -1 becomes 0x1fffffff and goes out as FF
        // FF FF FF.
        putVariable(static_cast<std::uint32_t>(number) & 0x1fffffff);
    }
    void put(double number)
    {
        mark(Marker::real);
        auto bits = std::bit_cast<std::uint64_t>(number);
        // Highest byte first, whatever the machine's own order.
        for (int shift = 56; shift >= 0; shift -= 8) bytes_.push_back(static_cast<char>(bits >> shift));
    }
    void put(const std::string& text)
    {
        mark(Marker::text);
        putText(text);
    }
    void put(const std::shared_ptr<const List>& list)
    {
        mark(Marker::array);
        // The low 1 says that the list follows in full: three entries give 3 << 1 | 1 = 7.
        putVariable(static_cast<std::uint32_t>(list->size()) << 1 | 1);
        putText("");  // no named entries
        for (const Value& entry : *list) write(entry);
    }
    void put(const std::shared_ptr<const Record>& record)
    {
        mark(Marker::object);
        if (record->className().empty()) return putPlain(*record);
        if (isNewShape(record->shape.get())) {
            // Two names give 2 << 4 | 3 = 35. The names go out once; later records of this shape
            // carry values alone, in the same order.
            putVariable(static_cast<std::uint32_t>(record->shape->names.size()) << 4 | 0b0011);
            putText(record->className());
            for (const std::string& name : record->shape->names) putText(name);
        }
        for (const Value& value : record->values) write(value);
    }

    void putPlain(const Record& record)
    {
        if (isNewShape(nullptr)) {
            putVariable(0b1011);  // no fixed fields, any others
            putText("");
        }
        for (std::size_t place = 0; place < record.values.size(); ++place) {
            if (record.shape->names[place].empty()) continue;  // an empty name ends the object
            putText(record.shape->names[place]);
            write(record.values[place]);
        }
        putText("");
    }

    /// All plain objects have one shape. A known shape is written as its number.
    bool isNewShape(const Shape* shape)
    {
        // The size is taken before the insertion, so the first shape gets 0. Shapes are told apart
        // by address, with nullptr for the plain ones.
        auto [known, isNew] = shapes_.try_emplace(shape, shapes_.size());
        if (!isNew) putVariable(known->second << 2 | 0b01);
        return isNew;
    }

    void putText(std::string_view text)
    {
        // Empty text has no number in AMF3; entering it in the table would shift all later ones.
        if (text.empty()) return putVariable(1);
        auto [known, isNew] = texts_.try_emplace(text, texts_.size());
        if (!isNew) return putVariable(known->second << 1);
        putVariable(static_cast<std::uint32_t>(text.size()) << 1 | 1);
        bytes_.append(text);
    }

    void putVariable(std::uint32_t number)
    {
        // The fourth byte holds 8 bits instead of 7, hence shifts by 22, 15 and 8. In the short
        // form 300 gives 82 2C.
        if (number >= 1 << 21) {
            bytes_.push_back(static_cast<char>(number >> 22 | 0x80));
            bytes_.push_back(static_cast<char>(number >> 15 | 0x80));
            bytes_.push_back(static_cast<char>(number >> 8 | 0x80));
            bytes_.push_back(static_cast<char>(number));
            return;
        }
        if (number >= 1 << 14) bytes_.push_back(static_cast<char>(number >> 14 | 0x80));
        if (number >= 1 << 7) bytes_.push_back(static_cast<char>(number >> 7 | 0x80));
        bytes_.push_back(static_cast<char>(number & 0x7f));
    }

    void mark(Marker marker) { bytes_.push_back(static_cast<char>(marker)); }

    std::string bytes_;
    // Views into the value being written, which must outlive the Writer.
    std::unordered_map<std::string_view, std::uint32_t> texts_;
    std::unordered_map<const Shape*, std::uint32_t> shapes_;
};

}  // namespace

std::string encodeAmf3(const Value& value)
{
    Writer writer;
    writer.write(value);
    return writer.take();
}

}  // namespace protocol
