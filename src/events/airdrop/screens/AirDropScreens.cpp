/*
 * Fills the air drop's popups from the model and reports back when they close. The end menu picks
 * its text by the number of claimed milestones and tells the model when it is dismissed. The
 * detail menu takes a tier, looks up that milestone's reward pool and lays out a slot for each
 * prop in it. The helicopter menu needs no input: it runs a timed intro and then hides itself.
 */
#include "events/airdrop/screens/AirDropScreens.h"

#include <algorithm>

#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/airdrop/AirDropActivityModel.h"
#include "events/airdrop/AirDropActivityRewardPoolUtil.h"
#include "events/airdrop/DTAirDropActivity.h"
#include "events/airdrop/screens/Helicopter.h"
#include "framework/util/Children.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(AirDropActivityEndMenu, Popup, confirmButton, allClaimedGroup, partialGroup,
                noneClaimedGroup)
FIELDS_OF_AFTER(AirDropActivityHeliRewardDetailMenu, Popup, heliTitles, levelNumberLocalize,
                heliSkeleton, confirmButton, itemSlotRoot)
FIELDS_OF_AFTER(AirDropActivityHeliMenu, Popup, effectSkeleton, introScaleObjects | MayBeMissing)

void AirDropActivityEndMenu::OnOpen(const Value&) {
    Bind(confirmButton, &AirDropActivityEndMenu::OnCloseClicked);
    const int claimed = AirDropActivityModel::Instance().ClaimedCountForEndPopup();
    // The three conditions exclude each other, so one group at most is shown: with 1 claimed it is
    // the partial one.
    allClaimedGroup->SetActive(claimed == AirDropMilestone::Count);
    partialGroup->SetActive(claimed > 0 && claimed < AirDropMilestone::Count);
    noneClaimedGroup->SetActive(claimed == 0);
}

void AirDropActivityEndMenu::OnCloseClicked() {
    // The model hears of it before the form starts to hide.
    AirDropActivityModel::Instance().OnAirDropEndMenuDismissed();
    HideThisForm();
}

void AirDropActivityHeliRewardDetailMenu::OnOpen(const Value& userData) {
    // User data without a number counts as tier 1, and numbers outside the range go to the nearest
    // tier, so the lookups below get a valid one.
    const int tier = std::clamp(userData.Or(1), 1, AirDropMilestone::Count);
    // The list starts at 0 and tiers at 1, so tier 2 shows heliTitles[1].
    for (int i = 0; i < std::ssize(heliTitles); ++i) heliTitles[i]->SetActive(i + 1 == tier);
    levelNumberLocalize->SetParameterValue("0", std::to_string(tier));
    ShowHelicopter(*heliSkeleton, tier);
    Bind(confirmButton, &AirDropActivityHeliRewardDetailMenu::OnCloseClicked);

    auto& model = AirDropActivityModel::Instance();
    // Brings the window's state up to date before its end time and config row are read.
    model.RefreshActivityWindowStateIfNeeded();
    CountDownTo(model.Data.activityEndTimestamp);
    const AirDropActivityConfigRow* row = model.GetActivityConfigRowForCurrentSession();
    const auto props = AirDropActivityRewardPoolUtil::GetPreviewRewardItemsFromPool(
        row ? row->Milestone(tier).rewardPool : "");
    const auto slots =
        GameUtility::FillWithFirstChild<SimpleItemSlot>(*itemSlotRoot, std::ssize(props));
    for (std::size_t i = 0; i < props.size(); ++i) {
        slots[i]->OnInit(props[i]);
        // Comes after OnInit. The preview shows which props may drop, not how many.
        slots[i]->itemNumText->GetObject().SetActive(false);
    }
}

void AirDropActivityHeliRewardDetailMenu::OnRelease() {
    // The slots are released ahead of the popup itself.
    for (auto* slot : itemSlotRoot->FindAllBeneath<SimpleItemSlot>(true)) slot->OnRelease();
    LingeringPopup::OnRelease();
}

void AirDropActivityHeliMenu::StartForTier(int tier, Action<> onClosed) {
    ShowHelicopter(*effectSkeleton, tier);
    // OnOpen has already started an intro, without a callback. If it were left running when a
    // caller starts another, its last step would close the popup early and `onClosed` would not be
    // passed on.
    intro.Kill();
    Sequence show(*this);
    // Without parts to scale, the skeleton itself pops up in 0.28 s.
    if (introScaleObjects.empty()) {
        effectSkeleton->GetTransform().SetScale(0.88f);
        show.Append(Motion::Scale(*effectSkeleton, 1, 0.28f).Ease(Ease::OutBack));
    }
    float start = 0;
    // Each part grows to 1.1 and settles at 1 within 0.5 s, 0.12 s after the one before. Three
    // parts start at 0, 0.12 and 0.24 s, so the last rests at 0.74 s and the popup closes about
    // half a second later.
    for (auto& part : introScaleObjects) {
        part->SetScale(0);
        show.Insert(start, Motion::Scale(*part, 1.1f, 0.25f))
            .Insert(start + 0.25f, Motion::Scale(*part, 1, 0.25f));
        start += 0.12f;
    }
    intro = Showing().Own(show.Wait(0.5f).Call(On(this, [=, this] { HideThisForm(onClosed); })));
}
