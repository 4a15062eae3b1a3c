/*
 * Draws one day's card in the state that follows from comparing its index with the number of
 * claimed days. Init sets every part outright, while the Animate methods play the change that a
 * claim causes: today's card turns grey and gets its check, and the next one turns from red to
 * blue. They alter the looks alone; the count is kept by the model.
 */
#include "gifts/returning/ReturningPlayerPanelDayProp.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "gifts/returning/ReturningPlayerModel.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/FillSlots.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF(ReturningPlayerPanelDayProp, blueBackImage, redBackImage, graphicToChangeColor,
          normalTextColor, grayTextColor, lockSkeleton, greenCheckImage, claimBtn, itemSlotList)

namespace {
constexpr Colour Grey{0.5f, 0.5f, 0.5f, 1}, White{1, 1, 1, 1};
constexpr float ChangeSeconds = 0.5f;
}  // namespace

void ReturningPlayerPanelDayProp::Init(int claimedCount, int dayIndex, Action<> claim) {
    // With one day claimed, index 0 is claimed, index 1 is today's and index 2 is locked.
    const bool isClaimed = dayIndex < claimedCount;
    const bool isToday = dayIndex == claimedCount;
    const bool isLocked = dayIndex > claimedCount;

    claimBtn->OnInit(std::move(claim));
    claimBtn->GetObject().SetActive(isToday);
    blueBackImage->GetObject().SetActive(!isLocked);
    redBackImage->GetObject().SetActive(isLocked);
    // AnimateFromLockedToUnlocked leaves the red picture at alpha 0, so a card that is set up
    // again needs both restored.
    blueBackImage->SetAlpha(1);
    redBackImage->SetAlpha(1);
    lockSkeleton->GetObject().SetActive(isToday);
    // Drops a clip left from an earlier showing; the unlocking starts afresh once the panel has
    // entered.
    lockSkeleton->ClearTracks();
    greenCheckImage->GetObject().SetActive(isClaimed);
    greenCheckImage->SetFill(1);

    FillSlots(itemSlotList, ReturningPlayerModel::Instance().GetRewardMIDList(dayIndex));
    // Zero seconds sets the colours at once, without a tween.
    Tint(isClaimed, 0);
}

void ReturningPlayerPanelDayProp::Tint(bool isClaimed, float seconds) {
    const auto tint = [seconds](Graphic& graphic, Colour colour) {
        if (seconds > 0)
            Motion::Tint(graphic, colour, seconds);
        else
            graphic.SetColour(colour);
    };
    for (const Ref<Graphic>& graphic : graphicToChangeColor)
        tint(*graphic, isClaimed ? Grey : White);
    for (const Ref<SimpleItemSlot>& slot : itemSlotList) {
        tint(*slot->itemImage, isClaimed ? Grey : White);
        // Counts take their two colours from the card's fields, whereas pictures are multiplied by
        // grey or white.
        tint(*slot->itemNumText, isClaimed ? grayTextColor : normalTextColor);
    }
}

void ReturningPlayerPanelDayProp::PlayLockUnlockAnimOnTodayState() {
    lockSkeleton->PlayClip("active");
}

void ReturningPlayerPanelDayProp::AnimateFromTodayStateToClaimedState() {
    Tint(true, ChangeSeconds);
    greenCheckImage->GetObject().SetActive(true);
    // The check was hidden with a full fill by Init, so it must be emptied before it can be drawn
    // in.
    greenCheckImage->SetFill(0);
    Motion::Fill(*greenCheckImage, 1, ChangeSeconds);
    claimBtn->GetObject().SetActive(false);
}

void ReturningPlayerPanelDayProp::AnimateFromLockedToUnlocked() {
    blueBackImage->GetObject().SetActive(true);
    // The blue picture was inactive while the card was locked; starting it transparent lets it
    // blend over the red one instead of popping up.
    blueBackImage->SetColour(White.WithAlpha(0));
    Motion::Fade(*blueBackImage, 1, ChangeSeconds);
    // Red is faded out but stays active. No button appears here, as this day can't be claimed yet.
    Motion::Fade(*redBackImage, 0, ChangeSeconds);
}

void ReturningPlayerPanelDayProp::OnRelease() {
    claimBtn->OnReset();
    for (const auto& slot : itemSlotList) slot->OnRelease();
}
