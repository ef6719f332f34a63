#include "server/account_service.h"

#include <algorithm>
#include <httplib.h>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <sys/socket.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "game/data/DataCache.h"
#include "game/data/LeisureTables.h"
#include "server/inbox.h"
#include "server/payments.h"
#include "server/ready_made.h"

namespace server {

using nlohmann::json;

namespace {

constexpr std::size_t longestForm = 64 * 1024, threads = 64;
constexpr std::chrono::seconds longestRead{2};

/// Else each thread keeps the 16 MB that a password's hash has taken.
void returnMemory()
{
#ifdef __GLIBC__
    ::mallopt(M_MMAP_THRESHOLD, 1 << 20);
#endif
}

void answer(httplib::Response& response, const json& body)
{
    response.set_content(body.dump(-1, ' ', false, json::error_handler_t::replace), "application/json");
}

void refuse(httplib::Response& response, int code, const std::string& message) { answer(response, {{"code", code}, {"msg", message}}); }

}  // namespace

AccountService::AccountService(const Settings& settings, Accounts& accounts, Inbox& inbox, int gatewayPort)
    : settings_(settings), accounts_(accounts), inbox_(inbox), giftCodes_(accounts, inbox), http_(std::make_unique<httplib::Server>())
{
    http_->set_payload_max_length(longestForm);
    returnMemory();
    http_->new_task_queue = [] { return new httplib::ThreadPool(threads); };  // a slow client holds one of them
    http_->set_read_timeout(longestRead);
    http_->set_keep_alive_max_count(1);  // a line that is kept open would hold up the end
    int listener = -1;
    http_->set_socket_options([&listener](int handle) { httplib::default_socket_options(listener = handle); });
    http_->set_error_handler([](const httplib::Request&, httplib::Response& response) { refuse(response, response.status, "服务暂不可用"); });
    offerAccounts();
    offerServers(gatewayPort);
    offerOrders();
    offerPayments();
    offerNews();
    offerGiftCodes();

    const int port = settings.accountPort ? settings.accountPort : http_->bind_to_any_port(settings.address);
    if (port < 0 || (settings.accountPort && !http_->bind_to_port(settings.address, port)))
        throw std::runtime_error("cannot listen at " + settings.address + ":" + std::to_string(settings.accountPort));
    ::listen(listener, SOMAXCONN);  // the library lets five wait, and on a busy machine forgets some of those beyond
    http_->set_socket_options(httplib::default_socket_options);
    url_ = "http://" + settings.address + ":" + std::to_string(port);
    thread_ = std::thread([this] { http_->listen_after_bind(); });
    while (!http_->is_running()) std::this_thread::yield();  // to stop it earlier would have no effect
}

AccountService::~AccountService()
{
    http_->stop();
    thread_.join();
}

void AccountService::offerAccounts()
{
    // Made when somebody asks for them: a password is slow to protect, and tests start many servers.
    const auto makeReady = [this](const std::string& name) {
        if (std::ranges::count(readyMadePlayers, name) > 0) accounts_.create(name, settings_.readyMadePassword);
    };
    auto signIn = [this, makeReady](const httplib::Request& request, httplib::Response& response) {
        makeReady(request.get_param_value("name"));
        auto token = accounts_.login(request.get_param_value("name"), request.get_param_value("password"));
        if (!token) return refuse(response, 1, "账号或密码错误");
        answer(response, {{"code", 0}, {"infos", {{"token", *token}}}});
    };
    http_->Post("/ssoc/login/test", signIn);
    http_->Post("/ssoc/login/appstore", signIn);
    http_->Post("/ssoc/account/create", [this, makeReady](const httplib::Request& request, httplib::Response& response) {
        if (request.get_param_value("name").empty() || request.get_param_value("password").empty()) return refuse(response, 2, "请填写账号和密码");
        makeReady(request.get_param_value("name"));
        auto token = accounts_.create(request.get_param_value("name"), request.get_param_value("password"));
        if (!token) token = accounts_.login(request.get_param_value("name"), request.get_param_value("password"));  // it is his: he missed the answer
        if (!token) return refuse(response, 2, "账号已存在或不符合要求");
        answer(response, {{"code", 0}, {"infos", {{"token", *token}}}});
    });
}

void AccountService::offerServers(int gatewayPort)
{
    http_->Get("/ssoc/servers/[^/]*", [this, gatewayPort](const httplib::Request&, httplib::Response& response) {
        auto servers = json::array();
        for (std::size_t id = 1; id <= settings_.servers.size(); ++id) {
            const bool newest = id == settings_.servers.size();
            servers.push_back({{"id", id}, {"name", settings_.servers[id - 1]}, {"host", settings_.address}, {"port", gatewayPort}, {"accessId", id},
                {"hot", !newest}, {"newest", newest}, {"serial", id}});
        }
        answer(response, {{"servers", servers}});
    });
}

void AccountService::offerOrders()
{
    http_->Post("/ssoc/order/id", [this](const httplib::Request& request, httplib::Response& response) {
        if (!accounts_.owner(request.get_param_value("token"))) return refuse(response, 3, "登录状态已失效，请重新登录");
        answer(response, {{"code", 0}, {"msg", accounts_.newOrderId()}});
    });
}

void AccountService::offerPayments()
{
    http_->Get("/ssoc/payment/options", [](const httplib::Request&, httplib::Response& response) {
        auto options = json::array();
        for (const PaymentData& goods : DataCache::getDataList<PaymentData>())
            options.push_back({{"rmb", goods.rmb}, {"gold", goods.gold}, {"firstPayRate", goods.firstPayRate}, {"giftRate", goods.giftRate},
                {"recommend", goods.recommend}, {"theThirdGoodsId", goods.theThirdGoodsId}});
        answer(response, options);
    });

    // The store of a desktop writes receipts such as "gold_100 5f3a…", and gives everything away: there is nobody to ask whether one is real.
    http_->Post("/ssoc/payment/appstore", [this](const httplib::Request& request, httplib::Response& response) {
        enum Status { accepted, notSignedIn, noSuchServer, notOurReceipt };
        const std::string receipt = request.get_param_value("receipt"), server = request.get_param_value("serverId");
        const auto account = accounts_.owner(request.get_param_value("token"));
        int serverId = 0;
        for (std::size_t id = 1; id <= settings_.servers.size(); ++id)
            if (server == std::to_string(id)) serverId = int(id);
        const std::string goods = receipt.substr(0, receipt.find(' '));
        const auto status = !account ? notSignedIn : !serverId ? noSuchServer : !goodsNamed(goods) || goods == receipt ? notOurReceipt : accepted;
        // A receipt that comes again is accepted too, or the store would offer it for ever; it was credited the first time.
        if (status == accepted) inbox_.post("receipt " + receipt, PaidGoods{*account, serverId, goods});
        answer(response, {{"status", int(status)}});
    });
}

void AccountService::offerNews()
{
    http_->Get("/ssoc/notice/list", [](const httplib::Request&, httplib::Response& response) {
        auto news = json::array();
        const auto& rows = DataCache::getDataList<NoticeData>();
        for (auto row = rows.rbegin(); row != rows.rend(); ++row) news.push_back({{"title", row->title}, {"content", row->content}});
        answer(response, {{"code", 0}, {"infos", news}});
    });
}

void AccountService::offerGiftCodes()
{
    http_->Post("/ssoc/giftbag/exchange", [this](const httplib::Request& request, httplib::Response& response) {
        const auto account = accounts_.owner(request.get_param_value("token"));
        if (!account) return refuse(response, 3, "登录状态已失效，请重新登录");
        const std::string server = request.get_param_value("serverId");
        for (std::size_t id = 1; id <= settings_.servers.size(); ++id) {
            if (server != std::to_string(id)) continue;
            const GiftCodes::Answer redeemed = giftCodes_.redeem(*account, int(id), request.get_param_value("code"));
            if (!redeemed.refusal.empty()) return refuse(response, 4, redeemed.refusal);
            return answer(response, {{"code", 0}, {"infos", {{"propInfo", redeemed.items}}}});
        }
        refuse(response, 5, "没有这个服务器");
    });
}

}  // namespace server
