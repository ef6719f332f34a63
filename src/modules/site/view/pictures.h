// Which pictures stand for what in the territory. Empty where there is none.
#pragma once
#include <string>

namespace site {

std::string cityIcon(const std::string& name);
std::string typeIcon(int type);
std::string featureIcon(int feature);
std::string typeName(int type);
std::string featureName(int feature);

struct CityTitle {
    std::string title, name;  // over a dialog, and small
};
CityTitle cityTitle(int siteId);

struct SpecialtyIcon {
    std::string normal, pressed;
};
SpecialtyIcon specialtyIcon(int kind);
std::string gradeRing(int grade);

}  // namespace site
