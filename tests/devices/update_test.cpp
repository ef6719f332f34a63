/*
 * Runs the update manager against a server that is only a map from names to contents, and an app
 * whose shipped and own folders lie in a temporary folder. A test ships a manifest, serves a newer
 * one, runs the manager while the queue delivers the answers, and compares the codes it reported.
 * A restart is played by a fresh Files over the same folders, because an installed patch counts
 * only from then on. What one run leaves on the disk is what the next run and the next restart
 * find.
 */
#include <cmath>
#include <filesystem>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <set>

#include "stage/update/installed.h"
#include "stage/update/update_manager.h"
#include "tests/devices/temporary_folder.h"

using namespace stage;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Optional;

namespace {

constexpr auto patch = "patch/project.manifest", pack = "packet/packetProject.manifest";

/// An update server by name and content, and an app that is started again and again on the same disk.
struct UpdateTest : testing::Test {
    // The shipped manifest must agree with the two files on the disk, as the manager compares
    // hashes from manifests to learn what changed. The pack starts at version 0 without files.
    UpdateTest()
    {
        writeFile(folder / "app/res/publish/same.json", "same");
        writeFile(folder / "app/res/publish/old.json", "old");
        ship(patch, "1.9", {{"res/publish/same.json", "same"}, {"res/publish/old.json", "old"}});
        ship(pack, "0", {});
    }

    static Manifest manifest(const std::string& version, const std::map<std::string, std::string>& contents)
    {
        Manifest made{version, "https://updates", {}};
        for (const auto& [path, content] : contents) made.files[path] = {content.size(), sha256(content)};
        return made;
    }
    void ship(const std::string& path, const std::string& version, const std::map<std::string, std::string>& contents)
    {
        writeFile(folder / "app/" + path, writeJson(jsonOf(manifest(version, contents))));
    }
    // Contents are served under their hash, not their path, so two paths with equal content share
    // one entry. Both sets use the one name version.manifest: the last call decides which version
    // is announced. Entries of earlier calls stay.
    void serve(const std::string& name, const std::string& version, const std::map<std::string, std::string>& contents)
    {
        served["version.manifest"] = writeJson({{"version", version}});
        served[name] = writeJson(jsonOf(manifest(version, contents)));
        for (const auto& [path, content] : contents) served[sha256(content)] = content;
    }
    HttpAnswer answer(const HttpRequest& request)
    {
        const auto found = served.find(request.address.substr(std::string("https://updates/").size()));
        if (found == served.end()) return {HttpError::status, 404, ""};
        return {HttpError::none, 200, found->second};
    }

    struct Result {
        std::vector<int> codes;        // without progress
        std::vector<double> progress;  // of files
    };
    // Plays one whole run. The manager and its listener live only within this call, so what
    // carries over between runs is the disk, the server and the list of requests.
    Result run(const char* path, bool countsAtOnce = false)
    {
        Result result;
        UpdateManager manager(files, http, queue, path, countsAtOnce);
        manager.setListener([&](const UpdateEvent& event) {
            if (event.code != UpdateCode::UPDATE_PROGRESSION) result.codes.push_back(int(event.code));
            else if (!event.assetId.starts_with("@")) result.progress.push_back(event.percent);
        });
        manager.start();
        // No event may come from within start itself; the listener is first called while the queue
        // delivers.
        EXPECT_THAT(result.codes, IsEmpty());
        // Each answer can lead to a new request, so the queue is turned many times and not once. A
        // test that needs a longer chain has to raise this number.
        for (int i = 0; i < 50; ++i) queue.deliver();
        return result;
    }
    std::string content(const char* path) { return files.read(path).value_or("none"); }
    // Leaves the fixture's own files untouched: they go on seeing what the running app sees, while
    // the new Files picks up what is installed in the shared own folder.
    std::string contentAfterRestart(const char* path)
    {
        Files again({folder / "app"}, folder / "own");
        useInstalledUpdates(again);
        return again.read(path).value_or("none");
    }

    TemporaryFolder folder;
    Files files{{folder / "app"}, folder / "own"};
    MainQueue queue;
    std::map<std::string, std::string> served;
    ScriptedHttp http{queue, [this](const HttpRequest& request) { return answer(request); }};
};

}  // namespace

