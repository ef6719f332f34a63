// What a build of the client is set to; the values are in res/settings.json.
#pragma once
#include <map>
#include <nlohmann/json.hpp>
#include <string>

#include "libs/Singleton.h"
#include "stage/files/json.h"

struct Environment {
    std::string id;
    std::string packetVersion;
    int split = 1;        // 1: resources are updated at every start; 0: only once the second pack is installed
    std::string sso_url;  // of the account service
    std::string version;  // the login view replaces it with that of the installed resources
};

class conf : public Singleton<conf> {
public:
    conf();
    /// Shared by all: changes of `version` reach everyone.
    static Environment& getCurrent() { return getInstance().environments_[getInstance().current_]; }
    static bool isTest() { return getInstance().current_ == "test"; }
    static bool G_USESDK() { return getInstance().usesSdk_; }
    static bool G_APPSTORE() { return getInstance().appStore_; }
    /// Where no channel sells, the device's own store does, also in a build for none.
    static bool usesStore() { return G_APPSTORE() || !G_USESDK(); }
    /// Phones, tablets and desktop Macs may update their resources.
    static bool isShowPatchView();
    /// Others take their settings from here too: channels, keys.
    static const stage::Json& settings() { return getInstance().json_; }

    /// For tests, and for a start with another account service.
    void use(const std::string& environment) { current_ = environment; }
    void useSdk(bool uses) { usesSdk_ = uses; }

private:
    stage::Json json_;
    std::string current_ = "release";
    std::map<std::string, Environment> environments_;
    bool usesSdk_ = true, appStore_ = false;
};
