#include <algorithm>
#include <atomic>
#include <mutex>
#include <thread>

#include "stage/net/curl.h"
#include "stage/net/http.h"

namespace stage {
namespace {

std::string encoded(const Fields& fields)
{
    std::string text;
    const auto add = [&](const std::string& part) {
        char* escaped = curl_easy_escape(nullptr, part.c_str(), int(part.size()));
        text += escaped ? escaped : "";
        curl_free(escaped);
    };
    for (const auto& [name, value] : fields) {
        if (!text.empty()) text += '&';
        add(name);
        text += '=';
        add(value);
    }
    return text;
}

/// One request on its way. Its callback is only ever moved, so that what it holds is freed on the main thread.
struct Transfer {
    CurlEasy easy{curl_easy_init()};
    HttpRequest request;
    Http::OnAnswer done;
    Owner owner;
    HttpAnswer answer;
    bool tooLong = false;
};

std::size_t receive(char* bytes, std::size_t, std::size_t count, void* user)
{
    auto& transfer = *static_cast<Transfer*>(user);
    transfer.tooLong = transfer.answer.body.size() + count > transfer.request.maxBytes;
    if (transfer.tooLong) return 0;
    transfer.answer.body.append(bytes, count);
    return count;
}

int stopWhenUnowned(void* user, curl_off_t, curl_off_t, curl_off_t, curl_off_t) { return static_cast<Transfer*>(user)->owner.gone(); }

HttpError errorOf(const Transfer& transfer, CURLcode result)
{
    if (transfer.tooLong) return HttpError::unreadable;
    if (result == CURLE_OPERATION_TIMEDOUT) return HttpError::timeout;
    if (result != CURLE_OK) return HttpError::noConnection;
    return transfer.answer.status >= 400 ? HttpError::status : HttpError::none;
}

class CurlHttp : public Http {
public:
    CurlHttp(MainQueue& queue, HttpSettings settings) : queue_(queue), settings_(std::move(settings))
    {
        thread_ = std::thread([this] { run(); });
    }

    ~CurlHttp() override
    {
        ending_ = true;
        curl_multi_wakeup(multi_.get());
        thread_.join();
        for (const auto& transfer : running_) curl_multi_remove_handle(multi_.get(), transfer->easy.get());
    }

    void send(HttpRequest request, OnAnswer done, Owner owner) override
    {
        auto transfer = std::make_unique<Transfer>();
        transfer->request = std::move(request);
        transfer->done = std::move(done);
        transfer->owner = std::move(owner);
        ++underWay_;
        if (!prepare(*transfer)) return finish(*transfer, CURLE_URL_MALFORMAT);
        {
            const std::lock_guard lock(mutex_);
            submitted_.push_back(std::move(transfer));
        }
        curl_multi_wakeup(multi_.get());
    }

    int underWay() const override { return underWay_; }

private:
    bool mayBePlain(const std::string& address) const
    {
        const CurlUrl url(curl_url());
        char* host = nullptr;
        if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK) return false;
        if (curl_url_get(url.get(), CURLUPART_HOST, &host, 0) != CURLUE_OK) return false;
        const bool named = std::ranges::count(settings_.plainHosts, std::string(host)) > 0;
        curl_free(host);
        return named;
    }

    bool prepare(Transfer& transfer)
    {
        const HttpRequest& request = transfer.request;
        std::string address = request.address;
        if (!request.query.empty()) address += (address.find('?') == address.npos ? "?" : "&") + encoded(request.query);
        const bool plain = mayBePlain(address);

        CURL* easy = transfer.easy.get();
        curl_easy_setopt(easy, CURLOPT_PRIVATE, &transfer);
        curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);  // else whoever ends it waits for the look-up of its name
        curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
        curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, plain ? "http,https" : "https");
        curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "https");
        if (plain) curl_easy_setopt(easy, CURLOPT_PROXY, "");
        curl_easy_setopt(easy, CURLOPT_MAXAGE_CONN, 5L);  // an older one may be dead, silently: the phone has changed its network
        curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
        curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, 10L);
        curl_easy_setopt(easy, CURLOPT_TIMEOUT, long(request.timeLimit.count()));
        curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, 20L);
        curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, receive);
        curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer);
        curl_easy_setopt(easy, CURLOPT_XFERINFOFUNCTION, stopWhenUnowned);
        curl_easy_setopt(easy, CURLOPT_XFERINFODATA, &transfer);
        curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
        if (request.form) {
            const std::string body = encoded(*request.form);
            curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE, long(body.size()));
            curl_easy_setopt(easy, CURLOPT_COPYPOSTFIELDS, body.c_str());
        }
        return curl_easy_setopt(easy, CURLOPT_URL, address.c_str()) == CURLE_OK;
    }

    void run()
    {
        while (!ending_) {
            startSubmitted();
            int active = 0;
            curl_multi_perform(multi_.get(), &active);
            int left = 0;
            while (const CURLMsg* message = curl_multi_info_read(multi_.get(), &left))
                if (message->msg == CURLMSG_DONE) end(message->easy_handle, message->data.result);
            curl_multi_poll(multi_.get(), nullptr, 0, 1000, nullptr);
        }
    }

    void startSubmitted()
    {
        const std::lock_guard lock(mutex_);
        for (auto& transfer : submitted_) {
            curl_multi_add_handle(multi_.get(), transfer->easy.get());
            running_.push_back(std::move(transfer));
        }
        submitted_.clear();
    }

    void end(CURL* easy, CURLcode result)
    {
        curl_multi_remove_handle(multi_.get(), easy);
        const auto ended = std::ranges::find_if(running_, [&](const auto& transfer) { return transfer->easy.get() == easy; });
        finish(**ended, result);
        running_.erase(ended);
    }

    void finish(Transfer& transfer, CURLcode result)
    {
        long status = 0;
        curl_easy_getinfo(transfer.easy.get(), CURLINFO_RESPONSE_CODE, &status);
        transfer.answer.status = int(status);
        transfer.answer.error = errorOf(transfer, result);
        queue_.post([done = std::move(transfer.done), answer = std::move(transfer.answer)] { done(answer); }, std::move(transfer.owner));
        --underWay_;
    }

    MainQueue& queue_;
    HttpSettings settings_;
    CurlMulti multi_ = openMulti();
    std::mutex mutex_;
    std::vector<std::unique_ptr<Transfer>> submitted_;
    std::vector<std::unique_ptr<Transfer>> running_;  // the thread's own
    std::atomic<bool> ending_ = false;
    std::atomic<int> underWay_ = 0;
    std::thread thread_;
};

}  // namespace

std::unique_ptr<Http> makeHttp(MainQueue& queue, HttpSettings settings) { return std::make_unique<CurlHttp>(queue, std::move(settings)); }

}  // namespace stage
