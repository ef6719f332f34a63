#pragma once
#include <string>

#include "stage/app.h"
#include "stage/devices.h"

/// The app's game socket. There is one: a new KT9Socket ends what the last one began.
class KT9Socket {
public:
    KT9Socket() { socket().reset(); }

    using Handler = stage::GameSocket::Handler;
    void addConnectedListener(Handler handler) { socket().setHandler(stage::GameSocketCode::open, std::move(handler)); }
    void addMessageListener(Handler handler) { socket().setHandler(stage::GameSocketCode::message, std::move(handler)); }
    void addCloseListener(Handler handler) { socket().setHandler(stage::GameSocketCode::close, std::move(handler)); }
    void addAppServicesListener(Handler handler) { socket().setHandler(stage::GameSocketCode::services, std::move(handler)); }
    void addLeaveEventListener(Handler handler) { socket().setHandler(stage::GameSocketCode::leave, std::move(handler)); }

    void connect(const std::string& host, int port) { socket().connect(host, port); }
    void queryServices(std::string_view text) { socket().queryServices(text); }
    void selectService(int id) { socket().selectService(id); }
    void send(std::string_view message) { socket().send(message); }
    /// No close event follows.
    void close() { socket().close(); }

    /// Our own address, without the port.
    static std::string getClientIp()
    {
        const std::string& address = socket().info().ownAddress;
        return address.substr(0, address.find(':'));
    }

private:
    static stage::GameSocket& socket() { return *stage::App::get().devices().socket; }
};
