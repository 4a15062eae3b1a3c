/*
 * Shows the selected instrument in one of three states: ready, cooking or finished. ApplyInfo
 * keeps the instrument in propCache, switches the matching area on and fills it. While the cooking
 * area is on, OnUpdate redraws progress and prices, and it calls ApplyInfo again as soon as no
 * recipe is running. The button handlers check the state anew, because time goes on between
 * drawing and click, and they change the instrument rather than the widgets. Hide drops the
 * instrument, which stops the updates.
 */
#include "merge/ui/bottombar/MergeBottomBarCookingArea.h"

#include "engine/base/Lists.h"
#include "engine/draw/Text.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/CurrentOrders.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/TaughtProps.h"
#include "merge/props/matching/OrderMatching.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/bottombar/CookingRules.h"
#include "merge/ui/bottombar/RoutePage.h"
#include "merge/ui/confirm/MergeCancelProductionMenu.h"
#include "player/PlayerDataComponent.h"
#include "player/PlayerHooks.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"
#include "services/remote/FirebaseComponent.h"
#include "services/remote/FirebaseExtension.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"
#include "ui/DiamondPurchase.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(MergeBottomBarCookingArea, readyToCookArea, cookingArea, finishedArea, threeInfoButtons,
          propsDragContentRectTrans, props, startCooking_and_StartBubble_Parent, cannotCookParent,
          hintCookParent, productImageInReadyToCookArea, productImageInHintCook, startCookButton,
          startCookButtonBackGreen, startCookButtonBackBrown, startBubbleTrans,
          productImageInCookingArea, cookingTimeSlider, cookingTimeText, skipByItemPriceText,
          skipByDiaPriceText, revokeButton, skipByAdsButton, skipByItemButton, skipByDiaButton,
          skipByItemFreeButton, cookingProgressRoot, propNameText, productImageInFinishedArea)

namespace {
using CookingRules::Recipe;

// Distance from the start of one slot to the start of the next; the width of the row and its
// scroll position are both multiples of it.
constexpr float SlotPitch = 150;
constexpr int SlotsInView = 3;
// Kept free at the right of the progress bar: the larger room when the ad button stands beside the
// other skip button, the smaller one without it.
constexpr float RoomForOneSkip = 150, RoomForTwoSkips = 280;
// Beginners are urged to start; from this wave of orders on dishes are suggested instead.
constexpr int FirstWaveWithSuggestions = 14;

// False at index 13, true from 14. It turns suggestions on and the start bubble off, so a player
// meets one or the other.
bool SuggestsDishes() {
    return GameManager::PlayerData->GetOrderSingleWaveRewardIndex() >= FirstWaveWithSuggestions;
}

// Both ends count, and the comparison relies on the guide's steps being numbered in the order they
// are played.
bool GuideIsBetween(MergeGuideType first, MergeGuideType last) {
    const MergeGuideType step = TutorialFront::Get().CurrentStep();
    return step >= first && step <= last;
}

// The first dish is done at once. That is still owed when the game was closed before it.
void OfferFreeDish() {
    // ApplyInfo asks this whenever it shows a running dish, but nothing is offered before step
    // 12_4 is finished.
    TutorialFront& guide = TutorialFront::Get();
    if (guide.IsFinished(MergeGuideType::MergeGuide_12_4))
        guide.CheckAndShow(MergeGuideType::MergeGuide_12_7);
}

// With the wrap for this order the player learns what cards are for.
bool TeachesCards(const Recipe& recipe) {
    constexpr int OrderOfTheWrap = 10702;
    // Both conditions are needed: the dish is the wrap, and the order is among the current rows.
    return recipe.goodsID == TaughtProps::Wrap &&
           std::ranges::any_of(CurrentOrders::Get().GetRows(), [](const MergeTaskData* order) {
               return order->ID == OrderOfTheWrap;
           });
}

// A dish in either list counts as lacked, so one that is needed only as a material also turns the
// start button green.
bool IsLackedByOrders(int dishId) {
    const OrderMatching& orders = PropsManager::Instance->GetOrderMatching();
    return Contains(orders.propIDNotFinishedList, dishId) ||
           Contains(orders.propIDAsMaterialNotEnoughList, dishId);
}

// A dish for the orders, other than the one that the instrument would make now.
const Recipe* FindSuggestion(const PropLogic& instrument) {
    if (!SuggestsDishes()) return nullptr;
    // A copy, since board props are added to it below. The candidates are looked up before that,
    // so they are related to what the instrument already holds, while the closest is chosen with
    // the whole board in view.
    std::vector<int> available = instrument.containingMaterialList;
    const auto candidates =
        PropsManager::Instance->GetAllRelatedCookingDataList_WithInputPropList(available);
    // The instrument itself is no material for its own dish, and props that cannot be used now
    // would make a recipe look closer than it is.
    for (auto& prop : GameManager::Merge->GetAllProps())
        if (prop != &instrument && prop->IsUsable()) available.push_back(prop->propId);
    const Recipe* closest =
        CookingRules::FindClosestRecipe(candidates, instrument.propData->Series, available);
    const Recipe* held = instrument.recentEffectiveRecipe;
    // If the closest dish is what the instrument would make anyway, there is nothing to suggest,
    // and ShowReady can offer the start button instead.
    return closest && held && closest->goodsID == held->goodsID ? nullptr : closest;
}
}  // namespace

