/*
 * Runs the wheel screen outside of a spin: opening, counters, buttons and guide steps. Opening
 * binds the buttons and puts effects, keys, slots and hub at rest before the entrance fades in.
 * After that, a change event in the model redraws only what Refresh covers, while tickets, slots
 * and hub are redrawn at moments of their own, so the picture doesn't run ahead of an animation.
 * Touches masked for the entrance or a spin come back through EndAnim, which then looks for a
 * guide step.
 */
#include "events/wheelv2/screens/LotteryWheelV2Panel.h"

#include <algorithm>

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/draws/WheelSpinner.h"
#include "events/wheelv2/LotteryWheelV2Behaviours.h"
#include "events/wheelv2/LotteryWheelV2Guide.h"
#include "events/wheelv2/LotteryWheelV2Logic.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "events/wheelv2/LotteryWheelV2Pool.h"
#include "events/wheelv2/screens/LotteryWheelV2Slot.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "player/fronts/TutorialFront.h"
#include "player/items/ItemIcons.h"
#include "services/language/LocalizedText.h"
#include "tables/items/MergeItemData.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/flights/receivers/FlyReceiver.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/popups/FormChain.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(LotteryWheelV2Panel, Popup, gachaButton, shopButton, paidPoolButton, PaidPoolRoot,
                tokenText, ticketText, costText, levelText, ticketReceiver, exchangeableGoodsMark,
                spinner, slots, rings, midObjs, keySkeletons, guideRef, guide2Ref, guide4Ref,
                titleRoot, titleShortRef, titleLongestRef, lotteryWheelCG, gachaButtonCG,
                btnGrayBodyCg, weakHintUpgrade, weakHintNotEnough, selectFrame, selectedParticle,
                selectedParticle2, crackParticle, upgradeParticle_foreground,
                upgradeParticle_background, upgradeParticle_refresh, paidPoolFlyItem,
                paidPoolSkeleton)

namespace {
// Panel heights at which the title sits exactly on titleShortRef and on titleLongestRef.
constexpr float ShortAreaHeight = 1920, LongestAreaHeight = 2340;

LotteryWheelV2Model& Model() {
    return LotteryWheelV2Model::Instance();
}
}  // namespace

void LotteryWheelV2Panel::OnOpen(const Value&) {
    LotteryWheelV2Guide::SkipLeftoverSteps();
    Bind(gachaButton, &LotteryWheelV2Panel::Spin);
    Bind(shopButton, &LotteryWheelV2Panel::OnShopButtonClicked);
    Bind(paidPoolButton, &LotteryWheelV2Panel::OnPaidPoolButtonClicked);
    // Tickets fly to their counter, so the number is redrawn when a flight ends and not on the
    // change event below.
    ticketReceiver->RegisterOnFlyEndCallback(On(Showing(), [this] { RefreshTicketText(); }));
    GameManager::Event->Subscribe<LotteryWheelV2ChangedEventArgs>(
        On(Showing(), [this] { Refresh(); }));
    CountDownTo(Model().Data.endTimestamp);
    ResetEffects();
    ShowKeys(false);
    BindWheel();
    UpdateTitleLayout();
    RefreshTicketText();
    Refresh();
    ResetMidObj();
}

void LotteryWheelV2Panel::OnShowInit() {
    // The mask holds until the later fade is done, at 0.05 + 0.4 = 0.45 s, when EndAnim lifts it.
    Showing().Mask(GlobalMaskReason::LotteryWheelAnim);
    lotteryWheelCG->alpha = gachaButtonCG->alpha = 0;
    Showing().Own(Sequence(*this)
                      .Insert(0, Motion::Fade(*lotteryWheelCG, 1, 0.4f))
                      .Insert(0.05f, Motion::Fade(*gachaButtonCG, 1, 0.4f))
                      .OnComplete(On(this, &LotteryWheelV2Panel::EndAnim)));
    LingeringPopup::OnShowInit();
}

