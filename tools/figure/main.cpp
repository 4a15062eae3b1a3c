// figure ASSET_DIR FILE.skeleton SHEET.png [SKIN]: draws each clip of a figure as a row of moments.
#include <cstdio>
#include <fstream>
#include <sstream>

#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Renderer.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Screen.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/SkeletonData.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

int main(int count, char** words) {
    if (count < 4) {
        std::puts("figure ASSET_DIR FILE.skeleton SHEET.png [SKIN]");
        return 2;
    }
    std::ifstream in(words[2]);
    std::ostringstream text;
    text << in.rdbuf();
    // Faults do not stop the drawing. They are printed with file and line, the sheet is still
    // made, and the exit code at the end tells of them.
    std::vector<SkeletonData::Fault> faults;
    const auto data = SkeletonData::Read(text.str(), faults);
    for (auto& fault : faults) std::printf("%s:%d: %s\n", words[2], fault.line, fault.text.c_str());

    constexpr int Moments = 8;
    constexpr float Cell = 200;
    // A figure without clips still gets one row, so the sheet has a height; the checks for empty
    // clips below then leave that row bare.
    const int rows = std::max(1, static_cast<int>(data->clips.size()));
    Scene::Start();
    Pictures::Open({words[1]});
    Renderer::Open("", Display::Offscreen,
                   {Moments * static_cast<int>(Cell), rows * static_cast<int>(Cell)});
    Scene::RunFrameHooks();
    // Cell counts pixels of the sheet but transforms take layout units, so sizes and places are
    // multiplied by this.
    const float unit = 1 / Screen::PixelsPerUnit();  // of one pixel
    auto& page = SceneObject::Create("page").Add<Image>();
    page.GetTransform().FillParent();
    page.SetColour(Colour::Hex(0xa9dcd6));
    for (int row = 0; row < rows; ++row) {
        for (int moment = 0; moment < Moments && !data->clips.empty(); ++moment) {
            auto& figure = SceneObject::Create("figure", &page.GetObject()).Add<Skeleton>();
            figure.GetTransform().SetSize(Vector2(Cell, Cell) * (0.7f * unit));
            // Places count from the middle of the sheet: with 8 moments the first stands 3.5 cells
            // to the left, and with 3 rows the first stands one cell above.
            figure.GetTransform().SetAnchoredPosition(
                Vector2(static_cast<float>(moment) - (Moments - 1) / 2.0f,
                        static_cast<float>(rows - 1) / 2.0f - static_cast<float>(row)) *
                (Cell * unit));
            figure.SetData(data);
            if (count > 4) figure.SetSkin(words[4]);
            const auto& clip = data->clips[static_cast<std::size_t>(row)];
            // Dividing by Moments - 1 lets the row end on the clip's last moment: 1.4 s are drawn
            // at 0, 0.2, 0.4 and so on up to 1.4.
            figure.PlayClip(clip.name).SetTime(clip.length * static_cast<float>(moment) /
                                               (Moments - 1));
            // A single frame is drawn at the end, so the pose for the time just set is asked for
            // here.
            figure.UpdateNow();
        }
        if (!data->clips.empty()) {
            const auto& clip = data->clips[static_cast<std::size_t>(row)];
            std::printf("row %d: %s, %g s\n", row + 1, clip.name.c_str(), clip.length);
        }
    }
    Renderer::DrawFrame();
    const bool saved = Renderer::SavePicture(words[3]);
    Scene::Stop();
    Pictures::Close();
    Renderer::Close();
    return saved && faults.empty() ? 0 : 1;
}
