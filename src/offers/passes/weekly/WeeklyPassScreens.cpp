/*
 * Shows the weekly passes on the screen: the blocks that sell them, the popup after a purchase and
 * the one for the day's rewards. A block reads its pass from the model and redraws when the model
 * reports a change of status. After a purchase the block hands the pass's identifier to the reward
 * popup, which walks through the benefits part by part and then leads to the daily rewards if one
 * is waiting. That popup claims one pass after another until none is left. Tweens and callbacks
 * are tied to the showing of their popup, and layout lists are matched to the model by position.
 */
#include "offers/passes/weekly/WeeklyPassScreens.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/weekly/WeeklyPassModel.h"
#include "player/energy/MergeEnergyComponent.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "services/language/NumberText.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/UIEasyAnim.h"
#include "ui/widgets/PopIn.h"

FIELDS_OF(WeeklyPassBlock, identifier, purchaseButton, infoButton | MayBeMissing, priceText,
          renewRoot, renewPriceText, discountString, activatedRootObj, restDaysLocalize, perks)
FIELDS_OF_AFTER(WeeklyPassDetailMenu, Popup, transformTitle, blocks)
FIELDS_OF(WeeklyPassShopMenuUnit, blocks)
FIELDS_OF_AFTER(WeeklyPassRewardPanel, Popup, passImages, part1Pass, part2EnergyStorageLimit,
                part3EnergyRestoreSpeed, validityTimeLocalize, energyStorageLimitBoostLocalize,
                energyRestoreSpeedLocalize, energyStorageLimitText, energyRestoreSpeedText,
                nextButton, backgroundButton)
FIELDS_OF_AFTER(WeeklyPassDailyRewardPanel, Popup, passTitleBgs, passImages, items,
                restDaysLocalize, claimButton, backgroundButton)

namespace {
constexpr auto SwitchMask = GlobalMaskReason::MultipleWeeklyPassSwitchAnim;

WeeklyPassModel& Model() {
    return WeeklyPassModel::Instance();
}

// Counts a pass's days also when midnight passes over the open screen.
class DayCounter : public Component {
public:
    static void Show(const LocalizedText& text, const WeeklyPass& pass) {
        DayCounter& counter = text.GetObject().FindOrAdd<DayCounter>();
        counter.identifier = pass.identifier;
        // DaysLeft is at least 1, so 0 makes the first EachFrame write the text, also when the
        // counter is reused for another pass with the same number of days.
        counter.daysShown = 0;
        counter.EachFrame();
    }
    void EachFrame() override {
        // Looked up by identifier each frame and not held as a pointer, since the model may
        // rebuild its list while the screen is open.
        const WeeklyPass* pass = Model().FindPass(identifier);
        const int days = pass ? pass->DaysLeft() : daysShown;
        // Stores the new number and compares the old one, so the text is written just when the day
        // changes, say from 3 to 2.
        if (std::exchange(daysShown, days) != days)
            GetObject().Find<LocalizedText>()->SetParameterValue("{0}", std::to_string(days));
    }

private:
    int identifier = 0, daysShown = 0;
};

std::string CountOf(const std::vector<MergeItemData>& items, bool (MergeItemData::*isIt)() const) {
    // Takes the first item of the kind and does not add up several; if there is none the text is
    // "0".
    const auto item = std::ranges::find_if(items, isIt);
    return std::to_string(item == items.end() ? 0 : item->itemNum);
}

// The order of the values has to match the order of `perks` in the layout, which differs between
// the two passes: the golden card ends with the storage boost, the energy card with the recovery
// boost.
std::vector<std::string> PerksOf(const WeeklyPass& pass) {
    const std::vector<MergeItemData>& atOnce = PackageContents(pass.shopPackageType);
    const std::vector<MergeItemData> daily = pass.DailyRewards();
    const std::string dailyEnergy = CountOf(daily, &MergeItemData::IsEnergy);
    const std::string storage = Format("+{0}", pass.energyStorageBoost);
    if (pass.identifier == WeeklyPass::GoldenCard)
        return {CountOf(atOnce, &MergeItemData::IsDiamond),
                CountOf(daily, &MergeItemData::IsDiamond), dailyEnergy, storage};
    return {CountOf(atOnce, &MergeItemData::IsEnergy), dailyEnergy, storage,
            "+" + PercentText(pass.displayedEnergyRestoreBoostPercentage / 100.0)};
}

void ShowOnly(const std::vector<Ref<SceneObject>>& images, int identifier) {
    // The images have to stand in the order of the identifiers, golden card first. An identifier
    // outside the list hides them all.
    for (int i = 0; i < static_cast<int>(images.size()); ++i)
        SetShown(images[static_cast<std::size_t>(i)], i == identifier);
}

void PresentPass(int identifier) {
    GameManager::UI->ShowUIFormWithGlobalMask<WeeklyPassRewardPanel>({}, {}, identifier);
}
}  // namespace

