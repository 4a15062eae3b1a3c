/*
 * Plays the merge board by itself until the orders up to a given one are served. Each round
 * ChooseMove looks at the board afresh and returns one action as a closure, MakeMove carries it
 * out, and GetBackToTheBoard answers whatever screens came up. Get, Merge, Produce and Cook call
 * one another to trace a wanted prop back to something that can be done now. They share
 * `spokenFor`, the props already promised within this choice, which is emptied before each new
 * one. When there is nothing to do, a minute of game time passes.
 */
#include "tests/harness/EagerPlayer.h"

#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/StackedPackFront.h"
#include "merge/fronts/TimeLimitedOrders.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/units/AdditionalPropDetailArea.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/collecting/CollectableProp.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/bottombar/BarRules.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "merge/ui/bottombar/MergeBottomBarCookingArea.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "offers/passes/royal/RoyalPassColumn.h"
#include "offers/passes/royal/RoyalPassMainMenu.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Pupil.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/UIGroup.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
constexpr double Breath = 0.6;  // seconds between two moves
// The limit counts moves since the last order was served, not those of the whole game.
constexpr int MostMovesForAnOrder = 2000, LeastFreeSquares = 2;
constexpr Vector2 Anywhere{540, 1500};

MergeComponent& Board() {
    return *GameManager::Merge;
}
MergeMainBoard& Form() {
    return *GameManager::UI->GetUIForm<MergeMainBoard>();
}
const MergePropData& RowOf(int propId) {
    return *TableOf<DTMergePropData>()->GetDataRow(propId);
}
Vector2 PointOf(const PropLogic& prop) {
    return MainBoard::PointOf(prop.GetSquare()->row, prop.GetSquare()->col);
}
// Some panels close only by their button, others by a tap anywhere.
void TapRewards(GameRun& game) {
    const SceneObject& panels = RewardManager::Instance().GetObject();
    for (const DelayButton* button : panels.FindAllBeneath<DelayButton>())
        if (button->IsActive() && button->GetName() == "claimButton")
            return game.TapOn(button->GetObject());
    game.Tap(Anywhere);
}
// A webbed prop can only be the target of a merge, so it is kept apart from usable ones. Those
// held back by a level do not count.
bool IsWebbed(const PropLogic& prop) {
    return prop.attachmentId == MainBoard::Web && !prop.IsLevelRestricted();
}
// Made for orders, unlike generators, their parts and tools.
bool IsProduct(const PropLogic& prop) {
    return !prop.propData->Source.empty();
}

// Both must hold: fewer than four free squares and level 10 or above. Below that level the board
// never counts as crowded.
bool IsCrowded() {
    return Board().GetEmptySquareNum() < 4 && GameManager::PlayerData->GetAnimLevel() >= 10;
}

bool IsDish(int propId) {
    return TableOf<DTMergeLevelGoodsCooking>()->GetDataRowFromProductID(propId) != nullptr;
}

// The first, row by row.
template <class Condition>
PropLogic* FindProp(Condition fits) {
    // Passes over squares without a filled prop and returns null when nothing fits, so callers
    // have to check.
    for (const Square* square : Board().GetSquares().All())
        if (PropLogic* prop = square->GetFilledProp(); prop && fits(*prop)) return prop;
    return nullptr;
}

bool IsHourglass(const PropLogic& prop) {
    const auto item = CollectableProp::ItemOf(prop.propId);
    return item && item->IsFullBoardAccelerateItem();
}
// Otherwise an hourglass refuses.
bool DoesAGeneratorRest() {
    return FindProp([](PropLogic& prop) { return prop.FindGeneratorWait() != nullptr; });
}

// Takes the first row of the series that is a cooking instrument, so the order of the table
// decides. A recipe that names a series without one is an error in the content.
int SimplestInstrument(int series) {
    for (const MergePropData& row : TableOf<DTMergePropData>()->mergePropData)
        if (row.Series == series && row.IsCookingInstrument()) return row.ID;
    throw std::runtime_error("a recipe has no instrument");
}

