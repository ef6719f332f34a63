// The main city: a street to scroll along, with people who lead to features, and the buttons over it.
#pragma once
#include <functional>

#include "scenes/CoversView.h"
#include "scenes/View.h"

class MainViewScene;
class MainViewUI;
class NpcView;

class MainView3 : public View, public PausesBelow {
public:
    /// `ready` is called once, when everything stands.
    explicit MainView3(std::function<void()> ready);
    void build();

    NpcView* getNpcById(int npcId);
    /// Scrolls until that one stands in the middle of the screen.
    void guideTo(int npcId, std::function<void()> done = {});
    void showRoleInfo();
    /// Also those that the player has folded away.
    void showButtons();

private:
    void onEnter() override;

    std::function<void()> ready_;
    std::shared_ptr<MainViewUI> ui_;
    std::shared_ptr<stage::ScrollView> scrollView_;
    std::shared_ptr<MainViewScene> scene_;
};
