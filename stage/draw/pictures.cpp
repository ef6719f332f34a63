#include "stage/draw/pictures.h"

#include <algorithm>
#include <sstream>

#include "stage/draw/picture_loader.h"
#include "stage/files/disk.h"
#include "stage/files/files.h"
#include "stage/log.h"

namespace stage {
namespace {

const PictureRef nothing = std::make_shared<const Picture>();

void complain(const std::string& place) { log("broken picture: " + place); }

Picture::Source sourceOf(const std::string& place, PictureLoader& loader)
{
    return [place, &loader] {
        std::optional<Pixels> pixels = loader.take(place);
        if (!pixels) pixels = decode(readFile(place).value_or(""));
        if (pixels->width == 0) complain(place);
        return std::move(*pixels);
    };
}

/// A name and the numbers behind it, with tabs between.
template <class Take> void eachLine(const std::string& text, Take take)
{
    std::istringstream lines(text);
    for (std::string name; std::getline(lines, name, '\t');) {
        std::string rest;
        std::getline(lines, rest);
        std::istringstream numbers(rest);
        take(name, numbers);
    }
}

}  // namespace

Pictures::Pictures(Files& files, bool wait, std::function<void(const Picture&)> arrived)
    : files_(files), wait_(wait), arrived_(std::move(arrived)), loader_(std::make_unique<PictureLoader>())
{
}

Pictures::~Pictures() = default;

/// Once files have come, those that were missing may be there.
void Pictures::lookAgain()
{
    if (std::exchange(filesSeen_, files_.changes()) == files_.changes()) return;
    missing_.clear();
    std::erase_if(pictures_, [](const auto& entry) { return entry.second->empty(); });
    for (const Request& request : requests_)
        if (!request.place.empty() && !pictures_.contains(request.place)) loader_->load(request.place);
    points_.clear();
    eachLine(files_.read("pictures.tsv").value_or(""), [&](const std::string& path, std::istream& numbers) {
        Size size;
        if (numbers >> size.width >> size.height) points_[files_.find(path)] = size;
    });
}

Size Pictures::points(const std::string& place, int across, int down)
{
    const auto known = points_.find(place);
    return known != points_.end() ? known->second : Size{double(across), double(down)};
}

void Pictures::keep(const std::string& place, Pixels pixels)
{
    PictureRef& picture = pictures_[place];
    if (picture) return picture->give(std::move(pixels));  // somebody could not wait for it
    if (pixels.width == 0) {
        complain(place);
        picture = nothing;
        return;
    }
    const Size size = points(place, pixels.width, pixels.height);
    picture = std::make_shared<const Picture>(std::make_shared<const Pixels>(std::move(pixels)), size, sourceOf(place, *loader_));
}

/// Much of what a layout names is hidden, and never drawn.
void Pictures::announce(const std::string& place)
{
    const auto [across, down] = sizeOf(readStart(place, bytesForSize));
    if (across <= 0) return keep(place, decode(readFile(place).value_or("")));
    pictures_[place] = std::make_shared<const Picture>(sourceOf(place, *loader_), across, down, points(place, across, down));
}

PictureRef Pictures::get(const std::string& path)
{
    if (path.empty()) return nothing;
    lookAgain();
    for (const auto& [place, sheet] : sheets_)
        if (const auto frame = sheet->find(path); frame != sheet->end()) return frame->second;
    const std::string place = files_.find(path);
    if (place.empty()) {
        if (missing_.insert(path).second) log("missing picture: " + path);
        return nothing;
    }
    if (!pictures_.contains(place)) announce(place);
    return pictures_[place];
}

SheetRef Pictures::sheet(const std::string& path)
{
    const std::string place = files_.find(withEnding(path, ".frames"));
    if (const auto known = sheets_.find(place); known != sheets_.end()) return known->second;
    auto frames = std::make_shared<Sheet>();
    const PictureRef whole = get(withEnding(path, ".png"));
    if (whole->empty()) return frames;
    eachLine(readFile(place).value_or(""), [&](const std::string& name, std::istream& numbers) {
        Rect part;
        if (numbers >> part.x >> part.y >> part.width >> part.height) frames->emplace(name, std::make_shared<const Picture>(whole, part));
    });
    if (frames->empty()) log("no frames: " + withEnding(path, ".frames"));
    return sheets_[place] = frames;
}

void Pictures::request(const std::string& path, std::string picture, std::function<void()> answer, Owner owner)
{
    std::string place = files_.find(picture);
    const auto known = pictures_.find(place);
    if (!place.empty() && (known == pictures_.end() || known->second->fresh())) loader_->load(place);
    requests_.push_back({path, std::move(place), std::move(answer), std::move(owner)});
}

void Pictures::load(const std::string& path, Done done, Owner owner)
{
    request(
        path, path,
        [this, path, done = std::move(done)] {
            const PictureRef picture = get(path);
            done(path, !picture->empty(), picture);
        },
        std::move(owner));
}

void Pictures::loadSheet(const std::string& path, SheetDone done, Owner owner)
{
    request(
        path, withEnding(path, ".png"),
        [this, path, done = std::move(done)] {
            const SheetRef frames = sheet(path);
            done(path, !frames->empty(), frames);
        },
        std::move(owner));
}

void Pictures::readSoon(const Picture& picture)
{
    const auto own = std::ranges::find_if(pictures_, [&](const auto& entry) { return entry.second.get() == &picture; });
    if (own != pictures_.end()) loader_->load(own->first);
}

bool Pictures::answer()
{
    std::vector<Request> due, rest;
    for (Request& request : requests_) (request.place.empty() || pictures_.contains(request.place) ? due : rest).push_back(std::move(request));
    requests_ = std::move(rest);
    for (const Request& request : due)
        if (!request.owner.gone()) guard(request.answer);
    return !due.empty();
}

void Pictures::deliverLoaded()
{
    lookAgain();
    while (auto loaded = loader_->next(wait_)) {
        keep(loaded->place, std::move(loaded->pixels));
        arrived_(*pictures_[loaded->place]);
    }
    answer();
}

void Pictures::deliverHeld()
{
    // An answer may ask for the next picture. Somebody who never stops asking goes on in the next frame.
    for (int round = 0; round < 100 && answer();) ++round;
}

void Pictures::dropUnused()
{
    const auto wanted = [this](const std::string& place) {
        return std::any_of(requests_.begin(), requests_.end(), [&](const Request& request) { return request.place == place; });
    };
    std::erase_if(pictures_, [&](const auto& entry) { return entry.second.use_count() == 1 && !wanted(entry.first); });
}

void Pictures::dropUnusedSheets()
{
    std::erase_if(sheets_, [](const auto& entry) {
        const auto shown = [](const auto& frame) { return frame.second.use_count() > 1; };
        return entry.second.use_count() == 1 && std::none_of(entry.second->begin(), entry.second->end(), shown);
    });
}

}  // namespace stage
