// One connection that is looked at every frame: TLS to the world, plain to this machine only.
#pragma once
#include <string>

#include "stage/net/curl.h"

namespace stage {

class Line {
public:
    enum class State { connecting, open, closed };

    Line(const std::string& host, int port, long connectMilliseconds);
    ~Line();
    Line(const Line&) = delete;
    Line& operator=(const Line&) = delete;

    /// Goes on connecting; once open, it stays so until sending or receiving finds the other end gone.
    State advance();

    /// Takes from the front of the text what the line can carry now.
    void send(std::string& bytes);

    /// Appends what has come, and stops when the text has grown to the limit.
    void receive(std::string& bytes, std::size_t limit);

    /// "address:port" of both ends, once open.
    std::string ownAddress() const;
    std::string otherAddress() const;

private:
    std::string addressOf(CURLINFO ip, CURLINFO port) const;

    CurlMulti multi_ = openMulti();
    CurlEasy easy_;
    State state_ = State::connecting;
};

}  // namespace stage
