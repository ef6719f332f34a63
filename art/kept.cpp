#include "art/kept.h"

#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <sys/file.h>
#include <unistd.h>

#include "art/file.h"
#include "art/shape.h"

namespace art {

namespace fs = std::filesystem;

// The list has one line a file: "<stamp> <file> <shape> <shape>".
Kept::Kept(std::string folder, const std::string& list, std::string program)
    : folder_(std::move(folder) + "/"), list_(folder_ + list + ".manifest"), program_(std::move(program))
{
    fs::create_directories(folder_);
    lock_ = open((folder_ + "." + list + ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
    flock(lock_, LOCK_EX);
    std::ifstream in(list_);
    for (std::string line; std::getline(in, line);) {
        std::istringstream words(line);
        Entry entry;
        std::string file;
        words >> entry.stamp >> file;
        for (std::string shape; words >> shape;) entry.shapes.push_back(shape);
        before_.emplace(file, std::move(entry));
    }
}

Kept::~Kept() { close(lock_); }

std::uint64_t Kept::stampOf(const std::string& recipe, const std::vector<std::string>& shapes) const
{
    std::string all = program_ + '|' + recipe;
    for (const std::string& shape : shapes) all += '|' + shapeText(shape);
    std::uint64_t hash = 14695981039346656037u;
    for (const char c : all) hash = (hash ^ static_cast<unsigned char>(c)) * 1099511628211u;
    return hash;
}

bool Kept::holds(const std::string& file, const std::string& recipe)
{
    const auto known = before_.find(file);
    if (known == before_.end() || stampOf(recipe, known->second.shapes) != known->second.stamp || !fs::exists(folder_ + file)) return false;
    after_.insert(*known);
    return true;
}

void Kept::made(const std::string& file, const std::string& recipe, const std::vector<std::string>& shapes)
{
    after_[file] = {stampOf(recipe, shapes), shapes};
}

int Kept::finish()
{
    int removed = 0;
    for (const auto& [file, entry] : before_)
        if (!after_.contains(file)) removed += fs::remove(folder_ + file);
    std::ostringstream out;
    for (const auto& [file, entry] : after_) {
        out << entry.stamp << ' ' << file;
        for (const std::string& shape : entry.shapes) out << ' ' << shape;
        out << '\n';
    }
    saveText(out.str(), list_);
    return removed;
}

}  // namespace art
