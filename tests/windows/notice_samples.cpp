#include "modules/setting/NoticeView.h"
#include "modules/setting/SettingModule.h"
#include "samples.h"

namespace {

void board(const std::string& title, const std::string& content, std::size_t count)
{
    SettingModule::openNoticeView(std::vector<Notice>(count, {title, content}));
}

const Samples notices([] {
    const std::string line = "各位好汉：近日太尉府张贴榜文，四处捉拿梁山兄弟，诸位出门务必小心，结伴而行。\n";
    return std::vector<Sample>{
        {"NoticeView", "empty", [] { board("", "", 0); }},
        {"NoticeView", "short", [] { board("公告", "好", 1); }},
        {"NoticeView", "long", [line] { board("浪里白条水上漂呀给您的一封长长的信", line + line + line + line, 3); }},
    };
});

}  // namespace
