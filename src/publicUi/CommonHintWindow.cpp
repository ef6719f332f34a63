#include "publicUi/CommonHintWindow.h"

#include "game/base/GameScreen.h"
#include "scenes/MainScene.h"
#include "scenes/View.h"

namespace {

class HintBox : public View {
public:
    HintBox(std::function<void()> confirm, std::function<void()> cancel, const std::string& text, CommonHintWindow::Buttons buttons)
        : View("CommonHintWindow")
    {
        loadLayout("TiShi03");
        setVisibleOf("veil", true);
        setText("Txt_TiShi", text);
        const bool single = buttons == CommonHintWindow::Buttons::One;
        if (single) {
            setVisibleOf("Button_QuXiao", false);
            stage::Widget& button = find("Button_QueDing");
            button.setPosition(button.parent()->size().width / 2, button.position().y);
        }
        if (single && !confirm) closeBeside();
        find(single ? "Button_QueDing" : "Button_QuXiao").setBack(true);
        closeWith("Button_QueDing", std::move(confirm));
        closeWith("Button_QuXiao", std::move(cancel));
    }

private:
    void closeWith(std::string_view button, std::function<void()> callback)
    {
        onTap(button, [this, callback = std::move(callback)] {
            if (callback) callback();
            dispose();
        });
    }

    void closeBeside()
    {
        stage::Widget& frame = find("Bg_DiKuang");
        const auto listener = std::make_shared<stage::TouchListener>();
        listener->began = [&frame](const stage::Touch& touch) { return !frame.boxInScene().contains(touch.start); };
        listener->ended = [this](const stage::Touch&) { dispose(); };
        frame.addTouchListener(listener);
    }
};

}  // namespace

void CommonHintWindow::showWindow(std::function<void()> confirm, std::function<void()> cancel, const std::string& text, Buttons buttons)
{
    const auto box = std::make_shared<HintBox>(std::move(confirm), std::move(cancel), text, buttons);
    box->setPosition(GameScreen::centre());
    MainScene::getSysMsgLayer().addChild(box);
}
