#include "publicUi/newguider/GuideNeeds.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "game/data/GuideTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "game/rules/Equipment.h"
#include "game/rules/Heroes.h"
#include "game/rules/Prices.h"
#include "manager/GameConstManager.h"
#include "manager/GiftBagManager.h"
#include "manager/Me.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/hero/HeroModel.h"
#include "modules/hero/HeroSelectListView.h"
#include "modules/snatch/model/SnatchModel.h"
#include "modules/store/StoreModel.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "protocol/services/player.h"
#include "publicUi/newguider/GuideNames.h"

using Const = protocol::GameModelConst;
using protocol::PlayerHeroPtr;

namespace {

using Answer = std::optional<std::string>;

Answer when(bool holds) { return holds ? Answer("") : std::nullopt; }
Answer about(const PlayerHeroPtr& hero) { return hero ? Answer(hero->name) : std::nullopt; }

PlayerHeroManager& heroes() { return PlayerHeroManager::getInstance(); }
bool dot(int serverId) { return RedPointNotifyManager::getInstance().isHideOrShow3(serverId).shown; }

constexpr int lastPlace = 3;  // of the friends who are there from the first day

/// The best one first.
std::vector<PlayerHeroPtr> friends()
{
    std::vector<PlayerHeroPtr> found = heroes().getLineUpHeros();
    std::erase_if(found, [](const PlayerHeroPtr& hero) { return hero->lineup > lastPlace || PlayerHeroManager::dataOf(*hero).hero().player; });
    const auto rank = [](const PlayerHeroPtr& hero) {
        const HeroData& row = PlayerHeroManager::dataOf(*hero);
        return std::tuple(rules::fights(row), row.rarity(), row.quality());
    };
    std::ranges::stable_sort(found, std::greater(), rank);
    return found;
}

/// Who is made to teach others, if he is the first whom the window would offer for that hero and does not raise him above the player.
PlayerHeroPtr teacherOf(const PlayerHeroPtr& pupil)
{
    const auto offered = HeroSelectListView::eligible(pupil->playerHeroId);
    if (offered.empty() || rules::fights(PlayerHeroManager::dataOf(*offered.front()))) return nullptr;
    const HeroData& row = PlayerHeroManager::dataOf(*pupil);
    const std::int64_t taught = heroes().getHeroTotalExp(offered.front()->playerHeroId);
    const std::int64_t tooMuch = PlayerHeroManager::getExpByRarityAndLevel(row.rarity(), me::level() + 1, row.quality());
    return taught <= me::silver() && heroes().getHeroTotalExp(pupil->playerHeroId) + taught < tooMuch ? offered.front() : nullptr;
}

bool canLearn(const PlayerHeroPtr& hero) { return hero->level < me::level() && rules::fights(PlayerHeroManager::dataOf(*hero)); }

/// The best one who can learn from a teacher.
PlayerHeroPtr bestPupil()
{
    const auto all = friends();
    const auto found = std::ranges::find_if(all, [](const PlayerHeroPtr& hero) { return canLearn(hero) && teacherOf(hero); });
    return found == all.end() ? nullptr : *found;
}

/// Who is furthest behind.
PlayerHeroPtr lastPupil()
{
    auto all = friends();
    std::erase_if(all, [](const PlayerHeroPtr& hero) { return !canLearn(hero); });
    return all.empty() ? nullptr : *std::ranges::min_element(all, {}, [](const PlayerHeroPtr& hero) { return hero->level; });
}

bool in(int place, const PlayerHeroPtr& hero) { return hero && (!place || hero->lineup == place); }

bool ownsBook(bool free)
{
    const auto isBook = [free](const protocol::PackItemPtr& item) {
        const auto row = DataCache::getPetData(item->itemId);
        return row && row->type() == Const::ItemData_EQUIP_TYPE_PET_SUMMON && (!free || item->extension->heroId.none());
    };
    return std::ranges::any_of(PackageManager::getInstance().getPetPackVo()->items, isBook);
}

/// Each is a word of the tables, with its number.
namespace needs {

// ------------------------------------------------------------ the story

Answer unwon(int sectionId)
{
    const auto section = PlayerAdventureManager::getInstance().getSectionVo(sectionId);
    return when(!section || section->star == 0);
}

/// The first chest of the chapter is full.
Answer chest(int chapterId)
{
    const auto chapter = PlayerAdventureManager::getInstance().getNormalChapterVo(chapterId);
    return when(chapter && !chapter->treasureStatus.empty() && chapter->treasureStatus[0] == Const::NormalChapterVo_TREASURE_STATUS_ENABLE);
}

// ------------------------------------------------------------ gifts and the shop

Answer levelGift(int level)
{
    const GiftBagManager& gifts = GiftBagManager::getInstance();
    return when(gifts.getGiftVo() ? gifts.isLevelGift(level) : dot(Const::RedPointNotify_ID_GRADE_GIFT));
}

Answer signIn(int) { return when(dot(Const::RedPointNotify_ID_SIGN_IN)); }
Answer freeRecruit(int) { return when(dot(Const::RedPointNotify_ID_SHOP_RECRUITED)); }

Answer freeHero(int)
{
    const StoreModel& shop = StoreModel::getInstance();
    return when(!shop.getStoreVo() || shop.untilFree(Const::PlayerShopVo_CONSTHERO) <= 0);
}

/// He can pay for a star general, and has none yet.
Answer starPrice(int)
{
    constexpr int price = rules::starGeneralPrice.one, fiveStars = Const::ItemData_RARITY_PURPLE;
    const auto isStar = [](const PlayerHeroPtr& hero) {
        const HeroData& row = PlayerHeroManager::dataOf(*hero);
        return !row.hero().player && rules::fights(row) && row.rarity() >= fiveStars;
    };
    const auto pack = heroes().getHeroListWithoutSort();
    const bool knows = pack && std::ranges::any_of(pack->heroVos, isStar);
    return me::gold() >= price && !knows ? Answer(std::to_string(price)) : std::nullopt;
}

// ------------------------------------------------------------ heroes

/// The place is open and empty, and somebody waits for it. Without a number: one of those to which the guide can lead.
Answer place(int slot)
{
    if (!slot) return place(2) ? place(2) : place(lastPlace);
    const auto all = heroes().getLineUpHeros();
    const auto level = GameConstManager::getInstance().getLineupOpenLevel(slot);
    const bool free = level && *level <= me::level() && std::ranges::none_of(all, [slot](const PlayerHeroPtr& hero) { return hero->lineup == slot; });
    return free ? about(heroes().bestToJoin()) : std::nullopt;
}

/// Somebody waits who has more stars than the least of the friends, who stands there.
Answer newcomer(int place)
{
    const PlayerHeroPtr waiting = heroes().bestToJoin();
    const auto all = friends();
    const auto stars = [](const PlayerHeroPtr& hero) { return PlayerHeroManager::dataOf(*hero).rarity(); };
    return waiting && !all.empty() && in(place, all.back()) && stars(waiting) > stars(all.back()) ? about(waiting) : std::nullopt;
}

Answer pupil(int place)
{
    const PlayerHeroPtr hero = bestPupil();
    return in(place, hero) ? about(hero) : std::nullopt;
}

Answer teacher(int)
{
    const PlayerHeroPtr hero = bestPupil();
    return hero ? about(teacherOf(hero)) : std::nullopt;
}

/// There is star soul for his next level.
Answer starSoul(int place)
{
    const PlayerHeroPtr hero = lastPupil();
    if (!in(place, hero)) return {};
    const HeroData& row = PlayerHeroManager::dataOf(*hero);
    const std::int64_t price = PlayerHeroManager::getNextLevelNeedExp(row.rarity(), hero->level, row.quality()) - hero->exp;
    return price <= std::min(PlayerManager::getInstance().getPlayerInfo()->spirit, me::silver()) ? about(hero) : std::nullopt;
}

/// The player himself can rise by one now.
Answer advance(int)
{
    const PlayerHeroPtr lead = heroes().getMyHero();
    if (!lead) return {};
    PackageManager& packs = PackageManager::getInstance();
    const auto cost = rules::advanceCost(PlayerHeroManager::dataOf(*lead), lead->advanceLevel + 1);
    bool enough = cost && lead->level >= cost->levelLimit && me::silver() >= cost->sliver;
    for (std::size_t i = 0; enough && packs.getPropListData() && i < cost->itemDataIds.size(); ++i)
        enough = !cost->itemDataIds[i] || packs.getPropsNum(cost->itemDataIds[i]) >= cost->itemDataCounts[i];
    return when(enough);
}

/// Fragments that make a hero.
Answer fragments(int)
{
    const PackPtr pack = heroes().getHeroDebrisList();
    if (!pack || pack->items.empty()) return {};
    const protocol::PackItemPtr first = HeroModel::sorted(pack->items).front();
    const auto row = DataCache::getHeroDebrisData(first->itemId);
    const auto hero = row && first->count >= row->debris().needCount ? DataCache::getHeroData(row->debris().heroDataId) : nullptr;
    return hero ? Answer(hero->name()) : std::nullopt;
}

// ------------------------------------------------------------ what they carry

/// His weapon can be made sharper.
Answer weapon(int)
{
    const PlayerHeroPtr lead = heroes().getMyHero();
    const protocol::PackItemPtr piece = lead && !lead->carry.items.empty() ? lead->carry.items.front() : nullptr;
    const auto row = piece ? DataCache::getEquipData(piece->itemId) : nullptr;
    return when(row && piece->extension->level < rules::highestStrengthen(me::level()) &&
        rules::strengthenPrice(*row, piece->extension->level) <= me::silver());
}

Answer noBook(int) { return when(!PackageManager::getInstance().getPetPackVo() || !ownsBook(false)); }

/// He has one, and wears none.
Answer book(int)
{
    const PlayerHeroPtr lead = heroes().getMyHero();
    const std::size_t place = Const::ItemData_EQUIP_TYPE_PET_SUMMON - 1;
    const bool bare = lead && (place >= lead->carry.items.size() || !lead->carry.items[place]);
    return when(bare && (!PackageManager::getInstance().getPetPackVo() || ownsBook(true)));
}

/// The treasure that the raids show lacks this one of its fragments.
Answer lacks(int number)
{
    const auto treasure = SnatchModel::getInstance().getPet();
    if (!treasure) return "";
    auto parts = treasure->debrisItems;
    std::ranges::sort(parts, {}, &protocol::SnatchDebrisVo::itemId);
    const auto row = DataCache::getPetData(treasure->petDataId);
    return row && number <= int(parts.size()) && parts[std::size_t(number) - 1].count <= 0 ? Answer(row->name()) : std::nullopt;
}

Answer complete(int)
{
    const auto treasure = SnatchModel::getInstance().getPet();
    return when(!treasure || SnatchModel::isComplete(*treasure));
}

}  // namespace needs

const std::map<std::string_view, Answer (*)(int)> known = {
#define NEED(name) {#name, needs::name},
    GUIDE_NEEDS(NEED)
#undef NEED
};

}  // namespace

std::optional<std::string> GuideNeeds::look(const GuideStepData& step)
{
    if (step.needs.empty()) return "";
    const auto [name, number] = GuideNames::need(step.needs);
    return known.at(name)(number);
}

std::string GuideNeeds::wordsOf(const GuideStepData& step)
{
    std::string words = step.words;
    if (const auto place = words.find("{}"); place != std::string::npos) words.replace(place, 2, look(step).value_or(""));
    return words;
}
