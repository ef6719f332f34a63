// The client in a window.
#include "stage/main.h"

#include <cstdio>
#include <exception>
#include <filesystem>
#include <string_view>

#include "client.h"
#include "libs/Singleton.h"

namespace {

// ./play --help reads the options here, too.
constexpr auto help = R"(shanshui: a card game in the world of the classic Chinese novels

  --size WxH     of the window, such as 960x640; else it is as large as the display allows
  --help         tells this
)";

/// An installed game has its files beside itself; one that was just built reads them where they are made.
std::vector<std::string> shippedFiles()
{
    const std::string own = stage::programFolder();
    if (std::filesystem::exists(own + "/res/settings.json")) return {own};
    return {SOURCE_DIR, ASSETS_DIR};
}

bool readSize(const char* word, int& width, int& height)
{
    char rest = 0;
    return std::sscanf(word, "%dx%d%c", &width, &height, &rest) == 2 && width > 0 && height > 0;
}

}  // namespace

int main(int argc, char* argv[])
{
    int width = 0, height = 0;
    for (int i = 1; i < argc; i += 2) {
        const std::string_view option = argv[i];
        if (option == "--help") return std::fputs(help, stdout), 0;
        if (option != "--size" || i + 1 == argc || !readSize(argv[i + 1], width, height))
            return std::fprintf(stderr, "not understood: %s\n\n%s", argv[i], help), 2;
    }
    try {
        stage::AppSettings settings = stage::windowSettings("shanshui", "山水聚义");
        if (width > 0) settings.width = width, settings.height = height;
        settings.icon = "publish/icon.png";
        settings.roots = shippedFiles();
        settings.plainHosts = {"127.0.0.1", "localhost"};
        stage::App app(settings);
        const struct End {
            ~End() { Singletons::clear(); }  // while the app is still there
        } end;
        app.run([] { Client::start(); });
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
