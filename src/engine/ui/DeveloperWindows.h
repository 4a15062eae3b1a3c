// Immediate-mode windows above everything else, for the developer console. What listens to `draw`
// makes its windows anew each frame with the functions of <imgui.h>:
//
//   auto& windows = DeveloperWindows::Open();
//   windows.draw.Add(On(this, [this] {
//       ImGui::Begin("Coins");
//       if (ImGui::Button("+100")) AddCoins(100);
//       ImGui::End();
//   }));
//
// A touch on a window stays there; all others reach the game.
#pragma once

#include <memory>
#include <set>
#include <string_view>

#include "engine/base/Action.h"
#include "engine/base/Listeners.h"
#include "engine/draw/Graphic.h"

class Texture;
struct ImGuiContext;

class DeveloperWindows : public Graphic {
public:
    static DeveloperWindows& Open();  // the one of this run, made at the first call
    Listeners<> draw;
    // The font begins with the Latin letters. Others of this text are in it from the next frame on.
    void NeedLetters(std::string_view text);

    void WhenCreated() override;
    void LateInFrame() override;
    void WhenDestroyed() override;
    bool Covers(Vector2 local) const override;
    void Draw(Painter& painter, const PaintState& state) override;

private:
    Vector2 FromLocal(Vector2 local) const;  // to the windows' points, from the top left
    Vector2 ToLocal(Vector2 point) const;
    void BuildFont();
    void FeedInput();
    void RememberPlaces();

    ImGuiContext* context = nullptr;
    std::shared_ptr<Texture> font;
    std::set<unsigned> otherLetters;
    bool isFontComplete = false;
    std::vector<Rect> places;  // of the windows in the last frame
};