void WeeklyPassBlock::OnInit(const Living& owner) {
    purchaseButton->OnInit(On(this, &WeeklyPassBlock::OnPurchase));
    if (infoButton)
        infoButton->OnInit(
            [] { GameManager::UI->ShowUIFormWithGlobalMask<WeeklyPassDetailMenu>(); });
    // The subscription hangs on the owner, so a block hears of changes for as long as the screen
    // or shop unit that set it up lives.
    GameManager::Event->Subscribe<CommonEventArgs>(On(owner, [this](const CommonEventArgs& event) {
        if (event.Type == CommonEventType::WeeklyPassStatusChange) RefreshPassStatus();
    }));
    // The event tells of later changes only, so the first state has to be drawn here.
    RefreshPassStatus();
}

void WeeklyPassBlock::RefreshPassStatus() {
    const WeeklyPass* pass = Model().FindPass(identifier);
    if (!pass) return;
    // A running pass shows its remaining days and the button text for renewing; an ended one shows
    // the plain price in their place.
    for (auto& shownWhileItRuns : {activatedRootObj, renewRoot})
        SetShown(shownWhileItRuns, !pass->expired);
    SetShown(priceText, pass->expired);
    DayCounter::Show(*restDaysLocalize, *pass);
    for (auto& text : {priceText, renewPriceText})
        GameExtension::SetPriceFromProduct(*text, pass->shopPackageType);
    discountString->SetText(PercentText(pass->discountString));
    const std::vector<std::string> values = PerksOf(*pass);
    // Stops at the shorter list, so a layout with fewer perk texts than values still works.
    for (std::size_t i = 0; i < std::min(perks.size(), values.size()); ++i)
        perks[i]->SetParameterValue("{0}", values[i]);
}

void WeeklyPassBlock::OnPurchase() {
    const WeeklyPass* pass = Model().FindPass(identifier);
    // While rewards are still being handed out no purchase is started.
    if (!pass || RewardManager::Instance().IsBusy()) return;
    // The callback carries a copy of the identifier and not the block, so the popup can still be
    // shown if the block has gone by the time the purchase is through.
    TakeOffer(pass->shopPackageType,
              Always([id = identifier] { OfferFlow::Present(Always([id] { PresentPass(id); })); }));
}

bool WeeklyPassDetailMenu::CanOpen() {
    // Tried once more here, as the price may have arrived since. Without one the list stays empty
    // and the menu does not open.
    Model().TryInitWeeklyPass();
    return !Model().Data.weeklyPasses.empty();
}

void WeeklyPassDetailMenu::OnOpen(const Value&) {
    constexpr float OffScreen = 1200;
    SlideIn(*transformTitle, {0, OffScreen}, 0.1f, 0.2f);
    float side = -OffScreen, delay = 0.1f;
    for (auto& block : blocks) {
        block->OnInit(Showing());
        // Blocks come in from alternate sides, one after the other: the first from -1200 after 0.2
        // seconds, the second from 1200 after 0.3. The exchange passes the present side and flips
        // it for the next block.
        SlideIn(*block, {std::exchange(side, -side), 0}, delay += 0.1f, 0.3f).Ease(Ease::OutBack);
    }
    UIEasyAnim::SetAppearanceScaleInAnim(closeButton->GetTransform(), 0.25f, 0.4f, 0.2f, 0.3f);
}

