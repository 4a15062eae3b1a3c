#include "story/StoryReviewPanel.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/ScrollView.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/Children.h"
#include "map/decoration/DecorationModel.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"
#include "story/MergeStoryPanel.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(StoryReviewSingleStoryProp, titlelocalize, reviewBtn)
FIELDS_OF_AFTER(StoryReviewPanel, UIForm, closeBtn, chapterTitleText, chapterReviewImg, scrollRect,
                storyPropRoot, synopsisAreaRect, synopsisContentCanvasGroup, chapterSynopsisText,
                synopsisExpandBtn, synopsisExpandImg, synopsisCollapseImg)

namespace {
constexpr int OpeningStory = 1001;
constexpr float SynopsisPadding = 64;  // above and below its text together
constexpr float SynopsisExpandAnimDuration = 0.3f, SynopsisContentFadeDuration = 0.2f;
}  // namespace

void StoryReviewSingleStoryProp::SetInfo(const DecorateItem& step) {
    titlelocalize->replaceBr = true;
    titlelocalize->SetTerm(step.StoryTitleTerm);
    const MergeStoryPanelParam replay(step.beforeDecorationDialogueID,
                                      step.afterDecorationDialogueID, step.Belong);
    reviewBtn->OnInit(Always(
        [replay] { GameManager::UI->ShowUIFormWithGlobalMask<MergeStoryPanel>({}, {}, replay); }));
}

std::vector<DecorateItem> StoryReviewPanel::StoriesOf(int areaId) {
    std::vector<DecorateItem> steps;
    if (areaId == 1) {
        steps.push_back({.StoryTitleTerm = "titleIntro",
                         .Belong = 1,
                         .beforeDecorationDialogueID = OpeningStory});
    }
    for (const DecorateItem* step : DecorationModel::StepsOf(areaId)) {
        const bool hasStory =
            step->beforeDecorationDialogueID > 0 || step->afterDecorationDialogueID > 0;
        if (hasStory && DecorationModel::Instance().IsDecorated(step->ID)) steps.push_back(*step);
    }
    return steps;
}

void StoryReviewPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    const int areaId = userData.Or(1);
    if (const DecorateArea* area = DecorationModel::FindArea(areaId))
        chapterTitleText->SetTerm(area->Name);
    picture.Load(*chapterReviewImg, Format("Area{0}_Review", areaId), {}, false);

    const std::vector<DecorateItem> steps = StoriesOf(areaId);
    const auto entries = GameUtility::FillWithFirstChild<StoryReviewSingleStoryProp>(
        *storyPropRoot, static_cast<int>(steps.size()));
    for (std::size_t i = 0; i < entries.size(); ++i) entries[i]->SetInfo(steps[i]);

    InitChapterSynopsis(areaId);
    closeBtn->OnInit(On(Showing(), [this] { OnEscapeBtnClicked(); }));
    CenterForm::OnInit(group, ready, userData);
}

void StoryReviewPanel::OnShowInit() {
    CenterForm::OnShowInit();
    SoundExtension::PlayAudio("SFX_PopUpWindow");
    scrollRect->SetNormalized({0, 1});
    TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_StoryReview_41_3);
}

void StoryReviewPanel::OnRelease() {
    picture.Release();
    CenterForm::OnRelease();
}

void StoryReviewPanel::OnEscapeBtnClicked() {
    GameManager::UI->HideUIForm(this);
}

// ---- The synopsis

void StoryReviewPanel::InitChapterSynopsis(int areaId) {
    chapterSynopsisText->SetTerm(Format("ChapterSynopsis.C{0:D2}", areaId));
    synopsisExpandBtn->GetObject().SetActive(
        DecorationModel::Instance().CheckTargetAreaIsComplete(areaId));
    synopsisExpandBtn->OnInit(On(Showing(), [this] { ToggleSynopsis(); }));
    synopsisAreaRect->SetHeight(0);
    synopsisContentCanvasGroup->alpha = 0;
    SetSynopsisExpanded(false);
}

void StoryReviewPanel::SetSynopsisExpanded(bool on) {
    isSynopsisExpanded = on;
    synopsisExpandImg->SetActive(!on);
    synopsisCollapseImg->SetActive(on);
}

// The room opens before the text fades in, and closes after it has faded out.
void StoryReviewPanel::ToggleSynopsis() {
    const bool expands = !isSynopsisExpanded;
    const Text& text = chapterSynopsisText->Target();
    const float height =
        expands ? text.GetPreferredHeight(text.GetTransform().GetWidth()) + SynopsisPadding : 0;
    const Tween resize = Motion::Resize(*synopsisAreaRect, {synopsisAreaRect->GetWidth(), height},
                                        SynopsisExpandAnimDuration)
                             .Ease(Ease::InOutSine);
    const Tween fade =
        Motion::Fade(*synopsisContentCanvasGroup, expands ? 1 : 0, SynopsisContentFadeDuration);

    Showing().Mask(GlobalMaskReason::StoryReviewSynopsisAnim);
    Showing()
        .Own(Sequence(*this).Append(expands ? resize : fade).Append(expands ? fade : resize))
        .OnComplete(On(Showing(), [this, expands] {
            SetSynopsisExpanded(expands);
            Showing().Unmask(GlobalMaskReason::StoryReviewSynopsisAnim);
        }));
}
