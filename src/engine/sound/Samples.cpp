/*
 * Decodes sound files to 16-bit samples with libsndfile, reading from bytes in memory. ReadSamples
 * decodes a sound of up to ten seconds whole and drops its bytes; of a longer one it keeps the
 * bytes and decodes only the first piece. A SampleStream opens its own decoder over those bytes
 * and fetches later pieces on demand, so the Samples stay unchanged and voices can share them.
 * ReadLength takes only the length from the file and makes silent frames to match.
 */
#include "engine/sound/Samples.h"

#include <sndfile.h>

#include <cstring>
#include <fstream>
#include <iterator>

namespace {
constexpr int LongSeconds = 10;

bool Fits(const SF_INFO& info) {
    constexpr sf_count_t longest = 20 * 60 * 48'000;
    return info.frames > 0 && info.frames <= longest && info.samplerate > 0 &&
           (info.channels == 1 || info.channels == 2);
}

// A file in memory, as the sound library reads it.
struct Bytes {
    const std::string& all;
    sf_count_t at = 0;

    static Bytes& Of(void* self) { return *static_cast<Bytes*>(self); }
    static sf_count_t Size(void* self) { return std::ssize(Of(self).all); }
    static sf_count_t Tell(void* self) { return Of(self).at; }
    static sf_count_t Seek(sf_count_t by, int from, void* self) {
        const sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? Tell(self) : Size(self);
        // Kept between 0 and the size, so the count in Read cannot become negative.
        return Of(self).at = std::clamp<sf_count_t>(start + by, 0, Size(self));
    }
    static sf_count_t Read(void* into, sf_count_t count, void* self) {
        count = std::min(count, Size(self) - Tell(self));
        std::memcpy(into, Of(self).all.data() + Tell(self), static_cast<std::size_t>(count));
        Of(self).at += count;
        return count;
    }
};
}  // namespace

struct SampleStream::Decoder {
    explicit Decoder(const std::string& file) : bytes{file} {
        SF_VIRTUAL_IO access{Bytes::Size, Bytes::Seek, Bytes::Read, nullptr, Bytes::Tell};
        sound = sf_open_virtual(&access, SFM_READ, &info, &bytes);
    }
    ~Decoder() {
        if (sound) sf_close(sound);
    }
    // The library holds the address of `bytes`, and a copy would close the same handle a second
    // time.
    Decoder(const Decoder&) = delete;

    bool IsAt(std::size_t frame) const { return static_cast<sf_count_t>(frame) == next; }
    // What cannot be read is silence. Returns how many frames could be.
    std::size_t Read(std::size_t from, std::size_t frames, std::vector<std::int16_t>& into) {
        const auto start = static_cast<sf_count_t>(from);
        // Zeros first: frames that cannot be read stay silent, and the buffer has its full size
        // even after a failed seek.
        into.assign(frames * static_cast<std::size_t>(info.channels), 0);
        if (!IsAt(from) && sf_seek(sound, start, SEEK_SET) != start) return 0;
        const sf_count_t read = sf_readf_short(sound, into.data(), static_cast<sf_count_t>(frames));
        next = start + read;
        return static_cast<std::size_t>(read);
    }

    Bytes bytes;
    SF_INFO info{};
    SNDFILE* sound;
    sf_count_t next = 0;
};

SampleStream::SampleStream(const Samples& samples)
    : decoder(std::make_unique<Decoder>(samples.file)) {}
SampleStream::~SampleStream() = default;

const std::int16_t* SampleStream::Frame(std::size_t number) {
    // Frame 10,000 lies in piece 2, slot 0, at offset 1,808. Blending across a border needs two
    // neighbouring pieces at once; one is even and one odd, so neither pushes out the other.
    const std::size_t wanted = number / PieceFrames;
    Piece& piece = pieces[wanted % 2];
    if (piece.number != wanted) {
        piece.number = wanted;
        // Behind a jump the sound library may begin with a torn packet, but never at the very start.
        if (!decoder->IsAt(wanted * PieceFrames))
            decoder->Read((wanted - 1) * PieceFrames, PieceFrames, piece.data);
        // Overwrites what the run-up left in the same buffer. After a complete run-up the decoder
        // stands right here and need not seek again.
        decoder->Read(wanted * PieceFrames, PieceFrames, piece.data);
    }
    return &piece.data[number % PieceFrames * static_cast<std::size_t>(decoder->info.channels)];
}

std::shared_ptr<const Samples> ReadSamples(const std::string& file) {
    std::ifstream in(file, std::ios::binary);
    auto samples = std::make_shared<Samples>();
    samples->file.assign(std::istreambuf_iterator<char>(in), {});
    SampleStream::Decoder decoder(samples->file);
    const SF_INFO& info = decoder.info;
    if (!decoder.sound || !Fits(info)) return nullptr;
    samples->rate = info.samplerate;
    samples->channels = info.channels;
    const auto all = static_cast<std::size_t>(info.frames);
    if (info.frames > sf_count_t{LongSeconds} * info.samplerate) {
        samples->framesInFile = all;
        // The data keeps the length of a full piece even when fewer frames could be read, so it
        // ends exactly where piece 1 of the stream begins.
        const auto read = decoder.Read(0, SampleStream::PieceFrames, samples->data);
        return read > 0 ? samples : nullptr;
    }
    const auto read = decoder.Read(0, all, samples->data);
    samples->data.resize(read * static_cast<std::size_t>(info.channels));
    // Empty bytes mark a short sound: FrameCount then goes by the data, and Mixer::Add makes no
    // stream.
    samples->file = {};
    return read > 0 ? samples : nullptr;
}

std::shared_ptr<const Samples> ReadLength(const std::string& file) {
    SF_INFO info{};
    SNDFILE* sound = sf_open(file.c_str(), SFM_READ, &info);
    if (!sound) return nullptr;
    sf_close(sound);
    if (!Fits(info)) return nullptr;
    auto silence = std::make_shared<Samples>();
    silence->rate = std::min(info.samplerate, 1000);
    // Rounds up, so even the shortest sound gets a frame: 44,100 frames at 44,100 Hz become 1,000,
    // and 44,101 become 1,001.
    silence->data.resize(
        static_cast<std::size_t>((info.frames * silence->rate - 1) / info.samplerate + 1));
    return silence;
}
