// How far an area is scrolled along its one direction, and how that changes: under a finger, by its own swing, or as the code says.
#pragma once

namespace stage {

class ScrollMotion {
public:
    bool bounce = true;

    double at() const { return at_; }        // points from the start
    double range() const { return range_; }  // and how many there are; 0 if the content fits
    void setRange(double range);

    void put(double at);                 // exactly as given, and at rest
    void go(double to, double seconds);  // at even speed
    void settle(double to);              // by itself, from the present speed
    void grab();                         // the finger is on it
    void drag(double by);
    void release();

    enum class State { Resting, Held, Swinging, Settling, Going };
    State state() const { return state_; }
    bool byFinger() const { return byFinger_; }  // what moves it began under a finger
    double speed() const { return speed_; }      // in points a second
    void step(double seconds);

private:
    double limited(double at) const;
    void rest();

    State state_ = State::Resting;
    double at_ = 0, range_ = 0, speed_ = 0;
    double travel_ = 0;  // under the finger, since the last step
    double from_ = 0, to_ = 0, elapsed_ = 0, duration_ = 0;
    bool byFinger_ = false, released_ = false;
};

}  // namespace stage
