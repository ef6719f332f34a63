#include "art/draw/draw.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "art/file.h"
#include "art/skin.h"
#include "art/version.h"

namespace art {
namespace {

namespace fs = std::filesystem;

std::uint64_t hashOf(std::uint64_t hash, const std::string& text)
{
    for (const char c : text) hash = (hash ^ static_cast<unsigned char>(c)) * 1099511628211u;
    return hash;
}

/// What a picture was drawn from: recipe, program, and the text of each shape that it turned out to need.
std::uint64_t stampOf(const Picture& p, const std::vector<std::string>& shapes)
{
    std::ostringstream all;
    all << version << '|' << p.recipe << '|' << p.w << 'x' << p.h << '|' << p.bleedX << ',' << p.bleedY << '|' << p.density;
    for (const std::string& shape : shapes) all << '|' << shapeText(shape);
    return hashOf(14695981039346656037u, all.str());
}

struct Entry {
    std::uint64_t stamp = 0;
    std::vector<std::string> shapes;
};

/// One line a file: "<stamp> <file> <shape> <shape>".
std::map<std::string, Entry> readManifest(const fs::path& file)
{
    std::map<std::string, Entry> manifest;
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);) {
        std::istringstream words(line);
        Entry entry;
        std::string name;
        words >> entry.stamp >> name;
        for (std::string shape; words >> shape;) entry.shapes.push_back(shape);
        manifest.emplace(name, std::move(entry));
    }
    return manifest;
}

void writeText(const fs::path& file, const std::string& text)
{
    fs::create_directories(file.parent_path());
    const fs::path half = file.string() + ".part";
    std::ofstream(half) << text;
    fs::rename(half, file);
}

void writeManifest(const fs::path& file, const std::map<std::string, Entry>& manifest)
{
    std::ostringstream out;
    for (const auto& [name, entry] : manifest) {
        out << entry.stamp << ' ' << name;
        for (const std::string& shape : entry.shapes) out << ' ' << shape;
        out << '\n';
    }
    writeText(file, out.str());
}

/// Two builds may share one folder: the second waits, and then finds nothing left to do.
class FolderLock {
public:
    explicit FolderLock(const fs::path& folder) : file_(open((folder / ".pictures.lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644))
    {
        flock(file_, LOCK_EX);
    }
    ~FolderLock() { close(file_); }
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int file_;
};

}  // namespace

void drawPicture(const Canvas& canvas, const Picture& p)
{
    Scope scope(canvas, p.density * p.bleedX, p.density * p.bleedY, p.density);
    if (!paint(canvas, p.recipe, p.w, p.h)) throw std::runtime_error("unknown recipe: " + p.recipe);
}

Drawn drawAll(const Plan& plan, const std::string& folder)
{
    fs::create_directories(folder);
    const FolderLock lock(folder);
    const fs::path list = fs::path(folder) / "pictures.manifest";
    const std::map<std::string, Entry> before = readManifest(list);
    std::map<std::string, Entry> after;
    std::vector<const Picture*> todo;
    for (const Picture& picture : plan.pictures) {
        const auto known = before.find(picture.file);
        if (known != before.end() && stampOf(picture, known->second.shapes) == known->second.stamp && fs::exists(fs::path(folder) / picture.file))
            after.insert(*known);
        else todo.push_back(&picture);
    }
    Drawn sum{.kept = int(after.size())};
    // Large ones first, so that no core is left alone with a map at the end.
    std::stable_sort(
        todo.begin(), todo.end(), [](const Picture* a, const Picture* b) { return a->w * a->h * a->density > b->w * b->h * b->density; });

    // OpenMP here, because the colour reduction uses it too: inside this loop it then keeps to its one core.
#pragma omp parallel for schedule(dynamic)
    for (std::size_t i = 0; i < todo.size(); ++i) {
        const Picture& picture = *todo[i];
        try {
            const ShapesUsed used;
            const Canvas canvas(int(std::ceil(picture.density * (picture.w + 2 * picture.bleedX))),
                int(std::ceil(picture.density * (picture.h + 2 * picture.bleedY))));
            drawPicture(canvas, picture);
            save(canvas, (fs::path(folder) / picture.file).string());
            const std::vector<std::string> shapes = used.names();
#pragma omp critical
            after[picture.file] = {stampOf(picture, shapes), shapes}, ++sum.drawn;
        } catch (const std::exception& e) {
#pragma omp critical
            std::fprintf(stderr, "%s: %s\n", picture.file.c_str(), e.what()), ++sum.failed;
        }
    }
    for (const auto& [name, text] : plan.texts) writeText(fs::path(folder) / name, text);
    for (const auto& [name, entry] : before)
        if (!after.contains(name)) sum.removed += fs::remove(fs::path(folder) / name);
    writeManifest(list, after);
    return sum;
}

}  // namespace art
