// What the new player's guide leads to, and when.
#pragma once
#include <boost/describe.hpp>
#include <string>

/// One lesson. It begins at exactly that level; or once that section has been won, and then not before that level.
struct GuideGroupData {
    int id = 0;  // they follow each other
    int forLevel = 0;
    int forSectionId = 0;
    std::string windowId;  // it begins only while this window is on top; without one at once

    bool byLevel() const { return forSectionId == 0; }
};
BOOST_DESCRIBE_STRUCT(GuideGroupData, (), (id, forLevel, forSectionId, windowId))

/// What the player does next. Windows and widgets are named as in GuideParamsData.
struct GuideStepData {
    int id = 0;  // 100 × the group + the step, which counts from 1 without gaps
    std::string type;
    std::string windowId;
    std::string widgetId;
    std::string maskType;  // what stays bright: "WINDOW_MASK", "NO_MASK" for everything, else a round spot
    int babyPosition = 0;  // the corner in which she speaks: 1 and 2 above, 3 and 4 below
    std::string words;
    bool passSave = false;  // the player's progress is kept when the step has passed
    int saveTo = 0;         // as this step instead
    std::string icon;       // a new system's picture and name
    std::string name;
    int chapterId = 0;
    int sectionId = 0;
    int npcId = 0;
    double delay = 0;   // seconds that the player has to read
    std::string needs;  // "place 3": what must be so, or the step is left out; see GuideNeeds
    int elseTo = 0;     // then the lesson goes on there; past its last step it is over

    int group() const { return id / 100; }
    int step() const { return id % 100; }
};
BOOST_DESCRIBE_STRUCT(GuideStepData, (),
    (id, type, windowId, widgetId, maskType, babyPosition, words, passSave, saveTo, icon, name, chapterId, sectionId, npcId, delay, needs, elseTo))
