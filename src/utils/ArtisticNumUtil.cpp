#include "utils/ArtisticNumUtil.h"

#include "stage/draw/digits.h"
#include "stage/draw/picture_font.h"
#include "stage/draw/sprite.h"

namespace {

std::shared_ptr<stage::Node> digits(const char* picture, const std::string& text)
{
    const auto number = std::make_shared<stage::Digits>(picture, stage::Size{26, 30}, '+', text);
    number->setStep(17);
    return number;
}

constexpr auto lossDigits = "images/NewUi/Battle/txt_number01.png", healDigits = "images/NewUi/Battle/txt_number02.png";

}  // namespace

std::shared_ptr<stage::Node> ArtisticNumUtil::getNomalNum(std::int64_t number) { return digits(lossDigits, std::to_string(number)); }

std::shared_ptr<stage::Node> ArtisticNumUtil::getArtisticNum(std::int64_t value, bool heal, Kind kind)
{
    const auto number = digits(heal ? healDigits : lossDigits, (heal ? "+" : "-") + std::to_string(value));
    if (kind == Kind::Plain) return number;
    const auto both = std::make_shared<stage::Node>();
    const char* picture = kind == Kind::Critical ? "images/NewUi/Battle/eff_baoji.png" : "images/NewUi/Battle/eff_zhongdu.png";
    const auto head = both->addChild(std::make_shared<stage::Sprite>(picture));
    both->addChild(number)->setPosition(0, -head->size().height);
    return both;
}

std::shared_ptr<stage::Node> ArtisticNumUtil::getArtisticSkillWord(const std::string& text)
{
    return std::make_shared<stage::FontLabel>("fonts/skill_name.fnt", text);
}

std::shared_ptr<stage::Node> ArtisticNumUtil::getArtisticChapterName(const std::string& text)
{
    return std::make_shared<stage::FontLabel>("fonts/chapter_name.fnt", text);
}
