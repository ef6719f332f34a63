// What every view and window is built on: it finds its widgets, binds taps, listens, runs timers and asks the server,
// and each of these ends with it.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "net/kt9/ServiceAction.h"
#include "stage/app.h"
#include "stage/widgets/widgets.h"
#include "sys/eventSystem/event_dispatcher.h"

class View : public stage::Node {
public:
    /// The name under which SceneManager knows it.
    const std::string& cname() const { return cname_; }

    stage::Widget& layout() { return *layout_; }

protected:
    explicit View(std::string cname) : cname_(std::move(cname)) {}

    /// Loads a layout into this node, about its centre. A screen's fills the scene; a window's is made for 960 by 640.
    void loadLayout(const std::string& path);

    /// A widget that must be there; the error names file and widget.
    template <class T = stage::Widget> T& find(std::string_view name) { return stage::find<T>(*layout_, name); }
    template <class T = stage::Widget> T& find(stage::Node& below, std::string_view name) { return stage::find<T>(below, name); }
    /// One that the layout may leave out.
    template <class T = stage::Widget> T* seek(std::string_view name) { return stage::seek<T>(*layout_, name); }

    void onTap(std::string_view widget, std::function<void()> handler) { find(widget).onTap(std::move(handler)); }
    void setText(std::string_view widget, const std::string& text) { find<stage::Text>(widget).setText(text); }
    void setVisibleOf(std::string_view widget, bool visible) { find(widget).setVisible(visible); }

    template <class... Args>
    void listen(EventDispatcher& dispatcher, const Event<Args...>& event, std::type_identity_t<std::function<void(Args...)>> listener)
    {
        dispatcher.addEventListener(event, std::move(listener), this);
    }
    void listen(std::string stageEvent, std::function<void()> listener);

    stage::Scheduler::Id every(double seconds, std::function<void()> call);
    stage::Scheduler::Id after(double seconds, std::function<void()> call);

    /// Asks the server. Neither answer reaches a view that has closed. Without `onError` an error is shown as a red tip.
    template <class Answer>
    void ask(protocol::Request<Answer> request, protocol::OnAnswer<std::type_identity_t<Answer>> onSuccess, ServiceAction::OnError onError = {})
    {
        ServiceAction::makeRequest(
            std::move(request), guarded(std::move(onSuccess)), onError ? guarded(std::move(onError)) : ServiceAction::OnError{});
    }

    /// The callback, made harmless once this view is gone.
    template <class Callback> auto guarded(Callback callback)
    {
        return [owner = stage::Owner(this), callback = std::move(callback)](auto&&... args) {
            if (!owner.gone()) callback(std::forward<decltype(args)>(args)...);
        };
    }

private:
    std::string cname_;
    std::shared_ptr<stage::Widget> layout_;
};

/// A window over the current view. Opened with SceneManager::addUI(std::make_shared<MyWindow>(…)).
class Window : public View {
public:
    void close();

protected:
    Window(std::string cname, const std::string& layoutPath) : View(std::move(cname)) { loadLayout(layoutPath); }

    /// The button that closes the window.
    void closeOn(std::string_view button)
    {
        onTap(button, [this] { close(); });
    }
};
