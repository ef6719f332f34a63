// The numbers of the battle, and names in picture fonts.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "stage/node.h"

struct ArtisticNumUtil {
    enum class Kind { Plain = 0, Critical = 1, Poison = 2 };

    static std::shared_ptr<stage::Node> getNomalNum(std::int64_t number);
    /// What an actor loses or, with `heal`, wins; critical and poisoned hits have a head above the number.
    static std::shared_ptr<stage::Node> getArtisticNum(std::int64_t value, bool heal, Kind kind);
    static std::shared_ptr<stage::Node> getArtisticSkillWord(const std::string& text);
    static std::shared_ptr<stage::Node> getArtisticChapterName(const std::string& text);
};