Tween WeeklyPassDetailMenu::SlideIn(const Component& part, Vector2 from, float delay,
                                    float seconds) {
    // It waits further away: on a wide screen it would be in sight while the popup is still small.
    Transform& place = part.GetTransform();
    place.SetLocalPosition(from * 2);
    // The jump from twice the distance to the real starting point happens when the delay is over,
    // so the slide itself covers the intended way, such as 1200 and not 2400.
    const auto begin = On(&part, [&place, from] { place.SetLocalPosition(from); });
    return Showing().Own(Motion::MoveLocal(part, {}, seconds).Delay(delay).OnStart(begin));
}

void WeeklyPassDetailMenu::TryHideThisForm() {
    // The menu stays open as long as a pass runs.
    if (!Model().AnyWeeklyPassActivated()) HideThisForm();
}

void WeeklyPassShopMenuUnit::OnInit() {
    OnRelease();
    GetObject().SetActive(Model().Available());
    // The unit is hidden in this case, and its blocks are not set up, as there may be no passes to
    // read.
    if (!Model().Available()) return;
    for (auto& block : blocks) block->OnInit(shown);
}

// ---- A pass was taken

void WeeklyPassRewardPanel::OnOpen(const Value& userData) {
    const WeeklyPass* pass = userData.As<int>() ? Model().FindPass(*userData.As<int>()) : nullptr;
    if (!pass) {
        Log::Warning("weeklyPassRewardPanel userData error");
        // The popup is still opening at this point, so the hiding is handed to a task instead of
        // being done inside OnOpen. The return leaves the buttons unbound.
        GameManager::Task->AddDelayTriggerTask(0, On(Showing(), [this] { HideThisForm(); }));
        return;
    }
    identifier = pass->identifier;
    ShowOnly(passImages, identifier);
    DayCounter::Show(*validityTimeLocalize, *pass);
    energyStorageLimitBoostLocalize->SetParameterValue("{0}",
                                                       std::to_string(pass->energyStorageBoost));
    energyRestoreSpeedLocalize->SetParameterValue(
        "{0}", std::to_string(pass->displayedEnergyRestoreBoostPercentage));
    Bind(nextButton, &WeeklyPassRewardPanel::ShowNextReward);
    Bind(backgroundButton, &WeeklyPassRewardPanel::ShowNextReward);
    ShowPart(1, 0.5f);
}

void WeeklyPassRewardPanel::OnCloseClicked() {
    // The popup closes directly if no reward is waiting. Otherwise it stays until one of the two
    // callbacks below hides it.
    if (!Model().HaveRewardToClaim()) return HideThisForm();
    GameManager::UI->ShowUIFormWithGlobalMask<WeeklyPassDailyRewardPanel>(
        On(Showing(), [this](UIForm&) { GameManager::UI->HideUIForm(this); }),
        On(Showing(), [this] { HideThisForm(); }));
}

void WeeklyPassRewardPanel::ShowPart(int part, float maskSeconds) {
    currPart = part;
    int number = 0;
    for (auto& each : {part1Pass, part2EnergyStorageLimit, part3EnergyRestoreSpeed}) {
        // Parts are numbered from 1 in the order of this list, and each step shows exactly one of
        // them.
        SetShown(each, ++number == part);
        if (number == part) PopIn(*each, 0.2f, 0.3f);
    }
    SoundExtension::PlayAudio("SFX_magic_pop_open_02");
    Showing().Mask(SwitchMask);
    // The mask keeps a quick tap from skipping a part. From the second part on it lasts 1 second,
    // which covers the number's 0.5 seconds of delay and 0.5 of counting.
    GameManager::Task->AddDelayTriggerTask(maskSeconds,
                                           On(Showing(), [this] { Showing().Unmask(SwitchMask); }));
}

