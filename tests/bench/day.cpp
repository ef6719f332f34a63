// A player's day in one sitting: fights, windows, talk, midnights and cuts of the line, in one run of the client with its server. `day` plays one and
// judges it; `day ROUNDS` goes on for as long as one likes. After each round, a fifth of a day, a line of figures tells what has grown.
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <sstream>

#include "gauge.h"
#include "manager/PackageManager.h"
#include "net/kt9/ServiceManager.h"
#include "protocol/amf3.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/counted.h"
#include "stage/draw/pictures.h"
#include "stage/memory.h"
#include "sys/eventSystem/event_dispatcher.h"
#include "tests/windows/samples.h"
#include "tour.h"

namespace {

constexpr int roundsOfADay = 5, windowsOfThem = 3;  // each window opens in so many of them
constexpr int linesOfTalk = 200, cuts = 4;          // in each
constexpr double mostGrown = 5;                     // MB, after the first
constexpr long overOneLine = 6 << 20;               // bytes
constexpr const char* weekdays[] = {"Mon", "Tue", "Wed", "Thu", "Fri", "Sat", "Sun"};

double inMegabytes(long bytes) { return double(bytes) / (1 << 20); }

long entriesIn(const char* folder) { return std::distance(std::filesystem::directory_iterator(folder), std::filesystem::directory_iterator()); }

std::string textOf(const char* file)
{
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

class Day {
public:
    Day() : tour_({.shape = {960, 640, true}})
    {
        app_.tells = [this](const protocol::Value& message) { heard_ += long(protocol::encodeAmf3(message).size()); };
        app_.app().events().listen(ServiceManager::KT9CLOSE_EVENT, [this](const std::any&) { ++closings_; });
        app_.app().scheduler().every(0.1, [this] { app_.app().drawScene(); });
        stage::reuseMemory();  // the server has settings of its own
        tour_.run("login 张顺 rich\nwait MainView3");
    }

    /// Throws with the reason when something does not go on that has to.
    void round()
    {
        heard_ = 0;
        tour_.run(fights_);
        openWindows();
        tour_.run(fmt::format("server clock {} 0:00\nstep 1", weekdays[round_ % 7]));
        talk();
        if (closings_ != round_ * cuts) throw std::runtime_error("the line was lost");
        for (int cut = 0; cut < cuts; ++cut) breakTheLine();
        ++round_;
        rest();
    }

    double heap() const { return inMegabytes(gauge::held - gauge::served); }

    void tell() const
    {
        using stage::Counted;
        std::printf("%5d %8.1f %7d %8d %9d %5ld %7ld %8.2f\n", round_, heap(), Counted<stage::Node>::count(), Counted<stage::Picture>::count(),
            Counted<EventDispatcher>::count() + Counted<stage::NamedEvents::Listener>::count() + Counted<GuideViewManager>::count(),
            entriesIn("/proc/self/fd"), entriesIn("/proc/self/task"), frameTime_);
        std::fflush(stdout);
    }

private:
    void openWindows()
    {
        for (int number = round_; const Sample& sample : windowSamples())
            if (number++ % roundsOfADay < windowsOfThem) open(sample);
        tour_.run("home");
    }

    void open(const Sample& sample)
    {
        sample.open();
        app_.until([] { return !ServiceManager::getInstance().waiting(); });
        app_.step(0.3);
        stage::Node* window = app_.look(sample.window);
        if (!window) throw std::runtime_error(sample.window + " " + sample.values + " does not open");
        const std::weak_ptr<stage::Node> closed = window->weak_from_this();
        SceneManager::removeAllUI();
        while ((window = app_.look(sample.window))) window->dispose();  // above all windows
        app_.step(0.1);
        if (!closed.expired()) throw std::runtime_error(sample.window + " " + sample.values + " is still there when it has closed");
    }

    /// Others talk while he listens, and at the end somebody has to hear him, too.
    void talk()
    {
        tour_.run("tap btn_chat_nor\nwait ChatView");
        for (int line = 0; line < linesOfTalk; ++line)
            tour_.run(fmt::format("server push PlayerChatNotify {{\"channel\": 1, \"playerId\": 1020, \"name\": \"老渔夫\", \"heroDataId\": 504, "
                                  "\"level\": 42, \"content\": \"第{}条鱼\"}}\nstep 0.05",
                line));
        while (heard_ < overOneLine) {
            const long before = heard_;
            PackageManager::getInstance().reload();
            if (!app_.until([&] { return heard_ > before && !ServiceManager::getInstance().waiting(); }))
                throw std::runtime_error("no answer comes any more");
        }
        tour_.run(fmt::format(
            "type Text_ShuRuNeiRong 第{0}次\ntap btn_fasong\nwait Panel_WoFang\ntext ChatView 第{0}次\ntap ChatView/Btn_GuanBi\nhome", round_));
    }

    void breakTheLine()
    {
        tour_.run("server drop\nwait ReconnectHintUI\nstep 0.3\ntap ReconnectHintUI/Btn_ChongXinLianJie\ngone ReconnectHintUI\ngone ReconnectUI 10");
        if (!app_.until([] { return !ServiceManager::getInstance().waiting(); })) throw std::runtime_error("no answer comes after a cut");
    }

    /// In the city, with nothing to do; half of the frames take no longer than that.
    void rest()
    {
        tour_.run("step 3\nhome");
        app_.log.clear();
        std::vector<double> times;
        for (int frame = 0; frame < 90; ++frame) {
            const auto begun = std::chrono::steady_clock::now();
            app_.app().frame();
            app_.app().drawScene();
            times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begun).count());
        }
        std::ranges::nth_element(times, times.begin() + 45);
        frameTime_ = times[45];
    }

    Tour tour_;
    TestApp& app_ = tour_.app();
    const std::string fights_ = textOf("tests/bench/day.tour");
    int round_ = 0, closings_ = 0;
    long heard_ = 0;  // bytes, over this line
    double frameTime_ = 0;
};

}  // namespace

int main(int count, char** words)
{
    gauge::takeCard();
    const int rounds = count > 1 ? std::atoi(words[1]) : roundsOfADay;
    try {
        Day day;
        std::printf("round  heap MB   nodes pictures listeners files threads frame ms\n");
        double first = 0;
        for (int round = 1; round <= rounds; ++round) {
            day.round();
            day.tell();
            if (round == 1) first = day.heap();
        }
        std::printf("%.0f seconds of a core\n", double(std::clock()) / CLOCKS_PER_SEC);
        if (const double grown = day.heap() - first; grown > mostGrown)
            throw std::runtime_error(fmt::format("the heap has grown by {:.1f} MB", grown));
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
