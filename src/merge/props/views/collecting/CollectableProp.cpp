/*
 * Turns a tap on a prop into something the player owns. Initialize looks up what the prop holds,
 * and OnClick then lets the tap through a fixed row of checks: contents, the pre-collect question,
 * the converter, and at last Collect. Collect credits the item through the first row of Kinds that
 * fits, or else as an event's score, and tells the order bar and the live event before the prop is
 * released and the board saved. The confirm menu enters through ConfirmCollectFromPreCollectMenu,
 * which runs the same tap again with the question switched off.
 */
#include "merge/props/views/collecting/CollectableProp.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropFlight.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/collecting/CollectFlights.h"
#include "merge/ui/routes/collectables/ActivityPreCollectConfirmMenu.h"
#include "player/PlayerDataComponent.h"
#include "player/PlayerHooks.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseExtension.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"

namespace {
// Holds the prop by reference, so it is good only for the length of the Credit call. Collect
// releases the prop after that.
struct Collected {
    MergeItemData item;
    const PropLogic& prop;
    Vector2 place;
};

void CreditScore(const Collected& what, const ActivityBoardKind::Score& score) {
    score.collect(what.prop.propId, what.item.itemNum);
    CollectFlights::FlyScore(what.item, what.prop.propId, score, what.place);
}

void CreditAsReward(const Collected& what) {
    RewardManager::Instance().AddRewardWithoutAnim(what.item, "CollectableProp");
}

// The first that fits. What no row fits is an event's score, or is credited by the feature whose unit
// stands in the order bar.
struct Kind {
    // The question is a member function of the item, so a row needs no code of its own to be
    // matched. Rows are asked from top to bottom, and an item that fits two of them is credited by
    // the upper one alone.
    bool (MergeItemData::*fits)() const;
    void (*credit)(const Collected& what);
};
constexpr Kind Kinds[] = {
    {&MergeItemData::IsCoin,
     [](const Collected& what) {
         GameManager::PlayerData->AddCoin(what.item.itemNum);
         FirebaseExtension::RecordCoinGet("CoinPile", what.item.itemNum);
         CollectFlights::FlyShares(what.item, what.place);
     }},
    {&MergeItemData::IsEnergy,
     [](const Collected& what) {
         GameManager::PlayerData->AddEnergy(what.item.itemNum,
                                            PlayerDataComponent::EnergySource::Collected);
         FirebaseExtension::RecordEnergyGet("EnergyPile", what.item.itemNum);
         CollectFlights::FlyShares(what.item, what.place);
     }},
    {&MergeItemData::IsDiamond,
     [](const Collected& what) {
         GameManager::PlayerData->AddDiamond(what.item.itemNum);
         FirebaseExtension::RecordDiaGet("DiaPile", what.item.itemNum);
         CollectFlights::FlyShares(what.item, what.place);
     }},
    {&MergeItemData::IsAccelerateItem,
     [](const Collected& what) {
         PlayerDataComponent& player = *GameManager::PlayerData;
         // The setter takes the new total, not a difference, so the amount is added to the present
         // count first.
         player.SetAccelerateItem(AddSaturated(player.GetAccelerateItem(), what.item.itemNum));
         CollectFlights::FlyShares(what.item, what.place);
     }},
    {&MergeItemData::IsFullBoardAccelerateItem,
     [](const Collected& what) {
         // Counts one use for each prop collected, whatever its amount. The speed-up itself needs
         // the square the prop stands on, which is why crediting has to come before the release.
         RunHooks(QuestCounters(), TaskPassTaskType::GeneratorSpeedUp_10, 1);
         if (const Square* square = what.prop.GetSquare())
             GameManager::Merge->FullBoardAccelerate(*square, what.item.itemNum);
     }},
    {&MergeItemData::IsParrotActivityToken, CreditAsReward},
    {&MergeItemData::IsLotteryWheelV2Token, [](const Collected& what) {
         CreditAsReward(what);
         CollectFlights::FlyShares(what.item, what.place);
     }}};

void Credit(const Collected& what) {
    // A null question fits nothing, so an event without isScore is passed over instead of being
    // called.
    const auto fits = [&](auto question) { return question && (what.item.*question)(); };
    for (const Kind& kind : Kinds)
        if (fits(kind.fits)) return kind.credit(what);
    for (const ActivityBoardKind& event : AllActivityBoards())
        if (fits(event.score.isScore)) return CreditScore(what, event.score);
}
}  // namespace

void CollectableProp::Initialize(PropLogic& logic) {
    // Both fields are set anew for the prop given here, so a confirmation left over from an
    // earlier one can't carry over to it.
    DefaultProp::Initialize(logic);
    skipPreCollectConfirm = false;
    itemToCollect = ItemOf(logic.propId);
}