// The panel passes its release on to the slots and the flying item itself, before the base class
// releases.
void LotteryWheelV2Panel::OnRelease() {
    paidPoolFlyItem->OnRelease();
    for (auto& slot : slots) slot->OnRelease();
    // Card packs that were won here show on the album's entrance.
    GameManager::Event->Fire(CardPackNumChangeEventArgs{0});
    LingeringPopup::OnRelease();
}

void LotteryWheelV2Panel::OnTimeOver() {
    Model().SettleActivity();
}

// Common end of the entrance, of an ordinary spin and of a level-up. A path that sets the
// LotteryWheelAnim mask has to arrive here, or the player's touches stay blocked.
void LotteryWheelV2Panel::EndAnim() {
    Showing().Unmask(GlobalMaskReason::LotteryWheelAnim);
    CheckAndShowGuide();
}

// Runs on change events and right after a spin attempt, before the wheel has moved. It therefore
// leaves out the claimed marks, the hub and the ticket count, which would give the result away or
// cut into the animation.
void LotteryWheelV2Panel::Refresh() {
    const bool isLocked = !Model().Data.purchased;
    PaidPoolRoot->SetActive(isLocked);
    paidPoolButton->interactable = isLocked;
    for (auto& slot : slots) slot->paidLockedMark->SetActive(isLocked);
    tokenText->SetText(std::to_string(Model().Data.tokenNum));
    costText->SetText(std::to_string(Model().SpinCost()));
    // Only the gray cover changes. The button isn't disabled here, so a tap with too few tokens
    // still reaches Spin, which answers with a hint.
    btnGrayBodyCg->alpha = Model().CanSpin() ? 0 : 1;
}

void LotteryWheelV2Panel::RefreshTicketText() {
    ticketText->SetText(std::to_string(Model().Data.ticketNum));
    exchangeableGoodsMark->SetActive(Model().HasExchangeableGoods());
}

// Slots from SlotCount upwards are hidden, and without a pool all of them are. PlayUpgradeAnim
// calls this again in mid-animation to show the pool that the model holds by then.
void LotteryWheelV2Panel::BindWheel() {
    const LotteryWheelV2Pool* pool = Model().GetPool();
    for (int i = 0; i < std::ssize(slots); ++i) {
        const bool isUsed = pool && i < pool->SlotCount;
        slots[i]->GetObject().SetActive(isUsed);
        if (isUsed) slots[i]->Bind(*pool, i, Model().IsClaimed(i));
    }
}

void LotteryWheelV2Panel::ResetMidObj() {
    // The level counts from 0 and two neighbours share a hub: levels 2 and 3 both show midObjs[1],
    // while their labels read 3 and 4.
    const int level = LotteryWheelV2Logic::ConfigLevel(Model().Data.level);
    for (int i = 0; i < std::ssize(midObjs); ++i) midObjs[i]->SetActive(i == level / 2);
    levelText->SetParameterValue("0", std::to_string(level + 1), false);
    levelText->SetTerm(level == LotteryWheelV2Logic::TopLevel ? "UI.LotteryWheelV2.MaxLevel"
                                                              : "UI.LotteryWheelV2.Level");
}

void LotteryWheelV2Panel::UpdateTitleLayout() {
    const float height = GetTransform().GetHeight();
    // A height of 2130 gives 210 / 420 = 0.5, which puts the title halfway between the marks. The
    // clamp below keeps it on the nearer mark for panels outside the range.
    const float part = (height - ShortAreaHeight) / (LongestAreaHeight - ShortAreaHeight);
    const float y = Between(titleShortRef->GetLocalPosition().y,
                            titleLongestRef->GetLocalPosition().y, std::clamp(part, 0.0f, 1.0f));
    titleRoot->SetLocalPosition({titleRoot->GetLocalPosition().x, y});
}

