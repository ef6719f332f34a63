#include "modules/fight/config/ActorConfig.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace {

template <class Entry> Entry& entryOf(std::vector<Entry>& list, int Entry::*key, int id)
{
    const auto found = std::find_if(list.begin(), list.end(), [&](const Entry& entry) { return entry.*key == id; });
    if (found != list.end()) return *found;
    list.emplace_back().*key = id;
    return list.back();
}

template <class Entry> const Entry* find(const std::vector<Entry>& list, int Entry::*key, int id)
{
    const auto found = std::find_if(list.begin(), list.end(), [&](const Entry& entry) { return entry.*key == id; });
    return found == list.end() ? nullptr : &*found;
}

/// Reads one word from left to right.
class Word {
public:
    explicit Word(const std::string& text) : text_(text) {}

    bool ends() const { return at_ == text_.size(); }
    bool skip(char sign) { return !ends() && text_[at_] == sign && ++at_; }
    int number()
    {
        std::size_t length = 0;
        const int value = std::stoi(text_.substr(at_), &length);
        at_ += length;
        return value;
    }
    void finish() const
    {
        if (!ends()) throw std::invalid_argument(text_);
    }

private:
    const std::string& text_;
    std::size_t at_ = 0;
};

constexpr int withFirstBlow = -1;

FrameHitEvent readHit(Word& word, int frame)
{
    FrameHitEvent hit{frame, word.number()};
    if (word.skip('^')) hit.hitType = ActionHitEvent::HIT_TYPE_UP;
    else if (word.skip('_')) hit.hitType = ActionHitEvent::HIT_TYPE_DOWN;
    if (word.skip('>')) hit.offX = word.number();
    if (word.skip('/')) hit.offY = -word.number();
    return hit;
}

FrameNewEffectEvent readEffect(Word& word, int effectId)
{
    FrameNewEffectEvent effect{withFirstBlow, effectId};
    if (!word.skip('*')) effect.frame = word.number();
    if (effect.frame == withFirstBlow || word.skip('*')) effect.showType = FrameNewEffectEvent::AtTargets;
    if (word.skip('*')) effect.showType = FrameNewEffectEvent::OverSide;
    return effect;
}

/// What flies to its target arrives there with the first blow.
int frameBefore(const ActionConfig& action)
{
    constexpr int flight = 6, earliest = 2;  // in thirtieths of a second; in frames
    if (action.hits.empty()) return 0;
    const int blow = action.hits.front().frame;
    return std::min(blow, std::max(earliest, blow - flight / action.frameInterval));
}

struct Fighter : ActorConfig {
    std::map<int, int> sparks;

    /// `said` counts over what was known before.
    void learn(const Fighter& said)
    {
        if (said.width) width = said.width, height = said.height;
        if (said.figure) figure = said.figure;
        for (const auto& [actionId, spark] : said.sparks) sparks[actionId] = spark;
        for (const ActionConfig& action : said.actions) learn(action);
        for (const ActorActionGroup& group : said.groups) entryOf(groups, &ActorActionGroup::groupId, group.groupId) = group;
    }
    void learn(const ActionConfig& said)
    {
        ActionConfig& known = entryOf(actions, &ActionConfig::actionId, said.actionId);
        if (said.totalFrames) known.totalFrames = said.totalFrames, known.frameInterval = said.frameInterval;
        if (!said.hits.empty()) known.hits = said.hits;
        if (!said.effects.empty()) known.effects = said.effects;
    }

    void readAction(int actionId, std::istream& words)
    {
        ActionConfig action{actionId};
        for (std::string text; words >> text;) {
            if (text.starts_with("spark=")) {
                sparks[actionId] = std::stoi(text.substr(6));
                continue;
            }
            Word word(text);
            const int first = word.number();
            if (word.skip('x')) action.totalFrames = first, action.frameInterval = word.number();
            else if (word.skip('@')) action.effects.push_back(readEffect(word, first));
            else if (word.skip(':')) action.hits.push_back(readHit(word, first));
            word.finish();
        }
        learn(action);
    }

    void readGroup(std::istream& words)
    {
        int actionType = 0;
        words >> actionType;
        ActorActionGroup group{actionType + 3, 0};
        for (std::string text; words >> text;) {
            if (text.starts_with("shares=")) {
                group.attactionnums = std::stoi(text.substr(7));
                continue;
            }
            Word word(text);
            ActorAction action{word.number()};
            if (word.skip('!')) action.showType = ActorAction::AtTarget;
            else if (word.skip('>')) action.showType = ActorAction::RunToTarget, action.moveTime = word.number();
            else if (!word.skip('.')) throw std::invalid_argument(text);
            if (word.skip('+')) action.afterTime = word.number();
            word.finish();
            group.actions.push_back(action);
        }
        entryOf(groups, &ActorActionGroup::groupId, group.groupId) = group;
    }

