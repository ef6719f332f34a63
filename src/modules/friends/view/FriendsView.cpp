#include <deque>
#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/rules/Errors.h"
#include "game/rules/Limits.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/friends/FriendsModule.h"
#include "modules/friends/model/FriendsModel.h"
#include "modules/friends/view/FriendItems.h"
#include "protocol/game_model_const.h"
#include "scenes/SceneManager.h"
#include "stage/draw/rich_text.h"
#include "utils/ItemUtils.h"
#include "utils/TableViewUtils.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

namespace {

using protocol::FriendService;
using protocol::FriendVo;

class FriendsView : public Window {
public:
    FriendsView() : Window("FriendsView", "HaoYou"), table_(find("Panel_liebiao"))
    {
        closeOn("btn_guanbi");
        find<stage::ListView>("ListView_tuijian").setTemplate(stage::takeOut(find("Panel_wanjia")));
        find<stage::ListView>("ListView_huoli").setTemplate(stage::takeOut(find("Panel_zengsong")));
        field("text_shuruming", "输入玩家名", rules::longestNameSought);
        field("text_liuyan", "请在这里输入留言内容", rules::longestLetter);
        for (const char* panel : {friends, recommended, energy}) wireTabs(panel);
        onTap("btn_chazhao", [this] { seek(); });
        onSingleTap("btn_yijianlingqu", [this] { claimAll(); });
        wireInteraction();
        wireLetter();

        listen(model(), FriendsModel::TIMESLEFT_CHANGE, [this] { setNumber("text_cishu", model().getTimesLeft()); });
        listen(model(), FriendsModel::TIPTIMES_CHANGE, [this] { showBadge(); });
        listen(model(), FriendsModel::ONLINE_CHANGE, [this] { fetchFriends(); });
        whenOutdated([this] { load(); });
        showBadge();
        setNumber("text_cishu", model().getTimesLeft());
        setNumber("text_shuliang", 0);
        showPanel(friends);
        const std::function gave = [this] { table_.updateItems(); };
        const std::function interact = [this](const FriendVo& data) { this->interact(data); };
        table_.lazyLoad(rowsOf<MyFriendsListItem>([] { return int(friendList().size()); },
            [](MyFriendsListItem& row, int index) { row.setItemData(friendList()[std::size_t(index)]); }, gave, interact));
        fetchFriends();
    }

    void openGifts()
    {
        showPanel(energy);
        showGifts();
    }

private:
    static constexpr auto friends = "Panel_haoyou", recommended = "Panel_tuijian", energy = "Panel_huoli";

    static FriendsModel& model() { return FriendsModel::getInstance(); }
    static const std::vector<FriendVo>& friendList()
    {
        static const std::vector<FriendVo> none;
        return model().getFriendsData() ? model().getFriendsData()->friends : none;
    }

    void field(std::string_view name, const std::string& placeholder, int limit)
    {
        auto& field = find<stage::TextField>(name);
        field.setPlaceholder(placeholder);
        field.setLimit(limit);
    }

    void wireTabs(std::string_view panel)
    {
        const auto wire = [&](std::string_view tab, std::function<void()> open) {
            if (auto* button = stage::seek<stage::Widget>(find(panel), tab)) button->onTap(std::move(open));
        };
        wire("btn_haoyou", [this] { openFriends(); });
        wire("btn_tuijian", [this] { openRecommended(); });
        wire("btn_huoli", [this] { openGifts(); });
    }

    void showPanel(std::string_view shown)
    {
        for (const char* panel : {friends, recommended, energy}) setVisibleOf(panel, panel == shown);
    }

    void showBadge()
    {
        setVisibleOf("icon_tishi", model().getTipTimes() > 0);
        setNumber("Label_tishino", model().getTipTimes());
    }

    /// The tabs that fetch something wait for what is under way.
    bool fetching() const { return friends_.underWay() || strangers_.underWay(); }

    void openFriends()
    {
        if (fetching()) return;
        showPanel(friends);
        table_.table().jumpToStart();
        fetchFriends();
    }

    void fetchFriends()
    {
        friends_.ask(FriendService::getFriendsRequest(), guarded([this](const protocol::FriendsVo& answer) { showFriends(answer); }));
    }

    void showFriends(const protocol::FriendsVo& answer)
    {
        model().setFriendsData(answer);
        setNumber("text_shuliang", std::int64_t(answer.friends.size()));
        table_.updateItems();  // it keeps its place
        if (find(energy).visible() && gifts_.empty()) showGifts();
    }

    /// Whatever tab is open.
    void load()
    {
        ask(FriendService::getFriendsRequest(), [this](const protocol::FriendsVo& answer) {
            showFriends(answer);
            if (find(energy).visible()) showGifts();
        });
        if (find(recommended).visible() && players_.empty()) recommend();
    }

    void openRecommended()
    {
        if (fetching()) return;
        showPanel(recommended);
        find<stage::TextField>("text_shuruming").setText("");
        recommend();
    }

    void recommend()
    {
        const auto answered = [this](const protocol::FriendListVo& answer) {
            showPlayers(answer.friends);
            players_.emplace_back(find<stage::ListView>("ListView_tuijian").append()).offerMore([this] { recommend(); });
        };
        strangers_.ask(FriendService::recommendFriendsRequest(), guarded(answered));
    }