// Undoes what a spin or level-up can leave half done. The level-up parts need scale 1 because
// PlayUpgradeAnim shrinks them to 0, and the hints must be inactive because ShowWeakHint ignores a
// hint that is still active.
void LotteryWheelV2Panel::ResetEffects() {
    spinner->Reset();
    selectFrame->GetObject().SetActive(true);
    paidPoolFlyItem->GetObject().SetActive(false);
    weakHintUpgrade->GetObject().SetActive(false);
    weakHintNotEnough->GetObject().SetActive(false);
    for (const auto& effect :
         {selectedParticle, selectedParticle2, crackParticle, upgradeParticle_foreground,
          upgradeParticle_background, upgradeParticle_refresh})
        HideEffect(effect.Get());
    for (Transform* part : LevelUpParts()) part->SetScale(1);
}

void LotteryWheelV2Panel::ShowKeys(bool shown) {
    for (auto& key : keySkeletons) {
        key->GetObject().SetActive(shown);
        key->PlayClip("idle", true);
    }
}

// The end of a key's clip hides the whole set through ShowKeys, which also puts the keys back on
// their idle clip for the next time.
void LotteryWheelV2Panel::PlayKeyAnim() {
    PlaySound("SE_LotteryWheelV2_Unlock");
    for (auto& key : keySkeletons)
        key->PlayClip("active").OnComplete(On(this, [this] { ShowKeys(false); }));
}

void LotteryWheelV2Panel::OnShopButtonClicked() {
    TutorialFront::Get().Finish(MergeGuideType::LotteryWheelV2_S4);
    // The shop spends tickets, so the count and the mark for exchangeable goods are redrawn once
    // it closes.
    FormChain::ShowThen(LotteryWheelV2Behaviours::AssetNameModifier("LotteryWheelV2ShopPanel"),
                        On(Showing(), [this] { RefreshTicketText(); }));
}

void LotteryWheelV2Panel::OnPaidPoolButtonClicked() {
    TutorialFront::Get().Finish(MergeGuideType::LotteryWheelV2_S2);
    const auto closed = [this] {
        RefreshTicketText();
        // The guide check runs from a task with zero delay, not inside the popup's closing
        // callback.
        GameManager::Task->AddDelayTriggerTask(0, On(Showing(), [this] { CheckAndShowGuide(); }));
    };
    FormChain::ShowThen(LotteryWheelV2Behaviours::AssetNameModifier("LotteryWheelV2PaidPoolPanel"),
                        On(Showing(), closed), Ref<LotteryWheelV2Panel>(this));
}

// Each step knows what it waits for, so the first one that is due shows.
void LotteryWheelV2Panel::CheckAndShowGuide() {
    // S4 is the last step offered below. Once it is finished nothing more is offered, whatever the
    // state of the other two.
    if (!Model().HasCurrent() || LotteryWheelV2Guide::IsFinished(MergeGuideType::LotteryWheelV2_S4))
        return;
    const std::vector<std::string> sprites{
        GameUtility::GetRewardIcon(MergeItemData::LotteryWheelV2Token(1)),
        GameUtility::GetRewardIcon(MergeItemData::LotteryWheelV2Ticket(1))};
    // An inactive button is passed over without asking for its step, so the next step gets its
    // turn and this one can still show at a later check.
    const auto offer = [&](MergeGuideType step, DelayButton& button, const Ref<Transform>& area) {
        return button.IsActive() &&
               TutorialFront::Get().CheckAndShow(step, {.at = &button.GetTransform(),
                                                        .area = area,
                                                        .owner = &Showing(),
                                                        .sprites = sprites});
    };
    if (offer(MergeGuideType::LotteryWheelV2_S1, *gachaButton, guideRef)) return;
    if (offer(MergeGuideType::LotteryWheelV2_S2, *paidPoolButton, guide2Ref)) return;
    offer(MergeGuideType::LotteryWheelV2_S4, *shopButton, guide4Ref);
}

void LotteryWheelV2Panel::PlaySound(const std::string& name) {
    SoundExtension::PlayAudio(LotteryWheelV2Behaviours::AssetNameModifier(name));
}
