#include "manager/ErrorMessageManager.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

#include "game/base/GameScreen.h"
#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "scenes/MainScene.h"
#include "stage/app.h"
#include "stage/layout/layouts.h"
#include "stage/log.h"
#include "stage/widgets/widgets.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"
#include "utils/Utf8Utils.h"

using stage::Label;

namespace {

constexpr double lineStep = 36;  // of floating lines
constexpr double betweenTips = 6;
constexpr double secondsOfTip = 1, readingLine = 0.4, readingCharacter = 0.08;
constexpr std::size_t glance = 12;  // characters; whatever is longer stays longer

std::string wordsOf(const protocol::Value& value)
{
    if (const double* real = std::get_if<double>(&value)) return fmt::format("{}", *real);
    return protocol::fromValue<protocol::Id>(value).text();
}

}  // namespace

TipMessage::TipMessage(const protocol::AppException& error)
    : text_(error.rawText ? *error.rawText : ErrorMessageManager::toText(error.sn, error.params))
{
}

std::string ErrorMessageManager::toText(int sn, const protocol::List& params)
{
    const auto row = DataCache::getTextData(sn);
    if (!row) return "error sn: " + std::to_string(sn);
    std::string text = row->text;
    std::size_t from = 0;
    for (const protocol::Value& param : params) {
        const std::size_t place = text.find("{}", from);
        if (place == std::string::npos) break;
        const std::string words = wordsOf(param);
        text.replace(place, 2, words);
        from = place + words.size();
    }
    return text;
}

ErrorMessageManager::Panel ErrorMessageManager::makePanel(const std::string& text, stage::Color color)
{
    const auto panel = stage::App::get().layouts().load("TiShi02");
    if (!panel) throw std::runtime_error("no layout for tips");
    auto& words = stage::find<stage::Text>(*panel, "text_tishineirong");
    panel->setAnchor({0.5, 0.5});
    panel->setPosition(GameScreen::centre());
    words.setText(text);
    TextFieldUtils::setColor(words, color);
    return {panel, &words};
}

void ErrorMessageManager::showTip(const TipMessage& message, stage::Color color)
{
    if (!message.text()) return;
    const std::size_t length = Utf8Utils::utf8len(*message.text());
    showBriefly(makePanel(*message.text(), color), *message.text(), secondsOfTip + readingCharacter * double(std::max(length, glance) - glance));
}

void ErrorMessageManager::showBriefly(const Panel& panel, const std::string& words, double seconds)
{
    auto& tips = getInstance().tips_;
    std::erase_if(tips, [&](const Tip& tip) {
        const auto node = tip.node.lock();
        if (node && tip.words == words) node->dispose();
        return !node || tip.words == words;
    });
    const double height = stage::find(*panel.node, "bg_tishikuang").size().height;
    const double way = tips.empty() ? 0 : (height + tips.back().height) / 2 + betweenTips;
    for (const Tip& tip : tips) {
        const double room = &tip == &tips.back() ? GameScreen::centre().y - tip.height / 2 : way;  // a long list can still be read from its top
        tip.node.lock()->run(stage::moveBy(0.15, {0, std::min(way, room)}));
    }
    tips.push_back({std::shared_ptr<stage::Node>(panel.node), words, height});
    MainScene::getMsgLayer().addChild(panel.node);
    panel.node->run(stage::sequence({stage::wait(seconds), stage::fadeOut(1), stage::removeSelf()}));
}

std::shared_ptr<LongTip> ErrorMessageManager::showLongTip(const TipMessage& message, stage::Color color)
{
    return message.text() ? std::make_shared<LongTip>(*message.text(), color) : nullptr;
}

