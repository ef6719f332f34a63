// A small app that draws into memory, with pictures of its own.
#pragma once
#include <cmath>
#include <filesystem>
#include <gtest/gtest.h>

#include "stage/app.h"
#include "stage/draw/picture.h"
#include "stage/draw/pictures.h"

class DrawTest : public testing::Test {
protected:
    DrawTest() : app(settings()) { app.start(scene); }

    stage::Pixels shot()
    {
        app.drawScene();
        return app.canvas().read();
    }
    /// The colour at a point of the scene, as 0xRRGGBB.
    static unsigned at(const stage::Pixels& pixels, double x, double y) { return pixels.row(pixels.height - 1 - int(y))[int(x)] & 0xffffff; }

    /// Squares of four colours, with twice as many pixels as points.
    static stage::PictureRef flag(int size)
    {
        auto pixels = std::make_shared<stage::Pixels>(2 * size, 2 * size);
        for (int y = 0; y < 2 * size; ++y)
            for (int x = 0; x < 2 * size; ++x) pixels->row(y)[x] = y < size ? x < size ? 0xffff0000 : 0xff00ff00 : x < size ? 0xff0000ff : 0xffffff00;
        return std::make_shared<const stage::Picture>(pixels, stage::Size{double(size), double(size)});
    }

    static std::string home() { return testing::TempDir() + "draw-test"; }
    static stage::AppSettings settings()
    {
        std::filesystem::remove_all(home());
        std::filesystem::create_directories(home() + "/res/publish/images");
        stage::AppSettings settings;
        settings.window = false, settings.width = 480, settings.height = 320, settings.seed = 1;
        settings.home = home(), settings.roots = {home(), ASSETS_DIR};
        return settings;
    }

    stage::App app;
    std::shared_ptr<stage::Node> scene = std::make_shared<stage::Node>();
};
