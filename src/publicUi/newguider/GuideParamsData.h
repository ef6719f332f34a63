#pragma once

/// The numbers under which the guide knows windows and the buttons in them.
namespace GuideParamsData {

template <int id> struct Numbered {
    static constexpr int windowId = id;
};

struct loadingView : Numbered<100> {};
struct mainView : Numbered<0> {
    enum {
        widget_array = 1,
        widget_hero = 2,
        widget_levelGif = 3,
        widget_shop = 4,
        widget_jiangHu = 5,
        widget_lianHua = 6,
        widget_party_npc = 7,
        widget_signup = 8,
        widget_pve = 9,
        widget_gift = 10,
        widget_starCeo = 31,
        widget_dipan = 34
    };
};
struct arrayView : Numbered<1> {
    enum {
        widget_oneKeyEquip = 1,
        widget_hero2 = 2,
        widget_hero3 = 3,
        widget_hero4 = 4,
        widget_heroInfo = 5,
        widget_close = 6,
        widget_equip1 = 7,
        widget_equip5 = 8,
        widget_autoLineup = 9
    };
};
struct heroListView : Numbered<2> {
    enum { widget_playerAdvance1 = 1, widget_playerAdvance2 = 2 };
};
struct levelGiftView : Numbered<3> {
    enum { widget_getGift1 = 1, widget_getGift2 = 2, widget_close = 3 };
};
struct shopView : Numbered<4> {
    enum { widget_heroZhaoMu = 1, widget_pay = 2, widget_tab3 = 3, widget_heroZhaoMu1 = 5 };
};
struct jiangHuView : Numbered<5> {
    enum { widget_qiangDuo = 1, widget_jingJi = 2, widget_daPoLianHuanMa = 3 };
};
struct lianHuaView : Numbered<6> {
    enum { widget_shopper = 1 };
};
struct partyView : Numbered<7> {
    enum { widget_additionView = 1 };
};
struct signUpView : Numbered<8> {
    enum { widget_getGift1 = 1, widget_close = 2 };
};
struct chapteListView : Numbered<9> {
    enum { widget_eliteTab = 1 };
};
struct singleHeroSelectView : Numbered<10> {
    enum { widget_left1 = 1 };
};
struct heroAdvanceView : Numbered<11> {
    enum { widget_advance = 1, widget_close = 2 };
};
struct getLevelGiftView : Numbered<12> {
    enum { widget_confirm = 1 };
};
struct chouJiangtView : Numbered<13> {
    enum { widget_exit = 1 };
};
struct heroInfoView : Numbered<14> {
    enum { widget_upgrade = 1, widget_playerAdvance2 = 2 };
};
struct heroUpgradeView : Numbered<15> {
    enum { widget_autoAdd = 1, widget_upgrade = 2, widget_close = 3 };
};
struct equipInfoView : Numbered<16> {
    enum { widget_strength = 1 };
};
struct equipStrengthView : Numbered<17> {
    enum { widget_strength = 1, widget_close = 2 };
};
struct dianJiView : Numbered<18> {
    enum { widget_debris2 = 1, widget_combind = 2, widget_close = 3, widget_debris3 = 4 };
};
struct debrisInfoView : Numbered<19> {
    enum { widget_duobao = 1 };
};
struct qiangDuoListView : Numbered<20> {
    enum { widget_qiangduo = 1 };
};
struct qiangDuoWinView : Numbered<21> {
    enum { widget_icon2 = 1, widget_confirm = 2 };
};
struct baoWuSelectView : Numbered<22> {
    enum { widget_left1 = 1 };
};
struct jingJiListView : Numbered<23> {
    enum { widget_bottom = 1 };
};
struct sceneryView : Numbered<24> {
    enum { widget_box3 = 1, widget_return = 2 };
};
struct boxRewardView : Numbered<25> {
    enum { widget_getAward = 1 };
};
struct rewardConfirm : Numbered<26> {
    enum { widget_confirm = 1 };
};
struct payInfoView : Numbered<29> {
    enum { widget_close = 1 };
};
struct shengMiShopView : Numbered<30> {};
struct xingJiang : Numbered<31> {
    enum { widget_star1 = 1 };
};
struct baowuInfoView : Numbered<32> {
    enum { widget_close = 1 };
};
struct daPoLianHuanMaView : Numbered<33> {
    enum { widget_hero = 1 };
};

}  // namespace GuideParamsData
