/*
 * Runs the shared screens of a challenge on top of Rules(), which gives the challenge's manager.
 * The entrance takes the gain that waits and lets it fly. The menu turns the milestones into rows
 * in OnOpen, and OnShowInit animates them from the seen to the present progress. Claiming without
 * the paid track leads to ChallengeBuyMenu, which tells the menu of the purchase. After the end,
 * ChallengeRewardUnclaimedMenu and ChallengeLastChanceMenu can replace each other until the
 * rewards are paid or given up.
 */
#include "events/challenges/screens/ChallengeScreens.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/ui/ScrollView.h"
#include "events/challenges/screens/ChallengeProp.h"
#include "offers/catalogue/TakeOffer.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/items/ItemSlot.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(ChallengeEntrance, GeneralMapTopEntrance, alertObj, alertNumText, scaleBody,
                flyObject, punchParticle)
FIELDS_OF_AFTER(ChallengeOfferPopup, Popup, buyButton, priceText)
FIELDS_OF_AFTER(ChallengePopUpMenu, ChallengeOfferPopup, totalAmountLocalize, notBoughtRoot,
                alreadyBoughtRoot, allClaimedRoot, scrollRect, propTemplate)
FIELDS_OF_AFTER(ChallengeRewardUnclaimedMenu, ChallengeOfferPopup, itemSlotList, buyNowRoot,
                claimRewardRoot, claimButton)
FIELDS_OF_AFTER(ChallengeLastChanceMenu, Popup, giveUpButton, confirmButton)

// ---- The entrance

void ChallengeEntrance::OnButtonClicked() {
    GeneralMapTopEntrance::OnButtonClicked();
    Rules().SetOpenMenuEverPoped();
}

void ChallengeEntrance::UpdateObj() {
    const int waiting = Rules().HasRewardToClaim();
    alertObj->SetActive(waiting > 0);
    alertNumText->SetText(std::to_string(waiting));
    if (Rules().AllRewardHasBeenClaimed() && HidesWhenAllIsClaimed()) GetObject().SetActive(false);
}

bool ChallengeEntrance::OnFlyObject() {
    // Tested before TakeProgressToFly, which takes the number away: returning after it would lose
    // the gain.
    if (!Rules().ShowEntrance() || Rules().AllRewardHasBeenClaimed()) return false;
    const int gained = Rules().TakeProgressToFly();
    if (gained < 1) return false;
    ChooseFlyObject().ShowGain(gained, *scaleBody, On(this, [this] { punchParticle->Play(); }));
    return true;
}

// ---- The offer

void ChallengeOfferPopup::OfferTrack(Action<> taken) {
    const auto product = static_cast<ProductNameType>(Rules().Record().packID);
    GameExtension::SetPriceFromProduct(*priceText, product);
    Bind(buyButton, On(this, [=, this] {
             // Tested again at the press, since the record may have ended or the track been bought
             // while the popup stood open.
             if (CanOpen() && !Rules().Record().isBought) TakeOffer(product, taken);
         }));
}

void ChallengeBuyMenu::OnOpen(const Value&) {
    CountDownTo(Rules().EndTime());
    OfferTrack(On(this, [this] {
        // Belongs to the hiding of this form, so it captures only the menu's name and looks the
        // menu up; if the cast gives null, nothing is told.
        HideThisForm(Always([name = Rules().traits.name + "PopUpMenu"] {
            if (auto* menu = dynamic_cast<ChallengePopUpMenu*>(GameManager::UI->GetUIForm(name)))
                menu->OnPackBought();
        }));
    }));
}

// ---- The milestones

float ChallengePopUpMenu::CalculateTargetY(int index, int rowCount, int slot) {
    constexpr int RowPitch = 206, TopOffset = 10, VisibleHeight = 1105;
    // With 10 rows the list can move by 10 * 206 - 1105 = 955. Row 3 in slot 2 gives (3 - 2 + 1) *
    // 206 + 10 = 422; row 7 would need 1236, is held at 955 and ends at 965. With 5 rows or fewer
    // the result is 10 for every row.
    const int furthest = std::max(rowCount * RowPitch - VisibleHeight, 0);
    return static_cast<float>(std::clamp((index - slot + 1) * RowPitch, 0, furthest) + TopOffset);
}

