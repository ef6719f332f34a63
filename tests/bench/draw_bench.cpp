// What the scene costs on top of SDL: 300 moving sprites and 60 labels may take 1.25 times the same draw calls written out by hand.
#include <SDL.h>
#include <benchmark/benchmark.h>
#include <chrono>
#include <filesystem>

#include "stage/app.h"
#include "stage/draw/label.h"
#include "stage/draw/sprite.h"

using namespace stage;

namespace {

constexpr int spriteCount = 300, labelCount = 60, pictureCount = 20, side = 72;

AppSettings settings()
{
    // Without a window the scene draws in memory, as ByHand does on its surface, so that both are
    // measured on like ground.
    AppSettings settings;
    settings.window = false;
    settings.roots = {ASSETS_DIR, SOURCE_DIR};
    settings.home = std::filesystem::temp_directory_path() / "draw-bench";
    std::filesystem::create_directories(settings.home);
    return settings;
}

/// A disc with a soft rim, as icons are.
std::shared_ptr<const Pixels> disc(std::uint32_t color)
{
    // Width and height are both side, 72 pixels, and the centre lies at 36, between two pixels;
    // hence the 0.5 added to x and y.
    const auto pixels = std::make_shared<Pixels>(side, side);
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            // How much of the pixel the disc covers: the radius less the distance from the centre,
            // held between 0 and 1. At x 0, y 35 the distance is about 35.5, which leaves 0.5 and
            // an alpha of 126; in a corner it is 50.2, which gives 0.
            const double inside = std::clamp(side / 2.0 - std::hypot(x + 0.5 - side / 2.0, y + 0.5 - side / 2.0), 0.0, 1.0);
            // The clamp returns exactly 1 inside, so the comparison holds. The rim keeps only an
            // alpha, over black.
            pixels->row(y)[x] = inside == 1 ? color : std::uint32_t(inside * 255) << 24;
        }
    return pixels;
}

// Each frame moves a sprite by one along both axes until it wraps at the edge: index 30 in frame 5
// stands at 1115 % 960 = 155 and 1595 % 640 = 315.
Vec2 spriteAt(int index, int frame) { return {double((index * 37 + frame) % 960), double((index * 53 + frame) % 640)}; }
Vec2 labelAt(int index) { return {100.0 + 190 * (index % 5), 30.0 + 48 * (index / 5)}; }

// The app is declared first and so destroyed last, after the nodes that were made under it.
class ByNodes {
public:
    ByNodes() : app_(settings())
    {
        app_.start(scene_);
        std::vector<PictureRef> pictures;
        // The step never carries from one colour channel into the next: the last, for 19, is
        // 0xffb88c86. ByHand repeats this formula, and the two must change together.
        for (int i = 0; i < pictureCount; ++i)
            pictures.push_back(std::make_shared<const Picture>(disc(0xff204060 + std::uint32_t(i) * 0x080402), Size{side, side}));
        // Neighbouring sprites have different pictures, and sprites come before labels; ByHand
        // draws with the same choice and in the same order.
        for (int i = 0; i < spriteCount; ++i) sprites_.push_back(scene_->addChild(std::make_shared<Sprite>(pictures[std::size_t(i % pictureCount)])));
        for (int i = 0; i < labelCount; ++i)
            labels_.push_back(
                scene_->addChild(std::make_shared<Label>("替天行道" + std::to_string(i), TextStyle{.font = "kai", .size = 24, .edgeWidth = 2})));
        for (int i = 0; i < labelCount; ++i) labels_[std::size_t(i)]->setPosition(labelAt(i));
    }

    void frame(int number)
    {
        for (int i = 0; i < spriteCount; ++i) sprites_[std::size_t(i)]->setPosition(spriteAt(i, number));
        app_.frame();
        app_.drawScene();
    }
    const std::vector<std::shared_ptr<Label>>& labels() const { return labels_; }

private:
    App app_;
    std::shared_ptr<Node> scene_ = std::make_shared<Node>();
    std::vector<std::shared_ptr<Sprite>> sprites_;
    std::vector<std::shared_ptr<Label>> labels_;
};

