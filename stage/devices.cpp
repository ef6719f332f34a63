#include "stage/devices.h"

#include "stage/app.h"
#include "stage/files/files.h"

namespace stage {

std::unique_ptr<Devices> openDevices(App& app)
{
    const AppSettings& settings = app.settings();
    auto devices = std::make_unique<Devices>();
    devices->preferences = std::make_unique<Preferences>(app.files().savedPlace("preferences.json"));
    devices->credentials = settings.window ? systemCredentials(settings.title) : memoryCredentials();
    devices->http = makeHttp(app.queue(), {settings.plainHosts});
    devices->socket = std::make_unique<GameSocket>();
    return devices;
}

void Devices::poll() { socket->poll(); }

void Devices::sleep(bool) {}

}  // namespace stage