void ChallengePopUpMenu::OnOpen(const Value&) {
    OfferTrack(On(this, [this] {
        OnPackBought();
        Rules().Report("Purchase", {DescribeProgress()});
    }));
    ShowOffer();
    CountDownTo(Rules().EndTime());

    std::vector<Milestone> milestones = Rules().Milestones();
    ReportNews(milestones);
    int total = 0;
    // Claimed milestones count too, though they get no row below, so the headline does not shrink
    // as rewards are claimed.
    for (const Milestone& each : milestones) total = AddSaturated(total, each.reward.itemNum);
    if (!HeadlineTerm().empty()) totalAmountLocalize->SetTerm(HeadlineTerm());
    totalAmountLocalize->SetParameterValue("0", std::to_string(total));
    SortRows(milestones);
    for (const Milestone& each : milestones)
        if (!each.isClaimed) AddRow(each);
}

void ChallengePopUpMenu::ReportNews(const std::vector<Milestone>& milestones) {
    for (const Milestone& each : milestones)
        if (each.IsNewlyReached()) Rules().Report("Stage", {{"StageNum", each.taskID}});
    // All being reached is not enough: one of them has to be new, so that opening the menu later
    // does not report the completion again.
    if (std::ranges::any_of(milestones, &Milestone::IsNewlyReached) &&
        std::ranges::all_of(milestones, &Milestone::IsReached))
        Rules().Report("Completed");
    Rules().ReportFirstShow();
}

void ChallengePopUpMenu::AddRow(const Milestone& milestone) {
    SceneObject& copy = propTemplate->GetObject().Copy(&scrollRect->content->GetObject());
    copy.SetActive(true);
    // The reference is to the row itself and not to its Ref in propList, so it stays good when the
    // list grows and the button can capture it.
    ChallengeProp& row = *propList.emplace_back(copy.Find<ChallengeProp>());
    row.ApplyInfo(milestone, Rules().Record().isBought);
    Bind(row.claimButton, On(&row, [this, &row] { OnClaimButtonClicked(row); }));
}

void ChallengePopUpMenu::OnShowInit() {
    ChallengeOfferPopup::OnShowInit();
    // The rows hold copies made in OnOpen, so they keep the old seen progress after this call and
    // can still animate from it.
    Rules().ObserveProgress();
    const int count = static_cast<int>(propList.size());
    const Ref<Transform> list = scrollRect->content;
    list->SetAnchoredPosition({0, CalculateTargetY(0, count, 1)});
    for (int i = 0; i < count; ++i) {
        const Milestone& milestone = propList[i]->GetMilestone();
        // Each goal already seen as reached moves the start, so the list opens with the last such
        // row in the second slot, as far as its ends allow.
        if (milestone.observed >= milestone.goal)
            list->SetAnchoredPosition({0, CalculateTargetY(i, count, 2)});
        if (milestone.observed == milestone.progress) continue;
        const Pace pace = GetPace(propList.front()->GetMilestone());
        // Runs long after the loop, hence the copies. With a stagger of 0.1, row 0 takes 1 second
        // and row 3 takes 1.3; each move kills the one before it, so that two do not pull at the
        // list.
        const auto follow = [list, y = CalculateTargetY(i, count, pace.slot)] {
            Motion::Kill(*list);
            Motion::MoveAnchored(*list, {0, y}, 0.2f).Ease(Ease::InOutSine);
        };
        propList[i]->AnimateToRecent(1 + pace.stagger * static_cast<float>(i),
                                     On(Showing(), follow));
    }
}

void ChallengePopUpMenu::ShowOffer() {
    const bool isDone = Rules().AllRewardHasBeenClaimed();
    notBoughtRoot->SetActive(!Rules().Record().isBought);
    alreadyBoughtRoot->SetActive(Rules().Record().isBought && !isDone);
    allClaimedRoot->SetActive(isDone);
    totalAmountLocalize->GetObject().SetActive(!isDone);
}

