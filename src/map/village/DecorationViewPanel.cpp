/*
 * Builds the list of area cards, opens it at the current area and leads from a card to the map. A
 * click on a card sets the area in the model, then masks the screen and starts a frame count.
 * OnUpdate carries on from there: it waits for the map, lifts the mask and either opens the view
 * of the finished area or closes the list. While the count runs, further clicks and closing are
 * ignored. The view of a finished area ends by clearing the temporary area that the click had set.
 */
#include "map/village/DecorationViewPanel.h"

#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/Children.h"
#include "map/MapDecorationBGPanel.h"
#include "map/decoration/DecorationModel.h"
#include "map/village/DecorationPanel.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(DecorationViewPanel, UIForm, scrollRect, cardRoot, closeBtn)
FIELDS_OF_AFTER(DecorationViewFinishedAreaPanel, UIForm, closeBtn)

void DecorationViewPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    closeBtn->OnInit(On(Showing(), [this] { OnEscapeBtnClicked(); }));
    SetScrollRectInteract(true);
    framesSinceView = -1;
    // Must be reset before the cards add their pictures below; CheckInitComplete asks this gate.
    pictures.Reset();
    int areaId = DecorationModel::LastArea();
    // As many cards as there are areas, numbered downwards: with 5 areas the first card is 5 and
    // the last is 1. The handlers capture the id by value, so the countdown does not change it for
    // them.
    for (auto* card : GameUtility::FillWithFirstChild<DecorationPanel>(*cardRoot, areaId)) {
        card->InitializePanel(areaId, pictures.Add(),
                              On(Showing(), [this, areaId] { OnViewButtonClick(areaId); }),
                              On(Showing(), [this, areaId] { OnHelpButtonClick(areaId); }));
        --areaId;
    }
    CenterForm::OnInit(group, ready, userData);
}

void DecorationViewPanel::OnShowInit() {
    CenterForm::OnShowInit();
    SoundExtension::PlayAudio("SFX_PopUpWindow");
    ScrollTo(DecorationModel::Instance().DecorationAreaID());
    TeachStoryReview();
}

void DecorationViewPanel::SetScrollRectInteract(bool interactable) {
    scrollRect->SetEnabled(interactable);
}

DecorationPanel* DecorationViewPanel::FindCard(int areaId) const {
    for (DecorationPanel* card : cardRoot->FindAllBeneath<DecorationPanel>(true))
        if (card->CurrentAreaId() == areaId) return card;
    return nullptr;
}

DelayButton* DecorationViewPanel::FindStoryReview_41_2_Target() const {
    const DecorationPanel* card = FindCard(1);
    return card ? card->reviewButton.Get() : nullptr;
}

void DecorationViewPanel::ScrollTo(int areaId) {
    const DecorationPanel* card = FindCard(areaId);
    if (!card || !scrollRect->content) return;
    const Transform& list = *scrollRect->content;
    // Without a rebuild the card's position and the list's height could still be those from before
    // the cards were filled in.
    if (auto* layout = list.GetObject().Find<LayoutGroup>()) layout->Rebuild();

    const float window = scrollRect->GetTransform().GetHeight();
    // The position is relative to the list's pivot; adding the part below the pivot gives the
    // height above the foot. In a list 3000 high with pivot 0.5, a card at y -300 is 1200 above
    // the foot.
    const float aboveFoot =
        card->GetTransform().ToSpaceOf(list, {}).y + list.GetHeight() * list.GetPivot().y;
    const float hidden = std::max(list.GetHeight() - window, 1.0f);
    // Puts the card in the middle of the window where the ends allow it. With a window of 1000,
    // 2000 are hidden, and (1200 - 500) / 2000 = 0.35. A card 200 above the foot would give -0.15
    // and is clamped to 0, the foot.
    scrollRect->SetNormalized({0, std::clamp((aboveFoot - window / 2) / hidden, 0.0f, 1.0f)});
}

