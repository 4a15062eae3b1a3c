/*
 * Loads the blurred picture of the player's area, then fades the page in and pops its panels up in
 * turn. Show raises a mask, and the answer to the load starts Appear; Finish drops the mask and
 * sets isAnimFinish, without which Close does nothing. OnRelease undoes whichever stage was
 * reached and is also the first step of Show.
 */
#include "ui/tutorials/ActivityTutorialBase.h"

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "player/fronts/DecorationRecords.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"

FIELDS_OF(ActivityTutorialBase, guides, blurBackImage, backButton)

void ActivityTutorialBase::Show() {
    OnRelease();
    for (auto& guide : guides) guide->SetScale(0);
    isAnimFinish = false;
    mask.Raise(GlobalMaskReason::Tutorial);
    blurImage = Assets::Load(
        AssetKind::Picture, Format("Chapter{0}BlurBG", DecorationRecords::Get().DecorationAreaID()),
        On(this, &ActivityTutorialBase::Appear));
    backButton->OnInit(On(this, &ActivityTutorialBase::Close));
    OnShow();
}

void ActivityTutorialBase::Appear(const AssetRequest& picture) {
    constexpr float fadeTime = 0.4f, growTime = 0.25f;
    GetObject().SetActive(true);
    // Without the picture the panels explain all the same.
    blurBackImage->SetEnabled(picture.Succeeded());
    blurBackImage->SetPicture(picture.GetPicture());
    GroupAlpha& page = GetObject().FindOrAdd<GroupAlpha>();
    // A missing picture leaves the image disabled, so the page then starts from the alpha that
    // Dusk returns and not from 0.
    const bool isBlurred = blurBackImage->IsActive();
    page.alpha = isBlurred ? 0 : Dusk::TakeOver(backButton->GetObject().Find<Image>());

    Sequence sequence(*this);
    sequence.Append(Motion::Fade(page, 1, fadeTime));
    float start = fadeTime;
    for (auto& guide : guides) {
        sequence.Insert(start, Motion::Scale(*guide, 1.1f, growTime));
        sequence.Insert(start + growTime, Motion::Scale(*guide, 1, growTime));
        // With the default step of 0.12, three panels start at 0.4, 0.52 and 0.64 seconds; each
        // needs 0.5, so they overlap and the last one stands at 1.14.
        start += StepTime();
    }
    sequence.OnComplete(On(this, &ActivityTutorialBase::Finish));
    appearing = sequence;
}

void ActivityTutorialBase::Finish() {
    isAnimFinish = true;
    mask.Drop();
}

void ActivityTutorialBase::Close() {
    if (!isAnimFinish) return;
    GetObject().SetActive(false);
    OnClose();
}

void ActivityTutorialBase::OnRelease() {
    appearing.Kill();
    mask.Drop();
    blurImage.Release();
    // A page that was cut off while it appeared could never be closed.
    GetObject().SetActive(false);
}
