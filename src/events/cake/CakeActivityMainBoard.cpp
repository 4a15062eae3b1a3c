/*
 * Adds the cake event's own rules to a staged board: keys that open locks, a dog that needs its
 * key, and a statue that grows with new main-series props. Opening a step leaves a flag in the
 * model, and FlushAfterMoveDown later uses it to finish the clouds and the lock's position, from
 * OnMoved or from Proceed. Taps and other signals arrive through OnCommonEvent, while the weak
 * hints and the tutorial both look first for a key that fits the current step.
 */
#include "events/cake/CakeActivityMainBoard.h"

#include <span>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/run/EventTables.h"
#include "events/kit/scene/BoardScroll.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "events/kit/scene/ScoreGuide.h"
#include "events/kit/scene/StageBar.h"
#include "events/kit/statue/GrowingStatue.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/MergeGuideType.h"
#include "player/fronts/TutorialFront.h"
#include "tables/PropType.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"

FIELDS_OF_AFTER(CakeActivityStatue, MainSeriesStrip, figure)

namespace {
constexpr int LastLevel = 14;

CakeActivityModel& Cake() {
    return CakeActivityModel::Instance();
}

PropLogic* UsableKey() {
    return LiveBoard::FindFree(
        [](const PropLogic& prop) { return Cake().IsKeyOfCurrentStep(prop.propId); });
}
}  // namespace

bool CakeActivityMainBoard::Proceed() {
    // The chain stops at the first step that did something, so one call does one thing at a time
    // and the rest wait for a later call.
    return stageProgressBar->ExternalTryClaimReward() || CheckAndMoveDown() ||
           static_cast<CakeActivityBoardLock&>(*boardLock).FlushAfterMoveDown() ||
           CheckAndHideAllProps();
}

void CakeActivityMainBoard::OnCommonEvent(const CommonEventArgs& event) {
    const auto& arguments = event.UserDatas;
    if (arguments.empty()) return;
    if (event.Type == CommonEventType::CakeActivityKeyClicked) {
        TutorialFront::Get().Finish(MergeGuideType::CakeActivity_A1_G1_S1);
        const Ref<PropLogic> key = arguments[0].Or(Ref<PropLogic>());
        // While rows still have to move, the key is not spent on the lock.
        if (key && Cake().IsKeyOfCurrentStep(key->propId) && Cake().RowsToMove() == 0)
            boardLock->Unlock(*key);
    } else if (event.Type == CommonEventType::CakeBoardTryPopLockedChestGuide) {
        if (const auto* row = arguments[0].Or<const MergePropData*>(nullptr)) PointOutLocks(*row);
    } else if (event.Type == CommonEventType::CakeBoardDogPropPopRewardOnFullBoard &&
               arguments.size() > 1) {
        // The arguments are a position and then an item; the generator is refreshed in the
        // callback, not here.
        animHelper->FlyItemToGenerator(arguments[1].Or(MergeItemData()), arguments[0].Or(Vector2()),
                                       false,
                                       On(Showing(), [this] { newPropGenerator->Refresh(true); }));
    }
}

void CakeActivityMainBoard::PointOutLocks(const MergePropData& key) {
    for (const PropLogic* prop : LiveBoard::Props()) {
        const MergePropData& lock = *prop->propData;
        // For a chest the key's row names the lock, while for a converter the lock's row names the
        // key, so the two tests cannot be swapped.
        const bool isItsChest = key.propType == PropType::Key_29 &&
                                lock.propType == PropType::LockedChest_28 && key.Names(lock.ID);
        const bool isItsConverter = key.propType == PropType::Convertable_33 &&
                                    lock.propType == PropType::Converter_32 && lock.Names(key.ID);
        if ((isItsChest || isItsConverter) && prop->GetProp()) prop->GetProp()->ShowBubble();
    }
}

void CakeActivityMainBoard::ShowWeakHint(const std::string& term, Vector2 worldPosition) {
    const CakeActivityDogInfo* dog = Cake().CurrentDogInfo();
    if (!dog) return UIExtension::ShowWeakHint(term, worldPosition);
    const bool isAboutKey = term == "UI.CakeActivity.KeyBeforeHelicopters";
    UIExtension::ShowWeakHintWithSpriteExtra(
        term, worldPosition,
        MergeItemData::FromSinglePropID(isAboutKey ? dog->keyID : dog->dogPropID));
}

bool CakeActivityMainBoard::HasOtherMove() const {
    if (StagedMainBoard::HasOtherMove() || UsableKey()) return true;
    const auto hasBoth = [](int one, int other) {
        return LiveBoard::FindFree(one) && LiveBoard::FindFree(other);
    };
    // A locked dog still counts as a move when it and its key are both free on the board; one of
    // them alone is not enough.
    if (!Cake().DogUnlocked() && hasBoth(Cake().DogKeyID(), Cake().DogID())) return true;
    return hasBoth(801211, 801521);
}

// At once: the next key, tapped before the clouds are thin, would be spent on squares that stay shut.
void CakeActivityMainBoard::OnMoved(bool) {
    static_cast<CakeActivityBoardLock&>(*boardLock).FlushAfterMoveDown();
}

