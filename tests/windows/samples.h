// Every window of the client as a player can see it. A feature's samples stand in a file of their own, <feature>_samples.cpp, and enter
// themselves:
//
//     const Samples mail([] {
//         return std::vector<Sample>{{"MailView", "", [] { MailModule::openMailView(); }}};
//     });
#pragma once
#include <algorithm>
#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

#include "protocol/services/common.h"
#include "protocol/services/player.h"

struct ItemData;

struct Sample {
    std::string window;  // its name for SceneManager
    std::string values;  // what it shows, for messages and pictures: the shortest, the longest
    std::function<void()> open;
    std::string box{};  // the button of a box inside the window that is to be seen too
};

/// Enters a feature's windows. The list is made after a login.
struct Samples {
    explicit Samples(std::function<std::vector<Sample>()> list);
};

std::vector<Sample> windowSamples();
/// The first one of that window, if no values are named.
void openSample(const std::string& window, const std::string& values = {});

/// For pages and boxes that only a tap leads to: taps that widget of the window as soon as the window has its data.
void tapSoon(const std::string& window, const std::string& widget);

/// What a sample shows of the player's own. After damaged answers he may not have got it: that is an error, and nothing opens.
template <class Pointer> Pointer owned(Pointer found)
{
    if (!found) throw std::runtime_error("the player has not got what the sample shows");
    return found;
}
/// The first that fits.
template <class List, class Fits> auto owned(const List& all, Fits fits)
{
    const auto found = std::ranges::find_if(all, fits);
    return owned(found == all.end() ? nullptr : *found);
}

// The longest of what the tables hold.
const ItemData& longestItem(const std::function<bool(const ItemData&)>& fits);
const ItemData& longestItem(std::string_view kind);
/// Up to eight things of several kinds.
std::vector<protocol::DropItemVo> drops(std::size_t amount, int count);

/// Opens it as another player would see it.
void openAs(const std::function<void(protocol::PlayerInfo&)>& change, const std::function<void()>& open);
