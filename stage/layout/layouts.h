// All layout files of the client.
#pragma once
#include <memory>
#include <string>
#include <unordered_map>

#include "stage/draw/text_style.h"
#include "stage/layout/kit.h"
#include "stage/widgets/widget.h"

namespace stage {

class Files;
class Fonts;

class Layouts {
public:
    /// Full-screen views are worked out for this display.
    Layouts(Files& files, Fonts& fonts, const layout::Display& display);

    /// A new tree at every call; the file is read once. "DaoJu" is layouts/DaoJu.json. Nothing for a file that cannot be read; the next call
    /// tries again.
    std::shared_ptr<Widget> load(const std::string& name);

    /// Whether it would show all that is meant to be there: its file can be read, and the kit has what it names.
    bool isWhole(const std::string& name);

    // Read again when they are asked for. Living widgets stay as they are.
    void drop(const std::string& name);
    void dropAll() { pool_.clear(); }

    /// A text style of the kit, for texts that the code makes.
    TextStyle style(const std::string& name) const;

private:
    layout::Kit readKit();
    layout::Widget read(const std::string& name, layout::Problems& problems);

    Files& files_;
    Fonts& fonts_;
    const layout::Display display_;
    layout::Kit kit_;
    std::unordered_map<std::string, std::shared_ptr<const layout::Widget>> pool_;
};

}  // namespace stage
