#include "modules/activity/rewardList/ActivityRewardView.h"

#include <fmt/format.h>

#include "game/data/ActivityTables.h"
#include "game/data/ShopTables.h"
#include "game/rules/Rules.h"
#include "modules/activity/strip.h"
#include "protocol/services/activite.h"
#include "publicUi/UsePropGetAwardWindow.h"

namespace {

using Asked = protocol::PlayerActiviteService;

/// One kind of list. `Record` is what the server tells of it, `Row` a row of its table.
template <class Record_, class Row_, class Number> struct Kind {
    using Record = Record_;
    using Row = Row_;
    const char *layout, *background;  // a page with a heading of its own has none
    const char* words;
    const protocol::Action<Record(int)>& request;
    Number Record::*progress;
    bool wholeOnly = false;  // a part of a step counts nothing
};

template <class Kind> class Page : public Cell {
public:
    explicit Page(const Kind& kind) : Cell(kind.layout), kind_(kind)
    {
        auto& list = find<stage::ListView>("ListView_LieBiao");
        list.setTemplate(stage::takeOut(find("Panel_LieBiao")));
        for (const char* text : {"Text_Time01", "Text_Time02"}) setText(text, "");
        if (kind.background) find<stage::Image>("Bg_LeiJiChongZhi").setPicture(kind.background);
        ask(kind.request(0), [this, &list](const typename Kind::Record& record) {
            setText("Text_Time01", record.startAt);
            setText("Text_Time02", record.endAt);
            for (const typename Kind::Row& row : DataCache::getDataList<typename Kind::Row>()) add(list.append(), row);
            show(record);
        });
    }

private:
    struct Step {
        stage::Widget& widgets;
        const typename Kind::Row& row;
    };

    void add(stage::Widget& widgets, const typename Kind::Row& row)
    {
        steps_.push_back({widgets, row});
        showInStrip(find<stage::ScrollView>(widgets, "ScrollView_LieBiao"), rules::giftContents(row.propId));
        find(widgets, "Btn_LingQu").onTap([this, &row] { claim(row); });
    }

    void show(const typename Kind::Record& record)
    {
        const std::int64_t reached = record.*kind_.progress;
        for (const Step& step : steps_) {
            const int goal = step.row.id;
            const bool taken = std::ranges::count(record.takeAwards, goal) > 0, ready = !taken && goal <= reached;
            const std::int64_t part = reached < goal && kind_.wholeOnly ? 0 : std::min<std::int64_t>(reached, goal);
            find<stage::Text>(step.widgets, "Text_ChongZhi").setText(fmt::format(fmt::runtime(kind_.words), goal, part, goal));
            stage::Widget& button = find(step.widgets, "Btn_LingQu");
            setUsable(button, ready);
            find(button, "Txt_LingQu").setVisible(!taken);
            find(button, "Txt_YiLingQu").setVisible(taken);
        }
    }

    void claim(const typename Kind::Row& row)
    {
        askOnce("ListView_LieBiao", kind_.request(row.id), [this, &row](const typename Kind::Record& record) {
            show(record);
            UsePropGetAwardWindow::showView(rules::giftContents(row.propId));
        });
    }

    const Kind& kind_;
    std::vector<Step> steps_;
};

constexpr auto list = "JCHDLeiJiChongZhiXiaoFei";
constexpr auto days = "累计登陆{}天即可以领取({}/{})";

template <class Kind> ActivityPage page(const Kind& kind) { return std::make_shared<Page<Kind>>(kind); }

}  // namespace

ActivityPage makeAccumulatePage()
{
    static const Kind<protocol::AccumulateVo, AccumulateData, std::int64_t> kind{list, "images/NewUi/BackGround/bg_leijichongzhi.png",
        "充值满{}元宝即可以领取({}/{})", Asked::accumulateInfoRequest, &protocol::AccumulateVo::totalRecharge};
    return page(kind);
}

ActivityPage makeOnceRechargePage()
{
    static const Kind<protocol::OnceRechargeVo, OnceRechargeData, std::int64_t> kind{list, "images/NewUi/BackGround/bg_danbichongzhi.png",
        "单笔充值满{}元宝即可以领取({}/{})", Asked::onceRechargeInfoRequest, &protocol::OnceRechargeVo::maxOnceRecharge, true};
    return page(kind);
}

ActivityPage makeConsumptionPage()
{
    static const Kind<protocol::ConsumptionVo, ConsumptionData, std::int64_t> kind{list, "images/NewUi/BackGround/bg_leijixiaofei.png",
        "消费满{}元宝即可以领取({}/{})", Asked::consumptionInfoRequest, &protocol::ConsumptionVo::totalConsumption};
    return page(kind);
}

ActivityPage makeAccumulateLoginPage()
{
    static const Kind<protocol::AccumulateLoginVo, AccumulateLoginData, int> kind{
        list, "images/NewUi/BackGround/bg_leijidenglu.png", days, Asked::accumulateLoginInfoRequest, &protocol::AccumulateLoginVo::loginDays};
    return page(kind);
}

ActivityPage makeNewYearPage()
{
    static const Kind<protocol::NewYearVo, NewYearData, int> kind{
        "JCHDXinNianHuoDong", nullptr, days, Asked::newYearInfoRequest, &protocol::NewYearVo::loginDays};
    return page(kind);
}
