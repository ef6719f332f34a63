#include "band/page.h"

#include <algorithm>
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "band/hall.h"
#include "band/ogg.h"
#include "band/spectrum.h"

namespace fs = std::filesystem;

namespace band {
namespace {

constexpr const char* head = R"(<!doctype html>
<html lang="en"><meta charset="utf-8"><title>The band behind the screen</title>
<style>
body { max-width: 62rem; margin: 2rem auto; padding: 0 1rem; font: 16px/1.5 sans-serif; color: #222; background: #f6f1e7 }
section { display: grid; grid-template-columns: 20rem 1fr; gap: .2rem 1rem; margin: 1rem 0; padding-top: 1rem; border-top: 1px solid #c9bda4 }
section.now { background: #fffaf0 }
img { height: 8rem; width: 100%; grid-row: span 3; object-fit: fill }
audio { width: 100% } b { font-size: 1.1rem } p { margin: 0 }
</style>
<h1>The band behind the screen</h1>
<p>Each picture shows time from left to right and an octave between two lines; the lowest is 55 Hz.</p>
<button id="all">Play everything in order</button> <button id="stop">Stop</button>
)";
constexpr const char* tail = R"(<script>
const sounds = [...document.querySelectorAll("audio")];
let inOrder = false;
const hush = () => sounds.forEach(sound => sound.pause());
sounds.forEach((sound, i) => {
  const row = sound.closest("section");
  sound.onplay = () => { row.classList.add("now"); if (inOrder) row.scrollIntoView({ block: "center" }); };
  sound.onpause = () => row.classList.remove("now");
  sound.onended = () => inOrder && sounds[i + 1]?.play();
});
document.getElementById("all").onclick = () => { hush(); inOrder = true; sounds.forEach(sound => sound.currentTime = 0); sounds[0].play(); };
document.getElementById("stop").onclick = () => { inOrder = false; hush(); };
</script>
</html>
)";

class Page {
public:
    explicit Page(const fs::path& folder) : folder_(folder), out_(folder / "index.html") { out_ << head; }
    ~Page() { out_ << tail; }

    void chapter(const char* title) { out_ << "<h2>" << title << "</h2>\n"; }

    /// Its recordings lie in the folder of the page.
    void sound(const std::string& id, const Score& score)
    {
        const Stereo heard = readOgg(folder_ / (id + ".ogg"));
        drawSpectrum(heard, folder_ / (id + ".png"));
        out_ << fmt::format("<section><b>{}</b><img src=\"{}.png\" alt=\"\"><p>{} · {:.1f} s<br>{}</p><p>", score.title, id, id,
            double(heard.left.size()) / rate, score.use);
        for (const std::string& take : recordingsOf(id, score)) out_ << fmt::format("<audio controls preload=\"none\" src=\"{}.ogg\"></audio>", take);
        out_ << "</p></section>\n";
    }

private:
    fs::path folder_;
    std::ofstream out_;
};

}  // namespace

void writePage(const std::string& scores, const std::string& sounds, const std::string& folder)
{
    fs::create_directories(folder);
    std::vector<fs::path> texts;
    for (const auto& entry : fs::directory_iterator(scores)) texts.push_back(entry.path());
    std::ranges::sort(texts);
    Page page(folder);
    const auto chapter = [&](const char* title, const char* numbers) {
        page.chapter(title);
        for (const fs::path& text : texts)
            if (const std::string id = text.stem(); id.starts_with(numbers)) {
                const Score score = readScore(text);
                for (const std::string& take : recordingsOf(id, score))
                    fs::copy_file(fs::path(sounds) / (take + ".ogg"), fs::path(folder) / (take + ".ogg"), fs::copy_options::overwrite_existing);
                page.sound(id, score);
            }
    };
    chapter("Music", "19");
    chapter("Events", "16");
    chapter("Blows and spells", "17");
    chapter("Calls of heroes", "18");
    page.chapter("Instruments");
    for (const auto& [instrument, bars] : phrases()) {
        std::istringstream text(fmt::format("title {}\ntempo 80\n[alone]\n{} f | {} |\n", instrument, instrument, bars));
        const Score score = readScore(text);
        writeOgg(fs::path(folder) / (instrument + ".ogg"), perform(score, 1), 1);
        page.sound(instrument, score);
    }
}

}  // namespace band
