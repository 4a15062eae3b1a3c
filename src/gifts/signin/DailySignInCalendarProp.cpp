/*
 * Draws one calendar cell and plays the two steps of its signing. Init compares the cell with
 * today's index: earlier cells show a check, later ones a sheet with the day's number. Today's
 * sheet comes off through PlayTearCalendarAnim, and PlayGreenCheckAnim fills the check once the
 * reward is claimed.
 */
#include "gifts/signin/DailySignInCalendarProp.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "framework/sound/SoundExtension.h"
#include "gifts/signin/DailySignIn.h"
#include "services/language/LocalizedText.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(DailySignInCalendarProp, item, checkMark, skeleton, dayTextRoot, dayText)

namespace {
constexpr Colour Yellow{1, 0.92f, 0.016f, 1}, White{1, 1, 1, 1};
}

void DailySignInCalendarProp::Init(int index, int todayIndex, bool skipAnimation) {
    const std::optional<MergeItemData> reward = DailySignIn::RewardOfCell(index);
    // A cell without a reward in the table hides its item and keeps the rest.
    item->GetObject().SetActive(reward.has_value());
    if (reward) item->InitWithNoPlusNorx(*reward);

    const bool isToday = index == todayIndex;
    const bool isSigned = index < todayIndex;
    checkMark->GetObject().SetActive(isSigned);
    checkMark->SetFill(isSigned ? 1 : 0);

    const bool hasSheet = index > todayIndex || (isToday && !skipAnimation);
    skeleton->GetObject().SetActive(hasSheet);
    dayTextRoot->SetActive(hasSheet);
    // Sheet and day text are hidden now, so there is nothing left to set up.
    if (!hasSheet) return;

    skeleton->PlayClip(isToday ? "idle" : "idle2", true);
    if (auto* words = dayText->GetObject().Find<LocalizedText>())
        words->SetParameterValue("0", std::to_string(index + 1));
    dayText->SetColour(isToday ? Yellow : White);
    dayText->GetTransform().SetScale(isToday ? 0.95f : 1);
    // Swings between 0.95 and 1.05 without end, so it runs until OnRelease kills it.
    if (isToday) Motion::Scale(*dayText, 1.05f, 0.5f).Ease(Ease::InOutSine).Loops(-1, Loop::Yoyo);
}

void DailySignInCalendarProp::PlayTearCalendarAnim(Action<> done) {
    SoundExtension::PlayAudio("SFX_TearCalendar");
    Sequence(*this).Wait(0.5f).Call(On(this, [this, done] {
        // The clip's own event hides the number while the sheet is still coming off; `done` waits
        // for the whole clip.
        skeleton->PlayClip("click")
            .OnEvent("close", On(this, [this] { dayTextRoot->SetActive(false); }))
            .OnComplete(done);
    }));
}

void DailySignInCalendarProp::PlayGreenCheckAnim() {
    checkMark->GetObject().SetActive(true);
    // Init may have left the mark inactive and empty; it has to be active for the fill to be seen.
    checkMark->SetFill(0);
    Motion::Fill(*checkMark, 1, 0.4f);
}

void DailySignInCalendarProp::OnRelease() {
    // The tweens run on different targets, the cell, its text and the check, so each target is
    // cleared separately.
    Motion::Kill(*this);
    Motion::Kill(dayText->GetObject());
    Motion::Kill(*checkMark);
    skeleton->ClearTracks();
    item->OnRelease();
}
