#include <fmt/format.h>

#include "publicUi/CentralErrorWindows.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/draw/rich_text.h"

namespace {

class PackExpand : public Window {
public:
    PackExpand(std::function<void()> confirm, std::function<void()> cancel, int slots, std::int64_t gold)
        : Window("PackExpandWindow", "BeiBaoKuoChong")
    {
        ask(slots, gold);
        answer("btn_ok", std::move(confirm));
        answer("btn_quxiao", cancel);
        answer("btn_close_nor", cancel);
    }

private:
    void ask(int slots, std::int64_t gold)
    {
        auto& panel = find("Panel_neirong");
        const auto question = panel.addChild(std::make_shared<stage::RichText>());
        const stage::TextStyle white{.font = "微软雅黑", .size = 20};
        question->addText(fmt::format("再扩充{}个背包格，需要消耗", slots), white);
        question->addPicture("publish/images/NewUi/Icon/icon_yuanbao2.png");
        question->addText(fmt::format("{}元宝，确定扩充？", gold), white);
        question->setAlign(stage::Align::Centre);
        question->setBox({panel.size().width, 0});
        question->setPosition(panel.size().width / 2, panel.size().height / 2);
    }

    void answer(std::string_view button, std::function<void()> callback)
    {
        onTap(button, [this, callback = std::move(callback)] {
            if (callback) callback();
            close();
        });
    }
};

}  // namespace

void PackExpandWindow::showWindow(std::function<void()> confirm, std::function<void()> cancel, int slots, std::int64_t gold)
{
    SceneManager::addUI(std::make_shared<PackExpand>(std::move(confirm), std::move(cancel), slots, gold));
}
