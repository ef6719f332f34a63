#include "modules/qiu/view/QiuInitView.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

void QiuInitView::setData(const protocol::QiuVo& boss)
{
    constexpr const char* nobody = "暂无";
    setNumber("text_dengji", boss.level);
    setText("text_diyiming", boss.topThree.empty() ? nobody : fmt::format("{}", fmt::join(boss.topThree, ",")));
    setText("text_jisha", boss.killer.value_or(nobody));
    setText("text_meiritime", boss.beginTime);
    toStart_.start(boss.startCd);
}
