/*
 * Routes the server's notices to the managers, models and views that they concern. handleNotice()
 * looks up the class name of a notice's record in a table built on first use. The entry, made by
 * on(), checks and converts the value, then calls the listener with a typed notice. The listeners
 * keep no state of their own: many hand fields on in a single call, while the longer ones above
 * the table choose a target by the notice's type or prepare the data first.
 */
#include "game/services/service_notify_listeners.h"

#include <fmt/format.h>
#include <functional>
#include <string_view>
#include <unordered_map>

#include "manager/ErrorMessageManager.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerChatManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "manager/RedPointNotifyManager.h"
#include "manager/StarStoneManager.h"
#include "modules/activity/ActivityModule.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "modules/expedition/ExpeditionFactory.h"
#include "modules/friends/model/FriendsModel.h"
#include "modules/gift/GiftModule.h"
#include "modules/guild/model/GuildModel.h"
#include "modules/lineup/model/LineUpModel.h"
#include "modules/pet/model/PetModel.h"
#include "modules/pve/PVEManager.h"
#include "modules/qiu/model/QiuModel.h"
#include "modules/site/model/SiteModel.h"
#include "modules/talkScene/talkView.h"
#include "protocol/notifications.h"
#include "protocol/services/hero.h"
#include "publicUi/CommonHintWindow.h"
#include "stage/app.h"

using namespace protocol;

