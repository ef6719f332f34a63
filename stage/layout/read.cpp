#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

#include "stage/layout/keys.h"
#include "stage/layout/kit.h"

namespace stage::layout {
namespace {

/// "Panel_a{01-03}" gives three texts, "Panel_zuo|Panel_you" two, anything else one.
std::vector<std::string> copies(const std::string& text)
{
    std::vector<std::string> list;
    for (std::size_t start = 0;;) {
        const std::size_t bar = text.find('|', start);
        const std::string one = text.substr(start, bar - start);
        const std::size_t open = one.find('{'), dash = one.find('-', open), close = one.find('}', open);
        if (open == std::string::npos || close == std::string::npos || dash > close) list.push_back(one);
        else {
            const std::string first = one.substr(open + 1, dash - open - 1);
            for (int n = std::stoi(first); n <= std::stoi(one.substr(dash + 1)); ++n) {
                std::string digits = std::to_string(n);
                if (digits.size() < first.size()) digits.insert(0, first.size() - digits.size(), '0');
                list.push_back(one.substr(0, open) + digits + one.substr(close + 1));
            }
        }
        if (bar == std::string::npos) return list;
        start = bar + 1;
    }
}

std::size_t wordEnd(const std::string& text, std::size_t at)
{
    while (at < text.size() && (std::isalnum(static_cast<unsigned char>(text[at])) || text[at] == '_')) ++at;
    return at;
}

// ---------------------------------------------------------------- filling in a piece

struct Arguments {
    const Json& given;
    const Json& defaults;
    std::set<std::string> used;

    const Json* find(const std::string& key)
    {
        if (given.contains(key)) return used.insert(key), &given[key];
        return defaults.contains(key) ? &defaults[key] : nullptr;
    }
};

std::optional<Json> fillWords(std::string text, Arguments& arguments)
{
    for (std::size_t dollar = text.find('$'); dollar != std::string::npos; dollar = text.find('$', dollar)) {
        const std::size_t end = wordEnd(text, dollar + 1);
        const Json* value = arguments.find(text.substr(dollar + 1, end - dollar - 1));
        if (!value) return std::nullopt;
        if (dollar == 0 && end == text.size()) return std::make_optional<Json>(*value);
        const std::string words = value->is_string() ? value->get<std::string>() : value->dump();
        text.replace(dollar, end - dollar, words);
        dollar += words.size();
    }
    return text;
}

/// Replaces every $argument. Without its argument a line, a key or an entry is left out.
std::optional<Json> fillIn(const Json& part, Arguments& arguments)
{
    if (part.is_string()) return fillWords(part, arguments);
    if (part.is_array()) {
        Json list = Json::array();
        for (const Json& entry : part) {
            const auto filled = fillIn(entry, arguments);
            if (!filled) continue;
            if (entry.is_string() && filled->is_array()) list.insert(list.end(), filled->begin(), filled->end());
            else list.push_back(*filled);
        }
        return list;
    }
    if (part.is_object()) {
        Json line = Json::object();
        for (const auto& [key, value] : part.items()) {
            const auto filled = fillIn(value, arguments);
            if (!filled ? line.empty() || key == "if" : key == "if" && *filled == "") return std::nullopt;
            if (filled && key != "if" && key != "let") line[key] = *filled;
        }
        return line;
    }
    return std::make_optional<Json>(part);
}

// ---------------------------------------------------------------- from lines to widgets

class Reader {
public:
    Reader(const Kit& kit, const Json& pieces, const Json& samples, Problems& problems)
        : kit_(kit), pieces_(pieces), samples_(samples), problems_(problems)
    {
    }

    std::vector<Widget> lines(Json line, int sample)
    {
        if (!line.is_object() || line.empty()) return problems_.push_back("not a line: " + line.dump().substr(0, 60)), std::vector<Widget>{};
        const std::string piece = line.begin().key();
        if (line.begin().value().is_array()) {  // a group without a name: {"row": [...]}
            Json children = std::exchange(line.begin().value(), "");
            if (line.contains("has")) children.insert(children.end(), line["has"].begin(), line["has"].end());
            line["has"] = children;
        }
        const Json& first = line.begin().value();
        if (first.is_number()) return {space(first, line.value("grow", 1.0))};
        const std::vector<std::string> names = copies(first.get<std::string>());
        if (names.size() == 1) return single(piece, line, sample);
        std::vector<Widget> made;
        for (std::size_t i = 0; i < names.size(); ++i) {
            Json one = line;
            one.begin().value() = names[i];
            for (auto it = std::next(one.begin()); it != one.end(); ++it)
                if (it.value().is_string())  // lists of arguments are dealt out, one to each copy
                    if (const auto dealt = copies(it.value()); dealt.size() > 1) it.value() = dealt[i % dealt.size()];
            for (Widget& w : single(piece, one, sample * int(names.size()) + int(i))) made.push_back(std::move(w));
        }
        return made;
    }

private:
    static Widget space(double points, double share)  // {"space": 20}, or {"space": 0} for the room that is left
    {
        Widget gap;
        if (points > 0) gap.w = gap.h = points;
        else gap.grow = share;
        return gap;
    }

