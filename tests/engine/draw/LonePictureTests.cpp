/*
 * Writes a small red PNG into a folder of its own, opens Pictures on that folder, and checks that
 * the file is found by name, has its size in pixels and is drawn.
 */
#include <png.h>

#include <filesystem>

#include "Canvas.h"
#include "engine/draw/Pictures.h"

// Backgrounds and logos are asked for by a plain name and lie outside the atlases.
TEST_F(Canvas, PicturesWithoutAnAtlasAreFilesOfTheirOwn) {
    const auto folder =
        std::filesystem::temp_directory_path() / ("lone-picture" + std::to_string(getpid()));
    std::filesystem::create_directories(folder / "picture");
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = 2;
    image.height = 1;
    image.format = PNG_FORMAT_RGBA;
    const png_byte pixels[] = {255, 0, 0, 255, 255, 0, 0, 255};
    // A row stride of 0 tells libpng that the rows follow each other without gaps.
    png_image_write_to_file(&image, (folder / "picture/Logo.png").c_str(), 0, pixels, 0, nullptr);
    // The file does exist one level above the pictures, so the refusal below comes from the name.
    std::filesystem::copy(folder / "picture/Logo.png", folder / "Outside.png");

    Pictures::Open({folder.string()});
    EXPECT_TRUE(Pictures::Has("Logo"));
    EXPECT_FALSE(Pictures::Has("../Outside"));
    EXPECT_EQ(Pictures::Find("Logo")->size, Vector2(2, 1));
    AddImage({0, 0}, {50, 50}).SetPicture(Pictures::Find("Logo"));
    Draw();
    EXPECT_TRUE(Near(At(0, 0), Red));
    Pictures::Close();
    std::filesystem::remove_all(folder);
}
