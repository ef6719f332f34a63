// Layout files as trees of widgets.
#pragma once
#include <memory>
#include <string>
#include <unordered_map>

#include "stage/layout/kit.h"
#include "stage/widgets/widget.h"

namespace stage {

class Files;
class Fonts;

/// Reads each file once, and hands out a new tree at every call.
class Layouts {
public:
    Layouts(Files& files, Fonts& fonts, double screenWidth);
    ~Layouts();

    /// "res/publish/X.json", "publish/X", "X": all the same. Nothing for a file that cannot be read; the next call tries again.
    std::shared_ptr<Widget> load(const std::string& path);
    bool held(const std::string& path) const;

    /// Living copies stay as they are.
    void drop(const std::string& path);
    void dropAll();

    const layout::Kit& kit();

private:
    struct File;
    std::shared_ptr<const File> read(const std::string& path);

    Files& files_;
    Fonts& fonts_;
    double width_;
    std::unique_ptr<layout::Kit> kit_;
    std::unordered_map<std::string, std::shared_ptr<const File>> pool_;
};

}  // namespace stage
