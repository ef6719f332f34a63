#include "server/names.h"

#include <iterator>

#include "protocol/game_model_const.h"

namespace server {
namespace {

constexpr const char* families[] = {"赵", "钱", "孙", "李", "周", "吴", "郑", "王", "冯", "陈", "卫", "蒋", "沈", "韩", "杨", "朱", "秦", "许", "何",
    "吕", "张", "孔", "曹", "严", "金", "魏", "陶", "姜", "谢", "邹", "柏", "章", "苏", "潘", "葛", "范", "彭", "鲁", "韦", "马", "苗", "方", "柳",
    "史", "唐", "薛", "雷", "贺", "罗", "齐", "欧阳", "司马", "上官", "诸葛", "慕容", "呼延", "令狐", "宇文", "尉迟"};
constexpr const char* men[] = {"云飞", "天豪", "无忌", "少华", "长风", "破军", "子龙", "铁山", "伯虎", "承志", "惊雷", "望岳", "秋白", "镇海", "远山",
    "定边", "孟起", "逐日", "松涛", "鹏举", "行舟"};
constexpr const char* women[] = {"月娥", "红玉", "飞燕", "如烟", "青霜", "婉儿", "素心", "灵犀", "若兰", "采薇", "凝香", "映雪", "小蝶", "三娘",
    "听雨", "绿珠", "寒梅", "锦瑟", "云裳", "照影", "折柳"};

constexpr int total = int(std::size(families) * std::size(men));

}  // namespace

static_assert(std::size(men) == std::size(women));

int nameCount() { return total; }

std::string nameAt(int sex, int place)
{
    static constexpr int stride = 571;  // shares no factor with their number, so that it leads past all of them
    const int at = int(std::int64_t{place} * stride % total);
    const auto& given = sex == protocol::GameModelConst::HeroData_HERO_FEMALE ? women : men;
    return std::string(families[at % std::size(families)]) + given[at / std::size(families)];
}

}  // namespace server
