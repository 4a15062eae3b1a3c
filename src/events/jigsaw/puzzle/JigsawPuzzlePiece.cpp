/*
 * Cuts a piece's shape out of a whole picture and animates its scale. The index links it to the
 * model's shapes, so OnInit has to run again whenever the piece or the puzzle changes.
 */
#include "events/jigsaw/puzzle/JigsawPuzzlePiece.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Transform.h"
#include "events/jigsaw/JigsawActivityModel.h"
#include "events/jigsaw/JigsawCut.h"

FIELDS_OF(JigsawPuzzlePiece, face, rim)

void JigsawPuzzlePiece::OnInit(int pieceIndex, PicturePtr picture) {
    using enum JigsawCut::Side;
    index = pieceIndex;
    const auto& model = JigsawActivityModel::Instance();
    const int size = model.GetPuzzleSize();
    const float cell = 1 / static_cast<float>(size);
    // Rows count from the top but the rectangle from the bottom: for size 3, index 5 (column 2,
    // row 1) starts at x 2/3, y 1/3.
    const Rect part{static_cast<float>(index % size) * cell,
                    static_cast<float>(size - 1 - index / size) * cell, cell, cell};
    const auto bulge = [shape = model.GetShapes().at(index)](JigsawCut::Side side) {
        const int edge = JigsawCut::EdgeOf(shape, side);
        return edge == JigsawCut::Knob ? 1 : edge == JigsawCut::Hole ? -1 : 0;
    };
    face->SetPicture(std::move(picture));
    for (const auto& image : {face, rim})
        image->SetJigsaw(part, bulge(Left), bulge(Top), bulge(Right), bulge(Bottom));
}

void JigsawPuzzlePiece::PlayEntranceAnim() {
    Motion::Kill(*this);
    GetTransform().SetScale(0.6f);
    Motion::Scale(*this, 1, 0.1f).Ease(Ease::OutBack);
}

void JigsawPuzzlePiece::SetToSize(float size) {
    // Ends an entrance still in progress, which would fight over the scale.
    Motion::Kill(*this);
    Motion::Scale(*this, size / GetTransform().GetWidth(), 0.06f);
}
