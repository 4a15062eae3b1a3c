/*
 * Runs the statue's two bubbles, its level label and its trade of clovers. A clover comes by a
 * click, which hides it and flies a copy here, or by a drop through the receiver. Both ways meet
 * in OnPutOn, which stores the rewards in the model, releases the prop and lets the store out. A
 * new prop of the main series may fly here first, and the label and the statue's growth wait for
 * the event that is fired at the end. OnUpdate times the bubbles, whose clocks restart only when
 * Show really changes something.
 */
#include "events/wish/WishActivityStatue.h"

#include <algorithm>
#include <utility>

#include "engine/base/Chance.h"
#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/board/CopyFlight.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/statue/StatueStore.h"
#include "events/wish/WishActivityModel.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/util/InputExtension.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropMovementState.h"
#include "player/MergeGuideType.h"
#include "player/fronts/TutorialFront.h"
#include "player/items/ItemIcons.h"
#include "services/language/LocalizedText.h"
#include "tables/PropType.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(WishActivityStatue, GrowingStatue, propOutPositionRef, clickArea, levelTextLocale,
                textBubbleLocale, textBubbleTrans, propBubbleTrans, requiredProp)

namespace {
WishActivityModel& Wish() {
    return WishActivityModel::Instance();
}
constexpr float BubbleSeconds = 0.3f;  // to appear or to go

bool IsClover(const PropLogic& prop) {
    return prop.propData->propType == PropType::Clover_31;
}
}  // namespace

// Assigning the bubbles afresh marks both as hidden with their clocks at 0, so the scales have to
// be 0 as well. Otherwise the first Show would not start from nothing.
void WishActivityStatue::OnInit() {
    GrowingStatue::OnInit();
    ShowLevel();
    words = {textBubbleTrans};
    wish = {propBubbleTrans};
    textBubbleTrans->SetScale(0);
    propBubbleTrans->SetScale(0);
    wishPicture.Load(*requiredProp, GameUtility::GetPropIcon(Wish().WishedPropID()));
    clickArea->OnInit(On(Showing(), [this] { OnClick(FindClover()); }));
}

void WishActivityStatue::OnRelease() {
    GrowingStatue::OnRelease();
    wishPicture.Release();
    clickArea->OnReset();
}

void WishActivityStatue::OnCommonEvent(const CommonEventArgs& event) {
    GrowingStatue::OnCommonEvent(event);
    // OnNewMainSeriesPropGot fires this before its flight, so both bubbles close first.
    if (event.Type == CommonEventType::TryStatueFocusAnim && statueFocusHelper) {
        Show(words, false);
        Show(wish, false);
    } else if (event.Type == CommonEventType::CloverPropClicked && !event.UserDatas.empty()) {
        OnClick(event.UserDatas.front().Or(Ref<PropLogic>()).Get());
    } else if (event.Type == CommonEventType::WishBoardNewPropLevelAchieved) {
        ShowLevel();
        Upgrade();
    }
}

// ---- Growing

void WishActivityStatue::ShowLevel() {
    // A highest level of 0 is shown as 1.
    levelTextLocale->SetParameterValue("{0}", "", false);
    levelTextLocale->SetParameterValue(
        "{1}", std::to_string(std::max(Wish().GetHighestMainSeriesLevel(), 1)));
}

// A free prop of level 4 or more flies to the statue, and the achievement is told when its copy
// arrives. A level 3 prop, or one of level 5 that is not found free on the board, is told at once
// without a flight.
void WishActivityStatue::OnNewMainSeriesPropGot(int propID) {
    constexpr int FirstLevelThatFlies = 4;
    const Action<> achieved = On(Showing(), [] {
        GameManager::Event->Fire(CommonEventType::WishBoardNewPropLevelAchieved);
    });
    const Ref<PropLogic> prop = LiveBoard::FindFree(propID);
    if (!prop || Wish().LevelOf(propID) < FirstLevelThatFlies) return achieved();
    GameManager::Event->Fire(CommonEventType::TryStatueFocusAnim);
    // Item and position are copied now, so the flight can still start from them if the prop is
    // gone by the time the callback runs.
    const MergeItemData item = LiveBoard::ItemOf(*prop);
    const Vector2 from = LiveBoard::PositionOf(*prop);
    LiveBoard::WhenLanded(prop, On(Showing(), [=, this] {
                              CopyFlight{}.Start(item, from, &GetTransform(), achieved);
                          }));
}

// ---- Clovers

