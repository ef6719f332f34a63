#include <algorithm>
#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/rules/Prices.h"
#include "manager/EffectManager.h"
#include "manager/SoundManager.h"
#include "modules/hero/HeroModule.h"
#include "modules/store/StoreControl.h"
#include "modules/store/StoreFactory.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "publicUi/Portrait.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/draw/pictures.h"
#include "utils/ItemUtils.h"

namespace {

using Const = protocol::GameModelConst;
using protocol::PlayerHeroPtr;
using protocol::RecruitedResultVo;

constexpr std::size_t cards = 10;
constexpr double rareScale = 1.08, flashScale = 0.6, turning = 0.3, betweenCards = 0.15;

class EnlistOutcome10View : public Window {
public:
    EnlistOutcome10View() : Window("EnlistOutcome10View", "SDShiLianChou")
    {
        closeOn("btn_tuichu");
        setNumber("text_yuanbaoshu", rules::starGeneralPrice.ten);
        onSingleTap("btn_jixuzhaohuan", [this] {
            StoreControl::getInstance().recruitedRequest(kind_, 10, guarded([this](const RecruitedResultVo& next) { setData(next); }),
                guarded([this](const auto* error) { closeIfCut(error); }));
        });
    }

    void setData(const RecruitedResultVo& recruited)
    {
        kind_ = recruited.type;
        for (const Rare& each : rare_) {  // it may be hopping
            each.card->stopActions();
            each.card->setPosition(each.place);
            each.card->setScale(1);
            each.card->setZ(0);
            each.light->setVisible(false);
        }
        rare_.clear();
        portraits_.clear();
        const std::size_t count = std::min(cards, recruited.playerHeroVos.size());
        for (std::size_t i = 0; i < count; ++i) turnOver(i, recruited.playerHeroVos[i], i + 1 == count);
        setText("Text_zhaomushu", recruited.nextCount > 0 ? std::to_string(recruited.nextCount) : "");
        setText("Text_zhaomutishi", recruited.nextCount > 0 ? "在招   次，下次必出5星" : "本次招募必出5星英雄");
        playSound("16015");
    }

private:
    struct Rare {
        stage::Widget *card, *light;
        stage::Vec2 place;
    };

    void turnOver(std::size_t place, const PlayerHeroPtr& hero, bool last)
    {
        const std::string slot = fmt::format("{:02}", place + 1);
        auto& card = find<stage::Image>("ic_juese" + slot);
        stage::Widget &front = find("Panel_zheng" + slot), &back = find("ic_beimian" + slot);  // which hides everything
        back.stopActions();
        back.setTurn(0);
        front.setVisible(false);
        back.setVisible(true);
        const auto row = DataCache::getHeroData(hero->heroId);
        if (!row) return;
        ItemUtils::showStars(find("Panel_xingxing" + slot), row->rarity());
        setText("Text_mingcheng" + slot, row->name());
        find<stage::Image>("bg_pinzhi" + slot).setPicture(ItemUtils::getTextBgIcon(row->rarity()));
        find<stage::Image>("ic_kapai" + slot).setPicture(ItemUtils::getItemCard(row->rarity()));
        find<stage::Image>("ic_kapaiqian" + slot).setPicture(ItemUtils::getItemCardFront(row->rarity()));
        onTap("ic_juese" + slot, [hero] { HeroModule::showHeroInfo(hero, HeroLineUpMainView::DATA_TYPE::otherPlayer); });

        stage::App::get().pictures().load(
            ItemUtils::getHeroBigIcon(*row), [this](const std::string&, bool, const stage::PictureRef& portrait) { portraits_.push_back(portrait); },
            this);
        // What runs on a card ends with the window, and with the next ten.
        const auto begin = [this, &back, row] { flash(back, row->rarity()); };
        const auto end = [this, &card, &front, &back, &light = find("ic_guang" + slot), row, last] {
            back.setVisible(false);
            front.setVisible(true);
            showPortrait(card, *row);
            if (row->rarity() >= Const::ItemData_RARITY_PURPLE) rare_.push_back({&front, &light, front.position()});
            if (last) highlight();
        };
        back.run(stage::sequence({stage::wait(betweenCards * double(place)), stage::call(begin), stage::turnBy(turning, 360), stage::call(end)}));
    }

    void flash(stage::Widget& card, int rarity)
    {
        const auto effect = EffectManager::getHeroEnlist10(rarity);
        if (!effect) return;
        layout().addChild(effect)->setPosition(layout().fromScene(card.boxInScene().centre()));
        effect->setScale(flashScale);
    }

    /// The best of the ten, once all lie open.
    void highlight()
    {
        for (const Rare& each : rare_) {
            each.card->setZ(1);
            each.light->setVisible(true);
            each.card->run(stage::sequence({stage::scaleTo(0.2, rareScale * 1.1), stage::scaleTo(0.2, rareScale), stage::jump(0.2, 10, 3)}));
            flash(*each.card, Const::ItemData_RARITY_PURPLE);
        }
    }

    int kind_ = 0;
    std::vector<Rare> rare_;
    std::vector<stage::PictureRef> portraits_;  // read while the cards still turn
};

}  // namespace

void StoreFactory::openEnlistOutcome10View(const RecruitedResultVo& recruited)
{
    const auto window = std::make_shared<EnlistOutcome10View>();
    SceneManager::addUI(window);
    window->setData(recruited);
}
