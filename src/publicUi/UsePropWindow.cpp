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

class Use : public QuantityWindow {
public:
    Use(const PropsData& item, std::function<void(int)> confirm, int owned) : QuantityWindow("UsePropWindow", "PiLiangShiYong")
    {
        setText("text_wupingmingcheng", item.name());
        find<stage::Image>("bg_biaoqian").setPicture(ItemUtils::getTextBgIcon(item.rarity()));
        setText("text_goumaitishi02", fmt::format("一次最多使用{}个", rules::mostUsedAtOnce));
        const int maximum = std::min(rules::mostUsedAtOnce, useable(item.id(), owned));
        setText("text_goumaitishi04", fmt::format("共可以使用{}个", maximum));
        start(maximum, std::move(confirm));
    }

private:
    /// A chest needs its key, and the key a chest.
    int useable(int id, int owned)
    {
        const PackageManager& packs = PackageManager::getInstance();
        for (const auto& [chest, key] : rules::boxes) {
            if (id != chest && id != key) continue;
            if (packs.getPropsNum(key) == 0) none_ = rules::keyMissing;
            return std::min(packs.getPropsNum(chest), packs.getPropsNum(key));
        }
        return owned;
    }
    void tellLimit() override {}
    void tellNone() override { ErrorMessageManager::showTip(ErrorMessageManager::toText(none_, {})); }

    int none_ = rules::tooFewItems;  // what the server would say
};

}  // namespace

void UsePropWindow::showWindow(const PropsData& item, std::function<void(int count)> confirm, int owned)
{
    SceneManager::addUI(std::make_shared<Use>(item, std::move(confirm), owned));
}
