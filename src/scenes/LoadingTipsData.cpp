#include "scenes/LoadingTipsData.h"

#include <sstream>
#include <vector>

#include "stage/app.h"
#include "stage/files/files.h"

std::string LoadingTipsData::choose(int playerLevel)
{
    stage::App& app = stage::App::get();
    std::istringstream lines(app.files().read("loading_tips.tsv").value_or(""));
    std::vector<std::string> fitting;
    int level = 0;
    for (std::string tip; lines >> level && lines.get() && std::getline(lines, tip);)
        if (playerLevel > level) fitting.push_back(tip);
    return fitting.empty() ? "" : fitting[std::size_t(app.random(0, int(fitting.size()) - 1))];
}
