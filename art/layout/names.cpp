#include "art/layout/names.h"

#include <algorithm>
#include <regex>
#include <sstream>

namespace tool {
namespace {

struct Wanted {
    std::optional<Kind> kind;  // any, where the line has none
    std::string name;
};
struct Line {
    std::size_t indent;
    std::vector<Wanted> wanted;
    bool inside;  // only says where the next lines are meant
};

std::vector<std::string> spread(const std::string& name)  // "ic_x{01-03}"
{
    static const std::regex range("\\{(\\d+)-(\\d+)\\}");
    std::smatch m;
    if (!std::regex_search(name, m, range)) return {name};
    std::vector<std::string> all;
    for (int n = std::stoi(m[1]); n <= std::stoi(m[2]); ++n) {
        std::string digits = std::to_string(n);
        digits.insert(0, std::max<std::size_t>(m[1].length(), digits.size()) - digits.size(), '0');
        all.push_back(m.prefix().str() + digits + m.suffix().str());
    }
    return all;
}

/// "- text `a` name; `b`, `c` level, next level; button `d` close"
Line readLine(const std::string& line)
{
    static const std::regex entry("(?:(\\w+) )?`([^`]+)`");
    const std::size_t dash = line.find("- ");
    Line read{dash, {}, line.substr(dash + 2).starts_with("inside ")};
    std::optional<Kind> kind;
    for (std::sregex_iterator it(line.begin(), line.end(), entry), end; it != end; ++it) {
        if (const auto named = (*it)[1] == "page" ? Kind::Pager : kindNamed((*it)[1])) kind = named;
        for (const std::string& name : spread((*it)[2])) read.wanted.push_back({kind, name});
    }
    return read;
}

/// The lines about one layout. A heading may name several: "## ShengJiLiBao, KaiFuLiBao: level gifts, opening gifts".
std::optional<std::vector<Line>> linesAbout(const std::string& list, const std::string& name)
{
    std::istringstream text(list);
    std::optional<std::vector<Line>> lines;
    bool here = false;
    for (std::string line; std::getline(text, line);) {
        if (line.starts_with("## ")) {
            here = (" " + line.substr(3, line.find(':') - 3) + ",").find(" " + name + ",") != std::string::npos;
            if (here) lines.emplace();
        } else if (here && line.find_first_not_of(' ') == line.find("- ") && line.find("- ") != std::string::npos) lines->push_back(readLine(line));
    }
    return lines;
}

bool holds(const Widget& around, const Wanted& wanted)
{
    bool found = false;
    visit(around, [&](const Widget& w) { found |= &w != &around && w.name == wanted.name && (!wanted.kind || w.kind == *wanted.kind); });
    return found;
}

}  // namespace

Problems missingNames(const Folder& folder, const std::string& list, const std::string& name)
{
    const auto lines = linesAbout(list, name);
    if (!lines) return {"not in the list of names"};
    Problems problems;
    const Widget root = folder.open(name, problems);
    problems.clear();  // those are lint's business
    std::vector<const Line*> above;
    for (const Line& line : *lines) {
        while (!above.empty() && above.back()->indent >= line.indent) above.pop_back();
        for (const Wanted& wanted : line.inside ? std::vector<Wanted>{} : line.wanted) {
            const std::string what = std::string(wanted.kind ? wordFor(*wanted.kind) : "widget") + " " + wanted.name;
            if (above.empty()) {
                if (!holds(root, wanted)) problems.push_back("no " + what);
                continue;
            }
            for (const Wanted& parent : above.back()->wanted) {  // one of this name is enough
                bool found = false;
                visit(root, [&](const Widget& w) { found |= w.name == parent.name && holds(w, wanted); });
                if (!found) problems.push_back("no " + what + " in " + parent.name);
            }
        }
        above.push_back(&line);
    }
    return problems;
}

Problems unlistedNames(const Folder& folder, const std::string& list, const std::set<std::string>& quoted, const std::string& name)
{
    std::set<std::string> listed{"veil", "Panel_juese"};  // parts of the kit
    for (const Line& line : linesAbout(list, name).value_or(std::vector<Line>{}))
        for (const Wanted& wanted : line.wanted) listed.insert(wanted.name);
    Problems problems;
    const Widget root = folder.open(name, problems);
    problems.clear();
    visit(root, [&](const Widget& w) {
        if (quoted.contains(w.name) && listed.insert(w.name).second) problems.push_back("the list lacks " + w.name);
    });
    return problems;
}

}  // namespace tool
