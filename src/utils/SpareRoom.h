// A box is as high as what it has to show.
#pragma once

namespace stage {
class ListView;
class Node;
}  // namespace stage

/// Makes a part of a window lower by that much, and every frame around it as well. What stands above and below comes nearer, so that the box
/// stays in the middle of its layout. Less than nothing takes room back that was given up before.
void giveUpRoom(stage::Node& layout, stage::Node& part, double spare);
/// What its rows leave free.
void giveUpRoom(stage::Node& layout, stage::ListView& list);

/// Where a foot has no buttons: the part reaches down to where they would end, and takes the frame around it along.
void reachDown(stage::Node& part, const stage::Node& button);
