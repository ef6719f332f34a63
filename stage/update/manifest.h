// The list of the files that belong to one version of the content.
//
//   {"version": "1.2.0", "address": "https://…/", "files": {"res/publish/login.json": {"size": 5120, "sha256": "…"}, …}}
//
// The app ships one. Its address serves the newest one under the same name, "version.manifest" with the version alone, and
// every file under its hash.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "stage/files/json.h"

namespace stage {

struct ManifestFile {
    std::size_t size = 0;
    std::string sha256;
    bool operator==(const ManifestFile&) const = default;
};

struct Manifest {
    std::string version;
    std::string address;
    std::map<std::string, ManifestFile> files;
};

/// Nothing when any part of it is wrong. Files lie below "res/": only content is updated, never the program or its settings.
std::optional<Manifest> readManifest(const Json& json);
std::optional<Manifest> readManifest(const std::optional<std::string>& text);
Json jsonOf(const Manifest& manifest);

/// "1.10" is newer than "1.9".
bool isNewer(std::string_view version, std::string_view than);

std::string sha256(std::string_view bytes);

}  // namespace stage