// Empty when the table or the row is missing. OnClick logs that case and collects nothing.
std::optional<MergeItemData> CollectableProp::ItemOf(int propId) {
    const auto* table = TableOf<DTMergeLevelGoodsCollect>();
    const LevelGoodsCollectData* row = table ? table->GetDataRow(propId) : nullptr;
    if (!row) return std::nullopt;
    return MergeItemData(MergeItemDataType::Item, row->itemId, row->amount);
}

bool CollectableProp::IsPreCollectSeries(const PropLogic* prop) {
    return prop && prop->propData && IsPreCollectSeries(prop->propData->Series);
}

bool CollectableProp::ShouldShowPreCollectConfirm() const {
    // Last means that the prop has a route and no neighbour one step further on it. A prop without
    // route data is therefore not last, and the player is asked about it too.
    const bool isLast = GameManager::Merge->GetMergeRouteData(propLogic->propId) &&
                        propLogic->GetNeighbourOnRoute(1) == 0;
    return IsPreCollectSeries(propLogic.Get()) && !isLast && itemToCollect &&
           itemToCollect->itemNum >= 1;
}

void CollectableProp::ConfirmCollectFromPreCollectMenu() {
    // Must be set before OnClick, which reads it. All the other checks run again, so a converter
    // can still take the prop after the player has agreed.
    skipPreCollectConfirm = true;
    OnClick();
}

bool CollectableProp::OnClick() {
    if (!itemToCollect) {
        Log::Error("CollectableProp OnClick itemToCollect == null");
        return true;
    }
    // A prop of these series with an amount of 0 stays on the board: the tap ends here, without a
    // question.
    if (IsPreCollectSeries(propLogic.Get()) && itemToCollect->itemNum < 1) return true;
    if (ShouldShowPreCollectConfirm() && !skipPreCollectConfirm) {
        GameManager::UI->ShowUIFormWithGlobalMask<ActivityPreCollectConfirmMenu>({}, {}, propLogic);
        return true;
    }
    // Cleared before the converter is asked, so one confirmation covers one tap even if that tap
    // collects nothing.
    skipPreCollectConfirm = false;
    if (!IsTakenByConverter()) Collect();
    return true;
}

// Things that a converter takes can be collected only while their event still counts them.
bool CollectableProp::IsTakenByConverter() {
    // True means that Collect must not run, whether or not a converter was found. Props of other
    // types leave here at once.
    if (propLogic->propData->propType != PropType::Convertable_33) return false;
    const MergeComponentType board = GameManager::Merge->RecentType;
    if (board == MergeComponentType::MainBoard_1) {
        Log::Error("Type33 Prop Appear In MainBoard?");
        return true;
    }
    const ActivityBoardKind* event = FindActivityBoard(board);
    // While the event still runs, or if it has no isOver to ask, the prop is collected like any
    // other.
    if (!event || !event->isOver || !event->isOver()) return false;
    for (auto& prop : GameManager::Merge->GetAllProps()) {
        // The first converter that is free to act and names this prop gets it. isMaxLevel belongs
        // to the tapped prop, so one below the top level skips every converter and ends at the
        // hint below.
        if (!propLogic->isMaxLevel || !prop || prop->propData->propType != PropType::Converter_32 ||
            prop->IsImmovable() || prop->IsPetrified() || !prop->propData->Names(propLogic->propId))
            continue;
        PropFlight::Start(
            *propLogic, *prop, GlobalMaskReason::WishActivityBoardConvertableAutoFly,
            [](PropLogic& flying, PropLogic& converter) { converter.TryUseConverter(flying); });
        return true;
    }
    if (const Square* square = propLogic->GetSquare())
        UIExtension::ShowWeakHint("UI.WishActivity.Convertable",
                                  square->GetTransform().GetPosition());
    return true;
}

void CollectableProp::Collect() {
    // Local copies, so that the steps below don't depend on the fields of this view while other
    // code is called and the prop is released.
    const Ref<PropLogic> prop = propLogic;
    const MergeItemData item = *itemToCollect;
    Credit({item, *prop, GetTransform().GetPosition()});
    // The units are told while the prop is still on the board, because they are handed the
    // transform of its image.
    for (auto* unit :
         CustomContentBehaviourCollection::Instance().GetActiveBehaviours<MergeBarUnitBehaviour>())
        Safely("an order-bar unit",
               [&] { unit->OnGetRewardFromMainBoard(item, image->GetTransform()); });

    const ActivityBoardKind* event = FindLiveActivityBoard();
    if (event && event->rewardCollected && item.itemNum >= 1) event->rewardCollected(prop->propId);
    // The order counts: the prop leaves first, so that the saved map no longer holds it and could
    // not give it out twice, and listeners hear of the change last.
    GameManager::Merge->ReleaseProp(prop.Get(), true);
    GameManager::Merge->SavePropDistributedMap();
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
}
