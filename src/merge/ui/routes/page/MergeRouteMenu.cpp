/*
 * Runs the page that explains one prop and lets the player move from prop to prop. The history
 * holds which prop is shown and whether it was reached from an order; after each change Fill
 * rebuilds the page from it. Fill hands the slots to Adopt, which binds their taps and notes those
 * that may sell, and RefreshOffers then puts prices on the noted ones. Leaving goes through
 * HideFormAndNotify when the page is closed or a finished dish is taken, while the find and shop
 * buttons hide the page directly.
 */
#include "merge/ui/routes/page/MergeRouteMenu.h"

#include "engine/draw/Text.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/util/Children.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/routes/MergeRouteSlot.h"
#include "merge/ui/routes/PropFacts.h"
#include "merge/ui/routes/PropShelf.h"
#include "merge/ui/routes/RouteGrid.h"
#include "merge/ui/routes/RouteLessons.h"
#include "merge/ui/routes/page/FindOnBoard.h"
#include "merge/ui/routes/page/HotSales.h"
#include "merge/ui/routes/page/PropDescArea.h"
#include "merge/ui/routes/page/RecipeArea.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MergeRouteMenu, GrowingPopup, titleText, levelText, propDescriptionLocalize,
                taskTitleRoot, taskPropImage, tastPropCountText, mergeRouteRoot, slotTemplate,
                canProduceRoot, useItToProduceRoot, obtainedFromRoot, mayContainRoot,
                productionMethodRoot, propDescArea, type18Area, buttonRoot, findButton,
                goToStoreBtn, questionMarkButton, closeButton, ShowFind)

namespace {
// Of these the player wants to know what they do, not their level.
bool IsDescribed(PropType type) {
    using enum PropType;
    constexpr PropType Described[] = {CollectaleProp_9,    AddTimesProp_15,      Scissors_16,
                                      Duiplicate_23,       SingleAccelerator_24, WildCard_30,
                                      RestorationPotion_34};
    return std::ranges::count(Described, type);
}
}  // namespace

// ---- Life

void MergeRouteMenu::WhenCreated() {
    GrowingPopup::WhenCreated();
    // The backdrop becomes a button without a tint that acts like the close button, so a tap
    // beside the page also goes back one step first.
    auto& blackButton = bgImage->GetObject().Add<Button>();
    blackButton.tints = false;
    blackButton.Bind(On(this, &MergeRouteMenu::OnCloseButtonClick));
}

void MergeRouteMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    closeButton->OnInit(On(this, &MergeRouteMenu::OnCloseButtonClick));
    questionMarkButton->OnInit(On(this, &MergeRouteMenu::OnQuestionMarkButtonClicked));
    findButton->OnInit(On(this, &MergeRouteMenu::OnFindButtonClicked));
    goToStoreBtn->OnInit(
        On(this, [this] { HotSales::GoToShop(On(Showing(), [this] { HideThisForm(); })); }));
    const auto arguments = userData.Or(PropRouteArguments());
    // The history has to be opened before Fill, which takes the prop and the order state from it.
    history.Open(arguments.propID, arguments.fromTaskUnit);
    Fill();
    // The shop's offers can change while the page is open. Prices and buttons are refreshed then,
    // without rebuilding the slots.
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) {
            if (event.Type == CommonEventType::MergeShopDailyAvailablePropChange) RefreshOffers();
        }));
    PopupMenuForm::OnInit(group, ready, userData);
}

void MergeRouteMenu::OnShowInit() {
    PopupMenuForm::OnShowInit();
    RouteLessons::OnPageShown(*this, GetPropId(), history.IsOnOrderedProp(),
                              questionMarkButton->GetTransform());
}

void MergeRouteMenu::OnRelease() {
    productionMethodRoot->OnRelease();
    propDescArea->OnRelease();
    // The tutorial object is kept and switched off, so the next tap on the question mark can use
    // it again.
    if (tutorial) {
        tutorial->OnRelease();
        tutorial->GetObject().SetActive(false);
    }
    PopupMenuForm::OnRelease();
}

// ---- What it shows

void MergeRouteMenu::Fill() {
    // For an id without a row the question mark is hidden, the error is logged, and the rest of
    // the page stays as it was.
    const MergePropData* prop = TableOf<DTMergePropData>()->GetDataRow(GetPropId());
    questionMarkButton->GetObject().SetActive(prop && prop->ProductionType == 1 &&
                                              history.IsOnOrderedProp());
    if (!prop)
        return Log::Error("MergeRouteMenu.InitAllArea mergePropData is null, propId={0}",
                          GetPropId());

    // Adopt adds to this list during the filling, so slots of the prop shown before have to go
    // first.
    sellingSlots.clear();
    FillHeader(*prop);
    FillChain(*prop);
    const auto shelve = [this](PropShelf& shelf, const std::vector<int>& props) {
        for (MergeRouteSlot* slot : shelf.Show(props)) Adopt(*slot, true);
    };
    shelve(*canProduceRoot, PropFacts::Products(*prop));
    shelve(*useItToProduceRoot, PropFacts::Dishes(*prop));
    shelve(*obtainedFromRoot, PropFacts::Sources(*prop));
    shelve(*mayContainRoot, PropFacts::Contents(*prop));
    FillRecipe(*prop);
    propDescArea->ApplyInfo(*prop);
    type18Area->ApplyInfo(*prop);

    // Targets are searched for just when the prop was reached from an order. This comes before
    // RefreshOffers, which needs the list to decide whether the button row shows.
    findTargets.clear();
    if (ShowFind && history.IsReachedFromOrder())
        findTargets = FindOnBoard::TargetsOf(prop->SourceIntList());
    findButton->GetObject().SetActive(!findTargets.empty());
    RefreshOffers();
}

