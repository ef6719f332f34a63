// The battlefield: far background, ground, fighters, light, numbers and controls lie over one another in layers.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "scenes/View.h"

struct FightMapConfig;

class FightScene : public View {
public:
    FightScene();

    /// Puts a battle map up in place of the present one; without such a map that one stays. `ready` is told once its pictures stand.
    void loadMap(int mapId, std::function<void()> ready);

    /// Sorts a fighter among the others by where he stands.
    void addActor(std::shared_ptr<stage::Node> actor);
    static void sort(stage::Node& actor);
    /// Light about a fighter stands in his row, that about a whole side over all of them. Numbers, cut-ins and controls lie over both.
    void addEff(std::shared_ptr<stage::Node> effect, double footY, bool overAll);

    /// A tap beside the controls.
    void onTap(std::function<void()> handler);
    /// Great skills shake the ground.
    void shakeScene();
    void showBlackMash(std::function<void()> ended);
    /// Lets go of the whole field. Until another view comes, the player sees how it looked last.
    void end();

    stage::Node& bgLayer() { return *bgLayer_; }
    stage::Node& actorLayer() { return *actorLayer_; }
    stage::Node& effLayer() { return *effLayer_; }
    stage::Node& numberLayer() { return *numberLayer_; }
    stage::Node& uiLayer() { return *uiLayer_; }

private:
    std::shared_ptr<stage::Node> addLayer(int z);
    void takeDown();
    using Pictures = std::vector<stage::PictureRef>;
    void build(const FightMapConfig& map, const std::shared_ptr<Pictures>& loaded);
    void addItems(const FightMapConfig& map);
    void put(const std::shared_ptr<stage::Node>& piece, stage::Node& layer, int z);
    void onEnter() override;

    std::shared_ptr<stage::Node> farLayer_, bgLayer_, actorLayer_, effLayer_, numberLayer_, uiLayer_;
    std::shared_ptr<stage::Node> ground_;
    std::shared_ptr<stage::ColorLayer> blackMash_;
    std::vector<std::shared_ptr<stage::Node>> pieces_;  // of the present map
    int mapId_ = 0;
};
