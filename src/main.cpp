// The client in a window.
#include "stage/main.h"

#include <cstdio>
#include <exception>
#include <filesystem>

#include "client.h"
#include "libs/Singleton.h"

namespace {

/// An installed game has its files beside itself; one that was just built reads them where they are made.
std::vector<std::string> shippedFiles()
{
    const std::string own = stage::programFolder();
    if (std::filesystem::exists(own + "/res/settings.json")) return {own};
    return {SOURCE_DIR, ASSETS_DIR};
}

}  // namespace

int main(int argc, char* argv[])
{
    try {
        stage::AppSettings settings = stage::windowSettings("shanshui", "山水聚义", argc, argv);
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