void MergeRouteMenu::FillHeader(const MergePropData& prop) {
    titleText->SetTerm(prop.PropName);
    taskTitleRoot->SetActive(history.IsOnOrderedProp());
    // The page is placed 74 units differently when the order's title takes up room above it.
    cachedTransform->SetAnchoredPosition({0, history.IsOnOrderedProp() ? -114.0f : -40.0f});
    taskPropImage->Show(prop.ID);
    // Every Fill empties the count, so whoever knows it has to set it again after the page has
    // moved to another prop.
    SetTaskPropCountText("");

    const MergeComponent& board = *GameManager::Merge;
    const bool isDescribed = IsDescribed(prop.propType);
    // A level says nothing in a chain of a single prop, so it is hidden there as well.
    levelText->GetObject().SetActive(!isDescribed &&
                                     !board.PropMergeRouteOnlyHaveOneLevel(prop.ID));
    levelText->SetParameterValue("0", std::to_string(board.GetPropRank(prop.ID)));
    propDescriptionLocalize->GetObject().SetActive(isDescribed);
    if (!isDescribed) return;
    propDescriptionLocalize->SetTerm(prop.PropDescription);
    // The text must be in place before its lines are counted: 3 lines give a height of 3 * 40 + 50
    // = 170.
    propDescriptionLocalize->OnLocalize(true);
    Text& description = propDescriptionLocalize->Target();
    description.GetTransform().SetHeight(description.GetLineCount() * 40.0f + 50);
}

void MergeRouteMenu::SetTaskPropCountText(const std::string& count) {
    tastPropCountText->SetText(count);
}

void MergeRouteMenu::FillChain(const MergePropData& prop) {
    // A prop with another ProductionType has no chain on this page, and the root is hidden with
    // whatever slots it holds.
    mergeRouteRoot->GetObject().SetActive(prop.ProductionType == 0);
    if (prop.ProductionType != 0) return;
    std::vector<int> chain = GameManager::Merge->GetMergeRouteList(prop.ID);
    // A prop without a route is shown as a chain of one, so that the grid has a slot to place.
    if (chain.empty()) chain = {prop.ID};
    const int count = static_cast<int>(chain.size());
    const auto slots = GameUtility::AddChild(mergeRouteRoot->GetObject(), *slotTemplate, count);
    for (int i = 0; i < count; ++i) {
        slots[i]->GetTransform().SetAnchoredPosition(RouteGrid::PlaceOf(i, count));
        slots[i]->OnSpawn(chain[i], {.isShowArrow = RouteGrid::HasArrow(i, count),
                                     .isSelected = chain[i] == prop.ID,
                                     .showNumText = true});
        Adopt(*slots[i], true);
    }
    mergeRouteRoot->SetHeight(RouteGrid::ChainHeight(count));
}

void MergeRouteMenu::FillRecipe(const MergePropData& prop) {
    RecipeArea& recipe = *productionMethodRoot;
    recipe.Show(prop, history.IsReachedFromOrder());
    for (const auto& slot : recipe.GetIngredientSlots()) Adopt(*slot, true);
    // The product and the instrument can be tapped like other slots but are not offered for sale.
    Adopt(*recipe.productSlot, false);
    Adopt(*recipe.cookingInstrumentSlot, false);
    if (recipe.ShowsFinishedDish())
        recipe.cookingInstrumentSlot->SetCustomClickAction(
            On(this, &MergeRouteMenu::OnFinishedCookingInstrumentClicked));
}

// The slot has to be filled before it comes here, because its id and badge are read now and kept
// by the callbacks. Buying is bound just for pages reached from an order, and those slots are the
// ones that RefreshOffers goes through.
void MergeRouteMenu::Adopt(MergeRouteSlot& slot, bool maySell) {
    const int id = slot.GetPropId();
    slot.SetCustomClickAction(
        On(this, [this, id, hasBadge = slot.HasInfoBadge()] { OnSlotClicked(id, hasBadge); }));
    if (!maySell || !history.IsReachedFromOrder()) return;
    sellingSlots.push_back(&slot);
    slot.buyWithDiaBtn->OnInit(On(this, [this, id] {
        // Runs when the player is led to the shop for lack of diamonds; after a purchase the page
        // stays open.
        HotSales::Buy(id, On(Showing(), [this] { GameManager::UI->HideUIForm(this); }));
    }));
}

