/*
 * Runs the popup that shows the current wave's rewards in a bubble which closes by itself. OnInit
 * wires the controls and fills the content; OnShowInit pops the bubble up and makes room for the
 * stages if a competition round runs. From then on bubbleSecondsLeft drives the bubble: above zero
 * it is counted down in OnUpdate, at zero the bubble is closed or closing. Showing the bubble sets
 * the time, scrolling renews it, and opening the gold dish's box ends it early.
 */
#include "merge/orders/units/OrderSingleWaveV2Panel.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "merge/fronts/StageCompetition.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/orders/OrderWaves.h"
#include "merge/orders/units/OrderSingleWaveRewardUnit.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "tables/DataTableComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/prompts/ItemPromptBox.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(OrderSingleWaveV2Panel, PopupMenuForm, closeButton, questionMarkButton,
                silverDishBubbleButton, progressSlider, progressText, singleRewardBubbleTrans,
                bubbleRectTrans, scrollRect, singleItemsList, goldDishPrompBoxButton,
                goldDishSlider, goldDishProgressText, itemPromptBox, stageCompRoot)

namespace {
constexpr float BubbleSeconds = 2;  // without scrolling
constexpr float BubblePopSeconds = 0.2f;
constexpr float RowHeight = 200;  // two rewards stand in a row
constexpr int RowsInSight = 2;
constexpr float RoomForStages = 210;  // the panel moves up by this

int Wave() {
    return GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
}
}  // namespace

void OrderSingleWaveV2Panel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    using Panel = OrderSingleWaveV2Panel;
    closeButton->OnInit(On(this, [this] { HideThisForm(); }));
    questionMarkButton->OnInit(On(this, &Panel::OnQuestionMarkButtonClicked));
    silverDishBubbleButton->OnInit(On(this, &Panel::ShowSingleRewardBubble));
    goldDishPrompBoxButton->OnInit(On(this, &Panel::OnGoldDishClicked));
    // Scrolling gives the bubble its full two seconds again, but only while the countdown runs.
    // Without the test, a list that still glides while the bubble shrinks would start the
    // countdown anew and have it hidden a second time.
    scrollRect->onScroll.Add(On(Showing(), [this] {
        if (bubbleSecondsLeft > 0) bubbleSecondsLeft = BubbleSeconds;
    }));

    const int waves = GameManager::PlayerData->GetOrderMultiWaveRewardProgress();
    goldDishSlider->SetProgress(waves);
    goldDishProgressText->SetText(Format("{0}/{1}", waves, OrderWaves::WavesOfAGoldDish));
    ShowWaveProgress(*progressSlider, *progressText);
    FillBubble();
    PopupMenuForm::OnInit(group, ready, userData);
}

void OrderSingleWaveV2Panel::FillBubble() {
    const OrderSingleWaveReward* wave = OrderWaves::FindWave(Wave());
    const auto rewards = wave ? wave->RewardItemDataList() : std::vector<MergeItemData>();
    for (std::size_t i = 0; i < singleItemsList.size(); ++i) {
        singleItemsList[i]->GetObject().SetActive(i < rewards.size());
        if (i < rewards.size()) singleItemsList[i]->InitWithxNum(rewards[i]);
    }
    // Half the rewards, rounded up: 3 give (3 + 1) / 2 = 2 rows, 5 give 3. Rewards without a slot
    // are left out, or the list would scroll into empty space.
    const int rows = static_cast<int>(std::min(rewards.size(), singleItemsList.size()) + 1) / 2;
    // Five rewards make 3 rows: the content is 600 high, the window stops at 400 and scrolls, and
    // the bubble is 469. With no rewards the window still keeps one row, 200, and the bubble 269.
    const float height = static_cast<float>(std::clamp(rows, 1, RowsInSight)) * RowHeight;
    scrollRect->content->SetHeight(static_cast<float>(rows) * RowHeight);
    scrollRect->vertical = rows > RowsInSight;
    scrollRect->GetTransform().SetHeight(height);
    bubbleRectTrans->SetHeight(height + 69);
}

void OrderSingleWaveV2Panel::OnShowInit() {
    PopupMenuForm::OnShowInit();
    ShowSingleRewardBubble();
    const bool isCompeting = StageCompetition::Get().IsRoundRunning();
    // Set in both cases, so that a panel which was moved up for a round comes back down when it is
    // shown without one.
    cachedTransform->SetLocalPosition({0, isCompeting ? RoomForStages : 0});
    if (isCompeting) StageCompetition::Get().ShowStages(*stageCompRoot, Showing());
}

