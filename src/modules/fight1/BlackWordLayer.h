// The field turns black, and the story tells a few lines.
#pragma once
#include <functional>
#include <vector>

#include "protocol/services/fight.h"
#include "stage/node.h"
#include "stage/touch.h"

class BlackWordLayer : public stage::Node {
public:
    /// Takes every touch until it has left again by itself.
    static void show(stage::Node& layer, std::vector<protocol::CaptionVo> words, std::function<void()> done);

    BlackWordLayer(std::vector<protocol::CaptionVo> words, std::function<void()> done);

private:
    void showNext();

    std::vector<protocol::CaptionVo> words_;
    std::size_t next_ = 0;
    std::function<void()> done_;
    std::shared_ptr<stage::ColorLayer> mask_;
    std::shared_ptr<stage::TouchListener> block_;
};
