// An app that draws into memory, with its clock stepped by hand.
#pragma once
#include <filesystem>
#include <gtest/gtest.h>

#include "stage/app.h"

class StageTest : public testing::Test {
protected:
    StageTest() : app(settings()) { app.start(scene); }

    void frames(int count)
    {
        for (int i = 0; i < count; ++i) app.frame();
    }
    std::shared_ptr<stage::Node> box(double x, double y, double width, double height, int z = 0)
    {
        const auto node = scene->addChild(std::make_shared<stage::Node>(), z);
        node->setPosition(x, y);
        node->setSize({width, height});
        return node;
    }

    stage::App app;
    std::shared_ptr<stage::Node> scene = std::make_shared<stage::Node>();

private:
    static stage::AppSettings settings()
    {
        stage::AppSettings settings;
        settings.window = false;
        settings.seed = 1;
        settings.home = testing::TempDir() + "stage-home";
        std::filesystem::create_directories(settings.home);
        return settings;
    }
};
