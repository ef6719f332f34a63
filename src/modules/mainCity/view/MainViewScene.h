#pragma once
#include <functional>
#include <string>
#include <vector>

#include "stage/draw/picture.h"
#include "stage/node.h"

class NpcView;

/// The street: hills, roofs and road, which follow the finger at speeds of their own, and the people who stand there.
class MainViewScene : public stage::Node {
public:
    explicit MainViewScene(std::function<void()> complete) : complete_(std::move(complete)) {}
    /// What cannot be loaded is left out.
    void load();

    double width() const { return width_; }
    NpcView* getNpcById(int npcId);

private:
    void build();
    void showNpcs();

    std::function<void()> complete_;
    std::vector<stage::PictureRef> pictures_;
    std::size_t loaded_ = 0;
    std::vector<std::shared_ptr<NpcView>> npcs_;
    double width_ = 0;
};
