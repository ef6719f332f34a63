#include "stage/widgets/words.h"

namespace stage {

void Words::fit(Size box)
{
    if (box.width > 0) label.setBox({std::max(1.0, box.width - 2 * pad.x), std::max(0.0, box.height - 2 * pad.y)}, lines);
    else label.setFree();
    const Size size = label.size();
    label.setPosition(pad.x + size.width / 2, pad.y + size.height / 2);
}

std::unique_ptr<Words> Words::copy() const
{
    auto fresh = std::make_unique<Words>();
    fresh->align = align, fresh->rise = rise, fresh->lines = lines, fresh->pad = pad;
    fresh->label.setStyle(label.style());
    fresh->label.setAlign(align, rise);
    fresh->label.setText(label.text());
    return fresh;
}

}  // namespace stage