std::vector<int> OpenOrders() {
    std::vector<int> orders = GameManager::MergeTask->GetCurrentMergeTaskIds();
    std::ranges::sort(orders);
    return orders;
}

// The one with a countdown comes first.
std::vector<int> OrdersByUrgency() {
    std::vector<int> orders = OpenOrders();
    // A stable partition keeps the ascending order within both groups: 3, 5, 8 with a countdown on
    // 8 becomes 8, 3, 5.
    std::stable_partition(orders.begin(), orders.end(), [](int order) {
        return StackedPackFront::Get().IsStackedPackOrder(order) ||
               TimeLimitedOrders::Get().IsActiveTask(order);
    });
    return orders;
}
}  // namespace

void EagerPlayer::PlayThrough(int orderId) {
    const auto served = [] { return GameManager::MergeTask->GetFinishedMergeTaskIds().size(); };
    // Until this guide is finished, screens may have to be answered before the first move can be
    // chosen.
    if (!TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_3_2)) GetBackToTheBoard();
    // OpenOrders is sorted, so its first entry is the lowest open number. The loop ends once that
    // exceeds `orderId`, or when no order is open.
    for (int moves = 0; !OpenOrders().empty() && OpenOrders()[0] <= orderId; ++moves) {
        if (moves > MostMovesForAnOrder)
            throw std::runtime_error(
                Format("stuck at order {0}:{1}", OpenOrders()[0], MainBoard::Picture()));
        const auto before = served();
        if (!MakeMove()) {
            // With no move left only time helps, for instance by refilling energy or finishing a
            // dish.
            game.Sleep(60);
            ++minutesWaited;
        }
        GetBackToTheBoard();
        // Progress resets the count, so a long run of orders does not look like being stuck.
        if (served() != before) moves = 0;
    }
}

// ---- What to do next

bool EagerPlayer::MakeMove() {
    // The closure holds pointers to props on the board, so it has to run at once, before anything
    // there changes.
    const Move move = ChooseMove();
    if (move) move();
    return move != nullptr;
}

EagerPlayer::Move EagerPlayer::ChooseMove() {
    // Promises from the last choice would hide props that are free again.
    spokenFor.clear();
    const std::vector<int> orders = OrdersByUrgency();
    // An order that can be served goes before all else, as it frees squares and brings in new
    // orders.
    for (const int order : orders)
        if (GameManager::MergeTask->CheckMergeTaskCanFinish(order))
            return [=, this] { Serve(order); };

    // Dishes come first: they cook while the player does something else. On a crowded board that
    // would pile up what the other orders need.
    Move towardADish, towardAnOrder;
    for (const int order : orders) {
        for (const MergeItemData& item :
             GameManager::MergeTask->GetRow(order)->RecipeItemDataList()) {
            Move& toward = IsDish(item.itemID) ? towardADish : towardAnOrder;
            // Get is called for each piece even when a move is already known, because it also
            // reserves what the orders need. Leaving the loop early would let MergeSparePair or
            // SellSpareProp take those props.
            for (int i = 0; i < item.itemNum; ++i)
                if (Plan plan = Get(item.itemID); !toward) toward = plan.move;
        }
    }
    // A dish's move wins if the other orders have none, or if the board is not crowded.
    if (towardADish && (!towardAnOrder || !IsCrowded())) towardAnOrder = towardADish;

    // Generators, parts and tools are merged before products. Both use only what no order has
    // reserved above.
    for (const bool ofProducts : {false, true})
        if (Move merge = MergeSparePair(ofProducts)) return merge;
    if (Move use = UseRewards()) return use;
    // With a free square an empty move is fine: the caller waits. Only a full board without any
    // move calls for making room.
    return towardAnOrder || Board().GetEmptySquareNum() > 0 ? towardAnOrder : MakeRoom();
}

