#include "ui/widgets/items/RewardPreviewer.h"

#include "engine/frame/Input.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/FillSlots.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(RewardPreviewer, trigger, fullBoardClicker, scaleRoot, items)

void RewardPreviewer::OnInit() {
    trigger->OnInit(On(this, &RewardPreviewer::Show));
    fullBoardClicker->OnInit(On(this, &RewardPreviewer::Hide));
}

void RewardPreviewer::SetRewards(const std::vector<MergeItemData>& rewards) {
    FillSlots(items, rewards);
}

void RewardPreviewer::Show() {
    fullBoardClicker->GetObject().SetActive(true);
    Grow();
}

void RewardPreviewer::ShowFor(float seconds) {
    Grow();
    Sequence(*scaleRoot).Wait(seconds).Call(On(this, &RewardPreviewer::Hide));
}

// Also ends the time of a bubble that came by itself.
void RewardPreviewer::Grow() {
    Motion::Kill(*scaleRoot);
    if (!scaleRoot->GetObject().IsActiveSelf()) scaleRoot->SetScale(0.4f);
    scaleRoot->GetObject().SetActive(true);
    Motion::Scale(*scaleRoot, 1, 0.3f).Ease(Ease::OutBack);
}

void RewardPreviewer::Hide() {
    fullBoardClicker->GetObject().SetActive(false);
    Motion::Kill(*scaleRoot);
    Motion::Scale(*scaleRoot, 0.2f, 0.15f).OnComplete(On(scaleRoot.Get(), [body = scaleRoot] {
        body->GetObject().SetActive(false);
    }));
}

// A merge board may lie over the catcher and take the touch.
void RewardPreviewer::EachFrame() {
    if (Input::PressBegan() && fullBoardClicker->GetObject().IsActiveSelf()) Hide();
}

// The bubble closes at once, or the screen would open with it the next time.
void RewardPreviewer::OnRelease() {
    fullBoardClicker->GetObject().SetActive(false);
    Motion::Kill(*scaleRoot);
    scaleRoot->GetObject().SetActive(false);
    trigger->OnReset();
    fullBoardClicker->OnReset();
    for (auto& item : items) item->OnRelease();
}
