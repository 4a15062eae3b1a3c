/*
 * Runs Dear ImGui as one graphic of the scene. Once a frame LateInFrame completes the font, feeds
 * in the input, lets the listeners of `draw` build their windows and has ImGui turn them into draw
 * lists. Draw later hands these lists to the painter as triangles, while Covers tests touches
 * against the bounds remembered from them. ImGui counts points downwards from the top left and the
 * scene counts local units upwards, so everything passes through FromLocal or ToLocal.
 */
#include "engine/ui/DeveloperWindows.h"

#include <SDL_keycode.h>
#include <hb.h>
#include <imgui.h>
#include <imgui_internal.h>

#include <cstring>

#include "engine/draw/DrawOrder.h"
#include "engine/draw/Painter.h"
#include "engine/draw/output/Texture.h"
#include "engine/draw/text/Fonts.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr float UnitsPerPoint = 2.2f;  // large enough for a finger
constexpr float FontPoints = 17;
constexpr const char* Name = "DeveloperWindows";

// Only keys that move or edit; letters arrive as typed text in FeedInput.
constexpr std::pair<ImGuiKey, int> keys[] = {{ImGuiKey_Tab, SDLK_TAB},
                                             {ImGuiKey_LeftArrow, SDLK_LEFT},
                                             {ImGuiKey_RightArrow, SDLK_RIGHT},
                                             {ImGuiKey_UpArrow, SDLK_UP},
                                             {ImGuiKey_DownArrow, SDLK_DOWN},
                                             {ImGuiKey_Home, SDLK_HOME},
                                             {ImGuiKey_End, SDLK_END},
                                             {ImGuiKey_Delete, SDLK_DELETE},
                                             {ImGuiKey_Backspace, SDLK_BACKSPACE},
                                             {ImGuiKey_Enter, SDLK_RETURN},
                                             {ImGuiKey_Escape, SDLK_ESCAPE}};

// Dear ImGui 1.87 replaced the two arrays by events, and later versions lack the arrays.
void FeedKeys(ImGuiIO& io) {
    for (auto [key, code] : keys) {
#if IMGUI_VERSION_NUM >= 18700
        io.AddKeyEvent(key, Input::KeyDown(code));
#else
        // Each key's own number serves as its slot, because SDL's codes for keys such as the
        // arrows are far larger than the array.
        io.KeyMap[key] = key;
        io.KeysDown[key] = Input::KeyDown(code);
#endif
    }
}

Colour Unpack(ImU32 packed) {
    const auto part = [&](int shift) { return static_cast<float>(packed >> shift & 255) / 255; };
    return {part(IM_COL32_R_SHIFT), part(IM_COL32_G_SHIFT), part(IM_COL32_B_SHIFT),
            part(IM_COL32_A_SHIFT)};
}

// The face that has the Han letters has the Latin ones, too.
void AddFace(const ImWchar* ranges) {
    ImGuiIO& io = ImGui::GetIO();
    const Face& face = Fonts::For(U'\u4E2D', 400);
    if (!face.drawer) return void(io.Fonts->AddFontDefault());
    hb_blob_t* file = hb_face_reference_blob(hb_font_get_face(face.shaper));
    unsigned length = 0;
    const char* bytes = hb_blob_get_data(file, &length);
    ImFontConfig config;
    // The bytes belong to HarfBuzz, so the atlas must not free them. It still reads them in
    // MakeFont, after the reference taken here is given back; the face has to keep them alive
    // until then.
    config.FontDataOwnedByAtlas = false;
    config.OversampleH = 1;
    io.Fonts->AddFontFromMemoryTTF(const_cast<char*>(bytes), static_cast<int>(length),
                                   FontPoints * UnitsPerPoint, &config, ranges);
    // Letters are drawn into the texture at 17 * 2.2 = 37.4 pixels and shrunk to 17 points here.
    // ToLocal enlarges them again by 2.2, so they stay sharp.
    io.FontGlobalScale = 1 / UnitsPerPoint;
    hb_blob_destroy(file);
}