void MergeBottomBarCookingArea::OnInit() {
    using Area = MergeBottomBarCookingArea;
    startCookButton->OnInit(On(this, &Area::OnStartCookingButtonClicked));
    revokeButton->OnInit(On(this, &Area::OnRevokeButtonClicked));
    skipByAdsButton->OnInit(On(this, &Area::OnSkipByAdsButton));
    skipByItemButton->OnInit(On(this, &Area::OnSkipByItemButton));
    skipByDiaButton->OnInit(On(this, &Area::OnSkipByDiaButton));
    skipByItemFreeButton->OnInit(On(this, &Area::OnSkipByItemFreeButtonClicked));
    for (auto& slot : props) slot->Init(On(this, &Area::OnSlotClicked));
    for (auto& button : threeInfoButtons) {
        button->OnInit(On(this, [this] {
            // propCache is read at the tap, not here, so the page is about the instrument shown at
            // that time; after Hide the tap does nothing.
            if (propCache) RoutePage::Open(propCache->propId);
        }));
    }
}

// Without propCache, OnUpdate and the button handlers return early. An ad that is already on its
// way keeps its own reference to the instrument.
void MergeBottomBarCookingArea::Hide() {
    GetObject().SetActive(false);
    propCache = nullptr;
}

void MergeBottomBarCookingArea::ApplyInfo(PropLogic& instrument) {
    GetObject().SetActive(true);
    // Must be set before GetRunningRecipe is asked below, since that reads propCache.
    propCache = &instrument;
    const Recipe* recipe = instrument.recentEffectiveRecipe;
    // A running recipe implies hasStarted, so exactly one of the three areas is switched on. An
    // instrument without a recipe counts as ready.
    const bool hasStarted = recipe && instrument.IsCookingOrCookingFinished();
    const bool isCooking = GetRunningRecipe();
    readyToCookArea->SetActive(!hasStarted);
    cookingArea->SetActive(isCooking);
    finishedArea->SetActive(hasStarted && !isCooking);

    if (isCooking) {
        productImageInCookingArea->Show(recipe->goodsID);
        ShowProgress();
        // The buttons were drawn before the guide was asked. If it now enters the free step, the
        // next OnUpdate swaps the button.
        return OfferFreeDish();
    }
    // Only for the ready and finished states; while cooking, ShowSkips picks the counter itself.
    GameManager::Event->Fire(CommonEventType::SwitchToShowDiamondBar);
    if (!hasStarted) return ShowReady();
    productImageInFinishedArea->Show(recipe->goodsID);
    GameManager::Merge->SetPropNameToTextLocalize(*propNameText, *instrument.propData);
}

void MergeBottomBarCookingArea::OnUpdate() {
    if (!propCache || !cookingArea->IsActiveSelf()) return;
    // No running recipe while the cooking area is still on means that the cooking has just ended.
    // ApplyInfo switches that area off, so the lines below run once for each dish and not on every
    // update.
    if (GetRunningRecipe()) return ShowProgress();
    ApplyInfo(*propCache);
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_12_7);
}

