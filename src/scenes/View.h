// What every view and window is built on: it finds its widgets, binds taps, listens, runs timers and asks the server,
// and each of these ends with it.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "net/kt9/OneRequest.h"
#include "scenes/BusyScene.h"
#include "stage/app.h"
#include "stage/widgets/widgets.h"
#include "sys/eventSystem/event_dispatcher.h"

/// What views, and parts of views, do with their widgets. Whatever calls back later does so only while the owner is there.
class ViewTools {
protected:
    explicit ViewTools(const stage::Lifetime& life) : life_(life) {}
    ViewTools(const ViewTools&) = delete;

    void lookIn(stage::Widget& widgets) { widgets_ = &widgets; }
    stage::Widget& widgets() { return *widgets_; }

    /// A widget that must be there; the error names file and widget.
    template <class T = stage::Widget> T& find(std::string_view name) { return stage::find<T>(*widgets_, name); }
    template <class T = stage::Widget> T& find(stage::Node& below, std::string_view name) { return stage::find<T>(below, name); }
    /// One that the layout may leave out.
    template <class T = stage::Widget> T* seek(std::string_view name) { return stage::seek<T>(*widgets_, name); }

    void onTap(std::string_view widget, std::function<void()> handler)
    {
        stage::Widget& button = find(widget);
        button.onTap([this, &button, handler = std::move(handler)] {
            if (&button != waiting_ || !once_.underWay()) handler();
        });
    }
    /// For a button that stays while what it costs changes, or when it has used up what it needs: the second tap of a double tap is none.
    void onSingleTap(std::string_view widget, std::function<void()> handler) { onTap(widget, single(std::move(handler))); }
    static std::function<void()> single(std::function<void()> handler)
    {
        return [handler = std::move(handler)] {
            if (!stage::App::get().touches().again()) handler();
        };
    }
    void setText(std::string_view widget, const std::string& text) { find<stage::Text>(widget).setText(text); }
    void setNumber(std::string_view widget, std::int64_t number) { find<stage::Text>(widget).setNumber(number); }
    void setVisibleOf(std::string_view widget, bool visible) { find(widget).setVisible(visible); }
    /// A button that does nothing now is grey.
    void setUsable(std::string_view button, bool usable) { setUsable(find(button), usable); }
    static void setUsable(stage::Widget& button, bool usable)
    {
        button.setEnabled(usable);
        button.setBright(usable);
    }
    /// A bar, and the "5/10" on it. Above the limit it is full.
    void setGauge(std::string_view bar, std::string_view text, std::int64_t value, std::int64_t limit);

    template <class... Args>
    void listen(EventDispatcher& dispatcher, const Event<Args...>& event, std::type_identity_t<std::function<void(Args...)>> listener)
    {
        dispatcher.addEventListener(event, std::move(listener), life_);
    }
    void listen(std::string stageEvent, std::function<void()> listener);

    stage::Scheduler::Id every(double seconds, std::function<void()> call);
    stage::Scheduler::Id after(double seconds, std::function<void()> call);

    /// For what the server tells anew each day, or by the VIP level: called when the line has come back, a day has begun, or the player has paid.
    void whenOutdated(std::function<void()> load);

    /// Asks the server. Neither answer reaches a view that has closed. Without `onError` an error is shown as a red tip.
    template <class Answer>
    void ask(protocol::Request<Answer> request, protocol::OnAnswer<std::type_identity_t<Answer>> onSuccess, ServiceAction::OnError onError = {})
    {
        ServiceAction::makeRequest(std::move(request), guardedIfAny(std::move(onSuccess)), guardedIfAny(std::move(onError)));
    }

    /// The same for what a tap does: one at a time. Until the answer, the error, the cut or the end of the view the button does
    /// nothing, and further askOnce and askBusy of this view are ignored.
    template <class Answer> void askOnce(std::string_view button, protocol::Request<Answer> request,
        protocol::OnAnswer<std::type_identity_t<Answer>> onSuccess = {}, ServiceAction::OnError onError = {})
    {
        if (!once_.underWay()) waiting_ = &find(button);
        once_.ask(std::move(request), guardedIfAny(std::move(onSuccess)), guardedIfAny(std::move(onError)));
    }
    /// The same, while the dark veil of BusyScene covers everything: for what takes the player elsewhere.
    template <class Answer> void askBusy(
        protocol::Request<Answer> request, protocol::OnAnswer<std::type_identity_t<Answer>> onSuccess = {}, ServiceAction::OnError onError = {})
    {
        once_.ask(std::move(request), guardedIfAny(std::move(onSuccess)), guardedIfAny(std::move(onError)), BusyScene::hold());
    }

    /// For who has more to do than to ask: one of the two waits for its answer, and another would be ignored.
    bool asking() const { return once_.underWay(); }

    /// The callback, made harmless once this view is gone.
    template <class Callback> auto guarded(Callback callback)
    {
        return [owner = stage::Owner(life_), callback = std::move(callback)](auto&&... args) {
            if (!owner.gone()) callback(std::forward<decltype(args)>(args)...);
        };
    }

private:
    template <class Function> Function guardedIfAny(Function function) { return function ? Function(guarded(std::move(function))) : Function{}; }

    const stage::Lifetime& life_;
    stage::Widget* widgets_ = nullptr;
    OneRequest once_;
    const stage::Widget* waiting_ = nullptr;  // the button, as long as that request is under way
};

class View : public stage::Node, protected ViewTools {
public:
    /// The name under which SceneManager knows it.
    const std::string& cname() const { return cname_; }

    stage::Widget& layout() { return *layout_; }

protected:
    explicit View(std::string cname) : ViewTools(lifetime()), cname_(std::move(cname)) {}
    View(std::string cname, const std::string& layoutPath) : View(std::move(cname)) { loadLayout(layoutPath); }

    /// Loads a layout into this node, about its centre. A screen's fills the scene; a window's is made for 960 by 640.
    void loadLayout(const std::string& path);

private:
    std::string cname_;
    std::shared_ptr<stage::Widget> layout_;
};

/// A panel or tab of a view that has a class of its own. The view holds it as a member.
class ViewPart : protected ViewTools {
protected:
    explicit ViewPart(stage::Widget& panel) : ViewTools(life_) { lookIn(panel); }

private:
    stage::Lifetime life_;
};

/// A window over the current view. Opened with SceneManager::addUI(std::make_shared<MyWindow>(…)).
class Window : public View {
public:
    void close();

protected:
    Window(std::string cname, const std::string& layoutPath) : View(std::move(cname), layoutPath) {}

    /// The button that closes the window.
    void closeOn(std::string_view button)
    {
        onTap(button, [this] { close(); });
    }

    /// The `onError` of a button that sells the same once more: after a cut that may have come, and who still saw the offer would pay again.
    void closeIfCut(const protocol::AppException* error);
};