TEST_F(UpdateTest, FetchesWhatChangedAndCountsFromTheNextStart)
{
    // Version 1.10 is newer than 1.9, though it would sort before it as text. Of the four paths
    // one is unchanged and two share the content "more", so two downloads are enough.
    serve("project.manifest", "1.10",
        {{"res/publish/same.json", "same"}, {"res/publish/old.json", "new"}, {"res/publish/more.json", "more"}, {"res/twin.json", "more"}});
    const Result result = run(patch);
    EXPECT_THAT(result.codes, ElementsAre(3, 6, 6, 8));
    EXPECT_EQ(http.requests.size(), 4) << "two manifests and two files";
    EXPECT_EQ(result.progress.back(), 100);
    EXPECT_TRUE(std::ranges::is_sorted(result.progress));
    // A hundred reports have to fall on a whole percent, so a listener that shows whole numbers
    // misses no step.
    EXPECT_EQ(std::ranges::count_if(result.progress, [](double percent) { return percent == std::floor(percent); }), 100);

    EXPECT_EQ(content("publish/old.json"), "old");
    EXPECT_EQ(contentAfterRestart("publish/old.json"), "new");
    EXPECT_EQ(contentAfterRestart("same.json"), "same");
    EXPECT_EQ(contentAfterRestart("twin.json"), "more");
    EXPECT_EQ(parseJson(files.readSaved("version.manifest").value())->at("version"), "1.10");

    // The same server now has nothing new: the run compares with the installed 1.10 and no longer
    // with the shipped 1.9.
    const Result second = run(patch);
    EXPECT_THAT(second.codes, ElementsAre(4));
    EXPECT_THAT(second.progress, IsEmpty());

    ship(patch, "2", {});  // a newer app
    // This restart has to come before the next check, as it is what removes the saved manifest of
    // the overtaken set.
    EXPECT_EQ(contentAfterRestart("old.json"), "old");
    EXPECT_EQ(files.readSaved("version.manifest"), std::nullopt);
}

TEST_F(UpdateTest, ThePackCountsAtOnceAndLeavesThePatchAlone)
{
    serve("project.manifest", "1.10", {{"res/publish/old.json", "new"}});
    run(patch);
    serve("packetProject.manifest", "3", {{"res/publish/images/city.png", "city"}});
    // The fixture's own Files is asked before and after the run, without a restart between, which
    // is how counting at once differs from the patch.
    EXPECT_FALSE(files.exists("images/city.png"));
    EXPECT_THAT(run(pack, true).codes, ElementsAre(3, 6, 8));
    EXPECT_EQ(content("images/city.png"), "city");
    EXPECT_EQ(parseJson(files.readSaved("version.manifest").value())->at("version"), "1.10");
    EXPECT_EQ(contentAfterRestart("old.json"), "new");
}

TEST_F(UpdateTest, ADamagedFileEndsTheRunAndGoodOnesAreKept)
{
    std::map<std::string, std::string> contents;
    for (int i = 0; i < 20; ++i) contents["res/" + std::to_string(i)] = "content " + std::to_string(i);
    serve("project.manifest", "1.10", contents);
    // The wrong content is as long as the right one, so its size gives nothing away and only the
    // hash can.
    served[sha256("content 7")] = "kontent 7";
    const Result broken = run(patch);
    EXPECT_EQ(broken.codes.back(), 7);
    EXPECT_EQ(std::ranges::count(broken.codes, 7), 1);
    EXPECT_EQ(contentAfterRestart("0"), "none") << "nothing counts before the end";
    EXPECT_EQ(files.readSaved("version.manifest"), std::nullopt);

    served[sha256("content 7")] = "content 7";
    const std::size_t asked = http.requests.size();
    const Result mended = run(patch);
    EXPECT_EQ(mended.codes.back(), 8);
    // Two manifests are asked for again, but of the twenty files only those that had not arrived.
    // Had 12 been reported with code 6 in the broken run, this one would make 2 + 8 = 10 requests.
    EXPECT_EQ(http.requests.size() - asked, 2 + 20 - std::size_t(std::ranges::count(broken.codes, 6)));
    for (const auto& [path, expected] : contents) EXPECT_EQ(contentAfterRestart(path.substr(4).c_str()), expected);
}

TEST_F(UpdateTest, WhatAnOvertakenUpdateHadFetchedGoes)
{
    const auto kept = [this] {
        std::set<std::string> names;
        for (const auto& file : std::filesystem::directory_iterator(folder / "own/updates/project")) names.insert(file.path().filename().string());
        return names;
    };
    serve("project.manifest", "1.10", {{"res/a", "first"}, {"res/b", "second"}});
    // The manifest still names the second file, but the server now answers 404 for it, so the run
    // ends with one of two files fetched.
    served.erase(sha256("second"));
    EXPECT_EQ(run(patch).codes.back(), 7);
    EXPECT_EQ(kept(), std::set{sha256("first")}) << "the next try goes on from there";
    serve("project.manifest", "1.11", {{"res/c", "third"}});
    EXPECT_EQ(run(patch).codes.back(), 8);
    EXPECT_EQ(kept(), std::set{sha256("third")});
}

TEST_F(UpdateTest, SaysWhyThereIsNoUpdate)
{
    // Nothing is served yet, so even version.manifest is answered with 404.
    EXPECT_THAT(run(patch).codes, ElementsAre(1));
    served["version.manifest"] = "<html>";
    EXPECT_THAT(run(patch).codes, ElementsAre(2));
    // This is valid JSON but no object with a version, and gets the same answer as text that is no
    // JSON.
    served["version.manifest"] = "[]";
    EXPECT_THAT(run(patch).codes, ElementsAre(2));
    serve("project.manifest", "1.9", {});
    EXPECT_THAT(run(patch).codes, ElementsAre(4));
    EXPECT_THAT(run("patch/nowhere.manifest").codes, ElementsAre(0));

    // None of these may be placed by an update: an absolute path, one that climbs out, one with a
    // backslash, two outside res/ and one without a file name. The newer version is announced
    // first (3), then the whole manifest is refused (2).
    for (const char* path : {"/etc/passwd", "res/../../x", "res/a\\b", "platform.json", "src/program", "res/"}) {
        serve("project.manifest", "1.10", {{path, "x"}});
        EXPECT_THAT(run(patch).codes, ElementsAre(3, 2)) << path;
    }
}

