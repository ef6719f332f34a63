#include "stage/update/update_manager.h"

#include <cmath>
#include <filesystem>

#include "stage/log.h"
#include "stage/update/installed.h"

namespace stage {
namespace {

constexpr std::size_t filesAtOnce = 4;
constexpr std::chrono::minutes longestDownload{10};  // of one file; a line that carries nothing is given up earlier

}  // namespace

class UpdateManager::Run : public std::enable_shared_from_this<Run> {
public:
    Run(Files& files, Http& http, MainQueue& queue, std::string manifestPath, bool countsAtOnce)
        : files_(files),
          http_(http),
          queue_(queue),
          manifestPath_(std::move(manifestPath)),
          countsAtOnce_(countsAtOnce),
          installed_(files, manifestPath_)
    {
    }

    // Every call that waits holds the run: its listener may let go of the manager meanwhile.
    void start()
    {
        queue_.post([self = shared_from_this()] { self->askVersion(); }, life);
    }

    Lifetime life;
    std::function<void(const UpdateEvent&)> listener;

private:
    /// False when the listener has let go of the run.
    bool tell(const UpdateEvent& event)
    {
        if (const auto call = listener) guard(call, event);
        return !life.over();
    }

    void end(UpdateCode code, bool lacksSpace = false)
    {
        life.end();
        tell({.code = code, .lacksSpace = lacksSpace});
    }

    bool isWanted(std::string_view version) const
    {
        return isNewer(version, shipped_.version) && isNewer(version, present_.version) && !installed_.refused(version);
    }

    std::string addressOf(const std::string& name) const { return shipped_.address + (shipped_.address.ends_with('/') ? "" : "/") + name; }

    void askVersion()
    {
        auto shipped = readManifest(files_.readShipped(manifestPath_));
        if (!shipped) return end(UpdateCode::ERROR_NO_LOCAL_MANIFEST);
        shipped_ = std::move(*shipped);
        if (!tell({UpdateCode::UPDATE_PROGRESSION, UpdateEvent::VERSION_ID, 0})) return;
        http_.get(
            addressOf("version.manifest"), {}, [self = shared_from_this()](const JsonAnswer& answer) { self->takeVersion(answer); }, life);
    }

    void takeVersion(const JsonAnswer& answer)
    {
        if (!arrived(answer)) return;
        if (!answer.json.contains("version") || !answer.json["version"].is_string()) return end(UpdateCode::ERROR_PARSE_MANIFEST);
        if (!tell({UpdateCode::UPDATE_PROGRESSION, UpdateEvent::VERSION_ID, 100})) return;

        present_ = installed_.read();
        if (!isWanted(answer.json["version"].get_ref<const std::string&>())) {
            installed_.clean(present_);
            return end(UpdateCode::ALREADY_UP_TO_DATE);
        }
        if (!tell({UpdateCode::NEW_VERSION_FOUND})) return;
        http_.get(
            addressOf(std::filesystem::path(manifestPath_).filename().string()), {},
            [self = shared_from_this()](const JsonAnswer& manifest) { self->takeManifest(manifest); }, life);
    }

    void takeManifest(const JsonAnswer& answer)
    {
        if (!arrived(answer)) return;
        auto newest = readManifest(answer.json);
        if (!newest) return end(UpdateCode::ERROR_PARSE_MANIFEST);
        if (!tell({UpdateCode::UPDATE_PROGRESSION, UpdateEvent::MANIFEST_ID, 100})) return;

        if (!isWanted(newest->version)) return end(UpdateCode::ALREADY_UP_TO_DATE);
        newest_ = std::move(*newest);
        std::erase_if(newest_.files, [&](const auto& entry) {
            const auto same = shipped_.files.find(entry.first);
            return same != shipped_.files.end() && same->second == entry.second;
        });
        std::map<std::string, std::string> byHash;  // equal files are fetched once
        for (const auto& [path, file] : newest_.files)
            if (!installed_.has(file) && byHash.try_emplace(file.sha256, path).second) allBytes_ += file.size;
        installed_.clean(present_, newest_);  // what an update has left behind that never ended
        if (allBytes_ > installed_.freeSpace()) return end(UpdateCode::ERROR_UPDATING, true);
        for (const auto& [hash, path] : byHash) missing_.push_back(path);
        underWay_ = missing_.size();
        if (missing_.empty()) return install();
        for (std::size_t i = 0; i < filesAtOnce; ++i) fetchNext();
    }

    bool arrived(const JsonAnswer& answer)
    {
        if (answer.error == HttpError::none) return true;
        end(answer.error == HttpError::unreadable ? UpdateCode::ERROR_PARSE_MANIFEST : UpdateCode::ERROR_DOWNLOAD_MANIFEST);
        return false;
    }

    void fetchNext()
    {
        if (missing_.empty()) return;
        const std::string path = missing_.back();
        missing_.pop_back();
        const ManifestFile& file = newest_.files.at(path);
        HttpRequest request;
        request.address = addressOf(file.sha256);
        request.maxBytes = file.size;
        request.timeLimit = longestDownload;
        http_.send(
            std::move(request), [self = shared_from_this(), path](const HttpAnswer& answer) { self->takeFile(path, answer); }, life);
    }

    void takeFile(const std::string& path, const HttpAnswer& answer)
    {
        const ManifestFile& file = newest_.files.at(path);
        if (answer.error != HttpError::none || !installed_.keep(file, answer.body)) {
            log("update: not installed: " + path);
            return end(UpdateCode::ERROR_UPDATING);
        }
        fetchNext();
        doneBytes_ += file.size;
        if (!tellProgress(path) || !tell({UpdateCode::ASSET_UPDATED, path, 100})) return;
        if (--underWay_ == 0) install();
    }

    /// Every whole percent on the way gets an event of its own: listeners wait for exact ones.
    bool tellProgress(const std::string& path)
    {
        const double percent = allBytes_ ? 100.0 * double(doneBytes_) / double(allBytes_) : 100;
        while (toldPercent_ < percent) {
            toldPercent_ = std::min(std::floor(toldPercent_) + 1, percent);
            if (!tell({UpdateCode::UPDATE_PROGRESSION, path, toldPercent_})) return false;
        }
        return true;
    }

    void install()
    {
        if (!installed_.beginTrial() || !installed_.write(newest_)) return end(UpdateCode::ERROR_UPDATING);
        if (countsAtOnce_) {
            useInstalledUpdates(files_);
            installed_.clean(newest_);
        }
        end(UpdateCode::UPDATE_FINISHED);
    }

    Files& files_;
    Http& http_;
    MainQueue& queue_;
    std::string manifestPath_;
    bool countsAtOnce_;
    Installed installed_;
    Manifest shipped_, present_, newest_;
    std::vector<std::string> missing_;
    std::size_t underWay_ = 0, allBytes_ = 0, doneBytes_ = 0;
    double toldPercent_ = 0;
};

UpdateManager::UpdateManager(Files& files, Http& http, MainQueue& queue, std::string manifestPath, bool countsAtOnce)
    : run_(std::make_shared<Run>(files, http, queue, std::move(manifestPath), countsAtOnce))
{
}

UpdateManager::~UpdateManager() { run_->life.end(); }

void UpdateManager::setListener(std::function<void(const UpdateEvent&)> listener) { run_->listener = std::move(listener); }

void UpdateManager::start() { run_->start(); }

}  // namespace stage
