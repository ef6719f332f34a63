#include "modules/decompose/DecomposeIcon.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "protocol/services/hero.h"
#include "utils/ActionUtils.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

DecomposeIcon::DecomposeIcon(std::function<void()> tapped) : plus_(addChild(std::make_shared<stage::Image>(ItemUtils::getPlusIcon())))
{
    setName("DecomposeIcon");
    setAnchor({0.5, 0.5});
    setClickCallBack(std::move(tapped));
    const stage::Widget& picture = find("ic_icon");
    plus_->setPosition(fromScene(picture.toScene({picture.size().width / 2, picture.size().height / 2})));
    TextFieldUtils::setColor(find<stage::Text>("text_shuzi01"), textColor::green);
}

void DecomposeIcon::setDecomposeData(const DecomposeModel::Material* material, Advance advance)
{
    plus_->setVisible(!material);
    ActionUtils::stopActionTint(*plus_);
    if (material) {
        setData(*material->row);
    } else {
        ActionUtils::ActionTint(*plus_);
        setNameString("");
        setIcon(ItemUtils::getBottomIcon());
        removeEquipSuitEffect();
    }
    const bool shown = material && material->hero && advance == Advance::Shown;
    setText("text_shuzi01", shown ? fmt::format("+{}", material->hero->advanceLevel) : "");
}
