#include "modules/buyVip/Payments.h"

#include <fmt/format.h>

#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "modules/login/AccountService.h"
#include "modules/login/LoginFactory.h"
#include "scenes/BusyScene.h"
#include "stage/app.h"
#include "stage/devices.h"
#include "stage/log.h"
#include "stage/update/manifest.h"

namespace {

constexpr double longestVeil = 60, untilAgain = 30;
constexpr auto notesKey = "OPEN_PURCHASES";

/// Of one purchase that is open at the store.
struct Note {
    std::string player;  // the role's id
    int server = 0;
    std::string receipt;  // its hash, once it has come: the receipt itself is worth money
    bool operator==(const Note&) const = default;
};
BOOST_DESCRIBE_STRUCT(Note, (), (player, server, receipt))
using Notes = std::vector<Note>;

/// Whoever is in the game; nobody has the id "".
Note buyer() { return me::id().none() ? Note{} : Note{me::id().text(), LoginFactory::getLoginModel().getCurrentServerData().id, {}}; }

stage::Preferences& preferences() { return *stage::App::get().devices().preferences; }

Notes notes()
{
    const auto json = stage::parseJson(preferences().getText(notesKey, "[]"));
    return json ? protocol::fromJson<Notes>(*json) : Notes{};
}

void keep(const Notes& notes)
{
    preferences().setText(notesKey, protocol::jsonText(notes));
    preferences().flush();
}

/// The account service's verdict on a receipt. An answer without one says nothing.
struct Verdict {
    static constexpr int none = -1;
    int status = none;
};
BOOST_DESCRIBE_STRUCT(Verdict, (), (status))

}  // namespace

Payments::Payments()
{
    stage::Native& native = *stage::App::get().devices().native;
    native.callsIn().handlers.receipt = [this](const std::string& receipt) { receive(receipt); };
    native.purchases().setFailureHandler([this](bool cancelled) { failed(cancelled); });
    stage::App::get().scheduler().every(
        untilAgain,
        [this] {
            for (const std::string& receipt : std::set(unsent_)) receive(receipt);
        },
        life_);
}

void Payments::buy(const std::string& goodsId)
{
    if (veil_ || buyer().player.empty()) return;
    veil_ = BusyScene::hold();
    patience_ = stage::App::get().scheduler().once(
        longestVeil, [this] { liftVeil(); }, life_);
    Notes open = notes();
    open.push_back(buyer());
    keep(open);
    stage::App::get().devices().native->purchases().buyFromScript({{"orderId", ""}, {"goodsId", goodsId}});
    stage::log("开始请求支付订单 " + goodsId);
}

void Payments::restore() { stage::App::get().devices().native->purchases().restoreCompletedTransactions(); }

/// A receipt that nobody knows belongs to a purchase that has none: the player's own before those of others, which may have been broken off.
/// One that was bought on another device belongs to whoever is there first.
void Payments::receive(const std::string& receipt)
{
    const Note now = buyer();
    if (now.player.empty()) return void(unsent_.insert(receipt));
    const std::string hash = stage::sha256(receipt);
    Notes open = notes();
    auto note = std::ranges::find(open, hash, &Note::receipt);
    if (note == open.end()) note = std::ranges::find(open, now);
    if (note == open.end()) note = std::ranges::find(open, "", &Note::receipt);
    if (note == open.end()) note = open.insert(note, now);
    if (note->receipt.empty()) note->receipt = hash, keep(open);
    if (note->player != now.player || note->server != now.server) return void(unsent_.insert(receipt));
    if (sending_.insert(receipt).second) send(receipt);
}

void Payments::send(const std::string& receipt)
{
    const LoginModel& login = LoginFactory::getLoginModel();
    const auto ended = [this, receipt] {
        sending_.erase(receipt);
        if (!unsent_.contains(receipt)) liftVeil();  // else it may be that of a later purchase
    };
    const auto undelivered = [this, receipt, ended](const std::string&) {  // whatever the reason, nobody has judged the receipt
        ended();
        if (unsent_.insert(receipt).second) ErrorMessageManager::showError("元宝稍后自动到账，请勿重复购买！");
    };
    AccountService::post<Verdict>(
        "/ssoc/payment/appstore", {{"token", login.getToken()}, {"serverId", std::to_string(login.getCurrentServerData().id)}, {"receipt", receipt}},
        [this, receipt, ended, undelivered](const Verdict& verdict) {
            if (verdict.status == Verdict::none) return undelivered({});
            ended();
            unsent_.erase(receipt);
            if (verdict.status == 0) accepted(receipt);
            else ErrorMessageManager::showTip(fmt::format("购买失败（code:{}）", verdict.status));
        },
        undelivered, life_);
}

void Payments::accepted(const std::string& receipt)
{
    Notes open = notes();
    std::erase_if(open, [hash = stage::sha256(receipt)](const Note& note) { return note.receipt == hash; });
    keep(open);
    stage::App::get().devices().native->purchases().finishTransaction(receipt);
    ErrorMessageManager::showTip("购买成功");
}

/// The store has taken no money: the purchase begun last will never have a receipt.
void Payments::failed(bool cancelled)
{
    Notes open = notes();
    const auto last = std::find(open.rbegin(), open.rend(), buyer());
    if (last != open.rend()) open.erase(std::next(last).base()), keep(open);
    liftVeil();
    if (!cancelled) ErrorMessageManager::showError("购买失败，请稍后重试");
}

void Payments::liftVeil()
{
    stage::App::get().scheduler().remove(std::exchange(patience_, 0));
    veil_.reset();
}
