#include "stage/keys.h"

#include <SDL.h>
#include <limits>
#include <utility>

#include "stage/app.h"
#include "stage/canvas.h"
#include "stage/log.h"

namespace stage {

Keys::Keys(TouchDispatcher& touches) : touches_(touches), watcher_(std::make_shared<TouchListener>())
{
    watcher_->began = [this](const Touch& touch) {
        const auto field = field_.lock();
        if (input_ && !(field && field->contains(touch.now))) unfocus();  // also when its window has closed: the keyboard is still there
        return false;
    };
    touches_.addFixed(std::numeric_limits<int>::min(), watcher_);
}

Keys::~Keys() { touches_.removeFixed(watcher_.get()); }

void Keys::listen(Node& node, std::function<void(Key)> released) { listeners_.push_back({&node, std::move(released)}); }

/// The key for going back first leaves the field that has the focus.
void Keys::release(Key key)
{
    if (key == Key::Back && focused()) return unfocus();
    std::erase_if(listeners_, [](const Listener& each) { return !each.node; });
    for (const Listener& each : std::vector(listeners_))
        if (const auto node = each.node.lock(); node && node->shown()) guard(each.released, key);
}

TextInput* Keys::focused() const
{
    const auto field = field_.lock();
    return field && field->shown() ? input_ : nullptr;
}

void Keys::focus(TextInput& input)
{
    if (focused() != &input) {
        unfocus();
        input_ = &input;
        field_ = &input.field();
        input.focused(true);
    }
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    // Also for a field that has the focus: the player may have put the keyboard away.
    const Rect box = App::get().canvas().toWindow(input.field().boxInScene());
    const SDL_Rect beside{int(box.x), int(box.y), int(box.width), int(box.height)};
    SDL_SetTextInputRect(&beside);
    SDL_StartTextInput();
}

void Keys::unfocus()
{
    const auto field = field_.lock();
    TextInput* last = std::exchange(input_, nullptr);
    composing_ = false;
    field_ = {};
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
    if (field && last) last->focused(false);
}

void Keys::type(const std::string& text)
{
    composing_ = false;
    if (TextInput* input = focused()) input->typed(text);
}

void Keys::compose(const std::string& text)
{
    composing_ = !text.empty();
    if (TextInput* input = focused()) input->composing(text);
}

void Keys::erase()
{
    if (TextInput* input = focused()) input->erase(false);
}

void Keys::press(int key, bool command)
{
    TextInput* input = focused();
    if (!input || composing_) return;  // the input window deals with its own keys
    constexpr int furthest = 1 << 16;
    const std::pair<int, int> steps[] = {{SDLK_LEFT, -1}, {SDLK_RIGHT, 1}, {SDLK_HOME, -furthest}, {SDLK_END, furthest}};
    for (const auto& [arrow, characters] : steps)
        if (key == arrow) return input->step(characters);
    if (key == SDLK_BACKSPACE || key == SDLK_DELETE) return input->erase(key == SDLK_DELETE);
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) return enter();
    if (key == SDLK_TAB && input->next()) return focus(*input->next());
    if (!command) return;
    if (key == SDLK_a) return input->select();
    if (const std::string text = input->selected(); (key == SDLK_c || key == SDLK_x) && !text.empty()) {
        SDL_SetClipboardText(text.c_str());
        if (key == SDLK_x) erase();
    }
    if (key == SDLK_v) {
        const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
        if (text && *text) type(text.get());
    }
}

void Keys::tap(const Node& button)
{
    const Vec2 middle = button.boxInScene().centre();
    touches_.begin(*App::get().scene(), Touch::key, middle);
    touches_.end(Touch::key, middle);
}

/// At a keyboard the player can go on typing.
void Keys::enter()
{
    TextInput* input = focused();
    const auto field = field_.lock();
    const Node* button = input->answer();
    unfocus();
    if (!button) return;
    tap(*button);
    if (!field->disposed() && field->shown() && !SDL_HasScreenKeyboardSupport()) focus(*input);
}

bool Keys::handle(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_TEXTINPUT: type(event.text.text); return true;
    case SDL_TEXTEDITING: compose(event.edit.text); return true;
    case SDL_KEYDOWN:
        press(event.key.keysym.sym, event.key.keysym.mod & (KMOD_CTRL | KMOD_GUI));  // a Mac has a key of its own for commands
        return true;
    case SDL_KEYUP:
        if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK) release(Key::Back);
        if (event.key.keysym.sym == SDLK_MENU || event.key.keysym.sym == SDLK_APPLICATION) release(Key::Menu);
        return true;
    default: return false;
    }
}

}  // namespace stage
