/*
 * Builds a small merge board that can be played by itself, with a backdrop, a title, squares,
 * pieces and looping music. Open creates the object and WhenCreated fills it. The array `pieces`
 * has one slot for each square and is the truth about the board: a drag moves only the body on the
 * screen, and Drop decides on release whether the piece merges, moves or glides back. PlaceOf and
 * SquareAt translate between slots and places, both in the board's own coordinates.
 */
#include "game/LivingScene.h"

#include "engine/assets/Assets.h"
#include "engine/base/Chance.h"
#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/frame/Screen.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/Sound.h"

namespace {
constexpr float SquareSize = 172;
// `levels` is the highest level of the chain: two Bread pieces of level 9 no longer merge.
struct Chain {
    const char* name;
    int levels;
};
constexpr Chain chains[] = {{"Bread", 9}, {"Cake", 11}, {"Flower", 10}};

PicturePtr Find(const std::string& address) {
    return Assets::LoadNow(AssetKind::Picture, address).GetPicture();
}
}  // namespace

LivingScene& LivingScene::Open() {
    auto& object = SceneObject::Create("LivingScene");
    object.GetTransform().FillParent();
    return object.Add<LivingScene>();
}

void LivingScene::WhenCreated() {
    const Vector2 screen = Screen::Size();
    AddPicture("MapAtlas[sky]", {0, 0}, screen);
    // 260 is half of the height 520, so the strip stands on the lower edge of the screen; the next
    // one does the same with 180 and 360.
    AddPicture("MapAtlas[hill-far]", {0, -screen.y / 2 + 260}, {screen.x, 520});
    AddPicture("MapAtlas[hill]", {0, -screen.y / 2 + 180}, {screen.x, 360});
    AddPicture("GeneralAtlas[board]", {0, -60},
               {Columns * SquareSize + 40, Rows * SquareSize + 48});

    auto& title = SceneObject::Create("title", &GetObject());
    title.GetTransform().SetSize({900, 240});
    title.GetTransform().SetLocalPosition({0, 620});
    words = &title.Add<Text>();
    words->SetFontSize(60);
    words->SetColour(Colour::Hex(0x5b3a29));
    words->SetText("Drag a treat onto its twin");

    board = &SceneObject::Create("board", &GetObject()).GetTransform();
    board->SetLocalPosition({0, -56});
    for (int i = 0; i < Columns * Rows; ++i) {
        auto& square = SceneObject::Create("square", &board->GetObject());
        square.GetTransform().SetSize({SquareSize, SquareSize});
        square.GetTransform().SetLocalPosition(PlaceOf(i));
        // The shade goes by the index alone, so squares above each other differ only if Columns is
        // odd.
        square.Add<Image>().SetPicture(
            Find(i % 2 ? "GeneralAtlas[square-dark]" : "GeneralAtlas[square]"));
    }
    // Fills the even squares 0 to 22 with two equal pieces for each chain at levels 1 and 2. For i
    // = 6 and 7 the chain is 3 % 3 = 0 and the level 2, which puts two Bread pieces on squares 12
    // and 14.
    for (int i = 0; i < 12; ++i) AddPiece(i * 2, i / 2 % 3, 1 + i / 6);

    auto& music = GetObject().Add<SoundSource>();
    music.SetClip(Assets::LoadNow(AssetKind::Sound, "BGM_Board").GetSound());
    music.SetLoop(true);
    music.SetVolume(0.5f);
    music.Play();
}

// Places count from the middle of the board, and square 0 is at the top left. With five columns,
// column 0 would lie at (0 - 2) * 172 = -344.
Vector2 LivingScene::PlaceOf(int square) {
    return Vector2(static_cast<float>(square % Columns) - (Columns - 1) / 2.0f,
                   (Rows - 1) / 2.0f - static_cast<float>(square / Columns)) *
           SquareSize;
}

// Gives -1 outside the board. Edges count as inside, so a place on a shared edge goes to the lower
// index.
int LivingScene::SquareAt(Vector2 place) {
    for (int i = 0; i < Columns * Rows; ++i) {
        const Vector2 away = PlaceOf(i) - place;
        if (std::abs(away.x) <= SquareSize / 2 && std::abs(away.y) <= SquareSize / 2) return i;
    }
    return -1;
}

void LivingScene::AddPicture(const char* sprite, Vector2 place, Vector2 size) {
    auto& object = SceneObject::Create(sprite, &GetObject());
    object.GetTransform().SetSize(size);
    object.GetTransform().SetLocalPosition(place);
    object.Add<Image>().SetPicture(Find(sprite));
}

