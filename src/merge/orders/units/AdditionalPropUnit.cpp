/*
 * Counts what waits, pictures the next item and acts on taps. Refresh is the hub: it recounts
 * props and packs, updates number, pile and picture, and takes the unit out of the bar at zero.
 * OnUpdate repeats it while the emptied unit lingers. OnButtonClick notes the time, then opens a
 * pack, places a prop or switches the list; opening or placing leads back to Refresh.
 */
#include "merge/orders/units/AdditionalPropUnit.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/WaitingCardPacks.h"
#include "merge/orders/units/AdditionalPropDetailArea.h"
#include "merge/orders/units/WaitingProps.h"
#include "merge/props/views/effects/BorrowedEffect.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "player/items/ItemIcons.h"
#include "tables/GameConfig.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(AdditionalPropUnit, MergeBarUnit, backGO, propImage, button, numText,
                offsetTransform, additionalPropDetailArea, onHitEffectRoot)

namespace {
using enum MergeGuideType;

bool IsPotionOnTop() {
    return MergeModel::Instance().GetGuide_50_2ForcePutRestorationPotionOnTop();
}

// A lesson points at this prop: it comes even before card packs.
bool IsTaught(const std::vector<WaitingProps::Kind>& kinds) {
    return !kinds.empty() && kinds.front().propId == MergeModel::Instance().GetForcePutOnTopProp();
}
}  // namespace

bool AdditionalPropUnit::HasAnything() {
    return GameManager::PlayerData->CheckHasAdditionalPropId() ||
           WaitingCardPacks::Get().GetVisualWaitingPackCount() > 0;
}

void AdditionalPropUnit::OnSpawn(const Value&) {
    // The callback that clears this belongs to one spawn and is lost if the unit leaves before the
    // prop arrives.
    isPlacing = false;
    lastTap = -1;
    button->OnInit(On(this, &AdditionalPropUnit::OnButtonClick));
    additionalPropDetailArea->OnInit(*this);
    Refresh();
}

// Packs cannot be opened any more when their album closes while the board is open.
void AdditionalPropUnit::OnUpdate(float, float) {
    if (isEmptied || (countsPacks && WaitingCardPacks::Get().GetVisualWaitingPackCount() < 1))
        Refresh();
}

void AdditionalPropUnit::OnUnspawn() {
    button->OnReset();
}

void AdditionalPropUnit::Refresh() {
    if (!GetLogic()) return;
    const auto kinds = WaitingProps::List();
    const int packs = WaitingCardPacks::Get().GetVisualWaitingPackCount();
    countsPacks = packs > 0;
    int total = std::max(packs, 0);
    for (const auto& kind : kinds) total += kind.count;
    constexpr double StaysAfterTap = 0.7, ClosingSeconds = 0.15;
    // Moving lastTap back by at least 0.7 s leaves at most the 0.15 s of the shrink.
    if (total == 0 && TutorialFront::Get().HasCurrentStep())  // closes at once
        lastTap = std::min(lastTap, Clock::UnscaledTime() - StaysAfterTap);
    // After a tap at 10 s an empty unit stays whole until 10.70 and shrinks until 10.85; at 10.775
    // `left` is 0.075 and the scale 0.5. Without a recent tap `left` is negative and the unit goes
    // at once.
    const double left = lastTap + StaysAfterTap + ClosingSeconds - Clock::UnscaledTime();
    const bool wasEmptied = std::exchange(isEmptied, total == 0 && left > 0);
    if (wasEmptied && left < ClosingSeconds) {  // its place closes, unless something new arrives
        const double size = total > 0 ? 1 : std::max(left / ClosingSeconds, 0.0);
        GetContainer()->SetScale(static_cast<float>(size));
        GetGameTopBar()->DeferRebuildLayout();
    }
    offsetTransform->GetObject().SetActive(!isEmptied);  // a finger that points at it ends
    numText->GetObject().GetParent()->SetActive(!isEmptied);
    if (isEmptied) return backGO.back()->SetActive(false);
    if (total == 0) {
        // Fetched first: once the unit has been taken out, its logic is gone and GetGameTopBar
        // gives null.
        MergeTopBar& bar = *GetGameTopBar();
        bar.UnspawnGameBarUnit(GetLogic());
        return bar.BringOrdersIntoSight();
    }

    numText->SetText(total < 100 ? std::to_string(total) : "99+");
    // With two entries, the first needs more than 2 waiting and the second more than 1, so a total
    // of 2 shows only the second.
    for (int i = 0; i < std::ssize(backGO); ++i)
        backGO[i]->SetActive(total > std::ssize(backGO) - i);
    // The potion goes first, then packs, unless a lesson asks for the first prop. The last branch
    // may read front(): the total is above 0, so without packs there are props, and IsTaught is
    // true only for a list that is not empty.
    if (IsPotionOnTop()) {
        ForceShowItem(RestorationPotionID);
    } else if (packs > 0 && !IsTaught(kinds)) {
        Show(MergeItemData::PackItemData(WaitingCardPacks::Get().GetFirstWaitingPackID()));
    } else {
        ForceShowItem(kinds.front().propId);
    }
    additionalPropDetailArea->Refresh();
}

