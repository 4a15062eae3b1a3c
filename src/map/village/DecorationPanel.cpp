/*
 * Sets up one area's card from the decoration model: its state decides which parts show, which
 * picture loads and what the buttons do. An area that is begun but not complete gets its actual
 * buildings loaded in front of the picture of the ruin. The caller learns through one callback
 * when the card has something to show, and supplies the action for viewing. The chest and the
 * story review are handled here, by the area id noted at setup.
 */
#include "map/village/DecorationPanel.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "map/area/DecorationArea.h"
#include "map/decoration/DecorationModel.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"
#include "services/language/NumberText.h"
#include "story/StoryDialogueManager.h"
#include "story/StoryReviewPanel.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/prompts/ItemPromptBox.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(DecorationPanel, titleText, backgroundImage, placeRoot, gosForLocked,
          lockedInfoForOnlyNextArea, progressRoot, progressSlider, progressText, areaChestButton,
          reviewButton, viewButton, helpButton | MayBeMissing, itemPromptBox)

void DecorationPanel::InitializePanel(int areaId, Action<> pictureShown, Action<> onView,
                                      Action<> onHelp) {
    currentAreaId = areaId;
    const DecorationModel& model = DecorationModel::Instance();
    const DecorateArea* area = DecorationModel::FindArea(areaId);
    // An area without a table row falls back to a term made from its id, such as "area7".
    titleText->SetTerm(area ? area->Name : Format("area{0}", areaId));

    const bool isCompleted = model.CheckTargetAreaIsComplete(areaId);
    // With area 5 as the current one, cards 6 and up are locked, and only card 6 shows the hint
    // for the next area.
    const bool isLocked = !isCompleted && areaId > model.DecorationAreaID();
    for (auto& part : gosForLocked) part->SetActive(isLocked);
    lockedInfoForOnlyNextArea->SetActive(isLocked && areaId == model.DecorationAreaID() + 1);
    progressRoot->SetActive(!isLocked && !isCompleted);
    areaChestButton->GetObject().SetActive(area && !area->RewardList().empty());
    viewButton->GetObject().SetActive(isCompleted);
    const bool isBegun = model.GetTargetAreaFinishedDecorationCount(areaId) > 0;
    reviewButton->GetObject().SetActive(isBegun);
    ShowProgress();

    viewButton->OnInit(std::move(onView));
    if (helpButton) {
        helpButton->GetObject().SetActive(false);
        helpButton->OnInit(std::move(onHelp));
    }
    reviewButton->OnInit(On(this, &DecorationPanel::OnReviewBtnClicked));
    areaChestButton->OnInit(On(this, &DecorationPanel::OnAreaChestButtonClicked));
    backgroundImage->grey = isLocked;
    // Lets go of the buildings from an earlier setup, as the card may now stand for another area
    // or state.
    place.Release();
    const bool isHalfMended = isBegun && !isCompleted;
    // The callback goes either to the picture or to the place, not to both, so it is not reported
    // twice. Area 3 with some steps done loads "Area3_Before" without a callback and reports once
    // its buildings are handled.
    picture.Load(*backgroundImage, Format(isCompleted ? "Area{0}_After" : "Area{0}_Before", areaId),
                 isHalfMended ? Action<>() : pictureShown, false);
    if (isHalfMended) ShowPlaceAsItStands(std::move(pictureShown));
}

// Without the area's assets the picture of the ruin stays.
void DecorationPanel::ShowPlaceAsItStands(Action<> shown) {
    const auto show = [shown = std::move(shown)](const AssetRequest& answer) {
        auto* area = answer.GetObject() ? answer.GetObject()->Find<DecorationArea>() : nullptr;
        // InitArea takes over the callback. When the load failed or the object has no
        // DecorationArea, it runs here, so that whoever waits for this card is not held up.
        area ? area->InitArea(shown) : shown();
    };
    place = Assets::Instantiate(DecorationModel::GetAreaNameById(currentAreaId), placeRoot.Get(),
                                On(this, show));
}

void DecorationPanel::WhenDestroyed() {
    picture.Release();
    place.Release();
}

void DecorationPanel::ShowProgress() {
    const DecorationModel& model = DecorationModel::Instance();
    // At least one step, so that an area without any shows 0 / 1 = 0% rather than dividing by
    // zero. With 3 of 12 steps done the slider gets 0.25.
    const int steps = std::max(model.GetTargetAreaMaxDecorationCount(currentAreaId), 1);
    const float done =
        static_cast<float>(model.GetTargetAreaFinishedDecorationCount(currentAreaId)) /
        static_cast<float>(steps);
    progressSlider->SetValue(done);
    progressText->SetText(PercentText(done));
}

void DecorationPanel::OnAreaChestButtonClicked() {
    // FindArea may return null, but InitializePanel shows this button only for an area that exists
    // and has rewards.
    itemPromptBox->Init(DecorationModel::FindArea(currentAreaId)->RewardList());
    itemPromptBox->ShowPromptBox(PromptBoxShowDirection::Up,
                                 areaChestButton->GetTransform().GetPosition());
    itemPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(60);
}

void DecorationPanel::OnReviewBtnClicked() {
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_StoryReview_41_2);
    // The chapter is requested before the form that shows it is opened.
    StoryDialogueManager::Instance().LoadChapter(currentAreaId);
    GameManager::UI->ShowUIFormWithGlobalMask<StoryReviewPanel>({}, {}, currentAreaId);
}
