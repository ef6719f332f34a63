#pragma once
#include "modules/decompose/DecomposeModel.h"
#include "publicUi/IconPanel.h"

/// A slot of the furnace. While it is empty, a plus invites the player to fill it.
class DecomposeIcon : public IconPanel {
public:
    explicit DecomposeIcon(std::function<void()> tapped);

    enum class Advance { Hidden, Shown };
    void setDecomposeData(const DecomposeModel::Material* material, Advance advance);

private:
    const std::shared_ptr<stage::Image> plus_;
};