// Where nothing is to spare, what the orders could use gives way.
EagerPlayer::Move EagerPlayer::MakeRoom() {
    if (Move sale = SellSpareProp()) return sale;
    // Drops the reservations, so the second attempt may also merge or sell what orders were
    // counting on. Merging is tried first, since it frees a square without losing value.
    spokenFor.clear();
    Move merge = MergeSparePair(true);
    return merge ? merge : SellSpareProp();
}

EagerPlayer::Move EagerPlayer::UseRewards() {
    // Opening something may put several props on the board, so two free squares are asked for
    // rather than one.
    const bool hasRoom = Board().GetEmptySquareNum() >= LeastFreeSquares;
    PropLogic* reward = FindProp([&](const PropLogic& prop) {
        if (!prop.IsUsable() || prop.isLocked) return false;
        const PropType kind = prop.propData->propType;
        if (kind == PropType::Box_10 || kind == PropType::DynamicBox_14) return hasRoom;
        if (kind == PropType::ChangeToOtherProp_3) return hasRoom && !IsProduct(prop);  // a guest
        // Rare collectables are kept until the board is crowded; ordinary ones are used at once.
        // An hourglass also needs a generator that is waiting.
        return kind == PropType::CollectaleProp_9 && (!prop.propData->rareItem || IsCrowded()) &&
               (!IsHourglass(prop) || DoesAGeneratorRest());
    });
    if (reward) return Use(*reward);
    // Tidying comes only after all rewards that can be used directly, and only on a crowded board.
    if (Move tidy = IsCrowded() ? TidyUp() : Move()) return tidy;
    if (hasRoom && Form().gameTopBar->GetAdditionalPropUnit()) return [this] { TakeWaitingProp(); };
    return {};
}

// Begins to open a chest, or puts a tool away: this player has no other use for tools.
EagerPlayer::Move EagerPlayer::TidyUp() {
    // A chest that is already being opened keeps the next one from being started.
    const PropLogic* opening =
        FindProp([](const PropLogic& prop) { return prop.isLocked && prop.startUnlock; });
    const PropLogic* chest = FindProp([](const PropLogic& prop) {
        return prop.isLocked && prop.attachmentId == 0 && !prop.IsLevelRestricted();
    });
    if (chest && !opening) {
        return [=, this] {
            Select(*chest);
            Tap(*Form().gameBottomBar->unlockButton);
        };
    }
    // A negative sale price together with the rare mark picks out tools here; both kinds of box
    // are left out because UseRewards opens them.
    const PropLogic* tool = FindProp([](const PropLogic& prop) {
        return prop.IsUsable() && !prop.isLocked && prop.propData->SalePrice < 0 &&
               prop.propData->rareItem && prop.propData->propType != PropType::Box_10 &&
               prop.propData->propType != PropType::DynamicBox_14;
    });
    const MergeModel& model = MergeModel::Instance();
    // A drag onto a full storage would change nothing and be chosen again and again.
    if (!tool || model.GetStorageRecentNum() >= model.GetStorageCapacity()) return {};
    return [=, this] {
        game.Drag(PointOf(*tool), GameRun::PointOf(Form().storageButton->GetObject()));
    };
}

EagerPlayer::Move EagerPlayer::MergeSparePair(bool ofProducts) {
    const auto isSpare = [&](const PropLogic& prop) {
        // Spare means not reserved, with a next step on its merge route, holding no material, not
        // locked and not stored for a generator. What has reached the end of its route is
        // therefore never paired.
        return IsProduct(prop) == ofProducts && !spokenFor.contains(&prop) &&
               prop.GetNeighbourOnRoute(1) && prop.ContainingMaterialIsEmpty() && !prop.isLocked &&
               !prop.isGeneratorStorageMaterial;
    };
    const PropLogic* twin = nullptr;
    const PropLogic* one = FindProp([&](const PropLogic& prop) {
        if (!prop.IsUsable() || !isSpare(prop)) return false;
        // The twin may be webbed, as it stays where it is and the other is dragged onto it. The
        // first has to be usable, or it could not be moved.
        twin = FindProp([&](const PropLogic& other) {
            return &other != &prop && other.propId == prop.propId && isSpare(other) &&
                   (other.IsUsable() || IsWebbed(other));
        });
        return twin != nullptr;
    });
    return one ? Drag(*one, *twin) : Move();
}