TEST_F(UpdateTest, IsSilentOnceItIsDiscarded)
{
    std::map<std::string, std::string> contents;
    for (int i = 0; i < 20; ++i) contents["res/" + std::to_string(i)] = "content " + std::to_string(i);
    serve("project.manifest", "1.10", contents);
    int events = 0;
    // Discards the manager at the first event, then at the second, up to the seventh, to cover
    // different stages of a run. Progress counts as an event here too.
    for (int last = 1; last < 8; ++last) {
        auto manager = std::make_unique<UpdateManager>(files, http, queue, patch, false);
        events = 0;
        manager->setListener([&, last](const UpdateEvent&) {
            // The reset destroys the manager from within its own listener, so nothing may follow
            // it here.
            if (++events == last) manager.reset();
        });
        manager->start();
        for (int i = 0; i < 50; ++i) queue.deliver();
        EXPECT_EQ(events, last);
    }
    EXPECT_EQ(files.readSaved("version.manifest"), std::nullopt);
}

TEST_F(UpdateTest, ASetWithWhichTheStartFailsIsTakenBack)
{
    // One start of the app in the order that a trial needs: note the start, use the set, and
    // approve it only if the login is reached. A start that ends without approval counts against a
    // set that was never approved.
    const auto start = [this](bool reachesLogin) {
        Files again({folder / "app"}, folder / "own");
        startInstalledUpdates(again);
        useInstalledUpdates(again);
        pauseTrials(again), resumeTrials(again);  // it looks for something newer
        if (reachesLogin) approveInstalledUpdates(again);
        return again.read("old.json").value_or("none");
    };
    serve("project.manifest", "1.10", {{"res/publish/old.json", "good"}});
    run(patch);
    EXPECT_EQ(start(true), "good");
    EXPECT_EQ(start(false), "good") << "it has proved itself";
    EXPECT_EQ(start(false), "good");

    serve("project.manifest", "1.11", {{"res/publish/old.json", "bad"}});
    run(patch);
    EXPECT_EQ(start(false), "bad");
    // After the failed start the shipped content returns, not the "good" of version 1.10.
    EXPECT_EQ(start(false), "old");
    EXPECT_THAT(run(patch).codes, ElementsAre(4)) << "not a second time";
    serve("project.manifest", "1.12", {{"res/publish/old.json", "mended"}});
    EXPECT_EQ(run(patch).codes.back(), 8);
    EXPECT_EQ(start(true), "mended");
}

TEST_F(UpdateTest, ADamagedInstalledFileIsFetchedAnew)
{
    serve("project.manifest", "1.10", {{"res/publish/old.json", "new"}, {"res/publish/more.json", "more"}});
    run(patch);
    writeFile(folder / "own/updates/project/" + sha256("new"), "wen");
    // One damaged file makes the whole set unusable, so the shipped content is shown until it is
    // repaired.
    EXPECT_EQ(contentAfterRestart("old.json"), "old");
    // A single 6 shows that only the damaged file is fetched; the sound one is kept.
    EXPECT_THAT(run(patch).codes, ElementsAre(3, 6, 8));
    EXPECT_EQ(contentAfterRestart("old.json"), "new");
}

TEST_F(UpdateTest, AnOlderManifestChangesNothing)
{
    serve("project.manifest", "1.8", {{"res/publish/old.json", "older"}});
    // Has to follow serve, which announced 1.8. The server now promises 1.11 but hands out a
    // manifest of 1.8, so the manager must compare again once it has the full manifest.
    served["version.manifest"] = writeJson({{"version", "1.11"}});
    EXPECT_THAT(run(patch).codes, ElementsAre(3, 4));
    EXPECT_EQ(contentAfterRestart("old.json"), "old");
}

TEST_F(UpdateTest, TooLittleSpaceIsToldBeforeAnythingIsFetched)
{
    Manifest huge = manifest("1.10", {});
    // A hundred thousand files of 256 MiB make about 24 TiB, more than a test machine is expected
    // to have free. Each has its own hash, so none can be saved as a twin.
    for (int i = 0; i < 100'000; ++i) huge.files["res/" + std::to_string(i)] = {256 << 20, sha256(std::to_string(i))};
    served["version.manifest"] = writeJson({{"version", "1.10"}});
    served["project.manifest"] = writeJson(jsonOf(huge));
    EXPECT_THAT(run(patch).codes, ElementsAre(3, 7));
    EXPECT_EQ(http.requests.size(), 2);
}
