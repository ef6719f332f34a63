#pragma once
#include "scenes/View.h"

/// What was said last, and the server's notices, which run through the city one after the other.
class CityNews : public ViewPart {
public:
    explicit CityNews(stage::Widget& city);

private:
    void showSaid();
    void showNotice();
};
