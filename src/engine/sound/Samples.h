// Recorded sounds. A short one is decoded when it is loaded; a long one, such as a piece of music,
// stays as it is in its file and is decoded while it plays.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct Samples {
    int rate = 48'000;               // frames a second
    int channels = 1;                // 1 or 2, interleaved
    std::vector<std::int16_t> data;  // of a long sound only its beginning
    std::string file;                // the bytes of a long sound's file; else empty
    std::size_t framesInFile = 0;

    std::size_t DecodedCount() const { return data.size() / static_cast<std::size_t>(channels); }
    std::size_t FrameCount() const { return file.empty() ? DecodedCount() : framesInFile; }
    double Length() const { return static_cast<double>(FrameCount()) / rate; }
};

// Reads OGG, WAV and what else the sound library knows; none when the file is damaged.
std::shared_ptr<const Samples> ReadSamples(const std::string& file);
// Silence that lasts as long as the file's sound, to a millisecond. Nothing is decoded for it.
std::shared_ptr<const Samples> ReadLength(const std::string& file);

// Decodes what comes behind the beginning of a long sound, a piece at a time, for one voice.
class SampleStream {
public:
    static constexpr std::size_t PieceFrames = 4096;

    explicit SampleStream(const Samples& samples);  // which must outlive it
    ~SampleStream();
    // A sample for each channel; valid until the next but one piece is asked for.
    const std::int16_t* Frame(std::size_t number);

    struct Decoder;

private:
    struct Piece {
        std::size_t number = 0;  // 0: none, since the first piece is never read here
        std::vector<std::int16_t> data;
    };
    std::unique_ptr<Decoder> decoder;
    Piece pieces[2];  // those with even and those with odd numbers take turns
};