// ---- Ready

void MergeBottomBarCookingArea::ShowReady() {
    PropsManager& board = *PropsManager::Instance;
    // Comes first, because the suggestion, the counts of props at hand and the colour of the start
    // button are worked out afterwards from the board's matching results.
    board.PreparePropIDMatchingState();
    const std::vector<int>& held = propCache->containingMaterialList;
    const Recipe* recipe = propCache->recentEffectiveRecipe;
    const Recipe* suggestion = FindSuggestion(*propCache);
    // Exactly one of the three is shown. A suggestion wins even over a recipe that could be
    // started now.
    hintCookParent->SetActive(suggestion);
    startCooking_and_StartBubble_Parent->SetActive(!suggestion && recipe);
    cannotCookParent->SetActive(!suggestion && !recipe);

    std::vector<Slot> slots;
    for (int id : held) slots.push_back({id, Kind::Held});
    if (suggestion) {
        productImageInHintCook->Show(suggestion->goodsID);
        // Two passes put what can be added at once before what is missing. With materials 1, 2 and
        // 3, where 1 is held and only 3 is at hand, the row reads 1 held, 3 at hand, 2 missing.
        for (Kind kind : {Kind::AtHand, Kind::Missing})
            for (int id : suggestion->MaterialIDList()) {
                const bool isAtHand = board.GetTotalPropNumFromCacheResult(id) > 0;
                if (!Contains(held, id) && isAtHand == (kind == Kind::AtHand))
                    slots.push_back({id, kind});
            }
    } else if (recipe) {
        ShowStart(*recipe);
    }
    ShowSlots(slots);
}

void MergeBottomBarCookingArea::ShowSlots(const std::vector<Slot>& slots) {
    for (std::size_t i = 0; i < props.size(); ++i) {
        // Widgets left over from a longer row are hidden.
        props[i]->GetObject().SetActive(i < slots.size());
        if (i < slots.size()) props[i]->ApplyInfo(slots[i].propId, slots[i].kind);
    }
    const auto count = static_cast<int>(slots.size());
    const auto held = static_cast<int>(propCache->containingMaterialList.size());
    const int first = CookingRules::FirstSlotInView(held, count, SlotsInView);
    Transform& row = *propsDragContentRectTrans;
    // Never narrower than the view: two slots give 3 * 150 - 1 = 449, five give 749.
    row.SetWidth(static_cast<float>(std::max(SlotsInView, count)) * SlotPitch - 1);
    // Moves the row left by whole slots, so first = 2 gives x = -300; the height stays as it was.
    row.SetAnchoredPosition({-SlotPitch * static_cast<float>(first), row.GetAnchoredPosition().y});
}

void MergeBottomBarCookingArea::ShowStart(const Recipe& recipe) {
    productImageInReadyToCookArea->Show(recipe.goodsID);
    const bool isNeeded = IsLackedByOrders(recipe.goodsID);
    startCookButtonBackGreen->SetActive(isNeeded);
    startCookButtonBackBrown->SetActive(!isNeeded);
    // Only beginners are urged, and only for a dish that the orders lack.
    const bool urges = isNeeded && !SuggestsDishes();
    startBubbleTrans->GetObject().SetActive(urges);
    if (!urges) return;
    // The page can be drawn again while the bubble is still growing; the old motion would
    // otherwise fight the new one over the scale.
    Motion::Kill(*startBubbleTrans);
    startBubbleTrans->SetScale(0.2f);
    Motion::Scale(*startBubbleTrans, 1, 0.3f);
    // A weak hint gives way to a tutorial step that is in progress.
    if (!TutorialFront::Get().HasCurrentStep())
        TutorialFront::Get().ShowWeakHintForStartCooking(startCookButton->GetTransform(), 0.2f);
}

