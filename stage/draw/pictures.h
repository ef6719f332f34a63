// The pictures in memory: each file is loaded once, behind the scenes or at once, and stays for as long as somebody shows it.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "stage/draw/picture.h"
#include "stage/lifetime.h"

namespace stage {

class Files;
class PictureLoader;

/// Parts of one picture by their names.
using Sheet = std::map<std::string, PictureRef, std::less<>>;
using SheetRef = std::shared_ptr<const Sheet>;

class Pictures {
public:
    /// Called exactly once, never inside the loading call. For a missing or broken file `loaded` is false and the picture or sheet empty.
    using Done = std::function<void(const std::string& path, bool loaded, const PictureRef& picture)>;
    using SheetDone = std::function<void(const std::string& path, bool loaded, const SheetRef& sheet)>;

    /// With `wait`, what is asked for in one frame is there in the next: a clock stepped by hand gives the same frames every time.
    /// `arrived` hears of each picture that has come from the background.
    Pictures(Files& files, bool wait, std::function<void(const Picture&)> arrived);
    ~Pictures();

    /// At once: a file, which is read when it is first drawn, or a frame of a sheet in memory. Never null; without a path it is empty, and a missing
    /// one too, which is logged once.
    PictureRef get(const std::string& path);
    /// "a.png" and the list of its frames, "a.frames", whatever ending the path has.
    SheetRef sheet(const std::string& path);

    /// In the background. What is already in memory is answered in the same frame, before drawing.
    void load(const std::string& path, Done done, Owner owner = {});
    void loadSheet(const std::string& path, SheetDone done, Owner owner = {});

    /// In the background, for somebody who is going to draw it now.
    void readSoon(const Picture& picture);

    /// What somebody holds, shows or waits for stays.
    void dropUnused();
    void dropUnusedSheets();

    // The two points of the frame at which loads are answered: with the other news from outside, and just before drawing.
    void deliverLoaded();
    void deliverHeld();

private:
    struct Request {
        std::string path, place;
        std::function<void()> answer;
        Owner owner;
    };
    void request(const std::string& path, std::string picture, std::function<void()> answer, Owner owner);
    bool answer();
    void keep(const std::string& place, Pixels pixels);
    void announce(const std::string& place);
    void lookAgain();
    Size points(const std::string& place, int across, int down);

    Files& files_;
    bool wait_;
    const std::function<void(const Picture&)> arrived_;
    std::unique_ptr<PictureLoader> loader_;
    std::unordered_map<std::string, PictureRef> pictures_;  // by their place on the disk; empty ones for broken files
    std::unordered_map<std::string, SheetRef> sheets_;      // by the place of their list of frames
    std::vector<Request> requests_;
    std::set<std::string> missing_;
    std::unordered_map<std::string, Size> points_;  // of the pictures that have more pixels than points
    int filesSeen_ = -1;                            // none yet
};

}  // namespace stage
