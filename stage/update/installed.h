// What updates have installed. Every file lies under its hash, and one small record for each manifest says which files count:
// replacing the record installs all of them at once.
#pragma once
#include <string>

#include "stage/files/files.h"
#include "stage/update/manifest.h"

namespace stage {

/// The record and the folder of files that belong to one shipped manifest.
class Installed {
public:
    Installed(const Files& files, const std::string& manifestPath);

    /// Empty when nothing is installed, or not all of it is there any more.
    Manifest read() const;
    bool write(const Manifest& manifest) const;

    std::string placeOf(const ManifestFile& file) const { return folder_ + "/" + file.sha256; }
    bool has(const ManifestFile& file) const;
    /// False when the bytes are not those that the manifest promised, or the disk is full.
    bool keep(const ManifestFile& file, std::string_view bytes) const;
    std::size_t freeSpace() const;
    /// Frees the files of other versions.
    void clean(const Manifest& current, const Manifest& coming = {}) const;
    /// Forgets an installed version that the app has overtaken. Files that wait for an unfinished update stay.
    void drop(const Manifest& overtaken) const;

    // A new set is on trial until a start with it has led to the login view.
    bool beginTrial() const { return files_.save(trial_, "new"); }
    void start() const;  // after one that has failed: the set is refused
    void pause() const;  // how a start ends meanwhile says nothing about the set
    void resume() const;
    void approve() const;  // if it has been started
    bool refused(std::string_view version) const { return files_.readSaved(refused_) == version; }

private:
    bool turnTrial(std::string_view from, std::string_view to) const;

    const Files& files_;
    std::string record_, folder_, trial_, refused_;
};

/// At the start of the app, before anything is read: drops a set with which the last start has failed.
void startInstalledUpdates(const Files& files);
/// The update asks the network and the player, who may end it as they like. Then the way to the login view goes on.
void pauseTrials(const Files& files);
void resumeTrials(const Files& files);
/// The player has come as far as the login view.
void approveInstalledUpdates(const Files& files);

/// At the start of the app, and when new files shall count at once. Downloads that are older than what the app ships are left out.
void useInstalledUpdates(Files& files);

}  // namespace stage
