/*
 * Shows one stored prop and moves it between squares. Initialize puts it on a square, then asks
 * for picture, figure and marks, some of which arrive later. Prop and square point at each other,
 * and SetNewSqaure and ClearFilledSquare keep both ends in step. The movement state decides what
 * EachFrame does: it follows the finger or glides to the square, while flights, spirals and
 * bounces run as motions of their own.
 */
#include "merge/inventory/storage/board/MergeStorageProp.h"

#include <numbers>

#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/PropKeys.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/CurrentOrders.h"
#include "merge/inventory/storage/DropReceivers.h"
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"
#include "merge/props/views/PropMoves.h"
#include "merge/props/views/marks/GeneratorStorageMaterialEffect.h"
#include "merge/props/views/marks/LockMark.h"
#include "merge/props/views/marks/MergeCookingMark.h"
#include "merge/props/views/special/GeneratorProp.h"
#include "player/items/ItemIcons.h"
#include "tables/DataTableComponent.h"
#include "tables/generators/DTMergePropGenerateData.h"
#include "tables/props/DTMergePropData.h"

FIELDS_OF(MergeStorageProp, image, skeletonAnim)

void MergeStorageProp::Initialize(MergeStorageSquare& on, const MergePropData& row, Contents what) {
    propData = &row;
    contents = std::move(what);
    SetNewSqaure(on, PropMovementState::Static);
    picture.Load(*image, GameUtility::GetPropIcon(row.ID));
    // A shadow stops here: grey and partly transparent, without marks, figure or material effect,
    // so IsGeneratorStorageMaterial is false for it.
    if (IsShadowProp()) {
        image->grey = true;
        return image->SetAlpha(0.55f);
    }
    if (MergeModel::Instance().IsGeneratorStorageMaterial(&row))
        materialEffect =
            std::make_shared<GeneratorStorageMaterialEffect>(*this, image->GetObject());
    if (row.IsCookingInstrument()) {
        assets.push_back(Assets::Load(AssetKind::Skeleton, GeneratorProp::FigureAddress(row),
                                      On(this, &MergeStorageProp::TakeFigure)));
    }
    ShowMarks();
}

void MergeStorageProp::TakeFigure(const AssetRequest& answer) {
    GeneratorProp::ShowFigure(answer, *propData, *skeletonAnim, *image);
    PlayCookingClip();
}

void MergeStorageProp::PlayCookingClip() const {
    const StoredInstrument::State state = GetInstrument().state;
    if (state == StoredInstrument::State::Finished) {
        skeletonAnim->PlayClip("Finished");
    } else {
        skeletonAnim->PlayClip(state == StoredInstrument::State::Cooking ? "Cooking" : "Empty",
                               true);
    }
}

void MergeStorageProp::WhenDestroyed() {
    picture.Release();
    landingEffect.GiveBack();
    for (AssetRequest& asset : assets) asset.Release();
    materialEffect = nullptr;
}

int MergeStorageProp::GetPropId() const {
    return propData->ID;
}

StoredInstrument MergeStorageProp::GetInstrument() const {
    // Read anew from the saved data at each call, which is how EachFrame notices that a dish has
    // become ready.
    return StoredInstrument::Read(*propData, contents.saved);
}

// ---- Marks

void MergeStorageProp::ShowMarks() {
    constexpr int LastOfItsRoute = -2;
    const auto* generators = TableOf<DTMergePropGenerateData>();
    const auto* generator = generators ? generators->GetDataRow(GetPropId()) : nullptr;
    // Marked only if the generator has an unlock time and its saved IsUnlocking is not 1.
    if (generator && generator->UnlockTime > 0 &&
        contents.saved.GetData(PropKeys::IsUnlocking) != "1")
        AddMark("LockMark");
    if (CurrentOrders::Get().IsAskedFor(GetPropId())) {
        AddMark("MergeTaskMark",
                [](SceneObject& made) { made.FindBeneath<MergeTaskMark>()->PlayCheckMarkAnim(); });
    }
    if (propData->IsCookingInstrument()) {
        AddMark("CookingMark", On(this, [this](SceneObject& made) {
                    cookingMark = made.FindBeneath<MergeCookingMark>();
                    ShowCooking(*cookingMark);
                }));
    }
    if (GameManager::Merge->GetNextRankPropID(GetPropId()) == LastOfItsRoute)
        AddMark("MergeMaxLevelMark");
}

void MergeStorageProp::AddMark(const char* address, Action<SceneObject&> made) {
    assets.push_back(
        Assets::Instantiate(address, &GetObject(), On(this, [made](const AssetRequest& answer) {
                                if (answer.GetObject()) made(*answer.GetObject());
                            })));
}

void MergeStorageProp::ShowCooking(MergeCookingMark& mark) const {
    switch (GetInstrument().state) {
        case StoredInstrument::State::Empty:
            return mark.SetToEmpty();
        case StoredInstrument::State::Occupied:
            return mark.SetToOccupied(false);
        case StoredInstrument::State::Cooking:
            mark.SetToCooking(0);
            return mark.HideEffects();
        case StoredInstrument::State::Finished:
            mark.SetToFinished();
            return mark.HideEffects();
    }
}

// ---- Its square

MergeStorageSquare* MergeStorageProp::GetSquare() const {
    return square.Get();
}

void MergeStorageProp::SetNewSqaure(MergeStorageSquare& to, PropMovementState state) {
    // The old square has to be let go first, or it would go on naming this prop as its own.
    ClearFilledSquare();
    square = &to;
    to.FilledProp = this;
    SetMovementState(state);
}

void MergeStorageProp::ClearFilledSquare() {
    // The square is emptied only if it still names this prop. In a swap the other prop has already
    // moved in, and OnDragEnd must not throw it out again.
    if (square && square->FilledProp == this) square->FilledProp = nullptr;
    square = nullptr;
}