void ChallengePopUpMenu::OnPackBought() {
    ShowOffer();
    // The rows are not built again after a purchase, so the lock's clip is what shows it on them.
    for (const auto& row : propList) row->PlayLockAnim();
}

void ChallengePopUpMenu::OnClaimButtonClicked(ChallengeProp& row) {
    if (!Rules().Record().isBought)
        return GameManager::UI->ShowUIFormWithGlobalMask(Rules().traits.name + "BuyMenu");
    if (!Rules().Claim(row.GetMilestone().taskID)) return;
    RewardManager::Instance().SimpleFlyDefaultReward_UpAndFadeOut(
        {row.GetMilestone().reward}, {row.rewardItem->GetTransform().GetPosition()}, "");
    // Held until the row is gone, about 0.8 seconds, and lifted with the same reason. ShowOffer
    // waits as well, so that after the last claim allClaimedRoot does not appear while the row is
    // still closing.
    Showing().Mask(Rules().traits.claimMask);
    row.Leave(On(Showing(), [this] {
        ShowOffer();
        Showing().Unmask(Rules().traits.claimMask);
    }));
}

void ChallengePopUpMenu::OnRelease() {
    // The list is emptied first, and each reward item is released before its row is destroyed.
    for (const auto& row : std::exchange(propList, {})) {
        row->rewardItem->OnRelease();
        row->GetObject().Destroy();
    }
    ChallengeOfferPopup::OnRelease();
}

// ---- The end

void ChallengeRewardUnclaimedMenu::OnOpen(const Value&) {
    constexpr std::size_t SlotsInARow = 3;
    const std::vector<MergeItemData> rewards = Rules().GetRewardNotClaimed();
    for (std::size_t i = 0; i < itemSlotList.size(); ++i) {
        itemSlotList[i]->GetObject().SetActive(i < rewards.size());
        if (i < rewards.size()) itemSlotList[i]->OnInit(rewards[i]);
    }
    cachedTransform->SetSize({936, rewards.size() > SlotsInARow ? 1476.f : 1126.f});
    buyNowRoot->SetActive(!Rules().Record().isBought);
    claimRewardRoot->SetActive(Rules().Record().isBought);
    // Claim hides this button, so a further opening has to show it again.
    claimButton->GetObject().SetActive(true);
    Bind(claimButton, &ChallengeRewardUnclaimedMenu::Claim);
    OfferTrack(On(this, &ChallengeRewardUnclaimedMenu::Claim));
}

void ChallengeRewardUnclaimedMenu::OnCloseClicked() {
    if (!CanOpen()) return;  // its rewards are being shown
    // With the paid track, closing pays as well; without it the player is asked once more before
    // the rewards are lost.
    if (Rules().Record().isBought) return Claim();
    ReplacePopup(*this, Rules().traits.name + "LastChanceMenu");
}

void ChallengeRewardUnclaimedMenu::Claim() {
    // The claim button, closing and a finished purchase all lead here. The paid track is tested
    // before PayAndEnd ends the record.
    if (!Rules().Record().isBought) return;
    Rules().PayAndEnd();
    // The screen stays until the rewards have landed, with nothing left to press.
    buyNowRoot->SetActive(false);
    claimRewardRoot->SetActive(true);
    claimButton->GetObject().SetActive(false);
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, true,
                                                 On(Showing(), [this] { HideThisForm(); }));
}

void ChallengeRewardUnclaimedMenu::OnRelease() {
    for (const auto& slot : itemSlotList) slot->OnRelease();
    ChallengeOfferPopup::OnRelease();
}

void ChallengeLastChanceMenu::OnOpen(const Value&) {
    Bind(giveUpButton, &ChallengeLastChanceMenu::OnCloseClicked);
    Bind(confirmButton,
         On(this, [this] { ReplacePopup(*this, Rules().traits.name + "RewardUnclaimedMenu"); }));
}

void ChallengeLastChanceMenu::OnCloseClicked() {
    // Unlike Claim, this way does not call PayAndEnd. The end is tested again so that a press
    // cannot end a challenge that still runs.
    if (Rules().CheckActivityEnd()) Rules().EndActivity();
    HideThisForm();
}