std::shared_ptr<Texture> MakeFont() {
    unsigned char* bytes = nullptr;
    int width = 0, height = 0;
    ImGui::GetIO().Fonts->GetTexDataAsRGBA32(&bytes, &width, &height);
    Pixels pixels(width, height);
    std::memcpy(pixels.bytes.data(), bytes, pixels.bytes.size());
    // The texture gets a copy of the pixels, since the atlas frees its own at the next Clear.
    return std::make_shared<Texture>(Vector2Int{width, height}, [pixels] { return pixels; });
}
}  // namespace

DeveloperWindows& DeveloperWindows::Open() {
    if (auto* object = Scene::Find(Name)) return *object->Find<DeveloperWindows>();
    auto& object = SceneObject::Create(Name);
    object.GetTransform().FillParent();
    object.Add<DrawOrder>().order = 32'767;
    return object.Add<DeveloperWindows>();
}

void DeveloperWindows::WhenCreated() {
    context = ImGui::CreateContext();
    // Creating a context makes it current only when there was none, and GetIO below works on the
    // current one.
    ImGui::SetCurrentContext(context);
    // Without a file name ImGui neither loads nor saves the places of its windows.
    ImGui::GetIO().IniFilename = nullptr;
}

void DeveloperWindows::NeedLetters(std::string_view text) {
    const char* const end = text.data() + text.size();
    for (const char* at = text.data(); at < end;) {
        unsigned letter = 0;
        // At least one byte onwards, so the loop ends even if the decoder reports none.
        at += std::max(1, ImTextCharFromUtf8(&letter, at, end));
        // Only a letter not seen before asks for a new font, so the same text can be passed every
        // frame. The rebuilding waits for LateInFrame, as the atlas must not change between
        // NewFrame and Render.
        if (letter > 0xFF && otherLetters.insert(letter).second) isFontComplete = false;
    }
}

void DeveloperWindows::BuildFont() {
    // A single letter is a range of its own: with U+4E2D the list is 0x20, 0xFF, 0x4E2D, 0x4E2D,
    // 0.
    std::vector<ImWchar> ranges = {0x20, 0xFF};  // pairs of first and last letter, then a 0
    for (const unsigned letter : otherLetters)
        ranges.insert(ranges.end(), 2, static_cast<ImWchar>(letter));
    ranges.push_back(0);
    ImFontAtlas& atlas = *ImGui::GetIO().Fonts;
    atlas.Clear();
    AddFace(ranges.data());
    // Has to happen while `ranges` exists: the atlas holds only a pointer to it and reads it when
    // the texture is made.
    font = MakeFont();
    isFontComplete = true;
}

void DeveloperWindows::WhenDestroyed() {
    ImGui::DestroyContext(std::exchange(context, nullptr));
}

// With the area's left edge at -500 and its top at 300, local (-280, 80) lies 220 units right and
// 220 down, which is point (100, 100).
Vector2 DeveloperWindows::FromLocal(Vector2 local) const {
    const Rect area = GetTransform().GetRect();
    return Vector2(local.x - area.x, area.Top() - local.y) / UnitsPerPoint;
}

Vector2 DeveloperWindows::ToLocal(Vector2 point) const {
    const Rect area = GetTransform().GetRect();
    return {area.x + point.x * UnitsPerPoint, area.Top() - point.y * UnitsPerPoint};
}

void DeveloperWindows::FeedInput() {
    ImGuiIO& io = ImGui::GetIO();
    const Vector2 size = GetTransform().GetSize() / UnitsPerPoint;
    io.DisplaySize = {size.x, size.y};
    // ImGui insists on a time above zero, which a frame without measurable length would not give.
    io.DeltaTime = std::max(static_cast<float>(Clock::UnscaledDelta()), 0.0001f);
    const Vector2 pointer =
        FromLocal(GetTransform().ToLocal(Screen::ToWorld(Input::PointerPosition())));
    io.MousePos = {pointer.x, pointer.y};
    io.MouseDown[0] = Input::MouseHeld(0);
    io.MouseWheel = Input::WheelTurn();
    FeedKeys(io);
    io.AddInputCharactersUTF8(Input::TypedText().c_str());
}