EagerPlayer::Move EagerPlayer::SellSpareProp() {
    const PropLogic* cheapest = nullptr;
    for (const Square* square : Board().GetSquares().All()) {
        const PropLogic* prop = square->GetFilledProp();
        // Only plain products with nothing inside may go. Rare ones, reserved ones and those for
        // which the bottom bar shows something special are kept.
        if (!prop || !IsProduct(*prop) || !prop->IsUsable() || spokenFor.contains(prop) ||
            !prop->ContainingMaterialIsEmpty() || prop->propData->rareItem ||
            BarRules::ModeOf(prop, nullptr) != BarMode::Plain ||
            !PropsManager::Instance->CanSell(*prop))
            continue;
        // The comparison is strict, so among equal values the first on the board is sold.
        if (!cheapest || prop->propData->RecycleValue < cheapest->propData->RecycleValue)
            cheapest = prop;
    }
    if (!cheapest) return {};
    return [=, this] {
        Select(*cheapest);
        const MergeBottomBar& bar = *Form().gameBottomBar;
        // Some props are sold and others only deleted, so either button will do. The bar may need
        // a moment after the selection, hence the wait of up to five seconds.
        const auto isOnSale = [&] {
            return bar.sellButton->IsActive() || bar.deleteButton->IsActive();
        };
        if (!game.Until(isOnSale, 5))
            throw std::runtime_error(Format("{0} cannot be sold:{1}", cheapest->propData->AssetName,
                                            MainBoard::Picture()));
        Tap(bar.sellButton->IsActive() ? *bar.sellButton : *bar.deleteButton);
        // The confirmation does not come up for every sale, so it is answered only if it is there.
        if (Visitor::FindShown("SellConfirmMenu")) Visitor(game).Tap("confirmButton");
    };
}

// ---- How to come by a prop

EagerPlayer::Plan EagerPlayer::Get(int propId, bool mayBeWebbed) {
    const auto find = [&](auto fits) {
        return FindProp([&](const PropLogic& prop) {
            return prop.propId == propId && !spokenFor.contains(&prop) && fits(prop);
        });
    };
    // A webbed prop is preferred where one is allowed, since merging onto it also clears the web.
    // Otherwise a usable one is taken.
    PropLogic* there = mayBeWebbed ? find(IsWebbed) : nullptr;
    if (!there) there = find([](const PropLogic& prop) { return prop.IsUsable(); });
    if (there) {
        // Reserves the prop, so the next call for the same id finds another one. An order for two
        // of a kind thus needs two props.
        spokenFor.insert(there);
        return {.ready = there};
    }
    // A dish comes from a recipe rather than from merging, so this is asked before the rank.
    if (auto* recipe = TableOf<DTMergeLevelGoodsCooking>()->GetDataRowFromProductID(propId))
        return Cook(*recipe);
    // The route list counts from 0 and ranks from 1: for rank 3, at(1) is the prop of rank 2, two
    // of which make it. Rank 1 has nothing below it and must come from a source.
    const int rank = Board().GetPropRank(propId);
    return rank > 1 ? Merge(Board().GetMergeRouteList(propId).at(rank - 2))
                    : Produce(RowOf(propId));
}

EagerPlayer::Plan EagerPlayer::Merge(int lowerId) {
    // The order matters: the first call finds the prop to drag, which must be usable, and only the
    // second may find a webbed target. Each call reserves its own find. With one missing prop at
    // each step this goes down the route until something can be produced.
    const Plan one = Get(lowerId), other = Get(lowerId, true);
    if (one.ready && other.ready) return {.move = Drag(*one.ready, *other.ready)};
    // If one of them is ready it has no move, so the move of the missing one is used.
    return {.move = one.move ? one.move : other.move};
}

