#include <fmt/format.h>

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Heroes.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "modules/hero/HeroModule.h"
#include "modules/hero/JinJieSuccesView.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/IconPanel.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

namespace {

using Guide = GuideParamsData::heroAdvanceView;
using protocol::PlayerHeroPtr;
using protocol::PlayerHeroVo;
using protocol::PreAdvanceHeroVo;

constexpr auto now = "bg_jinjiedikuang01", afterwards = "bg_jinjiedikuang02";

/// Nothing when the hero has come as far as he can.
Found<HeroAdvanceData> costOf(const PlayerHeroVo& hero) { return rules::advanceCost(PlayerHeroManager::dataOf(hero), hero.advanceLevel + 1); }

/// True when it has told the player that this hero can't advance any further.
bool tellTop(const PlayerHeroVo& hero)
{
    constexpr int ownTop = 6, top = 7;
    const bool own = PlayerHeroManager::dataOf(hero).hero().player;
    if (hero.advanceLevel < (own ? ownTop : top)) return false;
    ErrorMessageManager::showError(own ? "您已经进阶到最高级" : "您选择的英雄已经进阶到最高级");
    return true;
}

/// A hero as he is and as he will be after the next advance, and what that costs.
class JinJieView : public Window {
public:
    explicit JinJieView(protocol::Id heroId) : Window("JinJieView", "JinJie"), heroId_(std::move(heroId))
    {
        closeOn("btn_qianghua");
        guided("btn_close_nor", Guide::widget_close, [this] { close(); });
        guided("btn_chongzhu", Guide::widget_advance, [this] { advance(); });
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);

        listen(PlayerHeroManager::getInstance(), PlayerHeroManager::HERO_SINGLE_UPDATE, [this](const PlayerHeroPtr& hero) {
            if (hero->playerHeroId == heroId_) refresh();
        });
        for (const auto* event : {&PackageManager::UPDATE_PETS_PACKAGE, &PackageManager::UPDATE_PROPS_PACKAGE})
            listen(PackageManager::getInstance(), *event, [this] { refresh(); });
        listen(PlayerManager::getInstance(), PlayerManager::PLAYER_SILVER_UPDATE, [this] { showPurse(); });
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { refresh(); });
        refresh();
    }

