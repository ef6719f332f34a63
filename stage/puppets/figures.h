// The data of figures, and the clock of those that play.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "stage/lifetime.h"
#include "stage/node.h"

namespace stage {

class Files;
class Pictures;
class Figure;
struct Puppet;

class Figures {
public:
    Figures(Files& files, Pictures& pictures) : files_(files), pictures_(pictures) {}

    /// Loads "actor/actor_105/actor_105" in the background, whatever its ending; progress runs to 1, which comes last and exactly once,
    /// also when the data is missing.
    void load(const std::string& path, std::function<void(double progress)> onProgress, Owner owner = {});
    /// At once. Null for data that is missing or broken; the log says which.
    std::shared_ptr<const Puppet> loadNow(const std::string& path);

    /// By the name of the data, that is the last part of its path; null if it is not held.
    std::shared_ptr<const Puppet> get(const std::string& name) const;
    bool held(const std::string& name) const { return get(name) != nullptr; }
    /// Figures that exist keep what they need.
    void dropAll() { held_.clear(); }

    void start(Figure& figure);
    void step(double seconds);

private:
    Files& files_;
    Pictures& pictures_;
    std::unordered_map<std::string, std::shared_ptr<const Puppet>> held_;
    std::vector<std::weak_ptr<Node>> playing_;
};

}  // namespace stage
