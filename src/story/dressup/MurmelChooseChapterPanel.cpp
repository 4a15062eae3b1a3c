/*
 * Shows the chapters as cards and lets the player start one or hear its stories again. Each card
 * derives its look from the model in Refresh, so the saved data decides what is locked, stamped or
 * in progress. When an unlock is still to be played, OnShowInit runs it as one sequence: stamp the
 * finished card, scroll to the next, clear the model's flag, unlock. Starting a chapter tells its
 * intro first, then changes the model, and OnUpdate closes the panel when the figure beneath is
 * ready.
 */
#include "story/dressup/MurmelChooseChapterPanel.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "framework/sound/SoundExtension.h"
#include "services/language/LocalizedText.h"
#include "services/language/NumberText.h"
#include "story/chat/MurmelStoryPanel.h"
#include "story/dressup/MurmelDressUpModel.h"
#include "story/dressup/MurmelDressUpPanel.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(MurmelChooseChapterProp, chapter, titleText, backgroundImage,
          backgroundImageOldVersionMask, unlockEffect, progressSlider, progressText, lock,
          lockedInfoForOnlyNextArea, finishedRoot, greenCheckOnFinishedRoot, startButton,
          viewButton)
FIELDS_OF_AFTER(MurmelChooseChapterPanel, Popup, scrollArea, cards)

namespace {
constexpr float StampSeconds = 0.5f, CheckSeconds = 0.3f;
constexpr float ScrollSeconds = 0.5f, WipeSeconds = 1, UnlockSeconds = 1.3f;
constexpr float SweepFrom = -445, SweepTo = 445;

MurmelDressUpModel& Model() {
    return MurmelDressUpModel::Instance();
}

Tween PopUp(const Component& button, float seconds) {
    button.GetObject().SetActive(true);
    button.GetTransform().SetScale(0);
    return Motion::Scale(button, 1, seconds).Ease(Ease::OutBack);
}
}  // namespace

// ---- A card

void MurmelChooseChapterProp::Refresh() {
    if (const DressUpAreaData* area = MurmelDressUpModel::GetDressUpArea(chapter))
        titleText->SetTerm(area->nameTerm);
    const int dressed = Model().GetDressUpOperatingAreaID();
    const bool awaitsUnlock = Model().Data.needToShowDressUpChangeAreaAnim;
    // After chapter 1 the model holds 1 as the chapter being dressed and 2 as the newest. While
    // the unlock is awaited `newest` is therefore 1, so card 2 still looks locked and card 1 has
    // no stamp yet. Once the flag is cleared `newest` is 2, card 1 is stamped and card 2 offers
    // its start button.
    const int newest = awaitsUnlock ? dressed : Model().Data.recentAreaID;
    const bool isLocked = chapter > newest;
    const bool isComplete = Model().CheckTargetAreaIsComplete(chapter);
    const bool isStamped = isComplete && !(awaitsUnlock && chapter == dressed);

    backgroundImage->grey = isLocked;
    lock->GetObject().SetActive(isLocked);
    lockedInfoForOnlyNextArea->SetActive(chapter == newest + 1);
    backgroundImageOldVersionMask->GetObject().SetActive(false);
    unlockEffect->GetObject().SetActive(false);
    finishedRoot->alpha = isStamped ? 1 : 0;
    greenCheckOnFinishedRoot->SetFill(isStamped ? 1 : 0);
    viewButton->GetObject().SetActive(isStamped);
    startButton->GetObject().SetActive(!isLocked && !isComplete && chapter != dressed);
    progressSlider->GetObject().SetActive(!isComplete && chapter == dressed);

    // At least 1, so that a chapter without rows shows 0 instead of dividing by zero. With 3 of 12
    // steps bought the bar stands at 0.25.
    const auto steps =
        std::max<std::size_t>(MurmelDressUpModel::GetDressUpSteps(chapter).size(), 1);
    const float done =
        static_cast<float>(Model().BoughtSteps(chapter).size()) / static_cast<float>(steps);
    progressSlider->SetValue(done);
    progressText->SetText(PercentText(done));
}

void MurmelChooseChapterProp::AppendFinishStamp(Sequence& sequence) {
    // The stamp fades in first, then the check fills while the view button grows beside it. PopUp
    // already activates the button at scale 0 while the sequence is being built.
    sequence.Append(Motion::Fade(*finishedRoot, 1, StampSeconds))
        .Append(Motion::Fill(*greenCheckOnFinishedRoot, 1, CheckSeconds))
        .Join(PopUp(*viewButton, StampSeconds));
}

// The model's flag must be cleared before this runs, since the Refresh at the end would otherwise
// lock the card again. The coloured picture is uncovered at once beneath its full grey copy. That
// copy empties while the light crosses from -445 to 445, both linear and over the same second, so
// that they keep pace.
void MurmelChooseChapterProp::PlayUnlock() {
    lockedInfoForOnlyNextArea->SetActive(false);
    backgroundImage->grey = false;
    backgroundImageOldVersionMask->GetObject().SetActive(true);
    backgroundImageOldVersionMask->SetFill(1);
    Motion::Fill(*backgroundImageOldVersionMask, 0, WipeSeconds).Ease(Ease::Linear);
    unlockEffect->GetObject().SetActive(true);
    unlockEffect->SetLocalPosition({SweepFrom, 0});
    Motion::MoveLocalX(*unlockEffect, SweepTo, WipeSeconds).Ease(Ease::Linear);
    SoundExtension::PlayAudio("SFX_Help_Chapter_Unlock");
    lock->PlayClip("active").OnComplete(On(this, [this] {
        Refresh();
        PopUp(*startButton, 0.4f);
    }));
}