void MergeBottomBarCookingArea::OnSlotClicked(int propId, Kind kind) {
    if (!propCache) return;
    // What is missing leads to its route page and what is at hand is put in; only a held material
    // reaches the lines below and is taken out.
    if (kind == Kind::Missing) return RoutePage::Open(propId);
    if (kind == Kind::AtHand) return propCache->AutoPutNeedMaterialIntoInstrument(propId);
    SoundExtension::PlayAudio("SFX_CookingMaterialTakeOut");
    propCache->RemoveFromCookingMaterialList(propId);
    GameManager::Event->Fire(SelectedPropChangeEventArgs{});
}

void MergeBottomBarCookingArea::OnStartCookingButtonClicked() {
    // A material may have been taken out between the tap and its click.
    if (!propCache || !propCache->recentEffectiveRecipe || !propCache->StartCooking()) return;
    // Reached only if StartCooking agreed; a refused start leaves the selection and the bar
    // untouched.
    GameManager::Event->Fire(SelectedPropChangeEventArgs{});
    propCache->OnSelected();
}

// ---- Cooking

const Recipe* MergeBottomBarCookingArea::GetRunningRecipe() const {
    // A result other than null also proves that propCache is set, so the handlers need this one
    // check before they use the instrument.
    const bool runs =
        propCache && propCache->IsCookingOrCookingFinished() && !propCache->CookingIsFinished();
    return runs ? propCache->recentEffectiveRecipe : nullptr;
}

int MergeBottomBarCookingArea::GetRestSeconds() const {
    // Rounded up, so 0.2 seconds left still counts as 1. The caller must have made sure that
    // propCache is set.
    return static_cast<int>(std::ceil(propCache->GetRestCookingTime()));
}

int MergeBottomBarCookingArea::GetSkipPrice(const Recipe& recipe) const {
    // Both the label and the payment come through here, and each call reads the rest time afresh.
    return CookingRules::SkipPrice(GetRestSeconds(), propCache->GetNeedCookingTime(recipe.goodsID),
                                   recipe.accelerate);
}

// Needs a running recipe, which it uses without a check; ApplyInfo and OnUpdate both make sure of
// it first.
void MergeBottomBarCookingArea::ShowProgress() {
    const bool hasAd = RVManager::CheckRVRestTimeAvailable(RVType::SkipCookingTime);
    skipByAdsButton->GetObject().SetActive(hasAd);
    // Only the right edge moves: to -280 with the ad button, to -150 without it.
    cookingProgressRoot->SetOffsets(
        cookingProgressRoot->GetOffsetMin(),
        {hasAd ? -RoomForTwoSkips : -RoomForOneSkip, cookingProgressRoot->GetOffsetMax().y});

    const int whole = propCache->GetNeedCookingTime(GetRunningRecipe()->goodsID);
    const int rest = GetRestSeconds();
    // With 30 of 120 seconds left the bar stands at 0.75. The lower bound holds it at zero if more
    // time is left than the whole.
    cookingTimeSlider->SetValue(
        std::max(0.0f, 1 - static_cast<float>(rest) / static_cast<float>(whole)));
    cookingTimeText->SetText(TimeUtil::TranslateDeltaTimeToStringWithHour(rest));
    ShowSkips();
}

// Cards come before diamonds; the counter at the top shows what would be spent.
void MergeBottomBarCookingArea::ShowSkips() {
    const Recipe& recipe = *GetRunningRecipe();
    const int cards = GameManager::PlayerData->GetAccelerateItem();
    // The guide's steps 12_6 to 12_8 put the free button in place of both others. Otherwise a
    // single card is enough to choose cards, and diamonds are left for a player with none.
    const bool isFree =
        GuideIsBetween(MergeGuideType::MergeGuide_12_6, MergeGuideType::MergeGuide_12_8);
    const bool byCards = !isFree && cards > 0;
    const bool byDiamonds = !isFree && !byCards;
    skipByItemFreeButton->GetObject().SetActive(isFree);
    skipByItemButton->GetObject().SetActive(byCards);
    skipByDiaButton->GetObject().SetActive(byDiamonds);
    skipByItemPriceText->SetText(
        std::to_string(CookingRules::CardsToSpend(GetRestSeconds(), cards)));
    skipByDiaPriceText->SetText(std::to_string(GetSkipPrice(recipe)));

    // To stop costs diamonds.
    const bool showsDiamonds = byDiamonds || GameManager::UI->IsShown<MergeCancelProductionMenu>();
    // Fired on every redraw, so the counter goes back to cards by itself once the cancel menu has
    // closed.
    GameManager::Event->Fire(showsDiamonds ? CommonEventType::SwitchToShowDiamondBar
                                           : CommonEventType::SwitchToShowAccelerateCardBar);
    if (byCards && TeachesCards(recipe) &&
        !TutorialFront::Get().IsFinished(MergeGuideType::WeakHint_3_1))
        TutorialFront::Get().ShowWeakHintForAccelerateJuicer(skipByItemButton->GetTransform());
}

