#include "game/rules/Limits.h"
#include "manager/ErrorMessageManager.h"
#include "modules/guild/GuildModule.h"
#include "modules/guild/model/GuildModel.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

class GuildNoticeView : public Window {
public:
    GuildNoticeView() : Window("GuildNoticeView", "ShanZhaiGongGao")
    {
        closeOn("btn_guanbi");
        closeOn("btn_quxiao");
        auto& field = find<stage::TextField>("text_shurugonggao");
        field.setPlaceholder("");
        field.setLimit(rules::longestNotice);
        if (const auto& guild = GuildModel::getInstance().getGuildData()) field.setText(guild->notice);
        onTap("btn_xiugai", [this, &field] { change(field.text()); });
    }

private:
    void change(const std::string& notice)
    {
        if (notice.empty()) return ErrorMessageManager::showError("请输入公告内容后再修改！");
        askOnce("btn_xiugai", protocol::GuildService::modifyNoticeRequest(notice), [this, notice] {
            GuildModel::getInstance().setGuildNotice(notice);
            ErrorMessageManager::showTip("修改公告成功！");
            close();
        });
    }
};

}  // namespace

void GuildModule::openGuildNoticeView() { SceneManager::addUI(std::make_shared<GuildNoticeView>()); }
