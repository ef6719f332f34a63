#include "modules/qiu/view/QiuInitView.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

void QiuInitView::setData(const protocol::QiuVo& boss)
{
    constexpr const char* nobody = "暂无";
    setNumber("text_dengji", boss.level);
    const std::vector<std::string> topThree(boss.topThree.begin(), boss.topThree.end());
    setText("text_diyiming", topThree.empty() ? nobody : fmt::format("{}", fmt::join(topThree, ",")));
    setText("text_jisha", boss.killer.value_or(nobody));
    setText("text_meiritime", boss.beginTime);
    toStart_.start(boss.startCd);
}
