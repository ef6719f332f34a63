#include "modules/starStone/view/HoroscopeView.h"

#include <fmt/format.h>

#include "game/data/DataCache.h"
#include "game/data/HeroTables.h"
#include "game/rules/Items.h"
#include "game/rules/Prices.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "manager/PackageManager.h"
#include "modules/starStone/model/StarStoneModel.h"
#include "modules/starStone/view/looks.h"
#include "publicUi/CommonHintWindow.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

using Service = protocol::WarSoulService;

namespace {

constexpr int silverForTen = 300'000;

struct Point {
    stage::Vec2 place;
    double scale;
};
constexpr int middle = 5;  // where the current beast stands
constexpr Point ring[] = {{{840, 275}, 0.5}, {{821, 338}, 0.6}, {{782, 280}, 0.8}, {{670, 330}, 0.9}, {{525, 320}, 1}, {{381, 338}, 0.9},
    {{255, 280}, 0.8}, {{196, 340}, 0.6}, {{170, 280}, 0.5}};

std::string beast(int type) { return fmt::format("Panel_Eff0{}", type); }

protocol::WarSoulInfoVo stateAfter(const protocol::WarSoulHuntVo& hunt)
{
    return {hunt.currBead, hunt.huntSoulTimes, hunt.summonTimes, hunt.occupyTokenCount};
}

void tellGained(const protocol::WarSoulHuntVo& hunt)
{
    std::vector<ErrorMessageManager::StarStone> gained;
    for (const protocol::WarSoulGainVo& stone : hunt.warSouls) gained.push_back({stone.name, stone.rarity});
    ErrorMessageManager::showGetStarStone(gained);
}

}  // namespace

HoroscopeView::HoroscopeView(stage::Widget& panel, std::function<void()> makeRoom) : ViewPart(panel), makeRoom_(std::move(makeRoom))
{
    setText("Text_YinBi2", fmt::format("最少需要{}W", silverForTen / 10'000));
    for (int type = 1; type <= starStone::types; ++type) starStone::showTypeLight(find(beast(type)), type);
    find("eff_jingshu").run(stage::forever(stage::sequence({stage::fadeTo(1.4, 150), stage::fadeTo(1.4, 255)})));
    onSingleTap("Btn_ZhanXing2", [this] { hunt(1); });
    onTap("Btn_ZhanXingShiCi", [this] {
        if (me::silver() < silverForTen) ErrorMessageManager::showError(fmt::format("需要{}W银两才能使用10次占星功能！", silverForTen / 10'000));
        else hunt(10);
    });
    onSingleTap("Btn_ZhaoHuan", [this] { ask(Service::summonRequest(), tellGained); });  // also when the window has closed: it may have cost gold
}

void HoroscopeView::hunt(int times) { ask(Service::huntSoulRequest(times), guarded(tellGained)); }

void HoroscopeView::ask(protocol::Request<protocol::WarSoulHuntVo> request, Told told)
{
    if (StarStoneModel::packFull()) return CommonHintWindow::showWindow(guarded(makeRoom_), {}, "您的星石背包数量已达上限\n请整理星石背包");
    const auto show = guarded([this](const protocol::WarSoulHuntVo& hunt) { updateData(stateAfter(hunt)); });
    request_.ask(std::move(request), [show, told = std::move(told)](const protocol::WarSoulHuntVo& hunt) {
        show(hunt);
        told(hunt);
    });
}

void HoroscopeView::updateData(const protocol::WarSoulInfoVo& state)
{
    showPrices(state);
    const std::pair<const char*, int> names[] = {
        {"Text_ZBoZhu01", state.currBead - 1}, {"Text_ZBoZhu02", state.currBead}, {"Text_ZBoZhu03", state.currBead + 1}};
    for (const auto& [text, type] : names) {
        setText(text, starStone::typeName(type));
        TextFieldUtils::setColor(find<stage::Text>(text), ItemUtils::getStarStoneNameColor(type));
    }
    turnTo(state.currBead);
}

void HoroscopeView::showPrices(const protocol::WarSoulInfoVo& state)
{
    const bool tokens = state.occupyTokenCount > 0;
    setVisibleOf("Icon_YuanBao", !tokens);
    if (tokens) setText("Text_WenZi", fmt::format("消耗1个{}(拥有:{})", PackageManager::getPropsName(rules::summonToken), state.occupyTokenCount));
    else setText("Text_WenZi", fmt::format("{}{}元宝", state.summonTimes > 0 ? "消耗" : "每日首次半价", rules::summonPrice(state.summonTimes)));

    const auto bead = DataCache::getWarSoulProduceData(state.currBead);
    setVisibleOf("Icon_YinLiang", state.huntSoulTimes > 0);
    setText("Text_YinBi", state.huntSoulTimes <= 0 ? "每日首次免费" : std::to_string(bead ? bead->silver : 0));
}

/// Those before the current one stand at its left, those after it at its right, smaller the farther they are. Night lies on those without a name;
/// they are a little smaller than their places, which lie close together.
void HoroscopeView::turnTo(int bead)
{
    constexpr double seconds = 0.2, small = 0.76;
    for (int type = 1; type <= starStone::types; ++type) {
        const int point = middle + bead - type;
        if (point < 1 || point > int(std::size(ring))) continue;
        const Point& to = ring[point - 1];
        stage::Widget& figure = find(beast(type));
        figure.stopActions();
        figure.run(stage::together({stage::moveTo(seconds, to.place), stage::scaleTo(seconds, to.scale)}));
        const bool named = std::abs(point - middle) <= 1;
        for (const auto& piece : figure.children()) piece->run(stage::scaleTo(seconds, named ? 1 : small));
        find(figure, "ic_ye").run(stage::fadeTo(seconds, named ? 0 : 140));
    }
}
