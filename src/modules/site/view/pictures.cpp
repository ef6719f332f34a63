#include "modules/site/view/pictures.h"

#include <array>
#include <map>

#include "game/rules/Site.h"

namespace site {

namespace {

std::string icon(const std::string& name) { return name.empty() ? name : "images/NewUi/Icon/" + name + ".png"; }
std::string text(const std::string& name) { return name.empty() ? name : "images/NewUi/Text/" + name + ".png"; }

/// Both count from 1.
constexpr std::array<const char*, 5> types{"", "shangye", "gongye", "nongye", "junshi"}, features{"", "mingyi", "caifeng", "xuezhe", "mingjiang"};
std::string one(const std::array<const char*, 5>& names, const char* prefix, int number)
{
    return number > 0 && number < int(names.size()) ? std::string(prefix) + names[std::size_t(number)] : "";
}

}  // namespace

std::string cityIcon(const std::string& name) { return icon(name); }
std::string typeIcon(int type) { return icon(one(types, "icon_dp", type)); }
std::string featureIcon(int feature) { return icon(one(features, "icon_dp", feature)); }
std::string typeName(int type) { return text(one(types, "text_dp", type)); }
std::string featureName(int feature) { return text(one(features, "text_dp", feature)); }

CityTitle cityTitle(int siteId)
{
    static const std::map<int, std::pair<const char*, const char*>> titles = {{1, {"text_dpyingtianfu", "text_qyingtianfu"}},
        {2, {"text_dpyangguxian", "text_qyangguxian"}}, {3, {"text_dpqinghexian", "text_qqinghexian"}}, {4, {"text_dpcangzhou", "text_qcangzhou"}},
        {5, {"text_dpdongchangfu", "text_qdongchangfu"}}, {6, {"text_dpjiangzhou", "text_qdjiangzhou"}}, {7, {"text_dpjizhou", "text_qjizhou"}},
        {8, {"text_dpbianjing", "text_qbianjing"}}};
    const auto title = titles.find(siteId);
    return title == titles.end() ? CityTitle{} : CityTitle{text(title->second.first), text(title->second.second)};
}

SpecialtyIcon specialtyIcon(int kind)
{
    static const std::map<int, const char*> icons = {{2, "yuanbao"}, {1, "yinliang"}, {1218, "yingxiong"}, {1083, "yingxiong"}, {1078, "yingxiong"},
        {3, "xinghun"}, {1003, "jinjiedan"}, {5, "weiwang"}, {4204, "zhuangbei"}, {1079, "zhuangbei"}, {2309, "zhuangbei"}, {2108, "zhuangbei"},
        {1084, "zhuangbei"}, {1085, "shiwu"}, {1080, "shiwu"}, {1632, "shiwu"}, {rules::goldBag, "jinfudai"}, {rules::silverBag, "yinfudai"}};
    const auto found = icons.find(kind);
    if (found == icons.end()) return {};
    const std::string name = std::string("icon_tc") + found->second;
    return {icon(name), icon(name + "1")};
}

std::string gradeRing(int grade)
{
    constexpr std::array<const char*, 4> colors{"", "zi", "lan", "lv"};
    return grade > 0 && grade < int(colors.size()) ? std::string("images/NewUi/BackGround/bg_effguangquan") + colors[std::size_t(grade)] + ".png"
                                                   : "";
}

}  // namespace site
