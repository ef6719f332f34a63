/*
 * Builds a hero's figure with his name beside it and lets it follow a finger. The avatar in the
 * hero's data leads to an actor configuration, which gives the figure's file and movements. When a
 * touch begins, Drag::meant decides whether this figure takes it; each move then shifts the figure
 * before Drag::moved is called, and lifting or cancelling calls Drag::ended. Nothing here puts the
 * figure back or lowers it again, so whoever supplies Drag has to seat it, with setPos() for its
 * depth.
 */
#include "modules/lineup/view/ArrayActor.h"

#include <charconv>

#include "game/data/ItemData.h"
#include "game/data/items/HeroLooks.h"
#include "manager/PlayerHeroManager.h"
#include "modules/fight/config/ConfigManager.h"
#include "protocol/services/hero.h"
#include "stage/app.h"
#include "stage/draw/label.h"
#include "stage/puppets/figure.h"
#include "stage/puppets/figures.h"
#include "stage/widgets/image.h"
#include "utils/ItemUtils.h"

namespace {

// setPos() uses the seat's number as depth, and there are six seats.
constexpr int aboveAllSeats = 7;
constexpr double figureScale = 0.9;  // the rows stand close together
constexpr stage::Size withoutFigure{80, 120};
constexpr double hat = 34;  // which stands out of a figure's room
constexpr double besideRing = 54, nameHeight = 33, leastName = 100, widestName = 140;

const ActorConfig* configOf(const protocol::PlayerHeroVo& hero)
{
    const std::string& avatar = PlayerHeroManager::dataOf(hero).looks().resAvatar;
    int number = 0;
    // Reads the leading digits, "12" as 12. Text that does not start with a number leaves 0, and
    // the lookup goes on with that.
    std::from_chars(avatar.data(), avatar.data() + avatar.size(), number);
    return ConfigManager::getActorConfig(number);
}

}  // namespace

std::string ArrayActor::figureOf(const protocol::PlayerHeroVo& hero)
{
    const ActorConfig* config = configOf(hero);
    return config ? config->figureName() : "actor_" + PlayerHeroManager::dataOf(hero).looks().resAvatar;
}

std::shared_ptr<stage::Figure> ArrayActor::moving(const protocol::PlayerHeroVo& hero, int action)
{
    const std::string file = figureOf(hero);
    // A figure lies in a folder of its own name: actor_12 is loaded from actor/actor_12/actor_12.
    const auto figure = std::make_shared<stage::Figure>(stage::App::get().figures().loadNow("actor/" + file + "/" + file));
    if (const ActorConfig* config = configOf(hero)) figure->play(config->movement(action), stage::Figure::Repeat::Always);
    figure->skip(23.0 * hero.heroId);  // nobody moves in step with the others
    return figure;
}

ArrayActor::ArrayActor(const protocol::PlayerHeroVo& hero, Drag drag) : playerHeroId(hero.playerHeroId), drag_(std::move(drag))
{
    const auto figure = addChild(moving(hero, ActionIDConst::STAND_BY));
    setName("ArrayActor");
    const stage::Size room = figure->puppet() ? figure->puppet()->size : withoutFigure;
    // This is also the area that takes touches, so it needs a size even without a puppet: 80 by
    // 120 becomes 72 by 138.6.
    setSize({room.width * figureScale, (room.height + hat) * figureScale});
    // The figure is put at this same point, so the node's position is where the hero stands.
    setAnchor({0.5, 0});
    figure->setScale(figureScale);
    const double middle = size().width / 2;
    figure->setPosition(middle, 0);

    stage::TextStyle style;
    style.size = 22, style.fill = ItemUtils::getNameColor(PlayerHeroManager::dataOf(hero).rarity()), style.edgeWidth = 0.8, style.weight = 0.6;
    const auto name = std::make_shared<stage::Label>(hero.name, style);
    name->setAnchor({0.5, 0.5});
    // Leaves 107 for the text: a name 214 wide is halved, one of 50 keeps its size.
    name->setScale(std::min(1.0, (widestName - nameHeight) / name->size().width));  // behind him stands somebody else
    const auto capsule = std::make_shared<stage::Image>(ItemUtils::getHeroCardMzc(PlayerHeroManager::dataOf(hero).rarity()));
    // The capsule's width is the name's plus 33, kept between 100 and 140: a name of 50 gets 100,
    // one of 80 gets 113.
    const double high = capsule->size().height, scale = nameHeight / high, wide = std::clamp(name->size().width + nameHeight, leastName, widestName);
    capsule->setSlices({high / 2, high / 2, 0, 0});
    // Sized in the picture's own measure and scaled afterwards, so that the slices keep the round
    // ends in shape. A picture 66 high has scale 0.5, and a width of 100 is set as 200.
    capsule->setSize({wide / scale, high});
    capsule->setScale(scale);
    capsule->setPosition(middle - besideRing - wide / 2, 0);  // beside his ring, where nobody's head or feet are
    name->setPosition(capsule->position());
    addChild(capsule), addChild(name);
    listenToTouches();
}

void ArrayActor::listenToTouches()
{
    const auto touch = std::make_shared<stage::TouchListener>();
    touch->began = [this](const stage::Touch& finger) {
        // Returning false declines the touch. A second finger is declined too while the first one
        // holds the figure.
        if (dragged_ || !contains(finger.start) || !drag_.meant(*this, finger.start)) return false;
        dragged_ = true;
        stopActions();
        standPoint_ = position();
        setZ(aboveAllSeats);
        return true;
    };
    touch->moved = [this](const stage::Touch& finger) {
        finger_ = parent()->fromScene(finger.now);
        // Adds the finger's way to the old position, so the figure keeps its distance to the
        // finger. Standing at (200, 100) and touched at (210, 160), it is at (250, 120) once the
        // finger reaches (260, 180).
        setPosition(standPoint_ + finger_ - parent()->fromScene(finger.start));
        drag_.moved(*this);
    };
    touch->ended = touch->cancelled = [this](const stage::Touch&) {
        // A tap without any movement ends here as well, with no call of moved before it.
        dragged_ = false;
        drag_.ended(*this);
    };
    addTouchListener(touch);
}
