/*
 * Works out how many of a prop can be used at once and, if that is at least one, opens a quantity
 * window that takes over the caller's callback. The maximum comes from the stock, or from chests
 * and keys together, and is capped per use. With nothing to use, an error text gives the reason
 * instead.
 */
#include "publicUi/UsePropWindow.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/rules/Errors.h"
#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PackageManager.h"
#include "publicUi/QuantityWindow.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"

namespace {

/// A chest needs its key, and the key a chest.
int useable(int id, int owned)
{
    // Both counts come from the package, so `owned` matters only for a prop outside the table: 3
    // chests and 2 keys give 2, whichever of them was picked.
    const PackageManager& packs = PackageManager::getInstance();
    for (const auto& [chest, key] : rules::boxes)
        if (id == chest || id == key) return std::min(packs.getPropsNum(chest), packs.getPropsNum(key));
    return owned;
}

/// What the server would say.
int reasonForNone(int id)
{
    // Only chests are looked up, so a key without a chest ends in tooFewItems; keyMissing is left
    // for a chest with no key.
    const auto box = std::ranges::find(rules::boxes, id, &rules::Box::chest);
    return box == rules::boxes.end() || PackageManager::getInstance().getPropsNum(box->key) > 0 ? rules::tooFewItems : rules::keyMissing;
}

class Use : public QuantityWindow {
public:
    Use(const PropsData& item, std::function<void(int)> confirm, int maximum) : QuantityWindow("UsePropWindow", "PiLiangShiYong")
    {
        setText("text_wupingmingcheng", item.name());
        find<stage::Image>("bg_biaoqian").setPicture(ItemUtils::getTextBgIcon(item.rarity()));
        setText("text_goumaitishi02", fmt::format("一次最多使用{}个", rules::mostUsedAtOnce));
        setText("text_goumaitishi04", fmt::format("共可以使用{}个", maximum));
        start(maximum, std::move(confirm));
    }

private:
    void tellLimit() override {}
};

}  // namespace

void UsePropWindow::showWindow(const PropsData& item, std::function<void(int count)> confirm, int owned)
{
    const int maximum = std::min(rules::mostUsedAtOnce, useable(item.id(), owned));
    if (maximum < 1) return ErrorMessageManager::showError(ErrorMessageManager::toText(reasonForNone(item.id()), {}));
    SceneManager::addUI(std::make_shared<Use>(item, std::move(confirm), maximum));
}
