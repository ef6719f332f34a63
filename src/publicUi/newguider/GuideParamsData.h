/*
 * Keeps one table of the windows and buttons that the guide can point at, and turns it into
 * compile-time numbers. The table is a macro that takes three other macros, so the same rows can
 * be expanded again under other definitions. Here a window becomes a struct that carries its
 * number and an enum of its buttons. A row has to begin with WINDOW and finish with END, because
 * the one opens the braces that the other closes.
 */
#pragma once

// clang-format off
/// Every window that the guide can point into, with the buttons there. Numbers of buttons count within their window.
#define GUIDE_WINDOWS(WINDOW, WIDGET, END) \
    WINDOW(loadingView, 100) END \
    WINDOW(mainView, 0) \
        WIDGET(widget_array, 1) WIDGET(widget_hero, 2) WIDGET(widget_levelGif, 3) WIDGET(widget_shop, 4) WIDGET(widget_jiangHu, 5) \
        WIDGET(widget_lianHua, 6) WIDGET(widget_party_npc, 7) WIDGET(widget_signup, 8) WIDGET(widget_pve, 9) WIDGET(widget_gift, 10) \
        WIDGET(widget_starCeo, 31) WIDGET(widget_dipan, 34) END \
    WINDOW(arrayView, 1) \
        WIDGET(widget_oneKeyEquip, 1) WIDGET(widget_hero2, 2) WIDGET(widget_hero3, 3) WIDGET(widget_hero4, 4) WIDGET(widget_heroInfo, 5) \
        WIDGET(widget_close, 6) WIDGET(widget_equip1, 7) WIDGET(widget_equip5, 8) WIDGET(widget_autoLineup, 9) END \
    WINDOW(heroListView, 2) WIDGET(widget_playerAdvance1, 1) WIDGET(widget_playerAdvance2, 2) WIDGET(widget_fragments, 3) \
        WIDGET(widget_compose, 4) END \
    WINDOW(levelGiftView, 3) WIDGET(widget_getGift1, 1) WIDGET(widget_getGift2, 2) WIDGET(widget_close, 3) END \
    WINDOW(shopView, 4) WIDGET(widget_heroZhaoMu, 1) WIDGET(widget_pay, 2) WIDGET(widget_tab3, 3) WIDGET(widget_heroZhaoMu1, 5) END \
    WINDOW(jiangHuView, 5) WIDGET(widget_qiangDuo, 1) WIDGET(widget_jingJi, 2) WIDGET(widget_daPoLianHuanMa, 3) END \
    WINDOW(lianHuaView, 6) WIDGET(widget_shopper, 1) END \
    WINDOW(partyView, 7) WIDGET(widget_additionView, 1) END \
    WINDOW(signUpView, 8) WIDGET(widget_getGift1, 1) WIDGET(widget_close, 2) END \
    WINDOW(chapteListView, 9) WIDGET(widget_eliteTab, 1) END \
    WINDOW(singleHeroSelectView, 10) WIDGET(widget_left1, 1) END \
    WINDOW(heroAdvanceView, 11) WIDGET(widget_advance, 1) WIDGET(widget_close, 2) END \
    WINDOW(getLevelGiftView, 12) WIDGET(widget_confirm, 1) END \
    WINDOW(chouJiangtView, 13) WIDGET(widget_exit, 1) END \
    WINDOW(heroInfoView, 14) WIDGET(widget_upgrade, 1) WIDGET(widget_playerAdvance2, 2) END \
    WINDOW(heroUpgradeView, 15) WIDGET(widget_autoAdd, 1) WIDGET(widget_upgrade, 2) WIDGET(widget_close, 3) WIDGET(widget_starSoul, 4) \
        WIDGET(widget_fiveLevels, 5) WIDGET(widget_material, 6) WIDGET(widget_least, 7) WIDGET(widget_chosen, 8) END \
    WINDOW(equipInfoView, 16) WIDGET(widget_strength, 1) END \
    WINDOW(equipStrengthView, 17) WIDGET(widget_strength, 1) WIDGET(widget_close, 2) END \
    WINDOW(dianJiView, 18) WIDGET(widget_debris2, 1) WIDGET(widget_combind, 2) WIDGET(widget_close, 3) WIDGET(widget_debris3, 4) END \
    WINDOW(debrisInfoView, 19) WIDGET(widget_duobao, 1) END \
    WINDOW(qiangDuoListView, 20) WIDGET(widget_qiangduo, 1) END \
    WINDOW(qiangDuoWinView, 21) WIDGET(widget_icon2, 1) WIDGET(widget_confirm, 2) END \
    WINDOW(baoWuSelectView, 22) WIDGET(widget_left1, 1) END \
    WINDOW(jingJiListView, 23) WIDGET(widget_bottom, 1) END \
    WINDOW(sceneryView, 24) WIDGET(widget_box3, 1) WIDGET(widget_return, 2) END \
    WINDOW(boxRewardView, 25) WIDGET(widget_getAward, 1) END \
    WINDOW(rewardConfirm, 26) WIDGET(widget_confirm, 1) END \
    WINDOW(payInfoView, 29) WIDGET(widget_close, 1) END \
    WINDOW(shengMiShopView, 30) END \
    WINDOW(xingJiang, 31) WIDGET(widget_star1, 1) END \
    WINDOW(baowuInfoView, 32) WIDGET(widget_close, 1) END \
    WINDOW(daPoLianHuanMaView, 33) WIDGET(widget_hero, 1) END

// As a constant expression the number can initialise another constexpr, as mainView::windowId does
// in GuiderManager::awaitsHim.
template <int id> struct GuideNumber {
    static constexpr int windowId = id;
};

/// Their numbers, as in `GuideParamsData::mainView::widget_array`.
namespace GuideParamsData {
// The struct and its enum stay open for the WIDGET entries that follow. The leading none takes 0,
// so a button numbered 0 would be equal to it; it also gives a window without buttons, such as
// loadingView, an enumerator.
#define WINDOW(name, id) struct name : GuideNumber<id> { enum { none,
// The enumerators live inside their window's struct, so a name may come back with another number:
// widget_close is 6 in arrayView and 3 in levelGiftView. Gaps are allowed, as from 10 to 31 in
// mainView.
#define WIDGET(name, id) name = id,
#define END }; };
// The row of lianHuaView, for example, becomes a struct with windowId 6 and the enumerators none =
// 0 and widget_shopper = 1.
GUIDE_WINDOWS(WINDOW, WIDGET, END)
#undef WINDOW
#undef WIDGET
#undef END
}  // namespace GuideParamsData
// clang-format on