// The square must be empty: the slot is overwritten unasked, and an older body would stay on the
// screen without a slot.
void LivingScene::AddPiece(int square, int chain, int level) {
    auto& object = SceneObject::Create("piece", &board->GetObject());
    object.GetTransform().SetLocalPosition(PlaceOf(square));
    object.Add<Image>();
    Piece& piece = pieces[square];
    piece = {&object.GetTransform(), chain, level};
    Show(piece);

    auto& touch = object.Add<PointerRelay>();
    // Looks the piece up by its body, since its square changes with each move and a captured index
    // would go stale.
    const auto find = [this, body = piece.body] {
        for (int i = 0; i < Columns * Rows; ++i)
            if (pieces[i].body == body) return i;
        return -1;
    };
    touch.dragBegan.Add(On(this, [this, body = piece.body] {
        body->GetObject().SetLastSibling();
        // Ends a glide from an earlier drop, which would pull against the finger. It has to come
        // before Scale, or it would stop that motion too.
        Motion::Kill(body->GetObject());
        Motion::Scale(*body, 1.15f, 0.1f);
        Play("SFX_Click");
    }));
    touch.dragged.Add(On(this, [this, body = piece.body](const PointerEvent& event) {
        body->SetLocalPosition(board->ToLocal(Screen::ToWorld(event.position)));
    }));
    touch.dragEnded.Add(On(this, [this, find](const PointerEvent& event) {
        Drop(find(), board->ToLocal(Screen::ToWorld(event.position)));
    }));
}

void LivingScene::Show(const Piece& piece) {
    auto& image = *piece.body->GetObject().Find<Image>();
    image.SetPicture(Find(Format("PropAtlas[{0}_{1}]", chains[piece.chain].name, piece.level)));
    piece.body->SetSize({150, 150});
}

void LivingScene::Drop(int from, Vector2 place) {
    if (from < 0) return;
    const int to = SquareAt(place);
    Piece& moved = pieces[from];
    Motion::Scale(*moved.body, 1, 0.15f);
    // A piece equals itself, so without `to != from` one let go over its own square would merge
    // with itself. The level check keeps Merge from going beyond the end of a chain.
    const bool twins = to >= 0 && to != from && pieces[to].body &&
                       pieces[to].chain == moved.chain && pieces[to].level == moved.level &&
                       moved.level < chains[moved.chain].levels;
    if (twins) return Merge(from, to);
    // The piece's own square counts as taken, so it glides back there as well.
    if (to < 0 || pieces[to].body) {
        Motion::MoveLocal(*moved.body, PlaceOf(from), 0.25f).Ease(Ease::OutBack);
        return;
    }
    Motion::MoveLocal(*moved.body, PlaceOf(to), 0.12f);
    // `moved` is the slot `from`, so the swap leaves that slot empty. The motion starts first,
    // because afterwards `moved` has no body.
    std::swap(moved, pieces[to]);
}

void LivingScene::Merge(int from, int to) {
    pieces[from].body->GetObject().Destroy();
    pieces[from] = {};
    Piece& grown = pieces[to];
    ++grown.level;
    Show(grown);
    grown.body->SetScale(0.5f);
    Motion::Scale(*grown.body, 1, 0.35f).Ease({Ease::OutBack, 3});
    Play(Format("merge_{0}", grown.level));
    words->SetText(Format("Merged: {0}", ++merges));
    // Refills the square just emptied, so the number of pieces stays the same.
    AddPiece(from, Chance::Range(0, 3), 1);
    // The growth waits 0.3 seconds, and without this the new piece would stand there at full size
    // until then.
    pieces[from].body->SetScale(0);
    Motion::Scale(*pieces[from].body, 1, 0.3f).Delay(0.3f).Ease(Ease::OutBack);
}

// Each sound gets an object of its own, so sounds can overlap. The number motion serves only as a
// timer: a clip of 0.4 seconds has its object destroyed after 0.5.
void LivingScene::Play(const std::string& sound) {
    auto& source = SceneObject::Create(sound, &GetObject()).Add<SoundSource>();
    source.SetClip(Assets::LoadNow(AssetKind::Sound, sound).GetSound());
    source.Play();
    Motion::Number(source, 0, 1, source.GetClip()->GetLength() + 0.1f, nullptr)
        .OnComplete(On(&source, [&source] { source.GetObject().Destroy(); }));
}