EagerPlayer::Plan EagerPlayer::Produce(const MergePropData& wanted) {
    const bool hasRoom = Board().GetEmptySquareNum() > 0;
    for (const int sourceId : wanted.SourceIntList()) {
        if (RowOf(sourceId).propType == PropType::ChangeToOtherProp_3) {
            const Plan converter = Get(sourceId);
            // A source that turns into something else has to be made first, by the same search.
            // Its plan is returned even when it has no move, so later sources are not tried.
            if (!converter.ready) return converter;
            return {.move = hasRoom ? Use(*converter.ready) : Move()};
        }
        PropLogic* generator = FindProp([&](const PropLogic& prop) {
            return prop.propId == sourceId && prop.IsUsable() && prop.CanGenerate();
        });
        // A raised multiplier makes each tap dearer: with 4 and an energy of 3 the generator is
        // left alone.
        const int priceOfATap = MergeModel::Instance().GetEnergyMultiplier();
        if (generator && hasRoom && GameManager::PlayerData->GetEnergy() >= priceOfATap)
            return {.move = Use(*generator)};
    }
    // No source can give anything now. The empty plan means waiting, unless another wish has a
    // move.
    return {};
}

EagerPlayer::Plan EagerPlayer::Cook(const DTMergeLevelGoodsCookingData& recipe) {
    PropLogic* instrument = FindProp([&](const PropLogic& prop) {
        return prop.propData->IsCookingInstrument() && prop.IsUsable() &&
               prop.propData->Series == recipe.instrumentType;
    });
    // Only the move is passed on. A `ready` instrument would be mistaken by the caller for the
    // finished dish.
    if (!instrument) return {.move = Get(SimplestInstrument(recipe.instrumentType)).move};
    const auto isForThisDish = [&](int material) {
        return std::ranges::count(recipe.MaterialIDList(), material) > 0;
    };
    // Looks for materials that this recipe does not use. Once cooking has begun or ended they no
    // longer matter, as the instrument then has to be waited for or emptied by use.
    const bool isBegunForAnother =
        !instrument->IsCookingOrCookingFinished() &&
        !std::ranges::all_of(instrument->containingMaterialList, isForThisDish);
    if (isBegunForAnother) return {.move = EmptyUnlessWanted(*instrument)};
    // The first dish to ask reserves the instrument; a second dish for the same one gets an empty
    // plan and waits its turn.
    if (!spokenFor.insert(instrument).second) return {};
    // A finished dish is taken out by using the instrument, which needs a free square. It is then
    // found on the board by the next choice.
    if (instrument->CookingIsFinished())
        return {.move = Board().GetEmptySquareNum() > 0 ? Use(*instrument) : Move()};
    if (instrument->IsCookingOrCookingFinished()) return {};

    // Nothing goes in before all is at hand, so that no dish blocks another.
    Move putIn, prepare;
    bool lacksSomething = false;
    // Goes through all materials even after finding a move, so that those at hand are reserved for
    // this dish.
    for (const int material : recipe.MaterialIDList()) {
        if (std::ranges::count(instrument->containingMaterialList, material)) continue;
        const Plan plan = Get(material);
        // Later materials overwrite earlier ones, so the last that is ready goes in. The next
        // choice sees it inside and turns to another.
        if (plan.ready) putIn = Drag(*plan.ready, *instrument);
        if (!prepare) prepare = plan.move;
        lacksSomething |= !plan.ready;
    }
    // While anything is missing, `putIn` is dropped and only the preparing goes on.
    if (lacksSomething) return {.move = prepare};
    if (putIn) return {.move = putIn};
    // Nothing is missing and nothing is left to put in, so all materials are inside and cooking
    // can start.
    return {.move = [=, this] {
        Select(*instrument);
        Tap(*Form().gameBottomBar->cookingArea->startCookButton);
    }};
}