void CakeActivityMainBoard::TryPopupBoostPanel() {
    Cake().Boost().TryStartActivityBoost();
    StagedMainBoard::TryPopupBoostPanel();
}

// ---- Tutorial steps and hints

std::span<const GuideStep> CakeActivityMainBoard::GuideRows() {
    using enum MergeGuideType;
    // Static, because the returned span only points at the array and would dangle after the
    // return.
    static const GuideStep steps[] = {
        ScoreGuide::TapStep(CakeActivity_A1_G1_S1, "UI.CakeActivity.Guide.Key5"),
        ScoreGuide::TapStep(CakeActivity_A1_G2_S1, "UI.WishActivity.Guide.Score"),
        ScoreGuide::BarStep(CakeActivity_A1_G2_S2, {100, 100}, -100)};
    return steps;
}

void CakeActivityMainBoard::OfferGuide() {
    constexpr int TaughtKeyLevel = 5;
    PropLogic* key = UsableKey();
    // The key step comes first, but only for a level 5 key. With a key of another level, or if the
    // offer is turned down, the score step gets its chance in the same call.
    if (key && key->propData->Level == TaughtKeyLevel &&
        ScoreGuide::OfferOn(*this, MergeGuideType::CakeActivity_A1_G1_S1, key))
        return;
    ScoreGuide::OfferScore(*this, MergeGuideType::CakeActivity_A1_G2_S1,
                           MergeGuideType::CakeActivity_A1_G2_S2,
                           CakeActivityModel::highestLevelCollectableProp);
}

void CakeActivityWeakHintManager::CheckWeakHint() {
    // A usable key beats a possible merge, and a merge beats everything in the list below.
    // HasMergeHint is not asked once the key hint is shown.
    if (ShowFirst({UsableKey()}) || HasMergeHint()) return;
    const PropLogic* forDog =
        LiveBoard::FindFree(Cake().DogUnlocked() ? Cake().DogID() : Cake().DogKeyID());
    ShowFirst({forDog, FinishedConvertable(), OpenChest(), FinishedHolder(), Bubble(),
               FinishedCollectable(), QueueButton(), ItemButton()});
}

// ---- The lock

void CakeActivityBoardLock::Deliver(PropLogic& prop) {
    // The key is only hidden for its flight and remembered here, as OpenSquares releases it later.
    key = &prop;
    prop.GetSquare()->SetState(Square::State::Normal);
    LiveBoard::Hide(prop);
    PropsManager::Instance->HideSelectedBox();
    FlyToLock(prop.propId, LiveBoard::PositionOf(prop), {.bursts = false, .rest = 0.05f});
}

void CakeActivityBoardLock::OpenSquares(const EventUnlockInfo& step) {
    ReleaseClouds(step);
    if (key) GameManager::Merge->ReleaseProp(key.Get(), true);
    // The second half of the opening waits behind this flag; Proceed or OnMoved picks it up.
    Cake().SetFlushAfterMoveDownFlag(true);
}

void CakeActivityBoardLock::OnStepOpened(int step) {
    lockTrans->GetObject().SetActive(false);
    Event().Report("Unlock", {{"TargetID", step}});
    GameManager::Event->Fire(CommonEventType::CakeBoardNewUnlockLevelAchieved);
}

bool CakeActivityBoardLock::FlushAfterMoveDown() {
    if (!Cake().GetFlushAfterMoveDownFlag()) return false;
    // Props still loading put the work off by 0.2 under a mask, and the call repeats until they
    // are ready. The flag stays set and true is returned, so Proceed does not go on to hide props
    // meanwhile.
    if (!GameManager::Merge->CheckAllPropLogicIsLoadedFinished()) {
        Board().AfterMasked(0.2f, GlobalMaskReason::FlushAfterMoveDownAsync,
                            On(this, [this] { FlushAfterMoveDown(); }));
        return true;
    }
    if (const EventUnlockInfo* step = Cake().CurrentUnlockInfo()) ReleaseClouds(*step, true);
    // Cleared even without a current step, or Proceed would stop at this step on each call.
    Cake().SetFlushAfterMoveDownFlag(false);
    LiveBoard::Changed();
    RefreshLockPos();
    return true;
}

// ---- The statue

float CakeActivityStatue::OnNewMainSeriesPropGot(int propID, std::optional<Vector2> start) {
    // The mask set for level 14 stays until the callback in OnLanded lifts it, so both must use
    // the same reason.
    if (Event().LevelOf(propID) == LastLevel) {
        Event().Report("Main14");
        Showing().Mask(GlobalMaskReason::WaitingForCongratulation);
    }
    GameManager::Event->Fire(CommonEventType::TryStatueFocusAnim);
    return MainSeriesStrip::OnNewMainSeriesPropGot(propID, start);
}

void CakeActivityStatue::OnLanded(int level, bool) {
    const Action<> grown = On(Showing(), [=, this] {
        // For lower levels there is no mask to lift and no panel to open.
        if (level != LastLevel) return;
        Showing().Unmask(GlobalMaskReason::WaitingForCongratulation);
        GameManager::UI->ShowUIFormWithGlobalMask(Event().AssetName("CongratulationPanel"));
    });
    if (figure->Upgrade(grown))
        GameManager::Event->Fire(CommonEventType::CakeBoardSpecialSETryPlay);
}
