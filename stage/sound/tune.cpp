#include "stage/sound/tune.h"

#include <SDL_mixer.h>
#include <algorithm>
#include <cmath>
#include <vorbis/vorbisfile.h>

#include "stage/files/disk.h"

namespace stage {
namespace {

/// As our own recordings are: read while they are heard.
class Stream : public Tune {
public:
    explicit Stream(const std::string& place) : open_(ov_fopen(place.c_str(), &file_) == 0) {}
    ~Stream() override
    {
        if (open_) ov_clear(&file_);
    }
    Stream(const Stream&) = delete;
    Stream& operator=(const Stream&) = delete;

    bool playable()
    {
        const vorbis_info* info = open_ ? ov_info(&file_, -1) : nullptr;
        return info && info->rate == 44100 && info->channels <= 2 && ov_pcm_total(&file_, -1) > 0;
    }

    void read(float* samples, std::size_t pairs) override
    {
        int section = 0;
        for (bool again = false; pairs > 0;) {
            float** sides = nullptr;
            const long got = ov_read_float(&file_, &sides, int(pairs), &section);
            if (got == OV_HOLE) continue;
            if (got <= 0) {
                if (again || ov_pcm_seek(&file_, 0) != 0) return void(std::fill_n(samples, 2 * pairs, 0.0f));  // it broke while it played
                again = true;
                continue;
            }
            const float *left = sides[0], *right = sides[ov_info(&file_, -1)->channels - 1];
            for (long i = 0; i < got; ++i) *samples++ = left[i], *samples++ = right[i];
            pairs -= std::size_t(got), again = false;
        }
    }

private:
    OggVorbis_File file_{};
    bool open_;
};

/// Any other is decoded whole.
class Decoded : public Tune {
public:
    explicit Decoded(const std::string& place) : all_(decode(readFile(place).value_or(""))) {}
    bool playable() const { return all_ && !all_->empty(); }

    void read(float* samples, std::size_t pairs) override
    {
        for (std::size_t i = 0; i < 2 * pairs; ++i, next_ = (next_ + 1) % all_->size()) samples[i] = float((*all_)[next_]) / fullScale;
    }

private:
    const std::shared_ptr<const Recording> all_;
    std::size_t next_ = 0;
};

}  // namespace

std::shared_ptr<const Recording> decode(const std::string& bytes)
{
    SDL_RWops* memory = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    if (!memory) return nullptr;
    const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> whole(Mix_LoadWAV_RW(memory, 0), Mix_FreeChunk);
    SDL_RWclose(memory);  // the library forgets to when it does not know the format
    SDL_TLSCleanup();     // its last error on this thread
    if (!whole) return nullptr;
    const float* samples = reinterpret_cast<const float*>(whole->abuf);
    const auto recording = std::make_shared<Recording>(whole->alen / (2 * sizeof(float)) * 2);
    std::transform(samples, samples + recording->size(), recording->begin(),
        [](float sample) { return std::int16_t(std::lround(std::clamp(sample * fullScale, -fullScale, fullScale - 1))); });
    return recording;
}

std::unique_ptr<Tune> Tune::open(const std::string& place)
{
    if (auto stream = std::make_unique<Stream>(place); stream->playable()) return stream;
    if (auto decoded = std::make_unique<Decoded>(place); decoded->playable()) return decoded;
    return {};
}

}  // namespace stage
