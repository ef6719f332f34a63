#include "stage/devices.h"

#include "stage/app.h"
#include "stage/files/files.h"
#include "stage/native/desktop.h"

namespace stage {

std::unique_ptr<Devices> openDevices(App& app)
{
    const AppSettings& settings = app.settings();
    auto devices = std::make_unique<Devices>();
    devices->preferences = std::make_unique<Preferences>(app.files().savedPlace("preferences.json"));
    devices->credentials = settings.window ? systemCredentials(settings.title) : memoryCredentials();
    devices->http = makeHttp(app.queue(), {settings.plainHosts});
    devices->socket = std::make_unique<GameSocket>();
    devices->sound = std::make_unique<Sound>(app.files(), settings.window);
    devices->native = std::make_unique<DesktopNative>(app.queue(), [&app] { app.quit(); });
    return devices;
}

void Devices::poll() { socket->poll(); }

void Devices::sleep(bool asleep) { sound->sleep(asleep); }

}  // namespace stage
