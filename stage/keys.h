// Keys and typed text: who hears of them.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "stage/lifetime.h"
#include "stage/node.h"

union SDL_Event;

namespace stage {

class TouchDispatcher;
struct TouchListener;

enum class Key { Back, Menu };

/// A field that can have the focus.
class TextInput {
public:
    virtual ~TextInput() = default;
    virtual Node& field() = 0;
    virtual void typed(const std::string& text) = 0;
    virtual void composing(const std::string& text) = 0;  // not yet decided by the input window; empty when it is
    virtual void erase(bool ahead) = 0;                   // the character before the caret or ahead of it, or what is selected
    virtual void focused(bool focused) = 0;

    // What a keyboard does besides.
    virtual void step(int characters) = 0;     // the caret, on or back
    virtual void select() = 0;                 // all of it
    virtual std::string selected() const = 0;  // as far as others may read it
    virtual TextInput* next() const = 0;       // the field after it, if there is one
    virtual Node* answer() const = 0;          // the button that takes what was typed, if there is one
};

class Keys {
public:
    /// A tap beside the field that has the focus takes it away.
    explicit Keys(TouchDispatcher& touches);
    ~Keys();

    /// Called when a key is released, as long as the node is shown.
    void listen(Node& node, std::function<void(Key)> released);

    void focus(TextInput& input);
    void unfocus();
    TextInput* focused() const;

    /// From the devices. False if the event is none of ours.
    bool handle(const SDL_Event& event);
    /// As a tap on the button would, with all that may stand in its way.
    void tap(const Node& button);
    // The same by hand.
    void release(Key key);
    void type(const std::string& text);
    void compose(const std::string& text);
    void erase();

private:
    void press(int key, bool command);
    void enter();

    struct Listener {
        Weak<Node> node;
        std::function<void(Key)> released;
    };
    std::vector<Listener> listeners_;
    TextInput* input_ = nullptr;
    Weak<Node> field_;
    bool composing_ = false;
    TouchDispatcher& touches_;
    std::shared_ptr<TouchListener> watcher_;
};

}  // namespace stage
