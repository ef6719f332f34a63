#pragma once
#include "protocol/services/common.h"
#include "publicUi/Cell.h"

/// A row that tells what one reward is: picture, name, description and count.
class ListItem : public Cell {
public:
    ListItem() : Cell("TianJianYiBaoLB") {}
    void setData(const protocol::DropItemVo& reward);

private:
    std::shared_ptr<stage::Node> glow_;
};