private:
    PlayerHeroPtr hero() const { return PlayerHeroManager::getInstance().getPlayerHeroVo(heroId_); }

    void guided(std::string_view button, int guideWidget, std::function<void()> deed)
    {
        onTap(button, [deed = std::move(deed), guideWidget] {
            deed();
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, guideWidget);
        });
        GuideViewManager::getInstance().registWidget(Guide::windowId, guideWidget, find(button));
    }

    void refresh()
    {
        const PlayerHeroPtr hero = this->hero();
        if (!hero || BusyScene::shown()) return;  // an advance is under way, and closes this window
        preview_.reset();
        showSide(now, *hero);
        showSide(afterwards, *hero);
        showMaterials({});
        const auto cost = costOf(*hero);
        setNumber("text_shuzhi", cost ? cost->sliver : 0);
        setText("text_xianzhi", cost && cost->levelLimit ? fmt::format("英雄等级达到{}级", cost->levelLimit) : "");
        TextFieldUtils::setColor(find<stage::Text>("text_xianzhi"), cost && hero->level < cost->levelLimit ? textColor::red : textColor::brown);
        showPurse();
        if (cost) ask(protocol::HeroService::getPreAdvanceHeroRequest(heroId_), [this](const PreAdvanceHeroVo& preview) { show(preview); });
    }

    void showPurse()
    {
        const PlayerHeroPtr hero = this->hero();
        const auto cost = hero ? costOf(*hero) : nullptr;
        const bool enough = !cost || me::silver() >= cost->sliver;
        TextFieldUtils::setColor(find<stage::Text>("text_shuzhi"), enough ? textColor::white : textColor::red);
        setNumber("text_yongyou", me::silver());
    }

    void show(const PreAdvanceHeroVo& preview)
    {
        const PlayerHeroPtr hero = this->hero();
        if (!hero) return;
        PlayerHeroVo then = *hero;
        then.heroId = preview.heroId;
        ++then.advanceLevel;
        then.life = preview.life, then.attack = preview.attack, then.speed = preview.speed;
        then.physicalDefence = preview.physicalDefense, then.magicDefence = preview.magicDefense;
        showSide(afterwards, then);
        showMaterials(preview.materials);
        preview_ = preview;
    }

    void showSide(std::string_view side, const PlayerHeroVo& hero)
    {
        stage::Widget& panel = find(side);
        const HeroData& row = PlayerHeroManager::dataOf(hero);
        find<stage::Image>(panel, "ic_dikuang04").setPicture(ItemUtils::getSmallIcon(row));
        ItemUtils::showStars(find(panel, "Panel_xingxing"), row.rarity());
        find<stage::Text>(panel, "text_zhujuemingcheng01").setText(hero.name);
        find<stage::Text>(panel, "text_zizhi01").setText(fmt::format("+{}", hero.advanceLevel));
        const std::pair<const char*, int> numbers[] = {{"text_shengming01", hero.life}, {"text_gongji01", hero.attack},
            {"text_wufang01", hero.physicalDefence}, {"text_fafang01", hero.magicDefence}, {"text_sudu01", hero.speed}};
        for (const auto& [text, number] : numbers) find<stage::Text>(panel, text).setNumber(number);
    }

    void showMaterials(const std::vector<std::vector<int>>& materials)
    {
        stage::Widget& centre = find("Panel_jjcailiao");
        centre.removeAllChildren();
        const auto row = centre.addChild(std::make_shared<stage::Panel>());
        row->setAnchor({0.5, 0.5});
        stage::Size size;
        for (const auto& material : materials) {
            const auto item = material.size() == 3 ? DataCache::getItemData(material[0]) : nullptr;
            if (!item) continue;
            const auto icon = row->addChild(std::make_shared<IconPanel>(IconPanel::NEED));
            icon->setData(*item, material[2], material[1]);
            if (DataCache::getItemObtainData(item->id())) icon->justShowFectchView(true);
            size = {size.width + icon->size().width, icon->size().height};
        }
        row->setSize(size);
        row->setLine(stage::Panel::Line::Row, 0);
    }

    void advance()
    {
        const PlayerHeroPtr hero = this->hero();
        if (!hero) return;
        const auto cost = costOf(*hero);
        if (!cost) return void(tellTop(*hero));
        if (!preview_ && cost->needSameHero) return refresh();  // nobody is given away unasked
        const PreAdvanceHeroVo preview = preview_.value_or(PreAdvanceHeroVo{});
        if (std::ranges::any_of(preview.materials, [](const auto& material) { return material.size() == 3 && material[2] < material[1]; }))
            return ErrorMessageManager::showError("材料不够，无法进阶!");
        if (hero->level < cost->levelLimit)
            return ErrorMessageManager::showError(fmt::format("英雄等级需要达到{}级，才能进阶到下一阶", cost->levelLimit));
        const auto used = preview.useHeroDataId > 0 ? DataCache::getHeroData(preview.useHeroDataId) : nullptr;
        if (!used) return send();
        CommonHintWindow::showWindow(
            guarded([this] { send(); }), {}, fmt::format("消耗的 {} 英雄等级为 {} ，是否确定消耗？", used->name(), preview.useHeroLevel));
    }

    void send()
    {
        askBusy(protocol::HeroService::advanceHeroRequest(heroId_), [this](const PlayerHeroPtr& advanced) {
            const PlayerHeroPtr hero = this->hero();
            if (!hero || !advanced) return;
            const PlayerHeroVo before = *hero;
            close();
            JinJieSuccesView::show(before, *advanced);
            PlayerHeroManager::getInstance().updateHeroVo({protocol::GameModelConst::PlayerHeroNotify_OPT_TYPE_UPDATE, heroId_, advanced});
        });
    }

    const protocol::Id heroId_;
    std::optional<PreAdvanceHeroVo> preview_;  // of the next advance, once the server has told it
};

}  // namespace

void HeroModule::openAdvance(const PlayerHeroPtr& hero)
{
    if (tellTop(*hero)) return;
    if (View* former = SceneManager::getUIByName("JinJieView")) SceneManager::removeUI(*former);
    SceneManager::addUI(std::make_shared<JinJieView>(hero->playerHeroId));
}
