/*
 * Fills a table with one row for each gift of a GiftList and handles the claims. The list brings
 * the texts and the member pointers into GiftBagManager, so the same code serves every kind of
 * gift. showData measures the largest gift and picks the starting row, then the table calls fill
 * for the rows it needs. A successful claim refreshes the table and then tells the subclass
 * through claimed.
 */
#include "modules/gift/GiftListView.h"

#include <algorithm>

#include "game/rules/Rules.h"
#include "protocol/game_model_const.h"
#include "publicUi/Cell.h"
#include "publicUi/Rewards.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "utils/TextFieldUtils.h"

class GiftListView::Row : public Cell {
public:
    explicit Row(const std::string& layoutPath) : Cell(layoutPath) {}

    /// `most` things lie in a row, so that they are of one size in all of them.
    void setItemData(const std::string& number, const Rewards::Items& contents, int most)
    {
        TextFieldUtils::setTextRarityOutline(find<stage::Text>("Text_DengJi"), protocol::GameModelConst::ItemData_RARITY_PURPLE, number);
        stage::Widget& place = find("Panel_TuBiao");
        // A row is filled again on each refresh, so the icons from before have to go first.
        place.removeAllChildren();
        constexpr double iconWidth = 130;
        // For four things in a place 390 wide, the panel becomes 520 wide and is scaled by 0.75 to
        // fit. A place 600 wide keeps its width and a scale of 1.
        const double width = std::max(place.size().width, iconWidth * most);
        const auto icons = place.addChild(std::make_shared<stage::Panel>(stage::Size{width, place.size().height}));
        icons->setScale(place.size().width / width);
        // Scaling shrinks the height as well, so half of what is left over goes below: 130 high at
        // 0.75 gives 16.25.
        icons->setPosition(0, place.size().height * (1 - icons->scaleY()) / 2);
        Rewards::fillRow(*icons, contents, most);
    }

    // A gift that waits shows its button, usable only once it is reached; one that no longer waits
    // shows the mark instead.
    void showState(bool reached, bool waits, std::function<void()> claim)
    {
        setUsable("Btn_LingQu", reached);
        setVisibleOf("Btn_LingQu", waits);
        setVisibleOf("Txt_YiLingQu", !waits);
        onTap("Btn_LingQu", std::move(claim));
    }
};

void GiftListView::showData()
{
    const auto& gifts = list_.gifts;
    // Must be known before the table builds its rows, which all share it. It never falls below its
    // initial 4.
    for (const GiftList::Gift& gift : gifts) most_ = std::max(most_, int(rules::giftContents(gift.giftBagId).size()));
    const auto first =
        std::ranges::find_if(gifts, [this](const GiftList::Gift& gift) { return (GiftBagManager::getInstance().*list_.waits)(gift.id); });
    // Without a waiting gift the table starts at the top. So it does for index 1, since only
    // indexes from 2 on are passed as the start.
    const int place = first == gifts.end() ? 0 : int(first - gifts.begin());
    table_.lazyLoad(rowsOf<Row>([this] { return int(list_.gifts.size()); }, [this](Row& row, int index) { fill(row, index); }, list_.rowLayout),
        place > 1 ? place : 0);
    table_.table().onReached([this] { table_.table().setDraggable(!GuideMaskLayer::getInstance().guiding()); });
}

void GiftListView::fill(Row& row, int index)
{
    const GiftList::Gift& gift = list_.gifts[std::size_t(index)];
    row.setItemData(list_.before + std::to_string(gift.id) + list_.after, rules::giftContents(gift.giftBagId), most_);
    row.showState(gift.id <= list_.reached(), (GiftBagManager::getInstance().*list_.waits)(gift.id), [this, index, id = gift.id] {
        (GiftBagManager::getInstance().*list_.claim)(id, guarded([this, index] {
            // The refresh asks waits again for the claimed gift, which swaps its button for the
            // mark before the subclass hears of the claim.
            table_.updateItems();
            claimed(index);
        }));
    });
    rowShown(row, index);
}
