#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "modules/activity/cornucopia/GeodeBoxView.h"
#include "modules/activity/model/ActivityModel.h"
#include "publicUi/IconPanel.h"
#include "scenes/SceneManager.h"

namespace {

using protocol::GeodeBoxVo;

constexpr double turning = 0.8, othersAfter = 1;
constexpr std::uint8_t missed = 120;  // how much is seen of what he did not win

/// Cards that lie face down. The one that is tapped shows what was won, the others what might have been.
class Dig : public Window {
public:
    explicit Dig(const GeodeBoxVo& box) : Window("GeodeBoxView2", "JuBaoPenTanBao")
    {
        for (int number = 1; auto* card = seek("Icon_TanBao0" + std::to_string(number)); ++number) {
            cards_.push_back({card, nullptr});
            card->onTap([this, place = cards_.size() - 1] { dig(place); });
        }
        showLeft(box);
        listen(ActivityModel::getInstance(), ActivityModel::GEODE_BOX_UPDATE, [this](const GeodeBoxVo& now) { showLeft(now); });
        closeOn("Btn_GuanBi");
        closeOn("Btn_LiKai");
        onTap("Btn_JiXuTanBao", [this] {
            if (ready_) digAgain();
        });
        setUsable("Btn_JiXuTanBao", false);
    }

private:
    struct Card {
        stage::Widget* back;
        std::shared_ptr<IconPanel> thing;
    };

    void showLeft(const GeodeBoxVo& box)
    {
        left_ = box.haveTimes;
        setNumber("Text_TanBaoCiShu", left_);
    }

    void dig(std::size_t place)
    {
        askBusy(protocol::PlayerActiviteService::cornucopiaInfoRequest(1), [this, place](const GeodeBoxVo& box) {
            ActivityModel::getInstance().dispatchEvent(ActivityModel::GEODE_BOX_UPDATE, box);
            ready_ = false;
            for (const Card& card : cards_) card.back->setEnabled(false);
            reveal(place, box);
        });
    }

    void reveal(std::size_t place, const GeodeBoxVo& box)
    {
        std::vector<protocol::DropItemVo> others = box.dropItems;
        const bool known = box.dropIndex >= 0 && box.dropIndex < int(others.size());
        const protocol::DropItemVo won = known ? others[std::size_t(box.dropIndex)] : protocol::DropItemVo{};
        if (known) others.erase(others.begin() + box.dropIndex);
        open_ = 0;
        turn(place, won, true);
        after(othersAfter, [this, place, others = std::move(others)] {
            for (std::size_t i = 0, next = 0; i < cards_.size(); ++i)
                if (i != place) turn(i, next < others.size() ? others[next] : protocol::DropItemVo{}, false), ++next;
        });
    }

    /// A card for which there is nothing just turns.
    void turn(std::size_t place, const protocol::DropItemVo& thing, bool won)
    {
        Card& card = cards_[place];
        if (const auto item = DataCache::getItemData(thing.itemDataId)) {
            stage::Node& home = *card.back->parent();
            card.thing = home.addChild(std::make_shared<IconPanel>());
            card.thing->setData(*item, thing.count);
            card.thing->setPosition(card.back->position() - stage::Vec2{card.thing->size().width / 2, card.thing->size().height / 2});
            card.thing->setVisible(false);
            if (won) card.thing->addEquipSuitEffect();
            else card.thing->setOpacity(missed);
        }
        const auto show = [this, &card, won, thing] {
            if (!card.thing) return;
            card.back->setOpacity(0);
            card.thing->setVisible(true);
            if (won) setText("Text_TiShi", fmt::format("获得{}x{}", DataCache::getItemData(thing.itemDataId)->name(), thing.count));
        };
        const auto end = [this] {
            if (++open_ < cards_.size()) return;
            ready_ = true;
            setUsable("Btn_JiXuTanBao", left_ > 0);
        };
        card.back->run(stage::sequence({stage::turnBy(turning, 120), stage::call(show), stage::turnBy(turning, -120), stage::call(end)}));
    }

    void digAgain()
    {
        setUsable("Btn_JiXuTanBao", false);
        setText("Text_TiShi", "点开一个宝箱");
        for (Card& card : cards_) {
            card.back->setEnabled(true);
            if (card.thing) std::exchange(card.thing, nullptr)->dispose();
            card.back->setOpacity(255);
        }
    }

    std::vector<Card> cards_;
    std::size_t open_ = 0;
    int left_ = 0;  // digs
    bool ready_ = true;
};

}  // namespace

void GeodeBoxView2::open(const GeodeBoxVo& box) { SceneManager::addUI(std::make_shared<Dig>(box)); }
