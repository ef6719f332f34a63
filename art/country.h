// Country: the pieces that maps are painted from. Paper without contour, pale and small far away, rich and large close by.
#pragma once
#include "art/scenery.h"

namespace art {

/// What a country is dyed with: "land/<name>" in ../res/art/country.txt.
struct Land {
    Color high, low, disc, light;  // sky, the sun or moon in it, and what it casts on edges and mist
    Color ground, hill, crest;
    Color wood, leaf, bloom, facet;  // crowns are mixed from the first two, few are in bloom; the facet is where light falls on them
    Color far, near;                 // water
    Color wall, lamp;                // of houses; light in their windows, clear by day
};
Land landOf(const std::string& name);

/// Colour and size follow from how near a place is: usually 0 at the top of the map and 1 at its foot.
struct Country {
    cairo_t* cr;
    Land land;
    Random rnd;
    double w, h;
    double pale = 0.62;  // so much ground is in the colours of what is farthest

    double top = 0, foot = 1;  // how near these are

    double near(double y) const { return top + (foot - top) * std::clamp(y / h, 0.0, 1.0); }
    double size(double y) const { return 0.5 + 0.8 * near(y); }
    Color shone(Color c, double t) const { return mix(c, Color{land.light.r, land.light.g, land.light.b, c.a}, t); }
    Color seen(Color c, double y) const { return mix(c, Color{land.ground.r, land.ground.g, land.ground.b, c.a}, pale * (1 - near(y))); }
};

/// What lies nearest to each town, with borders that wander. Each province is a sheet of paper over the one before.
void paintProvinces(Country& c, const std::vector<Point>& towns);

// Hills. A range is a row of peaks that begins and ends at the given places, and sinks into the paper at its feet.
struct Range {
    double from, to, foot, size = 1, high = 1;
    double wave = 10;  // its feet wander so far up and down
    bool pines = true;
};
void paintRange(Country& c, const Range& range);
void paintSwells(Country& c, int count, double top, double bottom);  // the long low waves of a plain
void paintMist(Country& c, double x, double y, double width);

// What grows and who lives there; x, y is the middle of the foot.
struct Wood {
    double x, y, width;
    int rows = 3;
    double bloom = 0.05;  // so many crowns are in bloom
};
void paintWood(Country& c, const Wood& wood);
void paintPine(Country& c, double x, double y, double size);
void paintHamlet(Country& c, double x, double y, int houses);
void paintFields(Country& c, double x, double y, int plots);

/// Rivers and lakes of a map flow into each other, so they are painted as one shape.
class Waters {
public:
    struct River {
        std::vector<Point> way;  // from its source
        double source = 4, mouth = 60;
    };
    void add(River river) { rivers_.push_back(std::move(river)); }
    void addLake(std::vector<Point> shore) { lakes_.push_back(std::move(shore)); }
    const std::vector<River>& rivers() const { return rivers_; }
    bool empty() const { return rivers_.empty() && lakes_.empty(); }
    bool holds(cairo_t* cr, double x, double y) const;
    void paint(Country& c) const;
    void paintSwell(Country& c, double x, double y, double width) const;  // scales of waves, as on old charts of the sea

private:
    void trace(cairo_t* cr) const;

    std::vector<River> rivers_;
    std::vector<std::vector<Point>> lakes_;
};
void paintReeds(Country& c, double x, double y, double size);
void paintBoat(Country& c, double x, double y, double size);
void paintIsle(Country& c, double x, double y, double width);

// Ways, in ink, with bridges over the rivers. What they lead through is in the client's hands: it puts its own pictures there.
void paintRoad(cairo_t* cr, const std::vector<Point>& way, const Waters& waters);      // from beyond the edge through the stops of a chapter
void paintPostRoad(cairo_t* cr, const std::vector<Point>& way, const Waters& waters);  // from town to town, with red dots on it
void paintMarch(cairo_t* cr, const std::vector<Point>& camps, const Waters& waters);   // by torchlight, with an army's steps, up to the enemy's gate

}  // namespace art
