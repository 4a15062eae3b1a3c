/*
 * Works on pictures as plain RGBA bytes and moves them to and from PNG files through libpng. Read
 * and SizeOf both open a file with PngReader, which checks the header and lets go of libpng's
 * memory at the end. Read goes on to decode the pixels, while SizeOf stops at the header. Failed
 * reads throw, but Write reports failure by returning false.
 */
#include "engine/draw/output/Pixels.h"

#include <png.h>

#include <cstring>

// The parts must lie between 0 and 1, as nothing clamps them here.
void Pixels::Fill(Colour colour) {
    const std::uint8_t pixel[4] = {static_cast<std::uint8_t>(colour.r * 255 + 0.5f),
                                   static_cast<std::uint8_t>(colour.g * 255 + 0.5f),
                                   static_cast<std::uint8_t>(colour.b * 255 + 0.5f),
                                   static_cast<std::uint8_t>(colour.a * 255 + 0.5f)};
    for (std::size_t i = 0; i < bytes.size(); i += 4) std::memcpy(&bytes[i], pixel, 4);
}

void Pixels::Put(const Pixels& from, int x, int y) {
    for (int row = 0; row < from.height; ++row) {
        std::memcpy(At(x, y + row), from.At(0, row), static_cast<std::size_t>(from.width) * 4);
    }
}

// Odd sizes round up, and the last column or row is then used twice: a width of 5 gives 3, whose
// last pixel reads column 4 for both sides.
Pixels Pixels::Halved() const {
    Pixels half(std::max(1, (width + 1) / 2), std::max(1, (height + 1) / 2));
    for (int y = 0; y < half.height; ++y) {
        const int below = std::min(2 * y + 1, height - 1);
        for (int x = 0; x < half.width; ++x) {
            const int right = std::min(2 * x + 1, width - 1);
            const std::uint8_t* four[4] = {At(2 * x, 2 * y), At(right, 2 * y), At(2 * x, below),
                                           At(right, below)};
            unsigned sum[3] = {0, 0, 0}, plain[3] = {0, 0, 0}, alpha = 0;
            for (auto* pixel : four) {
                alpha += pixel[3];
                for (int c = 0; c < 3; ++c) {
                    // Colours are weighted by alpha. One opaque red pixel among three clear black
                    // ones stays red 255, with alpha 64; only where all four are clear is the
                    // plain average taken.
                    sum[c] += pixel[c] * pixel[3];
                    plain[c] += pixel[c];
                }
            }
            std::uint8_t* to = half.At(x, y);
            for (int c = 0; c < 3; ++c) {
                to[c] =
                    static_cast<std::uint8_t>(alpha ? (sum[c] + alpha / 2) / alpha : plain[c] / 4);
            }
            to[3] = static_cast<std::uint8_t>((alpha + 2) / 4);
        }
    }
    return half;
}

void Pixels::RemoveColour() {
    for (std::size_t i = 0; i < bytes.size(); i += 4) {
        // The weights add up to 256, so white stays 255 after the shift. Alpha is not touched.
        const int light = (bytes[i] * 77 + bytes[i + 1] * 150 + bytes[i + 2] * 29) >> 8;
        bytes[i] = bytes[i + 1] = bytes[i + 2] = static_cast<std::uint8_t>(light);
    }
}

namespace {
// An opened PNG file whose header was read and is sound.
struct PngReader {
    explicit PngReader(const std::string& file) : file(file) {
        image.version = PNG_IMAGE_VERSION;
        if (!png_image_begin_read_from_file(&image, file.c_str())) Fail();
        // A damaged header must not ask for all the memory there is.
        constexpr png_uint_32 largest = 16384;
        if (image.width > largest || image.height > largest) {
            // The destructor does not run when the constructor throws, so the image is freed by
            // hand.
            png_image_free(&image);
            throw std::runtime_error("The picture " + file + " is too large");
        }
    }
    ~PngReader() { png_image_free(&image); }
    PngReader(const PngReader&) = delete;
    PngReader& operator=(const PngReader&) = delete;
    [[noreturn]] void Fail() const {
        throw std::runtime_error("Cannot read the picture " + file + ": " + image.message);
    }
    // Only a reference: the name must outlive the reader.
    const std::string& file;
    png_image image{};
};
}  // namespace

Pixels Pixels::Read(const std::string& file) {
    PngReader reader(file);
    reader.image.format = PNG_FORMAT_RGBA;
    Pixels pixels(static_cast<int>(reader.image.width), static_cast<int>(reader.image.height));
    // A row stride of 0 means rows without padding, which is how `bytes` is laid out. The format
    // has to be set before this call, as libpng converts to it here.
    if (!png_image_finish_read(&reader.image, nullptr, pixels.bytes.data(), 0, nullptr))
        reader.Fail();
    return pixels;
}

Vector2Int Pixels::SizeOf(const std::string& file) {
    const PngReader reader(file);
    return {static_cast<int>(reader.image.width), static_cast<int>(reader.image.height)};
}

bool Pixels::Write(const std::string& file) const {
    if (bytes.empty()) return false;
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(width);
    image.height = static_cast<png_uint_32>(height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    return png_image_write_to_file(&image, file.c_str(), 0, bytes.data(), 0, nullptr) != 0;
}