namespace {

template <class Manager> Manager& the() { return Manager::getInstance(); }

void updatePack(const PackItemNotify& notice)
{
    // A notice without an item still goes through: the model gets null together with the position.
    const PackItemPtr item = notice.item.value_or(nullptr);
    // The pack's type decides who holds the slot. A type without a case here changes nothing and
    // leaves no log entry.
    switch (notice.type) {
    case GameModelConst::GridPackVo_PACK_TYPE_EQUIP: return the<EquipmentModel>().updataEquipmentVo(notice.pos, item);
    case GameModelConst::GridPackVo_PACK_TYPE_EQUIP_DEBRIS: return the<EquipmentModel>().updataEquipmentDebrisVo(notice.pos, item);
    case GameModelConst::GridPackVo_PACK_TYPE_PROPS: the<PackageManager>().updateItem(notice.type, notice.pos, item); return;
    case GameModelConst::GridPackVo_PACK_TYPE_PET: return the<PetModel>().updataPetVo(notice.pos, item);
    case GameModelConst::GridPackVo_PACK_TYPE_HERO_DEBRIS: return the<PlayerHeroManager>().updateHeroDebrisDataVo(notice.pos, item);
    case GameModelConst::GridPackVo_PACK_TYPE_WAR_SOUL: return the<StarStoneManager>().updateStarStoneVo(notice.pos, item);
    }
}

void advanceStory(const QuestScenarioNotify& notice)
{
    // The new scenario is recorded whether or not it starts now, and before a talk or the chapter
    // list opens, so that these find the manager up to date.
    the<PlayerManager>().updateScenarioId(notice.scenarioId);
    the<PlayerAdventureManager>().setEffectNotify();
    if (!notice.execImmediately) return;
    // Scenario 0 has no talk to play, so the list of normal chapters opens in its place.
    if (notice.scenarioId != 0) talkView::play(notice.scenarioId);
    else PVEManager::openAcventureList(GameModelConst::ChapterData_TYPE_NORMAL);
}

void showSystemNotice(const SystemNotify& notice)
{
    // Two types have a place of their own, the tip and the chat's system line. Any other type
    // falls through to the hint window, so its text is still seen.
    if (notice.type == GameModelConst::SystemNotify_TYPE_TWEEN_UP) ErrorMessageManager::showTip(notice.content);
    else if (notice.type == GameModelConst::SystemNotify_TYPE_SCROLL) the<PlayerChatManager>().updateSystemInfo(notice.content);
    else CommonHintWindow::showNotice(notice.content);
}

void openCity(const OpenSiteNotify& notice)
{
    stage::log(fmt::format("新的城市开放了啊 {}", notice.siteId));
    // The notice brings nothing but the id, so the rest of the city is filled in here as for one
    // just opened: level 1, active, and with its first output marked.
    SiteVo city;
    city.id = notice.siteId;
    city.level = 1;
    city.active = city.firstOutput = true;
    city.totalUpgradeTime = 1000;
    the<SiteModel>().addNewCityVo(std::make_shared<SiteVo>(city));
}

void showAttributes(const AttrUpdateNotify& notice)
{
    std::vector<AttrChange> changes;
    // A row needs three numbers to make a change; a shorter one is skipped and numbers past the
    // third are ignored. Of {1, 100, 120} and {2, 5} only the first is shown.
    for (const std::vector<double>& attr : notice.attrs)
        if (attr.size() >= 3) changes.push_back({attr[0], attr[1], attr[2]});
    // Nothing is shown when no row was long enough.
    if (!changes.empty()) ErrorMessageManager::showMoveText(changes);
}

using Listeners = std::unordered_map<std::string_view, std::function<void(const Value&)>>;

// Makes one table entry out of a listener for a particular notice, so that listeners need not deal
// with the untyped value. It takes a plain function pointer, from which the compiler works out
// `Notice`. A lambda is not converted for that by itself, which is why those in the table carry a
// leading `+`.
template <class Notice> Listeners::value_type on(void (*listener)(const Notice&))
{
    // The key is a view and not a copy, so the characters of `className` must live as long as the
    // table.
    return {Notice::className, [listener](const Value& value) {
                // A value that does not yield a usable notice is logged and goes no further, so a
                // listener can count on what its notice must have.
                if (const auto notice = usable<Notice>(value)) listener(*notice);
                else stage::log(fmt::format("{} lacks what it must have", Notice::className));
            }};
}

const Listeners& listeners()
{
    // A notice takes effect through its row here. Each class may have one row only: the map holds
    // a single entry for a key, and a second row would not run beside the first.
    static const Listeners all{
        on(+[](const ServerTimeNotify& notice) { stage::log(fmt::format("当前服务器时间：{}", notice.time)); }),

        on(+[](const PlayerNotify& notice) { the<PlayerManager>().setPlayerInfo(notice.player); }),
        on(+[](const PlayerCurrencyNotify& notice) { the<PlayerManager>().updateCurrency(notice); }),
        on(+[](const PlayerExpNotify& notice) { the<PlayerManager>().updateExp(notice.exp, notice.level); }),
        on(+[](const PlayerPowerNotify& notice) { the<PlayerManager>().updatePower(notice.power); }),
        on(+[](const PlayerMetaNotify& notice) {
            // The purchase counts are stored before the event goes out, so that whoever hears
            // `newDay` and asks the manager gets the new ones.
            the<PlayerManager>().updateEnergyAndStaminaBuyTimes(notice.energyBuyTimes, notice.staminaBuyTimes);
            stage::App::get().events().send(newDay);
        }),
        on(+[](const PlayerVipNotify& notice) { the<PlayerManager>().updateVipLv(notice.vipLevel, notice.totalGold); }),
        on(+[](const EnergyLimitNotify& notice) { the<PlayerManager>().updateEnergyLimit(notice.energyLimit); }),
        on(+[](const CreateSuccessNotify& notice) { the<PlayerManager>().updateGuildId(notice.guildId); }),

        on(updatePack),
        on(+[](const PlayerHeroNotify& notice) { the<PlayerHeroManager>().updateHeroVo(notice); }),
        on(+[](const PlayerHerosNotify& notice) { the<PlayerHeroManager>().updateHeroVos(notice); }),
        on(+[](const HeroPackNotify& notice) {
            // The three values are matched by position, so their order has to follow the members
            // of the type that updateHeroPack() takes.
            the<PlayerHeroManager>().updateHeroPack({notice.heroVos, notice.heroPackMaxSize, notice.expandTimes});
        }),
        on(+[](const CarryRedPointNotify& notice) { the<LineUpModel>().updateCarryStatus(notice); }),
        on(showAttributes),

        on(+[](const PlayerAdventureNotify& notice) { the<PlayerAdventureManager>().replaceVo(notice.adventure); }),
        on(+[](const ChapterUpdateNotify& notice) { the<PlayerAdventureManager>().updateChapters(notice); }),
        on(+[](const SectionNotify& notice) { the<PlayerAdventureManager>().updateSection(notice.section); }),
        on(+[](const AutoFightNotify& notice) { the<PlayerAdventureManager>().updateAutoFight(notice); }),
        on(+[](const EliteTimesNotify& notice) { the<PlayerAdventureManager>().updateEliteTimes(notice.timesLeft); }),
        on(+[](const SweepFreeNotify& notice) { the<PlayerAdventureManager>().updateCD(notice.recoverCd, notice.count); }),
        on(advanceStory),

        on(+[](const PlayerChatNotify& notice) { the<PlayerChatManager>().updateChatInfo(notice); }),
        on(+[](const NewMailNotify&) { the<PlayerChatManager>().updateMailNotify(); }),
        on(showSystemNotice),
        on(+[](const RedPointNotify& notice) { the<RedPointNotifyManager>().updateRedNotify(notice); }),

        on(+[](const FriendOnlineNotify& notice) { the<FriendsModel>().updataOnline(notice.friendId, notice.online); }),
        on(+[](const ExamineVerifyNotify& notice) { the<GuildModel>().GuildNotify(notice); }),
        on(+[](const QiuStatusNotify& notice) { the<QiuModel>().updateQiuState(notice); }),
        on(+[](const QiuDamageNotiy& notice) { the<QiuModel>().updateQiuDamage(notice); }),
        on(openCity),
        on(+[](const OutputNotify& notice) { the<SiteModel>().setCitySpecialtyVo(notice); }),
        on(+[](const StageRefreshNotify&) { ExpeditionFactory::refresh(); }),
        on(+[](const GetHeroNotify& notice) { ActivityModule::setHero(notice); }),
        on(+[](const NewRewardNotify&) { GiftModule::updateAwardIcon(true); }),
    };
    return all;
}

}  // namespace

void handleNotice(const Value& notice)
{
    // The notice must hold a record, as its class name is read without a check.
    const auto found = listeners().find(notice.record()->className());
    // A class without a row is passed over without a log entry, unlike a known notice that lacks
    // something, which on() reports.
    if (found != listeners().end()) found->second(notice);
}
