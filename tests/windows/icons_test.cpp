#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/EquipColumns.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/ItemRow.h"
#include "game/data/items/PetColumns.h"
#include "modules/fetchWayShow/FetchWayView.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "publicUi/IconPanel.h"
#include "publicUi/PackVo.h"
#include "windows_test.h"

namespace {

const ItemData& first(const std::function<bool(const ItemData&)>& fits) { return *std::ranges::find_if(DataCache::getDataList<ItemData>(), fits); }
const ItemData& first(std::string_view kind)
{
    return first([kind](const ItemData& item) { return item.kind() == kind; });
}

TEST_F(WindowsTest, ATapOnAnIconTellsWhatTheThingIs)
{
    const ItemData &soul = first("HeroDebrisData"), &shard = first("EquipDebrisData"), &scroll = first("PetDebrisData");
    const std::pair<const ItemData*, const char*> cases[] = {
        {&first("EquipData"), "EquipmentInfoView"},
        {&shard, "EquipmentInfoView"},
        {&first("PetData"), "PetInfoView"},
        {&scroll, "PetInfoView"},
    };
    const auto icon = put(std::make_shared<IconPanel>());
    for (const ItemData* hero : {&first("HeroData"), &soul}) {
        icon->setData(*hero);
        app.tap("node");
        EXPECT_THAT(app.textOf("HeroInfoView"),
            HasSubstr(DataCache::getHeroData(hero->debris().heroDataId ? hero->debris().heroDataId : hero->id())->name()));
        SceneManager::removeAllUI();
    }
    for (const auto& [item, opened] : cases) {
        icon->setData(*item);
        app.tap("node");
        EXPECT_TRUE(app.opened(opened)) << item->name();
    }
    for (const char* kind : {"PropsData", "WarSoulData"}) {
        icon->setData(first(kind));
        app.tap("node");
        EXPECT_TRUE(shown("PropInfoWindow")) << kind;
        touchBeside();
        EXPECT_FALSE(shown("PropInfoWindow")) << kind;
    }

    icon->justShowFectchView(true);
    app.tap("node");
    EXPECT_TRUE(FetchWayView::isOpened());
    SceneManager::removeAllUI();
    int taps = 0;
    icon->setClickCallBack([&] { ++taps; });
    app.tap("node");
    EXPECT_EQ(taps, 1);
    EXPECT_FALSE(FetchWayView::isOpened());
}

TEST_F(WindowsTest, AnIconUsedAgainShowsNothingOfTheThingBefore)
{
    const auto icon = put(std::make_shared<IconPanel>(IconPanel::NEED));
    const stage::Node& layout = *icon->children().front();
    const auto marks = [&] { return layout.children().size(); };
    const std::size_t plain = marks();
    icon->setData(first("HeroDebrisData"), 3, 10);
    const auto& badge = dynamic_cast<stage::Image&>(*layout.children().back());
    EXPECT_TRUE(badge.picture());
    EXPECT_THAT(app.textOf("node"), HasSubstr("3/10"));

    icon->setData(first([](const ItemData& item) { return item.equip().suitDataId > 0; }));
    EXPECT_FALSE(badge.picture());
    EXPECT_EQ(marks(), plain + 1) << "the glow of a suit";

    icon->setData(first("PropsData"), 12);
    EXPECT_EQ(marks(), plain);
    EXPECT_THAT(app.textOf("node"), HasSubstr("12/0"));
    icon->setNameString("");
    EXPECT_FALSE(app.look("node/bg_yanse"));
}

TEST_F(WindowsTest, WhatNobodyOwnsIsMadeFromItsRow)
{
    const auto effects = [](const protocol::PackItemPtr& item) {
        std::vector<int> ids;
        for (const protocol::EffectVo& effect : item->extension->effects) ids.push_back(effect.effectDataId);
        return ids;
    };
    ItemRow horse;
    horse.id = 7, horse.mainAttrIds = {12, 5, 0}, horse.minorAttrIds = {11, 0, 0};
    EXPECT_THAT(effects(PackVo::createPetPackItemVo(ItemData(std::make_shared<ItemRow>(horse)))), ElementsAre(12, 5, 11));

    const ItemData& shard = first("EquipDebrisData");
    const protocol::PackItemPtr sword = PackVo::createEquipPackItemVo(shard);
    EXPECT_EQ(sword->itemId, shard.debris().equipDataId);
    EXPECT_EQ(effects(sword).front(), DataCache::getEquipData(shard.debris().equipDataId)->mainAttrIds()[0]);

    const ItemData& hero = first("HeroData");
    const protocol::PlayerHeroPtr seen = PackVo::createHeroVo(hero);
    EXPECT_EQ(seen->level, 1);
    EXPECT_EQ(seen->life, hero.hero().initLife);
    EXPECT_EQ(seen->physicalDefence, hero.hero().initPhDefense);
}

}  // namespace
