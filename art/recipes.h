// Lists of recipes: text files with one a line.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace art {

/// Calls `read` for every line that says something; its faults get the name of the file and the number of the line.
void eachLine(const std::string& file, const std::function<void(const std::string&)>& read);

/// "a{01-03}.png 40x40 star on={1|2|3}" stands for three lines; all braces of a line are dealt out together.
std::vector<std::string> dealt(const std::string& line);

/// "<number> <recipe>". Names that are no plain numbers belong to puppets alone. No file, no recipes.
void eachNumbered(const std::string& file, const std::function<void(int, const std::string&)>& read);

/// "@111" in a picture's recipe stands for that hero as he is everywhere; what is written before it counts more.
class People {
public:
    explicit People(const std::string& heroes);
    void invite(std::string& recipe) const;

private:
    std::map<int, std::string> recipes_;
};

}  // namespace art