void DeveloperWindows::LateInFrame() {
    ImGui::SetCurrentContext(context);
    // Before NewFrame, which needs a finished atlas and uses its letters for the whole frame.
    if (!isFontComplete) BuildFont();
    FeedInput();
    ImGui::NewFrame();
    draw();
    ImGui::Render();
    // Only Render makes the draw data complete. It stays valid until the next NewFrame, so Draw
    // can use it later.
    RememberPlaces();
}

void DeveloperWindows::RememberPlaces() {
    places.clear();
    const ImDrawData& data = *ImGui::GetDrawData();
    for (int i = 0; i < data.CmdListsCount; ++i) {
        const auto& vertices = data.CmdLists[i]->VtxBuffer;
        // The bounds start from the first vertex, which an empty list lacks.
        if (vertices.empty()) continue;
        Vector2 least(vertices[0].pos.x, vertices[0].pos.y), most = least;
        for (const ImDrawVert& vertex : vertices) {
            least = {std::min(least.x, vertex.pos.x), std::min(least.y, vertex.pos.y)};
            most = {std::max(most.x, vertex.pos.x), std::max(most.y, vertex.pos.y)};
        }
        // Stored as corner and size in ImGui's points: vertices from (10, 20) to (110, 70) give
        // 10, 20, 100, 50. Covers therefore converts its point first.
        places.push_back({least.x, least.y, most.x - least.x, most.y - least.y});
    }
}

bool DeveloperWindows::Covers(Vector2 local) const {
    const Vector2 point = FromLocal(local);
    return std::any_of(places.begin(), places.end(),
                       [&](const Rect& place) { return place.Contains(point); });
}

void DeveloperWindows::Draw(Painter& painter, const PaintState& state) {
    ImGui::SetCurrentContext(context);
    const ImDrawData* data = ImGui::GetDrawData();
    // Before the first LateInFrame there is no draw data and no font either, so this also protects
    // the use of `font` below.
    if (!data || !data->Valid) return;
    const auto page = font->GetSize();
    const Vector2 pixels(static_cast<float>(page.x), static_cast<float>(page.y));
    for (int i = 0; i < data->CmdListsCount; ++i) {
        const ImDrawList& list = *data->CmdLists[i];
        std::vector<Vertex> vertices;
        vertices.reserve(static_cast<std::size_t>(list.VtxBuffer.Size));
        for (const ImDrawVert& vertex : list.VtxBuffer) {
            // ImGui gives texture places as fractions: 0.5 on a page 1,024 wide becomes pixel 512.
            vertices.push_back({ToLocal({vertex.pos.x, vertex.pos.y}),
                                Vector2(vertex.uv.x, vertex.uv.y) * pixels, Unpack(vertex.col)});
        }
        for (const ImDrawCmd& command : list.CmdBuffer) {
            const ImVec4& box = command.ClipRect;
            // The box holds left, top, right and bottom in points. Its corners go lower left,
            // upper left, upper right, lower right, each taken to the screen by itself so that a
            // turned or scaled parent still clips correctly.
            const Vector2 corners[4] = {
                state.toScreen * ToLocal({box.x, box.w}), state.toScreen * ToLocal({box.x, box.y}),
                state.toScreen * ToLocal({box.z, box.y}), state.toScreen * ToLocal({box.z, box.w})};
            const Clip clip = Clip::Within(state.clip, corners);
            if (clip.IsEmpty()) continue;
            PaintState clipped = state;
            clipped.clip = &clip;
            // The commands of a list share one index buffer, each with its own stretch, and their
            // indices count from the list's first vertex; hence all vertices go along with each
            // command.
            const ImDrawIdx* first = list.IdxBuffer.Data + command.IdxOffset;
            const std::vector<int> indices(first, first + command.ElemCount);
            // The font's page serves every command, as ImGui takes plain areas from a white spot
            // in it.
            painter.Triangles(clipped, font, vertices, indices);
        }
    }
}
