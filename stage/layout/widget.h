// A widget of a layout, from the line that asks for it to the numbers that the client works with.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace stage::layout {

using Json = nlohmann::ordered_json;  // the first key of a line names its piece, so order counts

enum class Kind { Panel, Button, Image, Text, Number, Bar, List, Scroll, Pager, Field, Check };
std::optional<Kind> kindNamed(const std::string& word);  // "panel", "button" and so on
const char* wordFor(Kind kind);
enum class Flow { Stack, Row, Column, Grid };

struct Box {  // from the lower left corner, y upward, in points
    double x = 0, y = 0, w = 0, h = 0;
    double right() const { return x + w; }
    double top() const { return y + h; }
};

/// How one property of a widget changes over the frames of a timeline, 30 a second.
struct Track {
    enum class Property { Move, Scale, Turn, Opacity } property;  // Move counts from the widget's own place
    struct Key {
        double frame, x, y;  // y of Move only
    };
    std::vector<Key> keys;
    std::pair<double, double> at(double frame) const;
    double length() const { return keys.empty() ? 0 : keys.back().frame; }
};

struct Widget {
    Kind kind = Kind::Panel;
    std::string name;

    // Look and behaviour.
    std::string words, style, align;  // align: left, centre, right; empty as the style says
    std::string pic, dull, ticked;    // pictures: usual, switched off, ticked
    std::string idle;                 // below the words that tell of an empty list
    std::string like;                 // the sample's picture: what the code puts there stretches like it
    std::uint32_t tint = 0xffffff;
    double opacity = 255, scale = 1, turn = 0, share = 100;  // share: how full a bar is
    double padX = 0, padY = 0;                               // room between the edge and the words
    int z = 0, tag = 0, lines = 1, limit = 0;                // limit: characters that a field takes, 0 any number
    bool middle = false;                                     // a text of several lines that stands in a row: in the middle when it is short
    bool hidden = false, enabled = true, bright = true, secret = false;
    bool main = false;                                    // the button that the Enter key taps for the fields beside it
    bool back = false;                                    // the button that the key for going back taps
    bool card = false;                                    // a panel answers as a whole; the button is what the card is for on which it lies
    bool tap = false, pass = false;                       // an image or panel takes touches; hands them on to what lies behind
    bool sideways = false, bounce = true, clip = false;   // of lists and other areas that scroll; of panels
    std::map<std::string, std::vector<Track>> timelines;  // by name
    Flow flow = Flow::Stack;                              // a named row or column can be lined up again, with its gap
    double gap = 0;
    std::optional<bool> together;  // a row or column that closes up around what the code writes or hides
    bool follows = false;          // stands in such a row: a text is as wide as its words, a group stays one widget

    // What it gets.
    double x = 0, y = 0, anchorX = 0, anchorY = 0;  // in its parent
    Box box;                                        // in the window
    double innerW = 0, innerH = 0;                  // of a scroll: as large as its content
    std::vector<Widget> has;

    // What the line asked for.
    std::optional<double> w, h, grow;
    bool fit = false;  // as small as its content, also where it could fill its room
    Json at;
    std::string on, anchor, pack;
    double offX = 0, offY = 0;
    int cols = 1;

    // For drawings and lint only.
    std::string longest, fill;                    // the longest words to expect; the row that a list shows
    int show = 0;                                 // number of the samples shown
    bool sampleWords = false, samplePic = false;  // the code sets them
    bool cover = false, pattern = false;          // hides what lies behind; is copied into a list by the code
    std::string either, choice;                   // of siblings with one `either` only those with one `choice` are seen
};

using Problems = std::vector<std::string>;

void visit(const Widget& widget, const std::function<void(const Widget&)>& see);

}  // namespace stage::layout
