// Brings the shipped content up to date with what the update server has.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "stage/files/files.h"
#include "stage/main_queue.h"
#include "stage/net/http.h"

namespace stage {

enum class UpdateCode {
    ERROR_NO_LOCAL_MANIFEST = 0,
    ERROR_DOWNLOAD_MANIFEST = 1,
    ERROR_PARSE_MANIFEST = 2,
    NEW_VERSION_FOUND = 3,
    ALREADY_UP_TO_DATE = 4,
    UPDATE_PROGRESSION = 5,
    ASSET_UPDATED = 6,
    ERROR_UPDATING = 7,
    UPDATE_FINISHED = 8,
};

struct UpdateEvent {
    static constexpr auto VERSION_ID = "@version";
    static constexpr auto MANIFEST_ID = "@manifest";

    UpdateCode code;
    std::string assetId = {};  // a file's path, or one of the two above
    double percent = 0;        // 0 to 100; of all files together
    bool lacksSpace = false;   // the reason of ERROR_UPDATING: nothing has been fetched yet
};

/// One run. It ends with exactly one of the codes 0, 1, 2, 4, 7 and 8, or silently when the manager goes.
class UpdateManager {
public:
    /// `countsAtOnce`: the new files are found as soon as the run has finished. Otherwise they wait for the next start of the app.
    UpdateManager(Files& files, Http& http, MainQueue& queue, std::string manifestPath, bool countsAtOnce);
    ~UpdateManager();
    UpdateManager(const UpdateManager&) = delete;
    UpdateManager& operator=(const UpdateManager&) = delete;

    void setListener(std::function<void(const UpdateEvent&)> listener);
    void start();

private:
    class Run;
    std::shared_ptr<Run> run_;
};

}  // namespace stage