LongTip::LongTip(const std::string& text, stage::Color color)
{
    const ErrorMessageManager::Panel panel = ErrorMessageManager::makePanel(text, color);
    MainScene::getMsgLayer().addChild(panel.node);  // the end of other tips leaves it: as long as it blocks, it says why
    panel_ = std::shared_ptr<stage::Node>(panel.node);
    stage::App::get().scheduler().every(
        1,
        [this, text, words = panel.text] {
            dots_ = dots_ % 3 + 1;
            words->setText(text + std::string(std::size_t(dots_), '.'));
        },
        panel.node.get());
    block_ = std::make_shared<stage::TouchListener>();
    block_->began = [](const stage::Touch&) { return true; };
    stage::App::get().touches().addFixed(-1024, block_);
}

void LongTip::hideLongTip()
{
    if (stage::App* app = stage::App::current()) app->touches().removeFixed(block_.get());
    if (const auto panel = panel_.lock()) panel->dispose();
}

void ErrorMessageManager::showGetStarStone(const std::vector<StarStone>& list)
{
    std::vector<std::pair<StarStone, int>> kinds;
    for (const StarStone& stone : list) {
        const auto same = std::ranges::find_if(kinds, [&](const auto& kind) { return kind.first.name == stone.name; });
        if (same == kinds.end()) kinds.emplace_back(stone, 1);
        else ++same->second;
    }
    const double count = double(kinds.size());
    const Panel panel = makePanel("恭喜您获得星石:", pale);
    panel.text->setPosition(panel.text->position() + stage::Vec2{0, 12 * count});
    stage::find<stage::Image>(*panel.node, "bg_tishikuang").setSize({500, 25 * count + 100});
    stage::TextStyle style = panel.text->style();
    style.size = 20;
    std::string words;
    for (std::size_t i = 0; i < kinds.size(); ++i) {
        const auto& [stone, times] = kinds[i];
        const std::string name = times > 1 ? fmt::format("{} x{}", stone.name, times) : stone.name;
        const auto line = panel.node->addChild(std::make_shared<Label>(name, style));
        line->setColor(ItemUtils::getNameColor(stone.rarity));
        line->setAnchor({0.5, 1});
        line->setPosition(panel.text->position() - stage::Vec2{0, 22 * double(i + 1)});
        words += name + '\n';
    }
    showBriefly(panel, words, secondsOfTip + readingLine * (count - 1));
}

void ErrorMessageManager::showMoveText(const std::vector<AttrChange>& changes)
{
    const auto lines = std::make_shared<stage::Node>();
    for (std::size_t i = 0; i < changes.size(); ++i) {
        const auto [id, before, now] = changes[i];
        const auto attribute = DataCache::getEffectTypeData(int(id));
        if (!attribute) {
            stage::log(fmt::format("漂字notify出现异常{} {} {}", id, before, now));
            continue;
        }
        const double change = now - before;
        const bool little = std::abs(change) > 0.05 && std::abs(change) < 1;  // a gain is not to read as nothing
        const std::string words =
            attribute->name + (little ? fmt::format("{:+.1f}", change) : fmt::format("{}{}", change > 0 ? "+" : "", std::int64_t(change)));
        const auto line = lines->addChild(std::make_shared<Label>(words, stage::TextStyle{.size = 30, .weight = 0.8}));
        line->setColor(change > 0 ? green : red);
        TextFieldUtils::customTextRarityOutline(*line);
        line->setPosition(0, lineStep * (double(i + 1) - double(changes.size()) / 2));
    }
    constexpr double rise = 130;
    stage::Vec2 place = GameScreen::centre() - stage::Vec2{0, 50};
    if (const auto& tips = getInstance().tips_; !tips.empty() && tips.back().node.lock())
        place.y = GameScreen::centre().y - tips.back().height / 2 - betweenTips - lineStep * double(changes.size() + 1) / 2 - rise;
    Floating& last = getInstance().floating_;
    if (const auto before = last.lines.lock()) place.y = std::min(place.y, before->position().y - lineStep * double(last.count + changes.size()) / 2);
    last = {lines, changes.size()};
    lines->setPosition(place);
    MainScene::getMsgLayer().addChild(lines);
    lines->run(stage::sequence({stage::moveBy(0.8, {0, rise}), stage::wait(0.5), stage::removeSelf()}));
}
