#include <fmt/format.h>

#include "game/rules/Limits.h"
#include "modules/expedition/ExpeditionFactory.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

constexpr const char* words = "1、{}级以上的英雄可以参加远征；\n"
                              "2、每天可以重置一次远征；\n"
                              "3、每战胜一个关卡可以开启宝箱获得奖励；\n"
                              "4、每场战斗结束后，将会复活死亡的英雄，并将其他英雄的血量回复满；\n"
                              "5、每次挑战关卡胜利后，本次战斗累积下来的英雄怒气，将会保存到下一个关卡；\n"
                              "6、VIP{}或者以上玩家，每天可以获得2次重置机会；\n"
                              "7、VIP{}或者以上玩家，宝箱奖励额外增加50%；\n"
                              "8、每天只有第一次重置可以获得远征令牌奖励；";

class ExpeditionDocView : public Window {
public:
    ExpeditionDocView() : Window("ExpeditionDocView", "YZGuiZe")
    {
        const auto text =
            std::make_shared<stage::Text>(fmt::format(words, rules::expeditionHeroLevel, rules::moreExpeditionsVip, rules::richerExpeditionVip),
                stage::TextStyle{.size = 20, .least = 16});
        text->setAnchor({0, 0});
        text->setAlign(stage::Align::Left, stage::Rise::Top);
        text->setSize({540, 290});
        find("Panel_NeiRong").addChild(text);
        closeOn("Btn_BuanBi");
    }
};

}  // namespace

void ExpeditionFactory::openExpeditionDocView()
{
    if (!SceneManager::getUIByName("ExpeditionDocView")) SceneManager::addUI(std::make_shared<ExpeditionDocView>());
}
