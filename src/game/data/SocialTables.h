#pragma once
#include <boost/describe.hpp>
#include <string>

/// What the server's own people say.
struct TalkData {
    enum Occasion { ToTheWorld = 1, Greeting };
    int id = 0;
    int occasion = 0;
    std::string text;
};
BOOST_DESCRIBE_STRUCT(TalkData, (), (id, occasion, text))
