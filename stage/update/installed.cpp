#include "stage/update/installed.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>

namespace stage {
namespace {

/// Where the shipped manifests lie, the start-up patch first: its version is the one that the login sends.
constexpr const char* patchManifest = "patch/project.manifest";
constexpr const char* packManifest = "packet/packetProject.manifest";

}  // namespace

Installed::Installed(const Files& files, const std::string& manifestPath)
    : files_(files),
      record_(manifestPath == patchManifest ? "version.manifest" : std::filesystem::path(manifestPath).stem().string() + ".version"),
      folder_(files.savedPlace("updates/" + std::filesystem::path(manifestPath).stem().string())),
      trial_(record_ + ".trial"),
      refused_(record_ + ".refused")
{
}

Manifest Installed::read() const
{
    const auto manifest = readManifest(files_.readSaved(record_));
    if (!manifest || !std::ranges::all_of(manifest->files, [&](const auto& entry) { return has(entry.second); })) return {};
    return *manifest;
}

bool Installed::write(const Manifest& manifest) const { return files_.save(record_, writeJson(jsonOf(manifest))); }

bool Installed::has(const ManifestFile& file) const
{
    const auto bytes = readFile(placeOf(file));
    return bytes && bytes->size() == file.size && sha256(*bytes) == file.sha256;
}

bool Installed::keep(const ManifestFile& file, std::string_view bytes) const
{
    return bytes.size() == file.size && sha256(bytes) == file.sha256 && writeFile(placeOf(file), bytes);
}

std::size_t Installed::freeSpace() const
{
    std::error_code unknown;
    std::filesystem::create_directories(folder_, unknown);
    return std::size_t(std::filesystem::space(folder_, unknown).available);  // as much as there can be, where nobody knows
}

void Installed::start() const
{
    if (!files_.readSaved(trial_) || turnTrial("new", "started") || turnTrial("paused", "started")) return;
    const auto failed = readManifest(files_.readSaved(record_));
    if (failed) files_.save(refused_, failed->version);
    if (failed) drop(*failed);
    std::error_code ignored;
    std::filesystem::remove(files_.savedPlace(trial_), ignored);
}

bool Installed::turnTrial(std::string_view from, std::string_view to) const
{
    if (files_.readSaved(trial_) != from) return false;
    files_.save(trial_, to);
    return true;
}

void Installed::pause() const { turnTrial("started", "paused"); }
void Installed::resume() const { turnTrial("paused", "started"); }

void Installed::approve() const
{
    std::error_code ignored;
    if (files_.readSaved(trial_) == "started") std::filesystem::remove(files_.savedPlace(trial_), ignored);
}

void Installed::clean(const Manifest& current, const Manifest& coming) const
{
    std::set<std::string> wanted;
    for (const Manifest* manifest : {&current, &coming})
        for (const auto& [path, file] : manifest->files) wanted.insert(file.sha256);
    std::error_code ignored;
    for (const auto& item : std::filesystem::directory_iterator(folder_, ignored))
        if (!wanted.contains(item.path().filename().string())) std::filesystem::remove(item.path(), ignored);
}

void Installed::drop(const Manifest& overtaken) const
{
    std::error_code ignored;
    std::filesystem::remove(files_.savedPlace(record_), ignored);
    for (const auto& [path, file] : overtaken.files) std::filesystem::remove(placeOf(file), ignored);
}

void startInstalledUpdates(const Files& files)
{
    for (const char* path : {patchManifest, packManifest}) Installed(files, path).start();
}

void pauseTrials(const Files& files)
{
    for (const char* path : {patchManifest, packManifest}) Installed(files, path).pause();
}

void resumeTrials(const Files& files)
{
    for (const char* path : {patchManifest, packManifest}) Installed(files, path).resume();
}

void approveInstalledUpdates(const Files& files)
{
    for (const char* path : {patchManifest, packManifest}) Installed(files, path).approve();
}

void useInstalledUpdates(Files& files)
{
    Files::Downloads downloads;
    for (const char* path : {patchManifest, packManifest}) {
        const Installed installed(files, path);
        const Manifest manifest = installed.read();
        const auto shipped = readManifest(files.readShipped(path));
        if (!shipped || manifest.version.empty()) continue;
        if (isNewer(manifest.version, shipped->version))
            for (const auto& [name, file] : manifest.files) downloads.try_emplace(name, installed.placeOf(file));
        else installed.drop(manifest);
    }
    files.useDownloads(std::move(downloads));
}

}  // namespace stage
