#include "stage/net/line.h"

#include <string_view>

namespace stage {
namespace {

/// Spelled out only: a name that merely resolves to this machine is none of ours to trust.
bool isThisMachine(std::string_view host)
{
    if (host == "localhost" || host == "::1") return true;
    return host.starts_with("127.") && host.find_first_not_of("0123456789.") == host.npos;
}

}  // namespace

Line::Line(const std::string& host, int port, long connectMilliseconds)
{
    easy_.reset(curl_easy_init());
    const std::string place = (host.find(':') == host.npos ? host : "[" + host + "]") + ":" + std::to_string(port);
    CURL* easy = easy_.get();
    curl_easy_setopt(easy, CURLOPT_URL, ((isThisMachine(host) ? "http://" : "https://") + place).c_str());
    curl_easy_setopt(easy, CURLOPT_CONNECT_ONLY, 1L);
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT_MS, connectMilliseconds);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);  // else the game halts until the look-up of a name has ended
    curl_easy_setopt(easy, CURLOPT_PROXY, "");
    curl_easy_setopt(easy, CURLOPT_SSL_ENABLE_ALPN, 0L);
    curl_easy_setopt(easy, CURLOPT_TCP_NODELAY, 1L);
    curl_multi_add_handle(multi_.get(), easy);
}

Line::~Line() { curl_multi_remove_handle(multi_.get(), easy_.get()); }

Line::State Line::advance()
{
    if (state_ != State::connecting) return state_;
    int active = 0;
    int left = 0;
    curl_multi_perform(multi_.get(), &active);
    while (const CURLMsg* message = curl_multi_info_read(multi_.get(), &left))
        if (message->msg == CURLMSG_DONE) state_ = message->data.result == CURLE_OK ? State::open : State::closed;
    return state_;
}

void Line::send(std::string& bytes)
{
    std::size_t sent = 0;
    while (state_ == State::open && sent < bytes.size()) {
        std::size_t taken = 0;
        const CURLcode result = curl_easy_send(easy_.get(), bytes.data() + sent, bytes.size() - sent, &taken);
        if (result == CURLE_AGAIN) break;
        if (result != CURLE_OK) state_ = State::closed;
        sent += taken;
    }
    bytes.erase(0, sent);
}

void Line::receive(std::string& bytes, std::size_t limit)
{
    char chunk[16384];
    while (state_ == State::open && bytes.size() < limit) {
        std::size_t taken = 0;
        const CURLcode result = curl_easy_recv(easy_.get(), chunk, sizeof chunk, &taken);
        if (result == CURLE_AGAIN) return;
        if (result != CURLE_OK || taken == 0) state_ = State::closed;
        bytes.append(chunk, taken);
    }
}

std::string Line::ownAddress() const { return addressOf(CURLINFO_LOCAL_IP, CURLINFO_LOCAL_PORT); }
std::string Line::otherAddress() const { return addressOf(CURLINFO_PRIMARY_IP, CURLINFO_PRIMARY_PORT); }

std::string Line::addressOf(CURLINFO ip, CURLINFO port) const
{
    const char* address = nullptr;
    long number = 0;
    curl_easy_getinfo(easy_.get(), ip, &address);
    curl_easy_getinfo(easy_.get(), port, &number);
    return std::string(address ? address : "") + ":" + std::to_string(number);
}

}  // namespace stage
