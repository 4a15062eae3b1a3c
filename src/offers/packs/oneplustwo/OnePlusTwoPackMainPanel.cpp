/*
 * Sells one offer and then hands out two free bundles in a fixed order. The pack's state lives in
 * the model; the panel draws it and passes taps on. CanOpen must fetch the model before OnOpen
 * runs, because the methods after it use the pointer without checking it. StepsDone turns the
 * three saved flags into one number, and both Refresh and ClaimFreeReward compare that number with
 * a bundle's position to tell locked, open and claimed apart.
 */
#include "offers/packs/oneplustwo/OnePlusTwoPackMainPanel.h"

#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferFlow.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackManager.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackModel.h"
#include "offers/passes/columns/PassLevelColumn.h"
#include "player/items/GameExtension.h"
#include "tables/DataTableComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/UIEasyAnim.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF(OnePlusTwoBundle, items, claimFreeRewardButton, lock, takenMark)
FIELDS_OF_AFTER(OnePlusTwoPackMainPanel, Popup, bgSpine, offerRoot, offerItems, purchaseButton,
                priceText, offerTakenMark, bundles)

// The button of a bundle that was just claimed shrinks away.
void OnePlusTwoBundle::ShowTaken(bool isTaken, bool skipAnim) {
    // The end state, reached at once or after the tween. The scale goes back to 1 because the
    // tween leaves it at 0.1, and the same button is shown again in a later round.
    const auto show = [=, this] {
        claimFreeRewardButton->GetTransform().SetScale(1);
        SetShown(claimFreeRewardButton, !isTaken);
        SetShown(takenMark, isTaken);
    };
    Motion::Kill(*claimFreeRewardButton);
    // The button shrinks only if it is still visible, so a bundle that was hidden by an earlier
    // refresh does not animate again.
    if (!isTaken || skipAnim || !claimFreeRewardButton->GetObject().IsActiveSelf()) return show();
    Motion::Scale(*claimFreeRewardButton, 0.1f, 0.25f).OnComplete(On(this, show));
}

OnePlusTwoPackModel* OnePlusTwoPackMainPanel::Model() const {
    return OnePlusTwoPackManager::GetRecentOnePlusTwoPackModel();
}

OnePlusTwoPackModel* OnePlusTwoPackMainPanel_AutoModel::Model() const {
    OnePlusTwoPackModel* running = OnePlusTwoPackMainPanel::Model();
    return running ? running : &OnePlusTwoPackManager::GeneralModel();
}

bool OnePlusTwoPackMainPanel::CanOpen() {
    model = Model();
    return model != nullptr;
}

void OnePlusTwoPackMainPanel::OnOpen(const Value&) {
    // ClaimFreeReward normally restarts a finished round itself. A model that still has its second
    // bundle marked as claimed is restarted here, or the panel would open with nothing left to
    // take.
    if (model->Data.freeRewards2Claimed) model->RefreshPack();
    // Stands in for the schedule row when no feast runs, as can happen with the general model.
    // GetPackInfo reads just the first product from it.
    OnePlusTwoPackScheduleData general;
    general.productNameTypeStartFrom =
        static_cast<int>(ProductNameType::GeneralOnePlusTwoPack_1Plus2_199);
    const auto* schedule = TableOf<DTOnePlusTwoPackSchedule>()->GetRecentSchedule();
    const OnePlusTwoPackModel::PackInfo info = model->GetPackInfo(schedule ? *schedule : general);
    productTypeCache = info.productNameType;
    offerItems->Show(VisibleContents(productTypeCache));
    GameExtension::SetPriceFromProduct(*priceText, productTypeCache);
    Bind(purchaseButton, &OnePlusTwoPackMainPanel::Take);
    int index = 0;
    for (auto& bundle : bundles) {
        bundle->items->Show(index == 0 ? info.freeRewards1 : info.freeRewards2);
        // The position is captured by value and index moves on in the same expression, after the
        // line above has read it. The first button keeps 0 and the second 1, whatever index
        // becomes later.
        Bind(bundle->claimFreeRewardButton,
             On(this, [this, place = index++] { ClaimFreeReward(place); }));
    }
    model->RecordPopup();
    CountDownTo(model->Data.currentEndTimestamp);
    Refresh(true);
    PlayThenLoop(*bgSpine, "show", "idle");
    std::vector<Transform*> offers{offerRoot.Get()};
    for (auto& bundle : bundles) offers.push_back(&bundle->GetTransform());
    Showing().Own(UIEasyAnim::InitFadeInSequence(offers, 0.5f, 0.4f));
}

void OnePlusTwoPackMainPanel::OnCloseClicked() {
    model->RecordPopup();
    HideThisForm();
}

int OnePlusTwoPackMainPanel::StepsDone() const {
    // The flags add up as numbers: offer taken and first bundle claimed gives 2. The sum is a
    // valid position because the model opens the bundles only after payment, and the second only
    // after the first.
    return model->Data.paid + model->Data.freeRewards1Claimed + model->Data.freeRewards2Claimed;
}

void OnePlusTwoPackMainPanel::Refresh(bool skipAnim) {
    SetShown(purchaseButton, !model->Data.paid);
    SetShown(offerTakenMark, model->Data.paid);
    int turn = 0;
    for (auto& bundle : bundles) {
        // The increment has to come before ShowTaken reads turn. With two steps done, the first
        // bundle (turn 1) is unlocked and taken, since 2 > 1; the second (turn 2) is unlocked but
        // not taken.
        ShowButtonLock(*bundle->claimFreeRewardButton, *bundle->lock, StepsDone() >= ++turn,
                       skipAnim);
        bundle->ShowTaken(StepsDone() > turn, skipAnim);
    }
}

void OnePlusTwoPackMainPanel::Take() {
    // A key finds its pack only while the feast runs.
    if (OnePlusTwoPackManager::GetRecentOnePlusTwoPackModel() != model) return OnCloseClicked();
    if (model->Data.paid) return Refresh(true);
    // The callback does not mark the pack as paid. PackPaid does that when the key is credited,
    // and Present then draws what the model says.
    TakeOffer(productTypeCache,
              On(this, [this] { Present(RewardPanelType::ShopRewardPanel_IAP, false); }));
}

void OnePlusTwoPackMainPanel::ClaimFreeReward(int index) {
    const DelayButton& button = *bundles[static_cast<std::size_t>(index)]->claimFreeRewardButton;
    if (StepsDone() <= index) return OfferFlow::HintAt(button, "UI.Pack.BlackFridayPack.WeakHint");
    // Past the two checks StepsDone is exactly index + 1, so the bundle that the model claims next
    // is the one that was tapped.
    if (StepsDone() > index + 1 || !model->ClaimFreeReward()) return;
    if (!model->Data.freeRewards2Claimed) return Present(RewardPanelType::DefaultRewardPanel, true);
    // The second claim ends the round. The model starts the next one before the event fires, so
    // listeners read the new round, and the panel closes last.
    model->RefreshPack();
    model->RecordPopup();
    GameManager::Event->Fire(CommonEventType::OnePlusTwoPackStatusChange);
    OfferFlow::CloseAndPresent(*this, RewardPanelType::DefaultRewardPanel, true);
}

void OnePlusTwoPackMainPanel::Present(RewardPanelType panel, bool automatic) {
    SetShown(purchaseButton, !model->Data.paid);
    // The callback refreshes with animation, which lets the button of the claimed bundle shrink.
    OfferFlow::Present(On(Showing(), [this] { Refresh(false); }), panel, automatic);
    GameManager::Event->Fire(CommonEventType::OnePlusTwoPackStatusChange);
}