// Runs after ScrollTo, since it scrolls on to the first area at the foot. The mask keeps touches
// away until the button has arrived, and is lifted before the tutorial points at it.
void DecorationViewPanel::TeachStoryReview() {
    constexpr MergeGuideType Lesson = MergeGuideType::MergeGuide_StoryReview_41_1;
    if (DecorationModel::Instance().GetTargetDecorationType(1, 0) < 1) return;
    if (TutorialFront::Get().IsFinished(Lesson)) return;

    Showing().Mask(GlobalMaskReason::Guide_41_1);
    Showing().Own(Motion::Scroll(*scrollRect, {0, 0}, 0.5f)).OnComplete(On(Showing(), [this] {
        Showing().Unmask(GlobalMaskReason::Guide_41_1);
        if (const DelayButton* review = FindStoryReview_41_2_Target())
            TutorialFront::Get().CheckAndShow(Lesson, {.at = &review->GetTransform()});
    }));
}

void DecorationViewPanel::OnViewButtonClick(int areaId) {
    if (framesSinceView >= 0) return;
    DecorationModel& model = DecorationModel::Instance();
    const std::vector<std::string> assets = model.GetAreaAssetNames(areaId);
    // Without its assets the area cannot be shown yet, so the download is offered and neither the
    // model nor the frame count changes.
    if (!AssetAddressUtils::AreAllReadyToLoad(assets))
        return GameManager::UI->PopUpDownloadTargetAssetList(assets, {});
    model.SetTempDecoratingOperatingAreaID(areaId);
    WaitForMap(/*toView=*/true);
}

void DecorationViewPanel::OnHelpButtonClick(int areaId) {
    if (framesSinceView >= 0) return;
    DecorationModel::Instance().SetDecorationOperatingAreaID(areaId);
    WaitForMap(/*toView=*/false);
}

void DecorationViewPanel::WaitForMap(bool toView) {
    Showing().Mask(GlobalMaskReason::Common);
    framesSinceView = 0;
    isViewing = toView;
}

// The map hears of the other area in the next frame, and loads it then.
void DecorationViewPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    CenterForm::OnUpdate(elapseSeconds, realElapseSeconds);
    // The count starts at 0, so the first update only raises it to 1 and the second is the first
    // to ask the map. Asked sooner, the map could still report the previous area as complete.
    if (framesSinceView < 0 || ++framesSinceView < 2) return;
    MapDecorationBGPanel* map = MapDecorationBGPanel::Find();
    if (map && !map->CheckInitComplete()) return;

    // Ends the wait before a form opens or closes, so this runs once for a click and the list's
    // buttons work again.
    framesSinceView = -1;
    Showing().Unmask(GlobalMaskReason::Common);
    if (!isViewing) return GameManager::UI->HideUIForm(this);
    GameManager::UI->ShowUIFormWithGlobalMask<DecorationViewFinishedAreaPanel>(
        {}, [] { DecorationModel::Instance().ClearTempDecoratingOperatingAreaID(); });
}

void DecorationViewPanel::OnEscapeBtnClicked() {
    if (framesSinceView < 0) GameManager::UI->HideUIForm(this);
}

// ---- A finished area

void DecorationViewFinishedAreaPanel::OnInit(UIGroup* group, const Action<>& ready,
                                             const Value& userData) {
    closeBtn->OnInit(On(Showing(), [this] { OnEscapeBtnClicked(); }));
    if (auto* map = MapDecorationBGPanel::Find()) map->SetDecorationAreaVisibility(true);
    CenterForm::OnInit(group, ready, userData);
}

void DecorationViewFinishedAreaPanel::OnEscapeBtnClicked() {
    // Undoes what OnViewButtonClick set, so the model no longer holds the viewed area as the
    // temporary one.
    DecorationModel::Instance().ClearTempDecoratingOperatingAreaID();
    GameManager::UI->HideUIForm(this);
}
