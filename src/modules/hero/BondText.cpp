#include "modules/hero/BondText.h"

#include <charconv>

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "modules/fetchWayShow/FetchWayView.h"

BondText::BondText(const KarmaData& bond, bool holds, double width, HeroModule::Links links) : RichText(width)
{
    stage::TextStyle style;
    style.size = 18, style.fill = holds ? active : idle;
    if (links == HeroModule::Links::None) {
        addText("[" + bond.name + "]" + bond.desc, style);
        return;
    }
    std::string_view rest = bond.richIntro;
    const auto cut = [&rest](char mark) {
        const std::string piece(rest.substr(0, rest.find(mark)));
        rest.remove_prefix(std::min(rest.size(), piece.size() + 1));
        return piece;
    };
    addText("【" + bond.name + "】" + cut('<'), style);
    while (!rest.empty()) {
        const std::string id = cut('>'), words = cut('<');
        int itemId = 0;
        std::from_chars(id.data(), id.data() + id.size(), itemId);
        addItem(itemId, style, links == HeroModule::Links::On);
        if (!words.empty()) addText(words, style);
    }
    if (links_.empty()) return;
    onTouch([this](Widget&, stage::Phase phase, const stage::Touch& touch) {
        for (const auto& link : std::vector(links_)) link->onTouchEvent(phase, touch);
    });
}

void BondText::addItem(int itemId, const stage::TextStyle& style, bool linked)
{
    const auto item = itemId > 0 ? DataCache::getItemData(itemId) : nullptr;
    if (!item) return;
    const auto label = std::make_shared<UnderLineLabel>();
    label->setName("UnderLineLabel");
    label->setString(item->name(), style.size);
    if (!linked) label->setLinkColor({0, 0, 0});
    addNode(label);
    if (!linked) return;
    label->setOnClick([item] { FetchWayView::show(*item); });
    links_.push_back(label);
}
