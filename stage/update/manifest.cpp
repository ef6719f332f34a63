#include "stage/update/manifest.h"

#include <charconv>
#include <nlohmann/json.hpp>
#include <openssl/evp.h>
#include <vector>

#include "stage/files/disk.h"

namespace stage {
namespace {

constexpr std::size_t longestFile = 256 << 20;

std::string textAt(const Json& json, const char* name)
{
    const auto found = json.find(name);
    return found != json.end() && found->is_string() ? found->get<std::string>() : "";
}

std::optional<ManifestFile> readFileEntry(const std::string& path, const Json& json)
{
    if (!path.starts_with("res/") || !staysInside(path) || !json.is_object()) return {};
    const auto size = json.find("size");
    if (size == json.end() || !size->is_number_unsigned() || size->get<std::size_t>() > longestFile) return {};
    ManifestFile file{size->get<std::size_t>(), textAt(json, "sha256")};
    if (file.sha256.size() != 64 || file.sha256.find_first_not_of("0123456789abcdef") != std::string::npos) return {};
    return file;
}

std::vector<int> numbersIn(std::string_view version)
{
    std::vector<int> numbers;
    while (!version.empty()) {
        const auto dot = version.find('.');
        const std::string_view part = version.substr(0, dot);
        std::from_chars(part.data(), part.data() + part.size(), numbers.emplace_back(0));
        version.remove_prefix(dot == version.npos ? version.size() : dot + 1);
    }
    return numbers;
}

}  // namespace

std::optional<Manifest> readManifest(const Json& json)
{
    if (!json.is_object()) return {};
    Manifest manifest{textAt(json, "version"), textAt(json, "address"), {}};
    const auto files = json.find("files");
    if (manifest.version.empty() || manifest.address.empty() || files == json.end() || !files->is_object()) return {};
    for (const auto& [path, entry] : files->items()) {
        auto file = readFileEntry(path, entry);
        if (!file) return {};
        manifest.files.emplace(path, std::move(*file));
    }
    return manifest;
}

std::optional<Manifest> readManifest(const std::optional<std::string>& text)
{
    const auto json = text ? parseJson(*text) : std::nullopt;
    return json ? readManifest(*json) : std::nullopt;
}

Json jsonOf(const Manifest& manifest)
{
    Json files = Json::object();
    for (const auto& [path, file] : manifest.files) files[path] = {{"size", file.size}, {"sha256", file.sha256}};
    return {{"version", manifest.version}, {"address", manifest.address}, {"files", std::move(files)}};
}

bool isNewer(std::string_view version, std::string_view than) { return numbersIn(version) > numbersIn(than); }

std::string sha256(std::string_view bytes)
{
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    std::string text;
    if (!EVP_Digest(bytes.data(), bytes.size(), digest, &size, EVP_sha256(), nullptr)) return text;
    for (unsigned i = 0; i < size; ++i)
        for (const int half : {digest[i] >> 4, digest[i] & 15}) text += "0123456789abcdef"[half];
    return text;
}

}  // namespace stage