void MergeBottomBarCookingArea::OnRevokeButtonClicked() {
    if (!GetRunningRecipe()) return;
    // Looks up the board and its selection when the menu has closed, as either may have changed or
    // gone by then.
    const auto selectAgain = [] {
        PropsManager* board = PropsManager::Instance.Get();
        if (board && board->GetSelectedProp()) board->GetSelectedProp()->OnSelected();
    };
    GameManager::UI->ShowUIFormWithGlobalMask<MergeCancelProductionMenu>(
        Always([selectAgain](UIForm& menu) { menu.onHideCompleteAction.Append(selectAgain); }), {},
        propCache);
}

void MergeBottomBarCookingArea::OnSkipByAdsButton() {
    if (!GetRunningRecipe()) return;
    skipAd.Show("CookingSkip", RVType::SkipCookingTime, *skipByAdsButton,
                Always([instrument = propCache] {
                    // The instrument is captured at the tap, so the reward goes to it even if the
                    // bar shows another one by the time the ad ends. It may also have gone from
                    // the board, hence the check.
                    GameManager::Firebase->RecordMessageByEvent("Ad_For_CookingTime");
                    if (instrument)
                        instrument->SpeedUpCooking(CookingRules::SecondsOfAnAd, false, 1);
                }));
}

void MergeBottomBarCookingArea::OnSkipByItemButton() {
    const Recipe* recipe = GetRunningRecipe();
    const int held = GameManager::PlayerData->GetAccelerateItem();
    if (!recipe || held < 1 || Pointer::IsTappingOn()) return;
    // Counted from the time left at the click, not from the label, and before the balance is
    // changed.
    const int cards = CookingRules::CardsToSpend(GetRestSeconds(), held);
    GameManager::PlayerData->SetAccelerateItem(held - cards);
    FirebaseExtension::RecordCookingBoostSpend("SkipByItem", cards);
    // The event carries the change, not the new balance: three cards spent are sent as -3.
    GameManager::Event->Fire(AccelerateCardNumChangedEventArgs{-cards});
    RunHooks(QuestCounters(), TaskPassTaskType::UseSpeedCard_7, cards);
    if (TeachesCards(*recipe)) TutorialFront::Get().FinishWeakHintForAccelerateJuicer();
    // Comes last, so the tutorial check above still sees the recipe as the running one.
    propCache->SpeedUpCooking(cards * CookingRules::SecondsOfACard, false, 1);
}

void MergeBottomBarCookingArea::OnSkipByDiaButton() {
    const Recipe* recipe = GetRunningRecipe();
    const int price = recipe ? GetSkipPrice(*recipe) : 0;
    // A price of zero covers both no running recipe and nothing left to skip. Time is shortened
    // only after the payment succeeded.
    if (price <= 0 || !DiamondPurchase::Pay(price, "CookingTime")) return;
    GameManager::Firebase->RecordMessageByEvent("Diamond_For_CookingTime", {{"Num", price}});
    // One second more than the rounded rest, so that the dish is surely done: with 12.3 seconds
    // left, 13 + 1 = 14 are skipped.
    propCache->SpeedUpCooking(GetRestSeconds() + 1, false, 1);
}

// The tutorial's present, also to a player who has no cards yet.
void MergeBottomBarCookingArea::OnSkipByItemFreeButtonClicked() {
    // Nothing is spent here, so a running recipe is the only condition.
    if (GetRunningRecipe()) propCache->SpeedUpCooking(GetRestSeconds() + 1, false, 1);
}