// Materials that wait for a dish that no order asks for any more would block the instrument.
EagerPlayer::Move EagerPlayer::EmptyUnlessWanted(PropLogic& instrument) {
    // An order wants the contents if everything inside belongs to the recipe of one of its dishes.
    // If only part of it fits, that recipe could not be cooked with it.
    const auto isWanted = [&](const MergeItemData& item) {
        auto* recipe = TableOf<DTMergeLevelGoodsCooking>()->GetDataRowFromProductID(item.itemID);
        return recipe && std::ranges::all_of(instrument.containingMaterialList, [&](int material) {
                   return std::ranges::count(recipe->MaterialIDList(), material) > 0;
               });
    };
    for (const int order : OpenOrders())
        if (std::ranges::any_of(GameManager::MergeTask->GetRow(order)->RecipeItemDataList(),
                                isWanted))
            return {};
    // What is taken out needs a square to land on.
    if (Board().GetEmptySquareNum() == 0) return {};
    return [&instrument, this] {
        Select(instrument);
        // Takes out one material for each move and leaves the loop at once. The next choice
        // decides anew whether the rest has to go too.
        for (const auto& slot : Form().gameBottomBar->cookingArea->props)
            if (slot->takeOutVisual->IsActive()) return Tap(*slot->takeOutButton);
    };
}

// ---- The finger

EagerPlayer::Move EagerPlayer::Use(PropLogic& prop) {
    // The first tap only selects a prop and the second one uses it, so both are needed.
    return [&prop, this] {
        Select(prop);
        game.Tap(PointOf(prop));
    };
}

EagerPlayer::Move EagerPlayer::Drag(const PropLogic& prop, const PropLogic& onto) {
    return [&prop, &onto, this] { game.Drag(PointOf(prop), PointOf(onto)); };
}

void EagerPlayer::Select(const PropLogic& prop) {
    // A tap on a prop that is already selected would use it instead.
    if (prop.IsSelected()) return;
    game.Tap(PointOf(prop));
    game.Pass(Breath);
}

void EagerPlayer::Tap(const Component& widget) {
    // A tap on a hidden widget would land on whatever lies there, so this fails early and names
    // it.
    if (!widget.IsActive()) throw std::runtime_error(widget.GetName() + " cannot be seen");
    game.TapOn(widget.GetObject());
    game.Pass(Breath);
}

// A unit may leave the row before it is reached: the time of some is over as the date changes.
void EagerPlayer::TapInOrderBar(const Component& widget) {
    constexpr float Reach = 400;
    // The reference becomes empty when the unit is destroyed, which is why the loop and the last
    // tap ask it again.
    const Ref<const Component> target = &widget;
    const Vector2 middle = GameRun::PointOf(Form().gameTopBar->GetObject());
    for (int swipes = 0; swipes < 5 && target; ++swipes) {
        const float away = GameRun::PointOf(target->GetObject()).x - middle.x;
        // Close enough is anywhere on the screen but the outer 20 units. With a middle of 540, a
        // card 700 to the right is dragged left by 400, and the remaining 300 is below 520, so the
        // swiping ends.
        if (std::abs(away) < middle.x - 20) break;
        game.Drag(middle, middle - Vector2(std::clamp(away, -Reach, Reach), 0), 1);
        game.Pass(2);
    }
    // A unit that has gone is no error here: nothing is tapped and the next choice starts from the
    // new state.
    if (target && target->IsActive()) Tap(*target);
}

void EagerPlayer::Serve(int orderId) {
    // Looks the card up anew at each call, as its unit may have no instance yet or may not show
    // the button. It returns null until all of that is there, which lets Until wait for it.
    const auto button = [=]() -> const Button* {
        const MergeBarUnitLogic* unit = Form().gameTopBar->FindTaskUnit(orderId);
        const auto* card = unit && unit->GetInstance() ? unit->As<MergeTaskUnit>() : nullptr;
        return card && card->claimButton->IsActive() ? card->claimButton.Get() : nullptr;
    };
    game.Pass(1.5);  // its card comes to the front
    if (!game.Until(button))
        throw std::runtime_error(Format("order {0} cannot be served", orderId));
    TapInOrderBar(*button());
    game.Pass(3);
}

