/*
 * Shows the dog on the board and turns taps into treats brought or rewards handed out. The view
 * keeps no progress of its own: it asks the model whether rewards are waiting and which key is
 * due, and picks clip, skin, bubble and mark from the answers. While the dog is locked, a tap
 * sends a matching key flying to it, and the key takes effect on arrival. Once it is unlocked, a
 * tap hands out one reward, and the last one sends the dog off until the next key.
 */
#include "events/cake/CakeBoardDogProp.h"

#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "events/cake/CakeActivityModel.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/Prop.h"
#include "merge/props/PropFlight.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropMovementState.h"
#include "merge/props/views/marks/GeneratorMark.h"
#include "tables/items/MergeItemData.h"
#include "ui/GlobalMaskReason.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF_AFTER(CakeBoardDogProp, RewardHolder, spineAnim)
FIELDS_OF_AFTER(CakeApronLockedChest, LockedChestPropGuide, apronImage)

namespace {
CakeActivityModel& Cake() {
    return CakeActivityModel::Instance();
}
}  // namespace

void CakeBoardDogProp::Initialize(PropLogic& logic) {
    RewardHolder::Initialize(logic);
    // Must come before RefreshSkin, which depends on the isBasicSkin set here.
    LoadFigure();
    RefreshSkin();
    // A board that is loaded while rewards still wait shows the dog as already landed.
    spineAnim->PlayClip(Cake().DogUnlocked() ? "idle2" : "idle", true);
    // The bubble and the mark arrive through separate callbacks. Both callbacks end in RefreshUI,
    // which copes with the other part not being there yet, so their order does not matter.
    Attach("CakeLockedChestPropGuide" + Cake().CurrentSuffix(), *body,
           On(this, [this](SceneObject& made) {
               lockedChestPropGuide = made.FindBeneath<LockedChestPropGuide>(true);
               if (lockedChestPropGuide && Cake().CurrentDogInfo())
                   lockedChestPropGuide->OnInit(MergeItemData::FromSinglePropID(Cake().DogKeyID()));
               RefreshUI();
           }));
    Attach("GeneratorMark", GetObject(), On(this, [this](SceneObject& made) {
               generatorMarkObj = &made;
               if (auto* mark = made.FindBeneath<GeneratorMark>(true))
                   mark->Init(nullptr, 0, false);
               RefreshUI();
           }));
}

// That of the run's skin, once it is there.
void CakeBoardDogProp::LoadFigure() {
    const std::string figure = "cake-delivery", ofRun = figure + Cake().CurrentSuffix();
    // The basic figure also stands in for a run's own figure that is not ready to load.
    isBasicSkin = ofRun == figure || !AssetAddressUtils::IsReadyToLoad(ofRun);
    const std::string& wanted = isBasicSkin ? figure : ofRun;
    if (spineAnim->address != wanted) spineAnim->Load(wanted);
}

// The last digit of the key's id tells which delivery comes; a run's own figure has one for all.
void CakeBoardDogProp::RefreshSkin() {
    // A key id that ends in 2 gives "helicopter2". Without a stage the id is -1, its remainder is
    // -1 too, and the skin is "default".
    const int digit = isBasicSkin ? Cake().DogKeyID() % 10 : 1;
    spineAnim->SetSkin(digit == 1 ? "helicopter1" : digit == 2 ? "helicopter2" : "default");
}

void CakeBoardDogProp::RefreshUI() {
    if (generatorMarkObj) generatorMarkObj->SetActive(Cake().DogUnlocked());
    if (!lockedChestPropGuide) return;
    // Hidden first because the picture may be about to change to another stage's key. ShowBubble
    // brings it back on request.
    lockedChestPropGuide->HideBubble();
    if (Cake().CurrentDogInfo())
        lockedChestPropGuide->ResetImage(MergeItemData::FromSinglePropID(Cake().DogKeyID()));
}

void CakeBoardDogProp::ShowBubble() {
    if (lockedChestPropGuide && Cake().CurrentDogInfo() && !Cake().DogUnlocked())
        lockedChestPropGuide->ShowBubble();
}

void CakeBoardDogProp::OnDragStart() {
    if (lockedChestPropGuide) lockedChestPropGuide->HideBubble();
    RewardHolder::OnDragStart();
}

void CakeBoardDogProp::OnChestOpen() {
    RefreshUI();
    GetObject().SetLastSibling();
    // Ends in the same loop that Initialize picks for an unlocked dog. The skin is left alone
    // until the dog has gone up again.
    PlayThenLoop(*spineAnim, "down", "idle2");
}

bool CakeBoardDogProp::OnClick() {
    if (Cake().DogUnlocked()) {
        HandOutReward();
        return true;
    }
    // Only a key that has a view and is at rest will do, so one that is still moving is passed
    // over.
    PropLogic* key = LiveBoard::FindFree([](const PropLogic& prop) {
        return prop.propId == Cake().DogKeyID() && prop.GetProp() &&
               prop.GetMovementState() == PropMovementState::Static;
    });
    if (key) {
        // Nothing is unlocked at the tap itself. The treat is offered to the dog in the callback,
        // at the end of the flight.
        PropFlight::Start(
            *key, *propLogic, GlobalMaskReason::KeyFly,
            [](PropLogic& treat, PropLogic& dog) { dog.TryActivateDog(treat, true); });
    } else {
        ShowBubble();
    }
    // True when a key was sent; showing the bubble alone gives false.
    return key;
}

// A full board loses nothing: the reward goes into the drop queue.
void CakeBoardDogProp::HandOutReward() {
    // Call this only while DogUnlocked holds, since the pop gives -1 on an empty list. The pop
    // also comes before the check further down, which therefore asks about the rewards that
    // remain.
    const MergeItemData reward = MergeItemData::FromSinglePropID(Cake().DogPropNYGRLPop());
    MergeComponent::NewProp prop;
    prop.square = GameManager::Merge->GetNearestEmptySquare(propLogic->GetSquare());
    prop.position = LiveBoard::PositionOf(*propLogic);
    prop.movementState = PropMovementState::NewBouncing;
    if (prop.square) {
        LiveBoard::Put(reward, prop);
    } else {
        // Bubble props have a queue of their own, so the two kinds must not be mixed.
        if (reward.IsBubbleInSmallBoard()) {
            Cake().AddBubbleInSmallBoardToBubble(reward);
        } else {
            Cake().AddMergePropToBubble(reward);
        }
        GameManager::Event->Fire(CommonEventType::CakeBoardDogPropPopRewardOnFullBoard,
                                 {prop.position, reward});
    }
    SoundExtension::PlayAudio("SFX_ClickGenerator");
    // With three rewards, the first two taps stop here and the third goes on to send the dog away.
    if (Cake().DogUnlocked()) return;
    RefreshUI();
    GetObject().SetLastSibling();
    // The model moved to the next stage when the key was brought, so the skin is changed only
    // after "up" has played. Changing it earlier would swap the figure in full view.
    PlayThenLoop(*spineAnim, "up", "idle", On(this, &CakeBoardDogProp::RefreshSkin));
}

void CakeApronLockedChest::OnInit(const MergeItemData& key) {
    LockedChestPropGuide::OnInit(key);
    apronPicture.Load(*apronImage, key);
}

void CakeApronLockedChest::ResetImage(const MergeItemData& key) {
    LockedChestPropGuide::ResetImage(key);
    // Both pictures have to change together, or the apron would go on showing the key of the stage
    // before.
    apronPicture.Load(*apronImage, key);
}