void MurmelChooseChapterProp::OnViewButtonClick() const {
    std::vector<int> stories;
    if (const DressUpAreaData* area = MurmelDressUpModel::GetDressUpArea(chapter))
        stories.push_back(area->introStoryID);
    for (const DressUpStepData* step : MurmelDressUpModel::GetDressUpSteps(chapter))
        stories.push_back(step->storyStepDialogueID);
    // An id below 1 stands for no story.
    std::erase_if(stories, [](int id) { return id < 1; });
    MurmelStoryPanel::Tell(stories, {});
}

// ---- The list

void MurmelChooseChapterPanel::OnOpen(const Value&) {
    SetInAnim(false);
    framesSinceStart = -1;
    for (const Ref<MurmelChooseChapterProp>& card : cards) {
        card->Refresh();
        Bind(card->viewButton, On(Showing(), [card] { card->OnViewButtonClick(); }));
        Bind(card->startButton,
             On(Showing(), [this, chapter = card->chapter] { OnStartButtonClick(chapter); }));
    }
}

void MurmelChooseChapterPanel::OnShowInit() {
    Popup::OnShowInit();
    // The rows are laid out before the scroll position is set, as that position is relative to the
    // height of the content.
    if (auto* rows = scrollArea->content->GetObject().Find<LayoutGroup>()) rows->Rebuild();
    scrollArea->SetNormalized(PlaceOf(Model().GetDressUpOperatingAreaID()));
    if (Model().Data.needToShowDressUpChangeAreaAnim) StartUnlockNewAreaAnim();
}

MurmelChooseChapterProp* MurmelChooseChapterPanel::FindCard(int chapter) const {
    for (auto& card : cards)
        if (card->chapter == chapter) return card.Get();
    return nullptr;
}

// The first chapter is at the foot, and the card of what is to come at the top.
Vector2 MurmelChooseChapterPanel::PlaceOf(int chapter) const {
    // Divides by the number of cards and not by one less, which leaves the top of the list to the
    // card of what is to come. With two cards, chapter 1 is at 0 and chapter 2 at 0.5.
    return {0, static_cast<float>(chapter - 1) / static_cast<float>(cards.size())};
}

// With its card found, the stamp ends 1.1 seconds in (0.1 wait, 0.5 fade, 0.5 for the button) and
// the scroll at 1.6. The unlock then has 1.3 seconds before the player may scroll and close again.
void MurmelChooseChapterPanel::StartUnlockNewAreaAnim() {
    const int finished = Model().GetDressUpOperatingAreaID();
    SetInAnim(true);
    Sequence unlock(*this);
    unlock.Wait(0.1f);
    if (auto* card = FindCard(finished)) card->AppendFinishStamp(unlock);
    unlock
        .Append(
            Motion::Scroll(*scrollArea, PlaceOf(finished + 1), ScrollSeconds).Ease(Ease::OutQuad))
        .Call(On(this,
                 [this, finished] {
                     // Cleared just before the unlock is played and not at the start. If the
                     // sequence ends earlier, the flag is still set and the next showing plays it
                     // again.
                     Model().FinishChangeAreaAnim();
                     if (auto* card = FindCard(finished + 1)) card->PlayUnlock();
                 }))
        .Wait(UnlockSeconds)
        .OnComplete(On(this, [this] { SetInAnim(false); }));
    Showing().Own(unlock);
}

void MurmelChooseChapterPanel::SetInAnim(bool on) {
    inAnim = on;
    scrollArea->vertical = !on;
    closeButton->GetObject().SetActive(!on);
}

void MurmelChooseChapterPanel::OnCloseClicked() {
    // The button is hidden during the animation, but a close that arrives another way must be held
    // off too.
    if (!inAnim) HideThisForm();
}

void MurmelChooseChapterPanel::OnStartButtonClick(int chapter) {
    const DressUpAreaData* area = MurmelDressUpModel::GetDressUpArea(chapter);
    if (!area) return;
    MurmelStoryPanel::Tell({area->introStoryID}, On(Showing(), [this, chapter] {
                               Model().StartArea(chapter);
                               // Blocks input from the change of chapter until OnUpdate lifts the
                               // mask under the same reason.
                               Showing().Mask(GlobalMaskReason::MurmelChangeArea);
                               framesSinceStart = 0;
                           }));
}

// The panel beneath hears of the chapter in the next frame, and loads its view then.
void MurmelChooseChapterPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    // At -1 nothing is counted. After a start the first update makes it 1 and returns, and the
    // second makes it 2 and begins to ask the figure, which before that could still report its old
    // view as complete. From then on it asks in each update until the view is ready.
    if (framesSinceStart < 0 || ++framesSinceStart < 2) return;
    auto* figure = GameManager::UI->GetUIForm<MurmelDressUpPanel>();
    if (figure && !figure->CheckInitComplete()) return;

    framesSinceStart = -1;
    Showing().Unmask(GlobalMaskReason::MurmelChangeArea);
    HideThisForm();
}