void EagerPlayer::TakeWaitingProp() {
    const MergeTopBar& bar = *Form().gameTopBar;
    // The unit may be gone for a moment while the bar is rebuilt.
    if (!game.Until([&] { return bar.GetAdditionalPropUnit(); }))
        throw std::runtime_error("the reward area cannot be seen");
    TapInOrderBar(*bar.GetAdditionalPropUnit()->button);
    // From some level on the tap unfolds a list of all that waits.
    for (const UISingleItem* slot : bar.GetObject().FindAllBeneath<UISingleItem>()) {
        // Only slots inside the unfolded list count, not those on the order cards. If there are
        // none, the first tap has already taken the prop.
        if (!slot->IsActive() || !slot->GetObject().FindAbove<AdditionalPropDetailArea>()) continue;
        Tap(*slot);
        break;
    }
    // The list stays open if more is waiting, and it would catch the next taps meant for the
    // board.
    CloseRewardList();
}

// It hangs down over the board.
bool EagerPlayer::CloseRewardList() {
    const AdditionalPropUnit* area = Form().gameTopBar->GetAdditionalPropUnit();
    // The result tells AnswerScreen whether there was anything to close.
    if (!area || !area->additionalPropDetailArea->IsOpen()) return false;
    Tap(*area->button);
    return true;
}

void EagerPlayer::GetBackToTheBoard() {
    for (int answers = 0; answers < 60; ++answers) {
        game.Pass(Breath);
        // Taps do nothing useful under a mask, so it is waited for first. One that lasts 15
        // seconds is taken for a hang.
        if (!game.Until([] { return !Screens::IsMasked(); }, 15))
            throw std::runtime_error("masked: " + GameManager::UI->PrintGlobalMaskState());
        // All three must hold at once: no screen left to answer, no guide step open and every prop
        // at rest. Otherwise the next move would work with a board that is still changing.
        if (!AnswerScreen() && GameRun::OpenStep().empty() && Board().CheckAllPropStatic()) return;
    }
    throw std::runtime_error("the board does not come to rest: " + GameRun::OpenStep());
}

// False when there is none but the board.
bool EagerPlayer::AnswerScreen() {
    const GameUIComponent& ui = *GameManager::UI;
    // The order of these cases counts: a guide step comes first, because it may demand one certain
    // tap and leave the others without effect.
    if (Pupil::Follow(game)) return true;
    if (RewardManager::Instance().BlocksBoard()) {
        TapRewards(game);
    } else if (ui.IsShown<RoyalPassMainMenu>()) {
        const RoyalPassMainMenu& menu = *ui.GetUIForm<RoyalPassMainMenu>();
        // Looks only at the column one below the player's level. If there is nothing to claim in
        // it, the menu is closed, so rewards further back stay unclaimed.
        const RoyalPassColumn* column = menu.FindColumn(GameManager::PlayerData->GetLevel() - 1);
        if (menu.InAnim()) {
            game.Tap(Anywhere);
        } else {
            Tap(column && column->CanClaim(false) ? *column->leftRewardClaimButton
                                                  : *menu.closeButton);
        }
    } else if (ui.IsHasFormInGroup("PopupUI") || ui.IsHasFormInGroup("CenterAboveUI")) {
        // Kept as a reference, since going back may destroy the popup. If it is still on top
        // afterwards, it did not accept that answer.
        const Ref<UIForm> popup = Visitor::TopForm();
        if (popup && popup->IsAvailable()) game.Back();
        game.Pass(Breath);
        if (popup == Visitor::TopForm()) Visitor(game).Settle();  // it wants one of its buttons
    } else if (const UIForm* top = Visitor::TopForm(); top && top->UIFormName != "MergeMainBoard" &&
                                                       top->UIFormName != "MapTopPanelManager") {
        Visitor(game).Settle();
    } else if (!ui.IsShown<MergeMainBoard>()) {
        MainBoard::Open(game);
    } else {
        // On the bare board only the reward list can still be in the way. Without it this is
        // false, which ends the loop in GetBackToTheBoard.
        return CloseRewardList();
    }
    return true;
}