void WeeklyPassRewardPanel::ShowNextReward() {
    const WeeklyPass& pass = *Model().FindPass(identifier);
    // A new pass has 6 days to its expireTime and is presented in full. One renewed on the day it
    // was bought has 13, and the popup ends after the first part, as the benefits are known
    // already.
    const bool wasExtended = pass.expireTime - Offers::Now() > 7 * TimeUtil::SECONDS_PER_DAY;
    // The golden card has no recovery boost, so it ends after part 2; the energy card goes on to
    // part 3.
    if (wasExtended || currPart == 3 || (currPart == 2 && pass.energyRestoreBoost == 0))
        return OnCloseClicked();
    // This raises currPart, so the test below already refers to the part now on screen.
    ShowPart(currPart + 1, 1);
    if (currPart == 3) {
        const auto write = [](int percent) { return PercentText(percent / 100.0); };
        // Fixed figures, not read from the pass. They agree with the 10 percent in the energy
        // card's template and have to change together with it.
        return CreateTextAnimTween(*energyRestoreSpeedText, write, 100, 110);
    }
    // The cap already contains the boost, so the count starts below it: with a cap of 120 and a
    // boost of 20 it runs from 100 to 120.
    const int cap = GameManager::MergeEnergy->CurrentMaxRestoreEnergyNum();
    CreateTextAnimTween(
        *energyStorageLimitText, [](int number) { return std::to_string(number); },
        cap - pass.energyStorageBoost, cap);
}

void WeeklyPassRewardPanel::CreateTextAnimTween(Text& label, std::string (*write)(int), int from,
                                                int to) {
    const auto show = [&label, write](float number) { label.SetText(write(ToInt(number))); };
    // The tween waits half a second; until then the label would show whatever text the layout
    // holds.
    show(static_cast<float>(from));
    Showing().Own(Motion::Number(label, static_cast<float>(from), static_cast<float>(to), 0.5f,
                                 On(&label, show))
                      .Delay(0.5f)
                      .Ease(Ease::OutCubic));
}

// ---- The day's rewards

bool WeeklyPassDailyRewardPanel::CanOpen() {
    return Model().HaveRewardToClaim();
}

void WeeklyPassDailyRewardPanel::OnOpen(const Value&) {
    // Both buttons claim the reward; there is no way to close the popup and leave it unclaimed
    // here.
    Bind(claimButton, &WeeklyPassDailyRewardPanel::OnCloseClicked);
    Bind(backgroundButton, &WeeklyPassDailyRewardPanel::OnCloseClicked);
    ShowNextReward();
}

// Runs on opening and again each time a claimed reward has landed. With both passes waiting, the
// golden card comes first, then the energy card, and the third call hides the popup.
void WeeklyPassDailyRewardPanel::ShowNextReward() {
    Showing().Unmask(SwitchMask);
    const WeeklyPass* pass = Model().FirstToClaim();
    if (!pass) return HideThisForm();
    ShowOnly(passTitleBgs, pass->identifier);
    ShowOnly(passImages, pass->identifier);
    items->Show(pass->DailyRewards());
    // The claim before this one faded the panel to 0, and without this the next pass would stay
    // invisible.
    Panel().alpha = 1;
    PopIn(*cachedTransform, 0.15f, 0.25f);
    DayCounter::Show(*restDaysLocalize, *pass);
}

GroupAlpha& WeeklyPassDailyRewardPanel::Panel() {
    return cachedTransform->GetObject().FindOrAdd<GroupAlpha>();
}

void WeeklyPassDailyRewardPanel::OnCloseClicked() {
    const WeeklyPass* pass = Model().FirstToClaim();
    if (!pass) return HideThisForm();
    // Held until ShowNextReward lifts it. ClaimReward moves FirstToClaim on at once, so a second
    // tap during the flight would claim the other pass before it had been shown.
    Showing().Mask(SwitchMask);
    Showing().Own(Motion::Fade(Panel(), 0, 0.15f));  // the icons fly alone
    Model().ClaimReward(pass->identifier, On(Showing(), [this] { ShowNextReward(); }));
}
