// How far an area is scrolled along its one direction, and how that changes: under a finger, by its own swing, or as the code says.
#pragma once

namespace stage {

class ScrollMotion {
public:
    enum class State { Resting, Held, Swinging, Settling, Going };

    bool bounce = true;

    double at() const { return at_; }        // points from the start
    double range() const { return range_; }  // how far it can go; 0 if the content fits
    double speed() const { return speed_; }  // points a second
    State state() const { return state_; }
    bool byFinger() const { return byFinger_; }  // what moves it, or moved it last, was a finger
    bool atEnd() const;
    void setRange(double range);

    void put(double at);                 // exactly as given, and at rest
    void go(double to, double seconds);  // at even speed
    void settle(double to);              // from its present speed, without swinging over

    void roll(double by);  // on from where it is going

    void grab();
    void drag(double by);
    void release();

    void step(double seconds);

private:
    double limited(double at) const;
    void stopAt(double at);
    void swing(double seconds);
    void approach(double seconds);

    State state_ = State::Resting;
    double at_ = 0, range_ = 0, speed_ = 0;
    double finger_ = 0, travel_ = 0;  // where the finger would have it; what it did since the last step
    double from_ = 0, to_ = 0, elapsed_ = 0, duration_ = 0;
    bool byFinger_ = false, released_ = false;
};

}  // namespace stage