    ActorConfig finished(int avatar) const
    {
        ActorConfig config = *this;
        config.actorID = avatar;
        if (!config.figure) config.figure = avatar;
        for (ActionConfig& action : config.actions) {
            if (!action.totalFrames) throw std::invalid_argument("fighter " + std::to_string(avatar) + " has an action without a length");
            if (const auto spark = sparks.find(action.actionId); spark != sparks.end())
                for (FrameHitEvent& hit : action.hits) hit.hitEffType = spark->second;
            for (FrameNewEffectEvent& effect : action.effects)
                if (effect.frame == withFirstBlow) effect.frame = frameBefore(action);
        }
        for (ActorActionGroup& group : config.groups) {
            const auto strikes = [&](const ActorAction& one) {
                const ActionConfig* action = config.action(one.actionId);
                return action && !action->hits.empty();
            };
            if (!group.attactionnums) group.attactionnums = std::max<int>(1, int(std::count_if(group.actions.begin(), group.actions.end(), strikes)));
        }
        return config;
    }
};

class List {
public:
    void read(const std::string& line)
    {
        std::istringstream words(line);
        std::string word;
        words >> word;
        if (word == "looks") return readLooks(words);
        if (line[0] != ' ') return begin(word, words);
        for (const std::string& name : names_)
            if (std::istringstream rest(line.substr(line.find(word) + word.size())); word == "attack") known_[name].readGroup(rest);
            else known_[name].readAction(std::stoi(word), rest);
    }

    std::map<int, ActorConfig> fighters() const
    {
        std::map<int, ActorConfig> result;
        for (const auto& [name, fighter] : known_)
            if (std::isdigit(static_cast<unsigned char>(name[0]))) result[std::stoi(name)] = fighter.finished(std::stoi(name));
        return result;
    }

private:
    void begin(std::string word, std::istream& words)
    {
        names_.clear();
        Fighter made;
        bool like = false;
        do {
            if (word == "like") like = true;
            else if (like) made.learn(known_.at(word));
            else if (word.starts_with("size=")) made.width = std::stoi(word.substr(5)), made.height = std::stoi(word.substr(word.find('x') + 1));
            else if (word.starts_with("figure=")) made.figure = std::stoi(word.substr(7));
            else names_.push_back(word);
        } while (words >> word);
        for (const std::string& name : names_)
            if (!known_.emplace(name, made).second) throw std::invalid_argument("told twice: " + name);
    }

    /// "<fighter> <hero>=<look>,<look> .."
    void readLooks(std::istream& words)
    {
        std::string fighter, hero, look;
        words >> fighter;
        for (std::string text; words >> text;) {
            std::istringstream pair(text);
            std::getline(pair, hero, '=');
            while (std::getline(pair, look, ',')) known_.at(fighter).looks[std::stoi(hero)].push_back(look);
        }
    }

    std::map<std::string, Fighter> known_;
    std::vector<std::string> names_;
};

}  // namespace

const ActionConfig* ActorConfig::action(int actionId) const { return find(actions, &ActionConfig::actionId, actionId); }
const ActorActionGroup* ActorConfig::groupFor(int actionType) const { return find(groups, &ActorActionGroup::groupId, actionType + 3); }
std::optional<double> ActorConfig::untilBlow(const ActorActionGroup& group, std::size_t action, int speed) const
{
    double frames = 0, pauses = 0;
    for (; action < group.actions.size(); ++action) {
        const ActorAction& step = group.actions[action];
        const ActionConfig* next = this->action(step.actionId);
        if (!next) continue;
        if (!next->hits.empty()) return (frames + next->hits.front().frame * next->frameInterval) / 30 / speed + pauses;
        frames += next->totalFrames * next->frameInterval;
        pauses += step.afterTime / 60.0;
    }
    return {};
}

std::string ActorConfig::movement(int actionId, bool changed) const
{
    const bool same = !changed || actionId == ActionIDConst::TRANSFORM || actionId == ActionIDConst::BOSS_STAND_BY;
    return figureName() + "_" + std::to_string(actionId) + (same ? "" : "_changed");
}

std::string ActorConfig::figureOf(int heroId, int seat) const
{
    const auto own = looks.find(heroId);
    if (own == looks.end()) return figureName();
    constexpr int rows = 3;
    const int turn = (seat - 1) % rows + (seat - 1) / rows;  // neither who stands beside him nor before him has the same
    return "actor_" + own->second[std::size_t(turn) % own->second.size()];
}

std::map<int, ActorConfig> readFighters(std::string_view text)
{
    List list;
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        if (line.empty() || line[0] == '#') continue;
        try {
            list.read(line);
        } catch (const std::exception& fault) {
            throw std::runtime_error("fighters.txt, line " + std::to_string(number) + ": " + fault.what());
        }
    }
    return list.fighters();
}
