#pragma once
#include "protocol/services/snatch.h"
#include "publicUi/IconPanel.h"
#include "publicUi/RarityCard.h"

/// What a fragment is, and the way to those who have it.
struct SnatchPetInfo {
    static void show(const protocol::SnatchDebrisVo& fragment);
};

/// A treasure with its fragments around it. Those that are missing are grey.
class PetDebrisInfoView : ViewPart {
public:
    explicit PetDebrisInfoView(stage::Widget& panel);
    void setData(const protocol::SnatchPetVo& pet);

private:
    std::shared_ptr<IconPanel> iconOf(const protocol::SnatchDebrisVo& fragment, std::size_t place);

    RarityCard card_;
    int petDataId_ = 0;
    std::vector<std::shared_ptr<IconPanel>> icons_;
};
