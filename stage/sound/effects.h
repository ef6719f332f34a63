// Effects: recordings that are heard once, many of them together.
#pragma once
#include <memory>
#include <mutex>
#include <vector>

#include "stage/sound/tune.h"

namespace stage {

class Effects {
public:
    /// From this pair of samples on. False when too many play already: then it is not heard.
    bool play(std::shared_ptr<const Recording> recording, std::size_t from);
    /// Those that play now; later ones are heard.
    void hold(bool hold);
    /// The audio thread: adds them to the pairs of samples, left and right.
    void operator()(float* samples, std::size_t pairs);

private:
    struct Voice {
        std::shared_ptr<const Recording> recording;
        std::size_t next;  // of its samples
        bool held = false;
    };

    std::mutex door_;
    std::vector<Voice> voices_;
};

}  // namespace stage