PropLogic* WishActivityStatue::FindClover() {
    return LiveBoard::FindFree(IsClover);
}

void WishActivityStatue::OnClick(PropLogic* clover) {
    Speak();
    // OnUpdate hides the wish on any input and sets its clock to 0. A click 0.1 s after that
    // leaves it hidden, while one 2 s after may show it, provided the wished prop has been
    // collected.
    if (!clover) {
        // The press has just hidden one that was shown.
        if (wish.seconds > BubbleSeconds) Show(wish, Wish().PropIsCollected(Wish().WishedPropID()));
        return;
    }
    // Now, since the step's shade would hide the flight.
    TutorialFront::Get().Finish(MergeGuideType::WishActivity_A1_G1_S1);
    Showing().Mask(GlobalMaskReason::WishActivityStatueAnim);
    // The clover is only hidden while its copy flies. OnPutOn releases it after the landing.
    LiveBoard::Hide(*clover);
    if (PropsManager::Instance->GetSelectedProp() == clover)
        PropsManager::Instance->HideSelectedBox();
    CopyFlight{}.Start(LiveBoard::ItemOf(*clover), LiveBoard::PositionOf(*clover), &GetTransform(),
                       On(Showing(), [this, taken = Ref<PropLogic>(clover)] {
                           // The prop may have gone during the flight. The mask is lifted either
                           // way.
                           if (taken) OnPutOn(*taken);
                           Showing().Unmask(GlobalMaskReason::WishActivityStatueAnim);
                       }));
}

// The rewards are read from the prop's data, so they are stored before the prop is released, and
// the store is let out only once they are in it. A click has already finished the tutorial step,
// but a drop finishes it here.
void WishActivityStatue::OnPutOn(PropLogic& prop) {
    if (!IsClover(prop)) return;
    TutorialFront::Get().Finish(MergeGuideType::WishActivity_A1_G1_S1);
    Shine();
    Wish().StoreCloverRewards(*prop.propData);
    GameManager::Merge->ReleaseProp(&prop, true);
    AutoPopStoredItems();
    LiveBoard::Changed();
}

void WishActivityStatue::AutoPopStoredItems() {
    StatueStore::Release(Wish(), propOutPositionRef->GetPosition(), PropMovementState::NewBouncing);
}

// The receiver has to stand below a statue in the scene. It returns null whether the statue takes
// the prop or refuses it.
Square* WishActivityStatueReceiver::OnPutOn(PropLogic& dropped) {
    GetObject().FindAbove<WishActivityStatue>()->OnPutOn(dropped);
    return nullptr;
}

// ---- Its two bubbles

void WishActivityStatue::Show(Bubble& bubble, bool shown) {
    // Asking for the state that already holds changes nothing and leaves the clock running.
    // OnUpdate relies on this, since it repeats its calls frame after frame.
    if (std::exchange(bubble.isShown, shown) == shown) return;
    bubble.seconds = 0;
    // An opening that is still running would fight with the closing over the same scale.
    Motion::Kill(*bubble.root);
    Showing().Own(Motion::Scale(*bubble.root, shown ? 1.0f : 0.0f, BubbleSeconds)
                      .Ease(shown ? Ease::OutBack : Ease::InBack));
}

void WishActivityStatue::Speak() {
    constexpr int Sentences = 6;
    if (words.isShown) return;
    // With the suffix "_Rabbit" and a draw of 3, the term is "UI.WishActivity_Rabbit.Dialogue.3".
    textBubbleLocale->SetTerm(Format("UI.WishActivity{0}.Dialogue.{1}", Wish().CurrentSuffix(),
                                     Chance::Range(1, Sentences + 1)));
    Show(words, true);
}

// Speech goes after 4 s and returns when it has been hidden for 17.5 s. The wish appears after 20
// s hidden if its prop is collected, else it is tried again each frame, and it has no time limit
// of its own. Input while it is hidden does not restart its wait.
void WishActivityStatue::OnUpdate(float elapseSeconds, float) {
    constexpr float WishPause = 20, SpeechPause = 17.5f, SpeechSeconds = 4;
    words.seconds += elapseSeconds;
    wish.seconds += elapseSeconds;
    if (InputExtension::AnyInput()) Show(wish, false);
    if (!wish.isShown && wish.seconds > WishPause)
        Show(wish, Wish().PropIsCollected(Wish().WishedPropID()));
    if (words.seconds > SpeechPause) Speak();
    if (words.seconds > SpeechSeconds) Show(words, false);
}