    void seek()
    {
        const std::string& name = find<stage::TextField>("text_shuruming").text();
        if (name.empty()) return ErrorMessageManager::showError("请输入玩家昵称后再查找！");
        const auto answered = [this](const protocol::FriendListVo& answer) { showPlayers(answer.friends); };
        strangers_.ask(FriendService::seekFriendRequest(name), guarded(answered));
    }

    void showPlayers(const std::vector<FriendVo>& players)
    {
        auto& list = find<stage::ListView>("ListView_tuijian");
        list.removeAll();
        players_.clear();
        for (const FriendVo& player : players) players_.emplace_back(list.append()).setItemData(player);
        list.jumpToStart();
    }

    void showGifts()
    {
        auto& list = find<stage::ListView>("ListView_huoli");
        list.removeAll();
        gifts_.clear();
        list.jumpToStart();
        if (!model().getFriendsData()) return;
        for (const protocol::EnergyRecordVo& gift : model().getFriendsData()->energyRecords)
            if (!gift.got) gifts_.emplace_back(list.append()).setItemData(gift, guarded([this] { showGifts(); }));
    }

    void claimAll()
    {
        if (gifts_.empty()) return ErrorMessageManager::showError("还没有好友赠送活力");
        askOnce("btn_yijianlingqu", FriendService::getEnergysAndGiveRequest(), [this](const protocol::GotEnergysVo& claimed) {
            if (claimed.gotEnergyIds.empty()) return ErrorMessageManager::showError(ErrorMessageManager::toText(rules::noClaimsLeft, {}));
            for (const int gift : claimed.gotEnergyIds) model().gotEnergy(gift);
            ErrorMessageManager::showTip(fmt::format("全部领取并回赠成功,活力+{}!", claimed.gotEnergyIds.size()));
            showGifts();
        });
    }

    void interact(const FriendVo& data)
    {
        chosen_ = data;
        showQuestion(data);
        setVisibleOf("Panel_hudong", true);
    }

    /// With the name in the colour of his hero.
    void showQuestion(const FriendVo& data)
    {
        auto& place = find("Panel_wenzi");
        place.removeAllChildren();
        const auto question = place.addChild(std::make_shared<stage::RichText>(place.size().width));
        const auto hero = DataCache::getHeroData(data.heroDataId);
        const int rarity = hero ? hero->rarity() : protocol::GameModelConst::ItemData_RARITY_WHITE;
        const stage::TextStyle words = TextFieldUtils::inColor(textColor::white);
        question->addText("想和你的好友 ", words);
        question->addText(data.name, TextFieldUtils::inColor(ItemUtils::getNameColor(rarity)));
        question->addText(" 做些什么呢？", words);
        question->setAlign(stage::Align::Centre);
        question->setPosition(place.size().width / 2, place.size().height / 2);
    }

    void hideOn(std::string_view panel, std::string_view button)
    {
        find(find(panel), button).onTap([this, panel] { setVisibleOf(panel, false); });
    }

    void wireInteraction()
    {
        hideOn("Panel_hudong", "btn_guanbi");
        hideOn("Panel_hudong", "btn_fanhui");
        hideOn("Panel_shanchu", "btn_quxiao");
        onTap("btn_chakan", [this] {
            close();
            PlayerHeroManager::showPlayerInfo(chosen_.friendPlayerId);
        });
        onTap("btn_shanchu", [this] { setVisibleOf("Panel_shanchu", true); });
        onTap("btn_queding", [this] {
            askOnce("btn_queding", FriendService::deleteFriendRequest(chosen_.friendPlayerId), [this] {
                setVisibleOf("Panel_shanchu", false);
                setVisibleOf("Panel_hudong", false);
                fetchFriends();
            });
        });
    }

    void wireLetter()
    {
        hideOn("Panel_liuyan", "btn_guanbi");
        hideOn("Panel_liuyan", "btn_quxiao");
        onTap("btn_liuyan", [this] {
            find<stage::TextField>("text_liuyan").setText("");
            setVisibleOf("Panel_liuyan", true);
        });
        onTap("btn_fasong", [this] {
            auto& words = find<stage::TextField>("text_liuyan");
            askOnce("btn_fasong", FriendService::leaveWordsRequest(chosen_.friendPlayerId, words.text()), [this] {
                ErrorMessageManager::showTip("发送成功！");
                setVisibleOf("Panel_liuyan", false);
            });
            words.setText("");
        });
    }

    OneRequest friends_, strangers_;
    TableViewUtils table_;
    std::deque<RecommendFriendsListItem> players_;
    std::deque<GetEnergyListItem> gifts_;
    FriendVo chosen_;  // of the interaction panel
};

}  // namespace

void FriendsModule::openFriendsView() { SceneManager::addUI(std::make_shared<FriendsView>()); }

void FriendsModule::openWhatWaits()
{
    const auto window = std::make_shared<FriendsView>();
    SceneManager::addUI(window);
    if (RedPointNotifyManager::getInstance().isHideOrShow3(protocol::GameModelConst::RedPointNotify_ID_FRIEND).shown) window->openGifts();
}