void MergeStorageProp::SetMovementState(PropMovementState to) {
    movementState = to;
    if (!IsAtRest()) {
        // A new movement replaces a running one: its motions are stopped, a pulse left half done
        // is set back to full size, and the prop becomes the last sibling.
        Motion::Kill(*this);
        GetTransform().SetScale(1);
        GetObject().SetLastSibling();
    } else if (square) {
        GetTransform().SetPosition(square->GetTransform().GetPosition());
    }
}

void MergeStorageProp::EachFrame() {
    // When the mark still says cooking but the instrument is finished, mark and clip both change.
    // The figure may not have loaded yet; TakeFigure then picks the clip itself.
    if (cookingMark && cookingMark->IsCooking() &&
        GetInstrument().state == StoredInstrument::State::Finished) {
        ShowCooking(*cookingMark);
        if (skeletonAnim->GetData()) PlayCookingClip();
    }
    if (movementState == PropMovementState::Draging) {
        PropMoves::FollowFinger(GetTransform());
    } else if (movementState == PropMovementState::Moveing) {
        // Without a square there is nowhere to glide, so it comes to rest in this frame.
        if (square && !PropMoves::GlideTo(GetTransform(), square->GetTransform().GetPosition()))
            return;
        movementState = PropMovementState::Static;
        // The box around a selected prop is placed on arrival, not on the way.
        MergeStoragePropsManager::Instance->FrameIfSelected(*this);
    }
}

// ---- Drag and drop

void MergeStorageProp::OnDragStart() {
    SetMovementState(PropMovementState::Draging);
}

void MergeStorageProp::OnDragEnd(MergeStorageSquare* target) {
    if (target) return SetNewSqaure(*target, PropMovementState::Moveing);
    SetMovementState(PropMovementState::Moveing);
}

MergeStorageSquare* MergeStorageProp::OnPutOn(const MergeStorageProp& dropped) {
    if (!IsAtRest()) return nullptr;
    // If A from square 1 is dropped on B in square 2, B takes square 1 and square 2 is returned,
    // ready to be given to A through OnDragEnd. A must still have its own square here.
    MergeStorageSquare* left = GetSquare();
    SetNewSqaure(*dropped.GetSquare(), PropMovementState::Moveing);
    return left;
}

// ---- What it is shown as

void MergeStorageProp::Pulse(float first, float last, float lastSeconds) {
    // Stops the previous pulse, so that taking back a sale overrides the shrinking.
    Motion::Kill(*this);
    Sequence(*this)
        .Append(Motion::Scale(*this, first, 0.2f))
        .Append(Motion::Scale(*this, last, lastSeconds));
}

void MergeStorageProp::OnSelected() {
    Pulse(0.8f, 1, 0.15f);
}

void MergeStorageProp::OnSold(int price) {
    // It only shrinks to nothing and is not destroyed, because OnCancelSold can bring the same
    // object back.
    Pulse(1.1f, 0, 0.2f);
    GameManager::Event->Fire(CoinNumChangeEventArgs{price});
}

void MergeStorageProp::OnCancelSold() {
    Pulse(1.1f, 1, 0.2f);
}

void MergeStorageProp::TakeOut(StorageMenuBoardButtonDropReceiver& receiver) {
    // The state is set before the motion starts, since SetMovementState kills whatever is running
    // on the prop.
    SetMovementState(PropMovementState::ForcedMoving);
    Motion::Move(*this, receiver.GetTransform().GetPosition(), 0.5f)
        .OnComplete(On(&receiver, &StorageMenuBoardButtonDropReceiver::ShowButtonAnim))
        .OnComplete(On(this, [this] { GetObject().Destroy(); }));
}

void MergeStorageProp::SpiralIn() {
    // At 300 from the middle the delay is about 0.24 seconds; from 615 on it stays at 0.5, so the
    // longest run takes 1.5 seconds.
    constexpr float ToCorner = 615;  // those further out set off later
    SetMovementState(PropMovementState::VortexAnim);
    const Vector2 start = GetTransform().GetLocalPosition();
    Motion::Number(*this, 0, 1, 1,
                   On(this,
                      [=, this](float part) {
                          // From (300, 0), a part of 0.25 turns it by a quarter and pulls it in by
                          // a quarter, to (0, -225). At 1 it is at (0, 0).
                          const float angle = -2 * std::numbers::pi_v<float> * part;
                          const Vector2 turned = start * std::cos(angle) +
                                                 Vector2(-start.y, start.x) * std::sin(angle);
                          GetTransform().SetLocalPosition(turned * (1 - part));
                      }))
        .Ease(Ease::InOutQuad)
        .Delay(std::min(start.Length() / ToCorner, 1.0f) * 0.5f);
}

void MergeStorageProp::BounceIn() {
    SetMovementState(PropMovementState::NewBouncing);
    const Vector2 goal = square->GetTransform().GetPosition();
    PropMoves::JumpTo(*this, goal, true).OnComplete(On(this, [=, this] {
        movementState = PropMovementState::NewBouncingLanding;
        // The callback is taken out of its field before it runs, so it runs once and may register
        // another for the next bounce.
        std::exchange(onBounceEndCallback, {})();
        PropMoves::Rebound(*this, goal).OnComplete(On(this, [this] {
            SetMovementState(PropMovementState::Static);
        }));
    }));
}

void MergeStorageProp::ShowPropGroundFromStorageEffect() {
    landingEffect.GiveBack();
    landingEffect.Show("FX_Prop_Ground_FromStorage", GetObject());
    landingEffect.GiveBackAfter(1.5f);
}