// The button can call this while the bubble is open or closing. It then starts over: full time,
// list at its top, scale from 0.
void OrderSingleWaveV2Panel::ShowSingleRewardBubble() {
    bubbleSecondsLeft = BubbleSeconds;
    scrollRect->content->SetAnchoredPosition({});
    Transform& bubble = *singleRewardBubbleTrans;
    bubble.GetObject().SetActive(true);
    // A shrinking still under way would work against the new growth and switch the bubble off at
    // its end, so it has to go first.
    Motion::Kill(bubble);
    bubble.SetScale(0);
    Showing().Own(Motion::Scale(bubble, 1, BubblePopSeconds).Ease(Ease::OutBack));
}

void OrderSingleWaveV2Panel::HideSingleRewardBubble() {
    // Zero comes before the animation, so that neither OnUpdate nor a scroll touches a bubble that
    // is on its way out. The object stays active until the shrinking is done.
    bubbleSecondsLeft = 0;
    Transform& bubble = *singleRewardBubbleTrans;
    Motion::Kill(bubble);
    Showing().Own(Motion::Scale(bubble, 0, BubblePopSeconds)
                      .Ease(Ease::InBack)
                      .OnComplete(On(bubble, [&bubble] { bubble.GetObject().SetActive(false); })));
}

void OrderSingleWaveV2Panel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    PopupMenuForm::OnUpdate(elapseSeconds, realElapseSeconds);
    // Makes the hiding happen once: the frame that crosses zero hides the bubble, and the frames
    // after it stop here.
    if (bubbleSecondsLeft <= 0) return;
    bubbleSecondsLeft -= elapseSeconds;
    if (bubbleSecondsLeft <= 0) HideSingleRewardBubble();
}

void OrderSingleWaveV2Panel::OnGoldDishClicked() {
    if (TutorialFront::Get().HasCurrentStep()) return;
    const auto* table = TableOf<DTOrderMultiWaveReward>();
    // Integer division groups the waves: with five to a dish, wave 10 gives 9 / 5 + 1 = 2 and wave
    // 11 gives 3. A missing table and a missing row both end as null, and the tap does nothing.
    const int number = (Wave() - 1) / OrderWaves::WavesOfAGoldDish + 1;
    const OrderMultiWaveReward* dish = table ? table->GetOrderMultiWaveReward(number) : nullptr;
    if (!dish) return;
    itemPromptBox->Init(dish->RewardItemDataList());
    itemPromptBox->ShowPromptBox(PromptBoxShowDirection::Up,
                                 goldDishPrompBoxButton->GetTransform().GetPosition());
    itemPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(40);
    // Comes last, so that a tap which opens no box leaves the bubble as it was.
    HideSingleRewardBubble();
}

void OrderSingleWaveV2Panel::OnQuestionMarkButtonClicked() {
    // The tutorial is made at the first tap and kept, so later taps only show it again. Between
    // the two, the valid request keeps impatient taps from making a second one.
    if (tutorial) return tutorial->Show();
    if (tutorialAsset.IsValid()) return;
    const auto show = [this](const AssetRequest& made) {
        tutorial = made.Succeeded() ? made.GetObject()->Find<MultiWaveTutorial>() : nullptr;
        if (tutorial) tutorial->Show();
    };
    // Bound to the time the panel is showing, since the callback writes to members and must not
    // run for a panel that has gone.
    tutorialAsset = Assets::Instantiate("MultiWaveTutorial", &GetObject(), On(Showing(), show));
}

void OrderSingleWaveV2Panel::OnEscapeBtnClicked() {
    // Escape closes the innermost thing first. The tutorial outlives its closing, so it is the
    // active state, not the reference, that tells whether it is open.
    if (tutorial && tutorial->GetObject().IsActive()) return tutorial->Close();
    HideThisForm();
}

void OrderSingleWaveV2Panel::OnRelease() {
    for (auto& button :
         {closeButton, questionMarkButton, silverDishBubbleButton, goldDishPrompBoxButton})
        button->OnReset();
    itemPromptBox->HidePromptBox();
    itemPromptBox->OnRelease();
    bubbleSecondsLeft = 0;
    for (auto& item : singleItemsList) item->OnRelease();
    // The tutorial sits on the object that the request made, so it is released before the request.
    // The exchange leaves an empty request in the member, and a later tap can ask anew.
    if (tutorial) tutorial->OnRelease();
    std::exchange(tutorialAsset, {}).Release();
    PopupMenuForm::OnRelease();
}
