// All layouts of the client. Each file is read once, and worked out once for a screen width.
#pragma once
#include <memory>

#include "stage/layout/kit.h"

namespace stage::layout {

/// The name without folders and ending: "MainNew" of "publish/main/MainNew.ExportJson", "load" of "res/publish/load.json".
std::string baseName(const std::string& path);

class Library {
public:
    /// `read` gives the text of "kit.json", "load.json" and so on, and nothing where there is no such file.
    using Read = std::function<std::optional<std::string>(const std::string& file)>;
    Library(Read read, TextWidth textWidth);

    const Kit& kit() const { return kit_; }

    /// A layout as the client starts with it, without samples. Null if the file is missing or broken: that is logged, and tried again at
    /// the next call. Screens are 640 points high.
    std::shared_ptr<const Widget> open(const std::string& path, double screenWidth = 960);

    /// Drops what was read; trees that somebody holds stay.
    void forget() { files_.clear(); }

private:
    struct File {
        Widget lines;      // as read
        double width = 0;  // the screen that `ready` is worked out for
        std::shared_ptr<const Widget> ready;
    };
    Read read_;
    TextWidth textWidth_;
    Kit kit_;
    std::map<std::string, File> files_;
};

}  // namespace stage::layout
