#pragma once
#include <string>

#include "game/data/DataCache.h"
#include "stage/puppets/figure.h"
#include "stage/widgets/panel.h"

/// Somebody on the street of the main city who leads to a feature when tapped.
class NpcView : public stage::Node {
public:
    explicit NpcView(const NpcData& npc);

    int getId() const;
    stage::Vec2 getGuidePoint() const;
    stage::Widget& getView() { return *clickSprite_; }  // where it can be tapped

    static std::string figureOf(const NpcData& npc);

private:
    void showDot();
    void touched(stage::Phase phase, const stage::Touch& touch);

    const NpcData& npc_;
    std::shared_ptr<stage::Figure> armature_;
    std::shared_ptr<stage::Panel> clickSprite_;
    bool canClick_ = true;  // the finger has not begun to scroll
};
