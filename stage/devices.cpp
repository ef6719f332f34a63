#include "stage/devices.h"

#include <fmt/format.h>
#include <random>

#include "stage/app.h"
#include "stage/files/files.h"
#include "stage/native/desktop.h"

namespace stage {
namespace {

/// The store of a desktop says yes after a second, and takes no money.
void openStore(App& app, DesktopIAPHelper& store)
{
    store.ordered = [&app, &store](const Json& order) {
        std::random_device chance;  // no two receipts are alike, in whatever run
        const std::string receipt = fmt::format("{} {:08x}{:08x}", order.value("goodsId", ""), chance(), chance());
        app.scheduler().once(1, [&store, receipt] { store.complete(receipt); });
    };
}

}  // namespace

std::unique_ptr<Devices> openDevices(App& app)
{
    const AppSettings& settings = app.settings();
    auto devices = std::make_unique<Devices>();
    devices->preferences = std::make_unique<Preferences>(app.files().savedPlace("preferences.json"));
    devices->credentials = settings.window ? systemCredentials(settings.title) : memoryCredentials();
    devices->http = makeHttp(app.queue(), {settings.plainHosts});
    devices->socket = std::make_unique<GameSocket>();
    devices->sound = std::make_unique<Sound>(app.files(), settings.window);
    auto native = std::make_unique<DesktopNative>(app.queue(), [&app] { app.quit(); });
    openStore(app, native->iapHelper);
    devices->native = std::move(native);
    return devices;
}

void Devices::poll() { socket->poll(); }

void Devices::sleep(bool asleep) { sound->sleep(asleep); }

}  // namespace stage
