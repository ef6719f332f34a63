// The client in a window.
#include "stage/main.h"

#include <cstdio>
#include <exception>

#include "client.h"
#include "libs/Singleton.h"

int main(int argc, char* argv[])
{
    try {
        stage::AppSettings settings = stage::windowSettings("山水聚义", argc, argv);
        settings.roots = {SOURCE_DIR, ASSETS_DIR};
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
