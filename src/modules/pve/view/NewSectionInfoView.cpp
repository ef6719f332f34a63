#include <array>
#include <fmt/format.h>

#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "game/rules/Items.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "modules/pve/PVEManager.h"
#include "modules/pve/view/NewSectionDifficultItem.h"
#include "modules/pve/view/drops.h"
#include "modules/pve/view/marks.h"
#include "protocol/game_model_const.h"
#include "scenes/SceneManager.h"
#include "utils/ArtisticNumUtil.h"
#include "utils/DateUtils.h"
#include "utils/ItemUtils.h"

using Const = protocol::GameModelConst;

namespace {

class SectionWindow : public Window {
public:
    explicit SectionWindow(const protocol::SectionPtr& section)
        : Window("NewSectionInfoView", "BossJuDian"), data_(*DataCache::getSectionData(section->sectionDataId)), section_(section)
    {
        using Story = PlayerAdventureManager;
        showPlace();
        showRecord();
        listen(Story::getInstance(), Story::PLAYER_SECTION_UPDATE_UPDATE, [this](const protocol::SectionPtr& changed) {
            if (changed->sectionDataId != data_.id) return;
            section_ = changed;
            showRecord();
        });
        Story::getInstance().addCDCallBack([this](std::int64_t left) { updateCd(left); }, this);
        closeOn("btn_close_nor");
    }

private:
    void showPlace()
    {
        setText("text_jdmingcheng", data_.name);
        setNumber("text_nlzhi_0", data_.needStamina);
        find<stage::Image>("ic_juese").setPicture(ItemUtils::getHeroSmallIcon(data_.icon));
        const int frame = data_.type == Const::SectionData_SECTION_TYPE_MINION ? 1 : data_.type == Const::SectionData_SECTION_TYPE_ELITE ? 2 : 3;
        find<stage::Image>("ic_boss").setPicture(fmt::format("images/NewUi/Icon/icon_fbBOSSkuang_0{}.png", frame));
        if (const auto chapter = DataCache::getChapterData(data_.chapterDataId))
            showInMiddle(find("text_jdbiaoti"), ArtisticNumUtil::getArtisticChapterName(chapter->name));
        for (const auto& icon : dropsOf(data_)) find<stage::ListView>("ListView_liebiao").append(icon);
    }

    void showRecord()
    {
        showInMiddle(find("Panel_xingxing"), ItemUtils::getStar(section_->star, data_.difficulty));
        setText("text_nlzhi", fmt::format("{}/{}", data_.dailyTimes - section_->dailyTimes, data_.dailyTimes));
        for (auto& row : rows_) row.setData(section_);
    }

    void updateCd(std::int64_t left)
    {
        const auto adventure = PlayerAdventureManager::getInstance().getPlayerAdventureVo();
        setText("text_tzcishu_0", DateUtils::getLastTimeStringByMS(double(left)));
        setNumber("text_tzcishu", adventure ? adventure->sweepFreeCount : 0);
        setNumber("text_tzcishu_1", PackageManager::getInstance().getPropsNum(rules::sweepTicket));
        for (auto& row : rows_) row.showRuns();
    }

    const SectionData& data_;
    protocol::SectionPtr section_;
    std::array<NewSectionDifficultItem, 3> rows_{{{find("Panel_putong"), 1}, {find("Panel_jingying"), 2}, {find("Panel_kunnan"), 3}}};
};

}  // namespace

void NewSectionInfoView::showVo(const protocol::SectionPtr& section) { SceneManager::addUI(std::make_shared<SectionWindow>(section)); }
