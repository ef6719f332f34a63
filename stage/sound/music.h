// Music: one piece goes into the next, and all step back for what matters more.
#pragma once
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "stage/sound/tune.h"

namespace stage {

class Music {
public:
    /// While another piece still plays, the two change over.
    void play(std::unique_ptr<Tune> tune);
    void stop();
    void hold(bool hold);
    /// Softer by 12 dB for so many seconds.
    void stepBack(double seconds);
    /// The audio thread: pairs of samples, left and right.
    void operator()(float* samples, std::size_t pairs);

private:
    struct Voice {
        std::unique_ptr<Tune> tune;
        float share;  // of the way from silence
        bool leaves = false;
    };

    std::mutex door_;
    std::vector<Voice> voices_;
    std::vector<float> one_;
    std::size_t back_ = 0;           // pairs for which the music still stays back
    float distance_ = 1, open_ = 1;  // what is left of it there, and while it is held
    bool held_ = false;
};

}  // namespace stage
