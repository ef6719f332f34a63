#include "modules/setting/NoticeItem.h"

#include "stage/draw/label.h"
#include "stage/widgets/image.h"

namespace {

constexpr double width = 480, bodyWidth = 470;
constexpr stage::Size band{300, 36};
constexpr double bandLeft = 68, bandEnds = 14;  // its ends keep their shape, and no letter stands on them

}  // namespace

void NoticeItem::setText(const std::string& title, const std::string& body)
{
    const auto words = addChild(std::make_shared<stage::Label>("", stage::TextStyle{.font = "微软雅黑", .size = 22, .fill = {255, 255, 255}}));
    words->setAnchor({0, 0});
    words->setBox({bodyWidth, 0});
    words->setText(body);  // last, so that it is measured once
    const double height = body.empty() ? 0 : words->size().height;

    const auto plate = addChild(std::make_shared<stage::Image>("images/NewUi/BackGround/bg_biaoqian03a.png"));
    plate->setSlices({bandEnds, 0, bandEnds, 0});
    plate->setSize(band);
    plate->setPosition(bandLeft + band.width / 2, height + band.height / 2);
    const auto heading =
        plate->addChild(std::make_shared<stage::Label>("", stage::TextStyle{.font = "微软雅黑", .size = 24, .least = 12, .fill = {255, 255, 255}}));
    heading->setBox({band.width - 2 * bandEnds, band.height}, 1);
    heading->setText(title);
    heading->setAlign(stage::Align::Centre);
    heading->setPosition(band.width / 2, band.height / 2);
    setSize({width, height + band.height});
}
