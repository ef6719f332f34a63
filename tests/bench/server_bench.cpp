// A thousand connected players have to leave one core time to spare. Each of them asks for something once a second, so a round
// of answers must take the server less than a second; a step in which nobody asks is what the rest of the time goes by with.
#include <arpa/inet.h>
#include <benchmark/benchmark.h>
#include <netinet/tcp.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include "game/data/DataCache.h"
#include "protocol/amf3.h"
#include "protocol/frame.h"
#include "protocol/message.h"
#include "protocol/services/hero.h"
#include "protocol/services/player.h"
#include "server/local_server.h"
#include "tests/shipped_tables.h"

namespace {

constexpr int players = 1000;

template <class Answer> std::string bytesOf(const protocol::Request<Answer>& request)
{
    protocol::Amf3Request message{std::string(request.action), request.params, 1};
    return protocol::frameBytes(protocol::FrameKind::request, protocol::encodeAmf3(protocol::toValue(message)));
}

/// All lines, with everybody in the game.
class Crowd {
public:
    Crowd()
    {
        rlimit files{};
        ::getrlimit(RLIMIT_NOFILE, &files);
        files.rlim_cur = files.rlim_max;
        ::setrlimit(RLIMIT_NOFILE, &files);
        for (int number = 0; number < players; ++number) {
            int line = ::socket(AF_INET, SOCK_STREAM, 0);
            sockaddr_in name{AF_INET, htons(static_cast<std::uint16_t>(server.port())), {htonl(INADDR_LOOPBACK)}, {}};
            if (::connect(line, reinterpret_cast<sockaddr*>(&name), sizeof name) != 0) throw std::runtime_error("too few open files allowed");
            int yes = 1;
            ::setsockopt(line, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
            lines.push_back(line);
            send(line, protocol::frameBytes(protocol::FrameKind::selectService, "1"));
            send(line, bytesOf(protocol::PlayerService::loginRequest(server.loginToken("player" + std::to_string(number), "middle"), 1, "")));
            server.step();
        }
        drain();
    }
    ~Crowd()
    {
        for (int line : lines) ::close(line);
    }

    static void send(int line, const std::string& bytes) { benchmark::DoNotOptimize(::send(line, bytes.data(), bytes.size(), MSG_NOSIGNAL)); }
    /// How many lines had something to read.
    int drain()
    {
        int heard = 0;
        static char bytes[1 << 16];
        for (int line : lines) {
            bool some = false;
            while (::recv(line, bytes, sizeof bytes, MSG_DONTWAIT) > 0) some = true;
            heard += some;
        }
        return heard;
    }

    server::LocalServer server;
    std::vector<int> lines;
};

void everybodyAsksForTheirHeroes(benchmark::State& state)
{
    Crowd crowd;
    const std::string request = bytesOf(protocol::HeroService::getPlayerHerosRequest());
    for (auto _ : state) {
        for (int line : crowd.lines) Crowd::send(line, request);
        std::chrono::duration<double> spent{};
        for (int answered = 0; answered < players; answered += crowd.drain()) {
            auto start = std::chrono::steady_clock::now();
            crowd.server.step();
            spent += std::chrono::steady_clock::now() - start;
        }
        state.SetIterationTime(spent.count());
    }
}

/// Somebody with a hundred heroes and five hundred things in the packs uses one of them: all of it is compared, and what differs kept.
void somebodyRichActs(benchmark::State& state)
{
    server::LocalServer server;
    server.loginToken("richest", "rich");
    for (auto _ : state) server.command("as richest player.saveGuide " + std::to_string(state.iterations() % 2) + "_1");
}

void nobodyAsks(benchmark::State& state)
{
    Crowd crowd;
    for (auto _ : state) crowd.server.step();
}

}  // namespace

BENCHMARK(everybodyAsksForTheirHeroes)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(somebodyRichActs)->Unit(benchmark::kMillisecond);
BENCHMARK(nobodyAsks)->Unit(benchmark::kMillisecond);

int main(int count, char** words)
{
    readShippedTables();
    benchmark::Initialize(&count, words);
    benchmark::RunSpecifiedBenchmarks();
}