void MergeRouteMenu::RefreshOffers() {
    bool hasOffer = false;
    for (const auto& slot : sellingSlots) {
        const std::optional<int> price = HotSales::PriceOf(slot->GetPropId());
        slot->ShowPrice(price);
        hasOffer |= price.has_value();
    }
    // The shop button needs an offer among the slots on this page, not just an open shop. The row
    // around it also stays for the find button alone.
    const bool leadsToShop = hasOffer && HotSales::ShopExists();
    goToStoreBtn->GetObject().SetActive(leadsToShop);
    buttonRoot->SetActive(leadsToShop || !findTargets.empty());
    // Comes last, when it is settled which buttons take up room.
    FitPanel();
}

std::vector<Ref<SceneObject>> MergeRouteMenu::GetGuide_4_5_TargetRouteGOList() {
    std::vector<Ref<SceneObject>> firstLine;
    for (SceneObject* slot : mergeRouteRoot->GetObject().GetChildren()) {
        // Stops at the first inactive child, so this relies on the slots in use standing before
        // the unused ones. A chain shorter than one line gives fewer objects.
        if (!slot->IsActiveSelf() || std::ssize(firstLine) == RouteGrid::Columns) break;
        slot->Find<MergeRouteSlot>()->SetHighLightArrowVisibility(true);
        firstLine.push_back(slot);
    }
    return firstLine;
}

std::vector<Ref<SceneObject>> MergeRouteMenu::GetGuide_4_5_TargetImageGOList() const {
    return {&taskPropImage->GetObject(), &tastPropCountText->GetObject()};
}

// ---- What the player does

void MergeRouteMenu::OnSlotClicked(int propId, bool hasInfoBadge) {
    // A badge makes the tap a step into that prop; without one the history decides, and when
    // Browse refuses, the page is not rebuilt.
    if (hasInfoBadge) {
        history.StepInto(propId);
    } else if (!history.Browse(propId)) {
        return;
    }
    Fill();
}

void MergeRouteMenu::OnFinishedCookingInstrumentClicked() {
    const int dish = GetPropId();
    // Checked before hiding, so that the page stays open if no instrument holds the finished dish.
    if (!GameManager::Merge->GetPropLogicAlreadyCookedTarget(dish)) return;
    HideFormAndNotify(Always([dish] {
        // Looked up again after hiding, since the instrument found at the tap may no longer be
        // there. The callback carries the dish's id and no pointer.
        if (PropLogic* instrument = GameManager::Merge->GetPropLogicAlreadyCookedTarget(dish))
            instrument->TakeOutFinishedCookingFood();
    }));
}

void MergeRouteMenu::OnFindButtonClicked() {
    if (!PropsManager::Instance) return;
    // The start is taken while the page is still shown. If no order card shows the prop, the stars
    // for the board start from the page's own picture of it.
    const Vector2 start = FindOnBoard::PlaceOnOrder(history.GetOrderedProp())
                              .value_or(taskPropImage->GetTransform().GetPosition());
    PropsManager::Instance->ExteralStopRecentHintAnim();
    // The targets are copied into the callback, which runs after the page is hidden and does not
    // touch the page.
    HideThisForm(Always([targets = findTargets, start] { FindOnBoard::PointAt(targets, start); }));
}

void MergeRouteMenu::OnQuestionMarkButtonClicked() {
    RouteLessons::OnCookingExplained();
    if (!tutorial) {
        // Made on the first tap as a child of the page and loaded at once, because it is shown
        // right below.
        const AssetRequest made = Assets::InstantiateNow("MergeCookingTutorial", &GetObject());
        tutorial = made.GetObject()->Find<MergeCookingTutorial>();
    }
    tutorial->Show();
}

void MergeRouteMenu::OnEscapeBtnClicked() {
    // An open tutorial lies over the page, so the escape button closes that first and leaves the
    // page's history alone.
    if (tutorial && tutorial->GetObject().IsActive()) {
        tutorial->Close();
    } else {
        OnCloseButtonClick();
    }
}

void MergeRouteMenu::OnCloseButtonClick() {
    // The page closes once there is no earlier prop to go back to.
    if (history.StepBack()) {
        Fill();
    } else {
        HideFormAndNotify();
    }
}

void MergeRouteMenu::HideFormAndNotify(const Action<>& hidden) {
    // The id is captured before hiding, so the lesson gets the prop that was on show. The caller's
    // action runs first, then the lesson, then the event, which means that listeners hear of the
    // closing after both.
    HideThisForm(Always([hidden, propId = GetPropId(), sender = Ref<Living>(this)] {
        hidden();
        RouteLessons::AfterPage(propId);
        GameManager::Event->Fire(CommonEventArgs{CommonEventType::OnPopUpPanelClose, {}, sender});
    }));
}
