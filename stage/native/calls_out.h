// What the client asks of the native side. Nothing waits for an answer: many calls never bring one.
#pragma once
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "stage/files/json.h"

namespace stage {

/// The program around the client: the activity of a phone, the process of a desktop.
class HostApp {
public:
    virtual ~HostApp() = default;
    virtual void closeGame() = 0;
    virtual void restartGame() = 0;
    virtual void preExit() = 0;  // asks the player first
};

class AndroidCalls {
public:
    /// The activity of the app, whose `closeGame`, `restartGame` and `preExit` take nothing: "()V".
    static constexpr auto hostActivity = "com.lumenfort.game.HostActivity";

    virtual ~AndroidCalls() = default;
    /// False when there is no such method.
    virtual bool callStaticMethod(
        const std::string& classPath, const std::string& method, const std::vector<Json>& values, const std::string& signature) = 0;
};

class IosCalls {
public:
    struct Result {
        bool worked = false;
        Json value;
    };

    virtual ~IosCalls() = default;
    /// With one record or none (null).
    virtual Result callStaticMethod(const std::string& className, const std::string& method, const Json& record = nullptr) = 0;
};

}  // namespace stage
