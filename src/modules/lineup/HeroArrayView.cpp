#include "modules/lineup/HeroArrayView.h"

#include <cmath>
#include <fmt/format.h>
#include <limits>

#include "game/rules/Limits.h"
#include "manager/LoadResourceManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/lineup/view/ArrayActor.h"
#include "modules/lineup/view/ArraySeat.h"
#include "protocol/services/hero.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/log.h"

namespace {

constexpr int rings = rules::mainSlots;
constexpr double moveSeconds = 0.055;

class Formation : public Window {
public:
    Formation() : Window("HeroArrayView", "BuZhen")
    {
        closeOn("btn_guanbi");
        onTap("btn_queding", [this] { confirm(); });
        for (int ring = 1; ring <= rings; ++ring) seats_.emplace_back(find(fmt::format("Panel_GuangQuan{:02}", ring)), ring);
    }

    void load()
    {
        std::vector<std::string> figures;
        for (const auto& hero : PlayerHeroManager::getInstance().getLineUpHeros()) figures.push_back(ArrayActor::figureOf(*hero));
        if (figures.empty()) return show();
        holdUntilAdded();
        LoadResourceManager::loadAssetsTable(
            figures,
            [this](double share) {
                if (share >= 1) show();
            },
            this);
    }

private:
    void show()
    {
        if (SceneManager::getUIByName("HeroArrayView")) return dispose();
        for (const auto& hero : PlayerHeroManager::getInstance().getLineUpHeros()) place(*hero);
        SceneManager::addUI(std::static_pointer_cast<View>(shared_from_this()));
    }

    void place(const protocol::PlayerHeroVo& hero)
    {
        int ring = hero.pos;
        if (ring < 1 || ring > rings || standing(ring))
            for (ring = 1; ring <= rings && standing(ring);) ++ring;
        if (ring > rings) return;
        const ArrayActor::Drag drag{.meant = [this](const ArrayActor& actor, stage::Vec2 scene) { return meant(actor, scene); },
            .moved = [this](ArrayActor& actor) { draging(actor); },
            .ended = [this](ArrayActor& actor) { dragEnd(actor); }};
        const auto actor = find("Panel_BuZhen").addChild(std::make_shared<ArrayActor>(hero, drag));
        actor->setPosition(seat(ring).getPosition());
        actor->setPos(ring);
        actors_.push_back(actor);
    }

    ArraySeat& seat(int ring) { return seats_.at(std::size_t(ring) - 1); }
    ArrayActor* standing(int ring) const
    {
        const auto found = std::ranges::find_if(actors_, [ring](const auto& actor) { return actor->getPos() == ring; });
        return found == actors_.end() ? nullptr : found->get();
    }

    /// Their boxes overlap: he whose middle is nearest.
    bool meant(const ArrayActor& actor, stage::Vec2 scene) const
    {
        const auto aside = [scene](const ArrayActor& each) { return std::abs(each.fromScene(scene).x - each.size().width / 2); };
        return std::ranges::none_of(actors_, [&](const auto& other) { return other->contains(scene) && aside(*other) < aside(actor); });
    }

    /// Who holds a hero by the head aims with his feet or with the finger: at the ring whose middle either comes nearer to.
    void draging(const ArrayActor& actor)
    {
        const auto missed = [this](stage::Vec2 point) {
            double least = std::numeric_limits<double>::max();
            for (const ArraySeat& seat : seats_) least = std::min(least, (seat.getPosition() - point).length());
            return least;
        };
        target_.move(seats_, missed(actor.finger()) < missed(actor.position()) ? actor.finger() : actor.position());
        showTarget();
    }

    void dragEnd(ArrayActor& actor)
    {
        const int from = actor.getPos(), to = target_.seat() ? target_.seat() : from;
        ArrayActor* other = standing(to);
        if (other && other != &actor) moveTo(*other, from);
        moveTo(actor, to);
        target_.clear();
        showTarget();
    }

    void moveTo(ArrayActor& actor, int ring)
    {
        actor.setPos(ring);
        actor.run(stage::moveTo(moveSeconds, seat(ring).getPosition()));
    }

    void showTarget()
    {
        for (int ring = 1; ring <= rings; ++ring) seat(ring).showTarget(ring == target_.seat());
    }

    void confirm()
    {
        std::vector<protocol::Id> sent;
        std::string text;
        for (int ring = 1; ring <= rings; ++ring) {
            const ArrayActor* actor = standing(ring);
            sent.push_back(actor ? actor->playerHeroId : protocol::Id());
            text += sent.back().text() + ",";
        }
        askOnce(
            "btn_queding", protocol::FormationService::fightFormationRequest(text),
            [this, sent] {
                for (std::size_t i = 0; i < sent.size(); ++i)
                    if (const auto hero = PlayerHeroManager::getInstance().getPlayerHeroVo(sent[i])) hero->pos = int(i) + 1;
                close();
            },
            [](const protocol::AppException* error) {
                if (error) stage::log(fmt::format("布阵提交，服务器请求报错了哦 {}", error->sn));
            });
    }

    std::vector<ArraySeat> seats_;
    std::vector<std::shared_ptr<ArrayActor>> actors_;
    DropTarget target_;
};

}  // namespace

void HeroArrayView::openView() { std::make_shared<Formation>()->load(); }
