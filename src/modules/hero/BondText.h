#pragma once
#include <memory>
#include <vector>

#include "libs/UnderLineLabel.h"
#include "modules/hero/HeroModule.h"
#include "stage/draw/rich_text.h"

/// One fate bond: dark red while it holds. The items that it names lead to where they are found, or are plain words.
class BondText : public stage::RichText {
public:
    BondText(const KarmaData& bond, bool holds, double width, HeroModule::Links links);

    static constexpr stage::Color active{153, 0, 0}, idle{51, 51, 51};

private:
    void addItem(int itemId, const stage::TextStyle& style, bool linked);

    std::vector<std::shared_ptr<UnderLineLabel>> links_;
};
