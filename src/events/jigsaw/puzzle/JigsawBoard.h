// The puzzle and its tray of three pieces. A piece that is dropped on its own slot is placed; any
// other drop sends it back, and after three misses a hand shows the way.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Pointer.h"
#include "events/jigsaw/puzzle/JigsawPuzzlePiece.h"

class JigsawActivityGuidingHand;
class Particles;

class JigsawBoard : public Component, public PointerListener {
public:
    Ref<Transform> piecesRoot;  // the square of the puzzle
    Ref<JigsawPuzzlePiece> slotTemplate;
    std::vector<Ref<JigsawPuzzlePiece>> piecesAvailable;  // the tray
    std::vector<Ref<Transform>> availablePieceRefs;       // where its pieces rest
    Ref<Transform> availablePiecesAreaRect;
    Ref<Particles> correctEffect, newBoardEffect;
    Ref<JigsawActivityGuidingHand> jigsawActivityGuidingHand;
    HAS_FIELDS

    Action<> onPiecePlaced;

    // Lays out the model's puzzle; empty slots are cut from `background`.
    void RearrangePiecesOnPuzzle(PicturePtr picture, PicturePtr background, bool animate);
    void Clear();
    JigsawPuzzlePiece& GetSlot(int index) const { return *slots.at(index); }
    bool IsDragging() const { return static_cast<bool>(dragged); }
    // Moves the dragged piece, and nudges a player who hesitates unless `mayHint` is false.
    void OnUpdate(float realElapseSeconds, bool mayHint);

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    bool WantsDrag() const override { return true; }
    void Drag(PointerEvent& event) override;

private:
    void BuildSlots(const PicturePtr& background);
    void FillTray(bool animate);
    void ShowPlaced(JigsawPuzzlePiece& slot);
    std::vector<JigsawPuzzlePiece*> OfferedPieces() const;
    Vector2 HomeOf(const JigsawPuzzlePiece& piece) const;
    void Place(JigsawPuzzlePiece& piece);
    void Miss(JigsawPuzzlePiece& piece);

    PicturePtr picture;
    std::vector<Ref<JigsawPuzzlePiece>> slots;  // by index
    Ref<JigsawPuzzlePiece> dragged;
    int finger = 0;
    Vector2 fingerPosition;  // world units
    float noInputTime = 0;
    float failInterval = 0;  // below 0 a miss is not counted
    int failTime = 0;        // misses since the last placement
};