void AdditionalPropUnit::ForceShowItem(int propID) {
    Show(MergeItemData::FromSinglePropID(propID));
}

void AdditionalPropUnit::Show(const MergeItemData& item) {
    const std::string icon = GameUtility::GetRewardIcon(item);
    // Refresh can run in every frame, so the picture is loaded only when the icon changes.
    if (std::exchange(shownIcon, icon) != icon) picture.Load(*propImage, icon, {}, false);
}

void AdditionalPropUnit::OnButtonClick() {
    // A tap before the shrink still passes and renews lastTap, which prolongs the stay; once the
    // scale drops, taps no longer count.
    if (isEmptied && GetContainer()->GetScale().x < 1) return;  // it is closing
    lastTap = Clock::UnscaledTime();
    WaitingProps::ClearSelection();
    if (IsPotionOnTop()) return PopProp();
    if (WaitingCardPacks::Get().GetWaitingPackCount() > 0 && !IsTaught(WaitingProps::List()))
        return OpenPack(WaitingCardPacks::Get().GetFirstWaitingPackID());

    MergeTopBar& bar = *GetGameTopBar();  // with the last prop this unit leaves it
    if (GameManager::PlayerData->GetAnimLevel() < GameConfig::UnlockAdditionalPropDetailAreaLevel ||
        WaitingProps::List().size() < 2) {
        additionalPropDetailArea->Hide();  // still open when its last but one kind was taken
        PopProp();
    } else {
        additionalPropDetailArea->OnSwitch();
    }
    bar.ScrollToLeftMost();
    for (MergeGuideType step : {MergeGuide_2_1_2, MergeGuide_2_1, MergeGuide_5_3_1,
                                MergeGuide_8_0_5, MergeGuide_12_1, MergeGuide_37_1})
        TutorialFront::Get().Finish(step);
}

void AdditionalPropUnit::OpenPack(int packID) {
    GameManager::UI->ShowUIFormWithGlobalMask("CardRewardMenu", {}, {}, packID);
    WaitingCardPacks::Get().SetPackIDWaitingToOpen(packID);
    Refresh();
}

void AdditionalPropUnit::PopProp() {
    const auto kinds = WaitingProps::List();
    if (kinds.empty()) return Refresh();  // what it showed waits no longer
    if (isPlacing) return;
    // Chosen before the flag is cleared below; afterwards IsPotionOnTop could no longer name the
    // potion.
    const int propId = IsPotionOnTop() ? RestorationPotionID : kinds.front().propId;
    const Vector2 from = offsetTransform->GetPosition();
    Square* square = WaitingProps::FindSquare(propId, from);
    // Nothing has changed yet when no square is found: the potion keeps its turn and the next tap
    // tries again.
    if (!square) return;
    if (IsPotionOnTop()) {
        MergeModel::Instance().SetGuide_50_2ForcePutRestorationPotionOnTop(false);
        TutorialFront::Get().Finish(MergeGuide_50_2);
    }
    isPlacing = true;
    // Owned by this spawn, so a late arrival cannot clear the flag during the unit's next use. The
    // refresh below does not wait for the arrival.
    WaitingProps::Place(propId, *square, from, On(Spawned(), [this] { isPlacing = false; }));
    Refresh();
}

void AdditionalPropUnit::ShowOnHitEffect() {
    GameManager::ObjectPool->SpawnWithRecycle(
        "HitAdditionalPropUnit_UIParticle", BorrowedEffect::Pool, 1.3f,
        onHitEffectRoot->GetPosition(), &onHitEffectRoot->GetObject());
}