    std::vector<Widget> single(const std::string& piece, const Json& line, int sample)
    {
        const Json* found = pieces_.contains(piece) ? &pieces_[piece] : kit_.pieces.contains(piece) ? &kit_.pieces[piece] : nullptr;
        const bool basic = kindNamed(piece) || flowNamed(piece);
        int& depth = open_[piece];
        if (basic && (!found || depth > 0)) return plain(piece, line, sample);  // "field" inside the piece "field"
        if (!found) return problems_.push_back("unknown piece \"" + piece + "\""), std::vector<Widget>{};
        if (depth > 20) return problems_.push_back("piece \"" + piece + "\" holds itself"), std::vector<Widget>{};
        static const Json none = Json::object();
        Json given = line;
        given.erase(piece);
        given["it"] = line.begin().value();
        Arguments arguments{given, found->contains("let") ? (*found)["let"] : none, {"it"}};
        Json filled = *fillIn(*found, arguments);
        for (const auto& [key, value] : given.items())  // what the piece does not ask for goes to its root
            if (!arguments.used.contains(key)) {
                if (key == "has" && filled.contains("has")) filled["has"].insert(filled["has"].end(), value.begin(), value.end());
                else filled[key] = value;
            }
        ++depth;
        std::vector<Widget> made = lines(std::move(filled), sample);
        --depth;
        return made;
    }

    std::vector<Widget> plain(const std::string& kind, const Json& line, int sample)
    {
        Widget w;
        w.kind = kindNamed(kind).value_or(Kind::Panel), w.flow = flowNamed(kind).value_or(Flow::Stack), w.show = sample;
        nameAndWords(w, line.begin().value());
        for (auto it = std::next(line.begin()); it != line.end(); ++it)
            if (it.key() != "has") key(w, kind, it.key(), it.value());
        if (!w.fill.empty()) w.sampleWords = false;  // they are seen while there are no rows
        w.samplePic = w.pic.starts_with('@');
        w.pic = say(w.pic, false, sample);
        if (w.kind == Kind::Button && !w.words.empty()) w.has.push_back(label(w));
        if (line.contains("has"))
            for (const Json& child : line["has"])
                for (Widget& made : lines(child, sample)) w.has.push_back(std::move(made));
        if (kind == "either") {
            const std::string set = "set " + std::to_string(sets_++);
            for (std::size_t i = 0; i < w.has.size(); ++i) w.has[i].either = set, w.has[i].choice = std::to_string(i);
        }
        const bool empty = flowNamed(kind) && w.has.empty() && w.name.empty() && !w.w && !w.h && !w.grow;
        return empty ? std::vector<Widget>{} : std::vector<Widget>{std::move(w)};
    }

    void nameAndWords(Widget& w, const std::string& value)
    {
        const std::size_t end = wordEnd(value, 0);
        const bool named = end > 0 && !std::isdigit(static_cast<unsigned char>(value[0])) && (end == value.size() || value[end] == ' ');
        if (named) w.name = value.substr(0, end);
        const std::string words = named ? value.substr(std::min(end + 1, value.size())) : value;
        w.words = say(words, false, w.show), w.longest = say(words, true, w.show);
        w.sampleWords = words.find('@') != std::string::npos || (w.kind == Kind::Panel && !words.empty());
    }

    void key(Widget& w, const std::string& kind, const std::string& key, const Json& value)
    {
        const auto say = [&](const std::string& what) { problems_.push_back((w.name.empty() ? kind : kind + " " + w.name) + ": " + what); };
        try {
            if (!readKey(w, key, value)) say("unknown key \"" + key + "\"");
        } catch (const std::exception&) {
            say("bad value for \"" + key + "\": " + value.dump());
        }
    }

    static Widget label(Widget& button)  // a button's words are a text on it
    {
        Widget text;
        text.kind = Kind::Text, text.words = std::exchange(button.words, ""), text.longest = std::exchange(button.longest, "");
        text.sampleWords = button.sampleWords, text.style = button.style, text.padX = 10, text.align = "centre";
        return text;
    }

    /// Puts in the samples: "@level" becomes "48", or the longest level.
    std::string say(std::string text, bool longest, int sample)
    {
        for (std::size_t at = text.find('@'); at != std::string::npos; at = text.find('@', at)) {
            const std::size_t end = wordEnd(text, at + 1);
            const std::string kind = text.substr(at + 1, end - at - 1);
            const Json& samples = samples_.contains(kind) ? samples_ : kit_.samples;
            if (!samples.contains(kind)) return problems_.push_back("unknown sample \"@" + kind + "\""), text;
            const Json& entry = samples[kind];
            const Json& usual = entry.is_array() ? entry : entry.at("usual");
            const std::string value = longest && entry.is_object() ? entry.at("longest") : usual.at(std::size_t(sample) % usual.size());
            text.replace(at, end - at, value);
            at += value.size();
        }
        return text;
    }

    const Kit& kit_;
    const Json &pieces_, &samples_;  // of this file only
    Problems& problems_;
    std::map<std::string, int> open_;  // how often each piece is being filled in
    int sets_ = 0;
};

}  // namespace

Widget readLayout(const Kit& kit, const Json& layout, Problems& problems, int row)
{
    const bool more = layout.contains("layout");  // pieces and samples of its own stand before it
    const Json pieces = more ? layout.value("pieces", Json::object()) : Json::object();
    const Json samples = more ? layout.value("samples", Json::object()) : Json::object();
    std::vector<Widget> made = Reader(kit, pieces, samples, problems).lines(more ? layout["layout"] : layout, row);
    if (made.size() != 1) problems.push_back("a layout needs exactly one outermost widget");
    return made.empty() ? Widget{} : std::move(made.front());
}

}  // namespace stage::layout