class ByHand {
public:
    // Takes the labels' text from the fonts of the running app, so a ByNodes must be alive when
    // this is made. Surface and renderer already exist here, through their initializers, and
    // texture() needs them.
    explicit ByHand(const std::vector<std::shared_ptr<Label>>& labels)
    {
        for (int i = 0; i < pictureCount; ++i) pictures_.push_back(texture(*disc(0xff204060 + std::uint32_t(i) * 0x080402)));
        for (const auto& label : labels) {
            const PictureRef picture = App::get().fonts().line(label->text(), label->style(), label->style().size).picture;
            texts_.push_back(texture(picture->painter()(int(picture->size().width), int(picture->size().height))));
        }
    }
    ~ByHand()
    {
        // The renderer goes first, since it draws on the surface; SDL frees its textures along
        // with it.
        SDL_DestroyRenderer(renderer_);
        SDL_FreeSurface(surface_);
    }

    void frame(int number)
    {
        SDL_SetRenderDrawColor(renderer_, 0, 0, 0, 255);
        SDL_RenderClear(renderer_);
        for (int i = 0; i < spriteCount; ++i) draw(pictures_[std::size_t(i % pictureCount)], spriteAt(i, number));
        for (int i = 0; i < labelCount; ++i) draw(texts_[std::size_t(i)], labelAt(i));
        // SDL may hold draw calls back in a batch; the flush makes it carry them out within the
        // time that is measured.
        SDL_RenderFlush(renderer_);
    }

private:
    struct Drawn {
        SDL_Texture* texture;
        int width, height;
    };

    Drawn texture(const Pixels& pixels)
    {
        SDL_Texture* made = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, pixels.width, pixels.height);
        // The pitch is four bytes for each pixel, so the rows must follow one another without
        // gaps.
        SDL_UpdateTexture(made, nullptr, pixels.data.data(), pixels.width * 4);
        SDL_SetTextureBlendMode(made, SDL_BLENDMODE_BLEND);
        return {made, pixels.width, pixels.height};
    }
    void draw(const Drawn& drawn, Vec2 at)
    {
        // Positions name the centre and count upwards from the bottom, SDL's rectangles start at
        // the top left: a disc at (155, 315) goes to x 119, y 640 - 315 - 36 = 289.
        const SDL_Rect target{int(at.x) - drawn.width / 2, 640 - int(at.y) - drawn.height / 2, drawn.width, drawn.height};
        SDL_RenderCopy(renderer_, drawn.texture, nullptr, &target);
    }

    SDL_Surface* surface_ = SDL_CreateRGBSurfaceWithFormat(0, 960, 640, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* renderer_ = SDL_CreateSoftwareRenderer(surface_);
    std::vector<Drawn> pictures_, texts_;
};

/// Both in turn, so that whatever else the machine does meets both alike.
void sceneAgainstPlainCalls(benchmark::State& state)
{
    ByNodes nodes;
    ByHand hand(nodes.labels());
    const auto seconds = [](auto& way, int frame) {
        const auto start = std::chrono::steady_clock::now();
        way.frame(frame);
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    nodes.frame(0);  // makes its copies
    std::vector<double> own, plain;
    int frame = 0;
    for (auto _ : state) {
        // Both draw the same frame number, thus the same positions. Only the scene's time is
        // reported as the iteration's; the other serves the ratio alone.
        own.push_back(seconds(nodes, ++frame));
        plain.push_back(seconds(hand, frame));
        state.SetIterationTime(own.back());
    }
    // The middle one, so that a few disturbed frames don't count; of four times it is the third
    // smallest. It reorders the list, which is why it waits until the loop is over.
    const auto middle = [](std::vector<double>& times) {
        std::nth_element(times.begin(), times.begin() + std::ptrdiff_t(times.size() / 2), times.end());
        return times[times.size() / 2];
    };
    state.counters["times by hand"] = middle(own) / middle(plain);
}
BENCHMARK(sceneAgainstPlainCalls)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
