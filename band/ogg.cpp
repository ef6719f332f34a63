#include "band/ogg.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>
#include <vorbis/vorbisenc.h>
#include <vorbis/vorbisfile.h>

namespace band {

void writeOgg(const std::string& file, const Stereo& sound, int number)
{
    std::ofstream out(file, std::ios::binary);
    vorbis_info info;
    vorbis_comment comment;
    vorbis_dsp_state state;
    vorbis_block block;
    ogg_stream_state stream;
    ogg_packet packet;
    ogg_page page;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, rate, 0.2f)) throw std::runtime_error("Vorbis does not take these settings");
    vorbis_comment_init(&comment);
    vorbis_analysis_init(&state, &info);
    vorbis_block_init(&state, &block);
    ogg_stream_init(&stream, number);
    auto write = [&](int (*next)(ogg_stream_state*, ogg_page*)) {
        while (next(&stream, &page)) {
            out.write(reinterpret_cast<char*>(page.header), page.header_len);
            out.write(reinterpret_cast<char*>(page.body), page.body_len);
        }
    };

    ogg_packet headers[3];
    vorbis_analysis_headerout(&state, &comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
    write(ogg_stream_flush);

    const std::size_t size = sound.left.size(), portion = 1024;
    for (std::size_t at = 0; at <= size; at += portion) {  // the last, empty portion ends the stream
        const std::size_t count = std::min(portion, size - at);
        float** buffer = vorbis_analysis_buffer(&state, portion);
        std::copy_n(&sound.left[at], count, buffer[0]);
        std::copy_n(&sound.right[at], count, buffer[1]);
        vorbis_analysis_wrote(&state, count);
        if (count && count < portion) vorbis_analysis_wrote(&state, 0);
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&state, &packet)) ogg_stream_packetin(&stream, &packet), write(ogg_stream_pageout);
        }
    }
    write(ogg_stream_flush);

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    if (!out) throw std::runtime_error(file + ": cannot write");
}

Stereo readOgg(const std::string& file)
{
    OggVorbis_File in;
    if (ov_fopen(file.c_str(), &in)) throw std::runtime_error(file + ": no sound");
    Stereo sound;
    float** sides = nullptr;
    int stream = 0;
    for (long count; (count = ov_read_float(&in, &sides, 4096, &stream)) > 0;) {
        sound.left.insert(sound.left.end(), sides[0], sides[0] + count);
        sound.right.insert(sound.right.end(), sides[1], sides[1] + count);
    }
    ov_clear(&in);
    return sound;
}

}  // namespace band
