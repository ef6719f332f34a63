#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

/// How a hero is drawn, named and heard.
struct HeroLooks {
    std::string resAvatar;
    std::string nickname;
    std::string starName;
    std::string starIntro;
    std::string phrasesSound;
    std::array<std::string, 5> skillSounds;  // by action type of the skill
};
BOOST_DESCRIBE_STRUCT(HeroLooks, (), (resAvatar, nickname, starName, starIntro, phrasesSound, skillSounds))
