/*
 * Pops in a portrait and then a text box, and shrinks both away once the full-screen button is
 * pressed. OnOpen holds a global mask until the box appears after 0.3 s; before that, at 0.1 s,
 * FitBoxToTip sizes the hidden box to its text. OnCloseClicked ends the opening, plays the way out
 * and hands onDismiss to the UI as the form is hidden.
 */
#include "minigame/screens/RazizudiIntroGuidePanel.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "services/device/SystemInfoManager.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(RazizudiIntroGuidePanel, Popup, portraitTransForAnim, textBoxTransForAnim,
                guideSkeleton, guideTipText, fullScreenInputBreaker)

namespace {
constexpr float SmallScale = 0.1f, PopSeconds = 0.4f, LeaveSeconds = 0.2f;
constexpr float FitDelay = 0.1f, BoxDelay = 0.3f;
constexpr float BoxWidth = 768, BoxX = -275, HeightOfFurtherLine = 60;
// Height and y for one to four lines of text.
constexpr struct { float height, y; } BoxByLines[] = {{270, -27}, {295, -17}, {352, -7}, {448, 3}};
}  // namespace

void RazizudiIntroGuidePanel::OnOpen(const Value& userData) {
    onDismiss = userData.Or(Action<>());
    isDismissed = false;
    Bind(fullScreenInputBreaker, &RazizudiIntroGuidePanel::OnCloseClicked);
    guideSkeleton->PlayClip("normal", true);
    guideSkeleton->Freeze(SystemInfoManager::IsLowPerformanceMachine());

    Showing().Mask(GlobalMaskReason::Guide_TipBox_Anim);
    portraitTransForAnim->SetScale(SmallScale);
    textBoxTransForAnim->SetScale(SmallScale);
    textBoxTransForAnim->GetObject().SetActive(false);
    opening = Showing().Own(
        Sequence(*this)
            .Insert(0, Motion::Scale(*portraitTransForAnim, 1, PopSeconds).Ease(Ease::OutBack))
            .InsertCall(FitDelay, On(this, &RazizudiIntroGuidePanel::FitBoxToTip))
            .InsertCall(BoxDelay, On(this,
                                     [this] {
                                         textBoxTransForAnim->GetObject().SetActive(true);
                                         Showing().Unmask(GlobalMaskReason::Guide_TipBox_Anim);
                                     }))
            .Insert(BoxDelay,
                    Motion::Scale(*textBoxTransForAnim, 1, PopSeconds).Ease(Ease::OutBack)));
}

void RazizudiIntroGuidePanel::FitBoxToTip() {
    const int lines = guideTipText->GetLineCount();
    // Without lines the index below would be -1.
    if (lines == 0) return;
    const int listed = std::min<int>(lines, std::size(BoxByLines));
    const auto [height, y] = BoxByLines[listed - 1];
    // Lines beyond the table add 60 each: six lines give 448 + 60 * 2 = 568, with y still 3.
    textBoxTransForAnim->SetSize({BoxWidth, height + HeightOfFurtherLine * (lines - listed)});
    textBoxTransForAnim->SetAnchoredPosition({BoxX, y});
}

void RazizudiIntroGuidePanel::OnCloseClicked() {
    // A second tap during the way out ends here, so onDismiss is handed over only once.
    if (std::exchange(isDismissed, true)) return;
    opening.Kill();
    // The killed opening may not have come to its own Unmask, and the mask would then stay.
    Showing().Unmask(GlobalMaskReason::Guide_TipBox_Anim);
    Sequence leaving(*this);
    leaving.Append(Motion::Fade(*bgImage, 0, LeaveSeconds));
    for (const auto& part : {portraitTransForAnim, textBoxTransForAnim})
        leaving.Join(Motion::Scale(*part, SmallScale, LeaveSeconds).Ease(Ease::InBack));
    Showing().Own(
        leaving.OnComplete(On(this, [this] { GameManager::UI->HideUIForm(this, onDismiss); })));
}
