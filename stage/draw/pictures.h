// The pictures in memory: each file is loaded once, behind the scenes or at once, and stays for as long as somebody shows it.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "stage/draw/picture.h"
#include "stage/lifetime.h"

namespace stage {

class Files;

/// A picture's frames by their names.
using Sheet = std::map<std::string, PictureRef, std::less<>>;
using SheetRef = std::shared_ptr<const Sheet>;

class Pictures {
public:
    /// Never called inside the loading call, and exactly once, also for a missing or broken file: then `loaded` is false and the picture empty.
    using Done = std::function<void(const std::string& path, bool loaded, const PictureRef& picture)>;
    using SheetDone = std::function<void(const std::string& path, bool loaded, const SheetRef& sheet)>;

    /// With `wait`, loads asked for in one frame are always answered in the next: a clock stepped by hand gives the same frames every time.
    Pictures(Files& files, bool wait);
    ~Pictures();

    /// At once, by the path of its file or the name of a frame of a sheet in memory. Never null: a missing one is empty, and logged once.
    PictureRef get(const std::string& path);
    SheetRef sheet(const std::string& path);

    /// In the background. A picture already in memory is answered in the same frame, before drawing.
    void load(const std::string& path, Done done, Owner owner = {});
    void loadSheet(const std::string& path, SheetDone done, Owner owner = {});

    /// Nothing that somebody holds or shows is dropped.
    void dropUnused();
    void dropUnusedSheets();
    /// Files have come: looks again for those that were missing.
    void forgetMissing();

    // The two points of the frame at which loads are answered: with the other news from outside, and just before layout and drawing.
    void deliverLoaded();
    void deliverHeld();

private:
    struct Worker;
    struct Entry;
    struct Request;
    Entry& entry(const std::string& path);

    Files& files_;
    bool wait_;
    std::unique_ptr<Worker> worker_;
    std::unordered_map<std::string, std::shared_ptr<Entry>> entries_;
};

}  // namespace stage
