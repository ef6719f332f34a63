// What was made from what: only changes are drawn again.
#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace art {

/// The files of one program in a folder. Two builds may share it: the second waits, and then finds nothing left to do.
class Kept {
public:
    /// `program` changes with the program that makes the files.
    Kept(std::string folder, const std::string& list, std::string program);
    ~Kept();
    Kept(const Kept&) = delete;
    Kept& operator=(const Kept&) = delete;

    /// True if the file is there and would come out the same; then it stays.
    bool holds(const std::string& file, const std::string& recipe);
    void made(const std::string& file, const std::string& recipe, const std::vector<std::string>& shapes);
    /// Takes away what an earlier run made and this one does not name, and writes the list. Returns how many files went.
    int finish();

private:
    struct Entry {
        std::uint64_t stamp = 0;
        std::vector<std::string> shapes;
    };
    std::uint64_t stampOf(const std::string& recipe, const std::vector<std::string>& shapes) const;

    std::string folder_, list_, program_;
    int lock_;
    std::map<std::string, Entry> before_, after_;
};

}  // namespace art
