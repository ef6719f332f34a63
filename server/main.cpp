#include <fstream>
#include <iostream>
#include <optional>
#include <poll.h>
#include <sstream>
#include <sys/resource.h>
#include <unistd.h>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "server/local_server.h"

namespace {

constexpr auto help = R"(localserver: everything the client needs to be played on one machine

  --port N          of the gateway (7801)
  --account-port N  of the account service (7800)
  --address A       to listen at (127.0.0.1); the lines are not encrypted
  --tables DIR      the static tables (res/tables)
  --gm ACCOUNT      may use the command console; can be given several times
  --world FILE      keeps accounts and players there; without it they end with the program
  --password P      of the ready-made accounts new, middle and rich (liangshan)
  --end with-input  of the program, too: whoever plays holds that open

Lines typed here are carried out, such as "give 1003 50"; server/switches.h lists them.
)";

std::optional<std::string> textOf(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file) return {};
    return std::string(std::istreambuf_iterator<char>(file), {});
}

/// A line typed at the keyboard, if there is one. Nothing is read any more once the input has ended.
std::optional<std::string> typedLine(bool endWithInput)
{
    pollfd input{STDIN_FILENO, POLLIN, 0};
    if (!std::cin || ::poll(&input, 1, 0) <= 0) return {};
    // Nobody holds it open any more. To read would wait for ever if the next player came just now.
    if (endWithInput && !(input.revents & POLLIN)) return std::cin.setstate(std::ios::failbit), std::nullopt;
    std::string line;
    std::getline(std::cin, line);
    if (line.empty()) return {};
    return line;
}

/// Every player is an open file.
void allowManyPlayers()
{
    rlimit files{};
    ::getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    ::setrlimit(RLIMIT_NOFILE, &files);
}

}  // namespace

int main(int count, char** words)
{
    server::Settings settings;
    settings.gatewayPort = 7801;
    settings.accountPort = 7800;
    settings.log = [](const std::string& line) { std::cerr << line << std::endl; };
    std::string tables = "res/tables";
    bool endWithInput = false;
    try {
        for (int place = 1; place < count; place += 2) {
            const std::string option = words[place];
            if (option == "--help" || place + 1 == count) return std::cout << help, option == "--help" ? 0 : 2;
            std::string value = words[place + 1];
            if (option == "--port") settings.gatewayPort = std::stoi(value);
            else if (option == "--account-port") settings.accountPort = std::stoi(value);
            else if (option == "--address") settings.address = value;
            else if (option == "--tables") tables = value;
            else if (option == "--gm") settings.gmAccounts.insert(value);
            else if (option == "--world") settings.file = value;
            else if (option == "--password") settings.readyMadePassword = value;
            else if (option == "--end" && value == "with-input") endWithInput = true;
            else return std::cerr << help, 2;
        }
        if (!textOf(tables + "/ItemData.tsv")) throw std::runtime_error("no tables in " + tables);
        DataCache::setSource([tables](const std::string& name) { return textOf(tables + "/" + name + ".tsv"); });
        allowManyPlayers();
        server::LocalServer server(settings);
        std::cerr << "accounts at " << server.accountUrl() << ", gateway at port " << server.port() << std::endl;
        while (std::cin || !endWithInput) {
            server.step(std::chrono::milliseconds(100));
            if (auto line = typedLine(endWithInput)) try {
                    server.command(*line);
                } catch (const std::invalid_argument& error) {
                    std::cerr << error.what() << std::endl;
                }
        }
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << std::endl;
        return 1;
    }
}
