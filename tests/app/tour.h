// A journey through the client, one step a line; see tests/tours/README.md.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "test_app.h"

class Tour {
public:
    struct Options {
        Shape shape;
        std::string shots;  // a folder for the pictures; none are saved without it
        std::string sound;  // a file for what the sound card gets: two floats for each moment, 44100 a second
        /// Opens a window as a sample shows it.
        std::function<void(const std::string& window, const std::string& values)> open;
    };
    explicit Tour(Options options);

    /// Throws with the line's number and the reason when a line does not hold, and leaves a picture of that moment.
    void run(const std::string& script);

    TestApp& app() { return app_; }

private:
    void listen();
    void line(const std::vector<std::string>& words, const std::string& text);
    void fight(const std::string& kind, const std::string& id);
    void tap(const std::string& name);
    void hear(const std::string& name, double seconds);
    void follow(const std::string& name, double seconds);
    void home();
    void played(double mostMinutes);

    Options options_;
    TestApp app_;
    bool started_ = false;
    int taps_ = 0;
    const std::int64_t begun_ = app_.app().clock().milliseconds();
};

/// Words with blanks in them stand in double quotes; "#" begins a comment.
std::vector<std::string> splitWords(const std::string& line);
