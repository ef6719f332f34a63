// Short news for the player: tips that fade, errors in red, a waiting tip that blocks touches, and floating attribute changes.
#pragma once
#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "libs/Singleton.h"
#include "protocol/message.h"
#include "stage/node.h"
#include "stage/touch.h"
#include "stage/widgets/text.h"

/// What can be shown: a text, a number, or an error that the server answered. Nothing shows nothing.
class TipMessage {
public:
    TipMessage(std::nullopt_t) {}
    TipMessage(const char* text) : text_(text) {}
    TipMessage(std::string text) : text_(std::move(text)) {}
    TipMessage(std::integral auto number) : text_(std::to_string(number)) {}
    TipMessage(const protocol::AppException& error);
    TipMessage(const protocol::AppException* error)
    {
        if (error) *this = TipMessage(*error);
    }
    const std::optional<std::string>& text() const { return text_; }

private:
    std::optional<std::string> text_;
};

/// A tip that stays until it is hidden, and lets no touch through meanwhile.
class LongTip {
public:
    LongTip(const std::string& text, stage::Color color);
    LongTip(const LongTip&) = delete;
    ~LongTip() { hideLongTip(); }
    void hideLongTip();

private:
    stage::Weak<stage::Node> panel_;
    std::shared_ptr<stage::TouchListener> block_;
    int dots_ = 0;
};

/// Id of an EffectTypeData row, the old value, the new one.
using AttrChange = std::array<double, 3>;

class ErrorMessageManager : public Singleton<ErrorMessageManager> {
public:
    static constexpr stage::Color green{0, 255, 0}, red{255, 0, 0}, pale{250, 250, 250};

    static void showTip(const TipMessage& message, stage::Color color = green);
    static void showError(const TipMessage& message) { showTip(message, red); }
    static std::shared_ptr<LongTip> showLongTip(const TipMessage& message, stage::Color color = green);

    struct StarStone {
        std::string name;
        int rarity = 0;
    };
    static void showGetStarStone(const std::vector<StarStone>& list);
    static void showMoveText(const std::vector<AttrChange>& changes);

    /// The text of an error number; its "{}" are filled in order, and what is put in is never looked at again.
    static std::string toText(int sn, const protocol::List& params);

private:
    friend class LongTip;
    struct Panel {
        std::shared_ptr<stage::Widget> node;
        stage::Text* text;
    };
    static Panel makePanel(const std::string& text, stage::Color color);
    /// Each has its own time: those before it step up, and the same words again begin anew.
    static void showBriefly(const Panel& panel, const std::string& words, double seconds);

    struct Tip {
        stage::Weak<stage::Node> node;
        std::string words;
        double height = 0;
    };
    std::vector<Tip> tips_;
    struct Floating {
        stage::Weak<stage::Node> lines;
        std::size_t count = 0;
    } floating_;  // what comes next keeps below it
};
