/*
 * Fetches the result of a fight and gives the result windows their common helpers. The kind of
 * fight selects the request, and the type of its answer selects the `show` overload that the
 * derived window fills itself with; an answer without a level, or an error, ends the battle
 * instead. The free functions turn section, chapter and experience tables into texts, pictures and
 * percentages, and take the player back to his chapter.
 */
#include "publicUi/fightResultView/FightResultWindow.h"

#include <fmt/format.h>

#include "game/data/AdventureTables.h"
#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "modules/pve/PVEManager.h"
#include "net/kt9/ServiceManager.h"
#include "protocol/game_model_const.h"
#include "protocol/services/fight.h"
#include "protocol/services/hero.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "stage/layout/timeline.h"
#include "stage/log.h"

using Const = protocol::GameModelConst;

template <class Reward> void FightResultWindow::askFor(const protocol::Request<Reward>& request)
{
    // A level of 0 marks an answer that holds no result. It is logged and reported, and the battle
    // is left, since the window would have nothing to show.
    const auto answered = [this](const Reward& reward) {
        if (reward.playerLevel > 0) return show(reward);
        stage::log(fmt::format("数据错误: resultVo.playerLevel:{}", reward.playerLevel));
        ErrorMessageManager::showError("没有结果");
        leaveBattle();
    };
    ask(request, answered, [this](const protocol::AppException* error) {
        if (!ServiceManager::getInstance().connected()) return;  // coming back online leads out of the battle
        ErrorMessageManager::showError(error);
        leaveBattle();
    });
}

void FightResultWindow::askReward(const protocol::FightVo& fight)
{
    // The mode is tested before the type, so a demo fight asks for the script reward whatever its
    // type. Only that request carries the section; any type not named here falls to the adventure
    // service.
    if (fight.mode == Const::FightVo_MODE_DEMO) askFor(protocol::AdventureService::scriptFightRewardRequest(fight.sectionDataId));
    else if (fight.type == Const::FightVo_TYPE_INTERVAL) askFor(protocol::IntervalService::fightRewardRequest());
    else if (fight.type == Const::FightVo_TYPE_TRIAL) askFor(protocol::TrialService::challengeResultRequest());
    else askFor(protocol::AdventureService::fightRewardRequest());
}

void FightResultWindow::leaveTo(const std::function<void()>& open)
{
    // The flag must be cleared before `open` runs, so that what it opens waits for the city.
    // `open` is called right here and not kept, so callers may hand in a lambda that refers to
    // their locals.
    SceneManager::setLoadFinish(false);
    open();
    leaveBattle();
}

void fightResult::play(stage::Widget& layout, std::initializer_list<const char*> timelines)
{
    for (const char* timeline : timelines) layout.timelines().play(timeline);
    // Not every layout has these two panels; where one is absent, its effect is left out.
    for (const auto& [air, falling] : {std::pair{"Panel_caizhi", "eff_caizhi"}, {"Panel_yu", "eff_yu"}})
        if (auto* place = stage::seek(layout, air)) EffectManager::playIn(*place, falling);
}

std::string fightResult::difficultyPicture(int difficulty)
{
    // Only 1 and 2 have pictures of their own; any other number, 0 included, gets the third.
    return fmt::format("images/NewUi/Text/text_qnandu0{}.png", difficulty == 1 || difficulty == 2 ? difficulty : 3);
}

std::string fightResult::gradePicture(int grade)
{
    if (grade < Const::SectionData_DIFFICULTY_EASY || grade > 6) return {};
    // The easy grade gives picture 1, the others up to 4 give picture 2, and 5 and 6 give picture
    // 3. A grade outside the range has an empty path, which makes showPlace hide the picture.
    return difficultyPicture(grade == Const::SectionData_DIFFICULTY_EASY ? 1 : grade <= 4 ? 2 : 3);
}

fightResult::Place fightResult::placeOf(const protocol::SectionRewardVo& reward)
{
    // The chapter's type decides: a normal one shows the section's name and the difficulty fought,
    // an elite one the chapter's name and a fixed picture. Missing data or another type gives an
    // empty place.
    const auto section = DataCache::getSectionData(reward.sectionDataId);
    const auto chapter = section ? DataCache::getChapterData(section->chapterDataId) : nullptr;
    if (chapter && chapter->type == Const::ChapterData_TYPE_NORMAL) return {section->name, difficultyPicture(reward.difficulty)};
    if (chapter && chapter->type == Const::ChapterData_TYPE_ELITE) return {chapter->name, "images/NewUi/Text/text_qnandu04.png"};
    return {};
}

fightResult::Place fightResult::placeOf(const protocol::IntervalRewardVo& reward)
{
    const auto section = DataCache::getSectionData(reward.sectionDataId);
    return section ? Place{section->name, gradePicture(section->difficulty)} : Place{};
}

void fightResult::showPlace(stage::Widget& layout, const Place& place)
{
    auto& name = stage::find<stage::Text>(layout, "Text_JuDianMingCheng");
    name.setText(place.name);
    name.setFree();
    auto& difficulty = stage::find<stage::Image>(layout, "Text_NanDu");
    difficulty.setPicture(place.difficulty);
    difficulty.setVisible(!place.difficulty.empty());
    stage::find<stage::Panel>(layout, "Panel_DiDian").setLine(stage::Panel::Line::Row);
}

void fightResult::takeLevel(int level, std::int64_t exp)
{
    // The hero may be absent; the player's own level and experience are updated all the same.
    if (const auto hero = PlayerHeroManager::getInstance().getMyHero()) hero->level = level;
    PlayerManager::getInstance().updateExp(exp, level);
}

double fightResult::expPercent(int level, std::int64_t exp)
{
    const auto row = DataCache::getExpData(level);
    if (!row || row->upgradeExp <= 0) return 0;
    // With 600 needed, 150 gives 25 percent and 700 is held at 100. A level with no row after it
    // is the last one, so its bar is full.
    return DataCache::getExpData(level + 1) ? std::min(100.0, 100.0 * double(exp) / double(row->upgradeExp)) : 100;
}

bool fightResult::guideAwaitsHim() { return GuiderManager::getInstance().awaitsHim(); }

void fightResult::openChapterOf(int sectionDataId)
{
    const auto section = DataCache::getSectionData(sectionDataId);
    const auto chapter = section ? DataCache::getChapterData(section->chapterDataId) : nullptr;
    if (!chapter) return;
    if (chapter->type == Const::ChapterData_TYPE_NORMAL) {
        // Moves on to the next section only within the same chapter; after the last section of a
        // chapter, the one just fought is opened again.
        const auto next = DataCache::getSectionData(section->nextId);
        PVEManager::openScenery(chapter->id, next && next->chapterDataId == chapter->id ? next->id : section->id);
    } else if (chapter->type == Const::ChapterData_TYPE_ELITE) {
        PVEManager::openAcventureList(Const::ChapterData_TYPE_ELITE, chapter->id);
    }
}
