// A small board to play with: props can be dragged, and two of a kind become something better.
#pragma once

#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"

class Text;
class Transform;

class LivingScene : public Component {
public:
    static LivingScene& Open();
    void WhenCreated() override;

private:
    static constexpr int Columns = 5, Rows = 5;
    struct Piece {
        Ref<Transform> body;
        int chain = 0, level = 0;
    };
    static Vector2 PlaceOf(int square);
    static int SquareAt(Vector2 place);
    void AddPicture(const char* sprite, Vector2 place, Vector2 size);
    void AddPiece(int square, int chain, int level);
    void Show(const Piece& piece);
    void Drop(int from, Vector2 place);
    void Merge(int from, int to);
    void Play(const std::string& sound);

    Ref<Transform> board;
    Ref<Text> words;
    Piece pieces[Columns * Rows];
    int merges = 0;
};
