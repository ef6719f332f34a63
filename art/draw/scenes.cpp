// Pictures of whole screens, put together from their layers as the client does it.
#include <cmath>

#include "art/draw/draw.h"
#include "art/draw/sheets.h"
#include "art/figure.h"

namespace art {
namespace {

/// Draws one picture of the plan with its lower left corner at x, y of a screen 640 high.
class Screen {
public:
    Screen(const std::vector<Picture>& plan, int width) : plan_(plan), canvas_(width, 640) {}

    const Picture* find(const std::string& file) const
    {
        for (const Picture& p : plan_)
            if (p.file == "res/" + file) return &p;
        return nullptr;
    }
    void add(const std::string& file, double x, double y)
    {
        const Picture* found = find(file);
        if (!found) return;
        Picture single = *found;
        single.density = 1;
        const Canvas one(int(single.w), int(single.h));
        drawPicture(one, single);
        cairo_set_source_surface(canvas_, cairo_get_target(one), std::round(x), std::round(640 - y - single.h));
        cairo_paint(canvas_);
    }
    void figure(const char* recipe, double x, double y, double scale, bool enemy, const Pose& pose)
    {
        Scope place(canvas_, x, 640 - y);
        {
            Scope shadow(canvas_);
            cairo_scale(canvas_, 1, 0.2), glow(canvas_, 0, 0, 78, fade(ink, 0.8));
        }
        cairo_scale(canvas_, enemy ? -scale : scale, scale);
        drawFigure(canvas_, recipe, pose);
    }
    void save(const std::string& file) const { cairo_surface_write_to_png(cairo_get_target(canvas_), file.c_str()); }

private:
    const std::vector<Picture>& plan_;
    const Canvas canvas_;
};

constexpr const char* people[] = {"hat=felt cloth=indigo trim=gold beard=goatee pattern=coin skin=tan weapon=spear back=cape cape=maroon",
    "sex=woman hat=phoenix cloth=cinnabar trim=gold dress=armour metal=pink pattern=flower back=flags weapon=sabre pair=yes",
    "hat=scholar cloth=jade trim=white dress=gown beard=goatee pattern=cloud face=sage skin=fair weapon=fan blade=white",
    "hat=turban cloth=maroon skin=black mark=white paint=patch face=brute dress=bare beard=bushy build=strong weapon=axe pair=yes",
    "hat=general skin=cinnabar cloth=pine trim=gold dress=armour metal=moss beard=long back=cape cape=pine weapon=glaive",
    "hat=taoist cloth=night trim=gold dress=gown pattern=cloud beard=long hair=white face=sage weapon=whisk blade=brown"};

}  // namespace

void drawScenes(const std::vector<Picture>& plan, const std::string& folder)
{
    Screen city(plan, 1136);
    city.add("publish/main/bg_zhucheng05.jpg", -400, 160), city.add("publish/main/bg_zhucheng04.png", -300, 160);
    for (int i = 0; i < 3; ++i) city.add("publish/main/roadTile.png", i * 600 - 300, 0);
    city.add("publish/main/bg_zhucheng06.png", -300, 0);
    for (int i = 0; i < 6; ++i) city.figure(people[i], 110 + i * 185, 110, 0.5, i % 2, stand);
    city.save(folder + "/screen-city.png");

    for (int map = 1001; map <= 1008; ++map) {
        Screen fight(plan, 1136);
        const std::string path = "fightmap/" + std::to_string(map) + "/";
        const bool second = map == 1002 || map == 1006 || map == 1008;
        fight.add(path + "0.jpg", -143, 0);
        if (second) fight.add(path + "1.png", -143, 0);
        fight.add(path + (second ? "2.png" : "1.png"), -143, 0);
        for (int i = 0; i < 6; ++i)
            fight.figure(people[i], i % 2 ? 760 + i * 50 : 376 - i * 50, 325 - i / 2 * 100, 0.6, i % 2, i % 3 ? stance("guard") : stand);
        fight.add(path + (second ? "3.png" : "2.png"), -143, 0);
        if (map == 1004) fight.add(path + "3.png", -143, 0);
        fight.save(folder + "/screen-" + std::to_string(map) + ".png");
    }

    Screen login(plan, 1136);
    login.add("publish/images/login/beijing.png", -143, 0), login.add("publish/images/login/qianjing.png", -143, 0),
        login.add("publish/images/login/logo.png", 388, 430);
    login.save(folder + "/screen-login.png");
}

}  // namespace art
