#pragma once
#include "modules/login/model/ServerData.h"
#include "scenes/View.h"

/// The panel in which the player chooses a server.
class LoginServerListView : public ViewPart {
public:
    explicit LoginServerListView(stage::Widget& panel) : ViewPart(panel) {}
    void showView();

private:
    void fill();
    void fillRow(stage::Widget& row, const std::vector<ServerData>& servers);

    bool prepared_ = false;
};
