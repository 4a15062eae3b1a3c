/*
 * Registers the carousel's parts with the game's content collection: the skinned atlas, the map
 * entrance, the token reward on orders, the order bar unit, the map popups and the skin of the
 * final reward panel. Their filters and name modifiers are functions that ask the model whenever
 * they run, so this code keeps no copy of the period's state. Some popup filters also move the
 * model on: they settle the activity first, and the start filter tries to begin a period. Open is
 * the shared way into the panels, and the asset name functions choose which period's skin a name
 * gets.
 */
#include "events/wheelv2/LotteryWheelV2Behaviours.h"

#include <optional>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/orderbar/TokenOrderHook.h"
#include "events/wheelv2/DTLotteryWheelV2.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "framework/assets/DynamicAtlasKey.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/ProcessType.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/RewardPanelType.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/IMapTopPanel.h"
#include "plugins/MapBehaviours.h"
#include "plugins/Question.h"
#include "plugins/RewardBehaviours.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/orderbar/MergeTopBarActivityRewardRoute.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/widgets/prompts/PromptBox.h"

namespace Wheel = LotteryWheelV2Behaviours;

namespace {
using OncePopup = LotteryWheelV2Model::OncePopup;

LotteryWheelV2Model& Model() {
    return LotteryWheelV2Model::Instance();
}

// For filters that must not judge by old flags: the activity is settled first, and only then does
// the caller read the model.
LotteryWheelV2Model& Settled() {
    Model().SettleActivity();
    return Model();
}

// Without a schedule the bare name is the answer. With a suffix of "_A", "LotteryWheelV2Panel"
// becomes "LotteryWheelV2Panel_A".
std::string WithSkin(const std::string& name, const LotteryWheelV2Schedule* schedule) {
    return schedule ? name + schedule->suffix : name;
}

// Nothing of the last period is still to be shown.
bool IsActivityFullyEnded() {
    const LotteryWheelV2Model& model = Model();
    if (!model.HasCurrent()) return true;
    // It is the stored flag that counts here, not the clock: a period whose end has passed still
    // blocks the preview until it has been settled.
    if (!model.Data.ended || model.HasPendingEndPopup() || model.HasLastChance() ||
        model.HasPendingShopLastChancePopup())
        return false;
    // The current process step is asked besides the flags, so a farewell popup that is still
    // running holds the preview back whatever its flag says by then.
    const auto isPlaying = [](ProcessType step) {
        return GameManager::Process->CurrentProcessName() == EnumName(step);
    };
    return !isPlaying(ProcessType::LotteryWheelV2EndPopup) &&
           !isPlaying(ProcessType::LotteryWheelV2LastChancePopup) &&
           !isPlaying(ProcessType::LotteryWheelV2ShopLastChancePopup);
}

// A filter with side effects. Settling comes before the start, because a new period is refused
// while the old one is not marked as ended. Reading Active afterwards covers both a period begun
// just now and one that was already running without its popup.
bool NeedStartPopup() {
    Settled().TryStartActivity();
    return Model().Active() && !Model().Data.startPopupShown;
}

// Looks again whenever the wheel changes.
class LotteryWheelV2EntranceBehaviour : public GeneralMapTopEntranceBehaviour {
public:
    using GeneralMapTopEntranceBehaviour::GeneralMapTopEntranceBehaviour;

    void OnInit(IMapTopPanel& panel, SceneObject& column) override {
        GeneralMapTopEntranceBehaviour::OnInit(panel, column);
        // Ends the subscription of an earlier OnInit, so a repeated one does not leave two
        // handlers for the same event.
        shown.Retire();
        GameManager::Event->Subscribe<LotteryWheelV2ChangedEventArgs>(
            On(shown, [this] { TryInitObject(true); }));
    }
    void OnRelease() override {
        // Comes before the base class lets go of its objects, so that no change event reaches
        // TryInitObject on a released entrance.
        shown.Retire();
        GeneralMapTopEntranceBehaviour::OnRelease();
    }

private:
    Living shown;
};

std::optional<MergeItemData> TokensOf(const MergeTaskData& order) {
    const int tokens = Model().TokensFor(order.Score2);
    // An order worth less than one token gets no token reward at all, rather than one with a count
    // of zero.
    if (tokens < 1) return std::nullopt;
    return MergeItemData::LotteryWheelV2Token(tokens);
}

class LotteryWheelV2MergeBarUnitBehaviour : public GeneralMergeBarUnitBehaviour {
public:
    using GeneralMergeBarUnitBehaviour::GeneralMergeBarUnitBehaviour;

    RewardRoute TryGetTopBarRewardRoute(const MergeItemData& reward) override {
        if (!reward.IsLotteryWheelV2Token() || !Model().Active()) return nullptr;
        MergeTopBar* bar = MergeTopBar::Find();
        // The route needs a unit to fly to, so a missing one is created on the spot. The bar's
        // layout is refreshed only when that creation succeeded.
        if (bar && !GetUnit() && TryInitMergeBarUnit(*bar)) bar->DeferRefreshLayout();
        return TryCreateTopBarRewardRoute(reward, true);
    }
    void OnGetRewardFromTopBar(const MergeItemData& reward, Transform& source) override {
        TryStartTopBarRewardRouteCollection(reward, source);
    }
};

// The only way left to what the player still has there, so it counts once it was left by choice.
ShowAction NotedWhenLeft(OncePopup popup) {
    // The popup is recorded when its form has finished hiding, not when it appears. If the game
    // closes while the form is open, nothing has been recorded and the popup stays due. The inner
    // action captures the popup by value because it runs long after this function has returned.
    return Always([popup](UIForm& form) {
        form.onHideCompleteAction.Append(Always([popup] { Model().RecordPopup(popup); }));
    });
}

// The priorities step down from 1202 for the end popup, through the two last chances, to 1199 for
// the start and 1198 for the preview. The three farewells use AssetNameModifier because they
// belong to the stored period, even though it is over; the predictor could give them the skin of
// the next one. Start and preview share a panel and use the predictor.
std::vector<PopupRow> MapPopups() {
    return {
        {.type = ProcessType::LotteryWheelV2StartPopup,
         .priority = 1199,
         .panelName = "LotteryWheelV2OpenPanel",
         .filters = {NeedStartPopup},
         .assetNameModifiers = {Wheel::AssetNamePredictor}},
        {.type = ProcessType::LotteryWheelV2PreviewPopup,
         .priority = 1198,
         .panelName = "LotteryWheelV2OpenPanel",
         .maxPopupLimit = 2,
         .filters = {[] { return !Model().PreviewPopupShown() && IsActivityFullyEnded(); }},
         .assetNameModifiers = {Wheel::AssetNamePredictor}},
        {.type = ProcessType::LotteryWheelV2LastChancePopup,
         .priority = 1201,
         .panelName = "LotteryWheelV2PaidPoolPanel",
         .onPopupShown = NotedWhenLeft(OncePopup::LastChance),
         .filters = {[] { return Settled().HasLastChance(); }},
         .assetNameModifiers = {Wheel::AssetNameModifier}},
        {.type = ProcessType::LotteryWheelV2EndPopup,
         .priority = 1202,
         .panelName = "LotteryWheelV2EndPanel",
         .filters = {[] { return Settled().HasPendingEndPopup(); }},
         .assetNameModifiers = {Wheel::AssetNameModifier}},
        {.type = ProcessType::LotteryWheelV2ShopLastChancePopup,
         .priority = 1200,
         .panelName = "LotteryWheelV2ShopPanel",
         .onPopupShown = NotedWhenLeft(OncePopup::ShopLastChance),
         .filters = {[] { return Settled().HasPendingShopLastChancePopup(); }},
         .assetNameModifiers = {Wheel::AssetNameModifier}},
    };
}
}  // namespace

void Wheel::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<DynamicAtlasBehaviour>(DynamicAtlasKey::LotteryWheelV2Atlas,
                                       [] { return Model().GetDynamicAtlasName(); });
    content.Add<LotteryWheelV2EntranceBehaviour>(
        MapEntranceRow{.position = CustomContentMapTopEntrancePosition::Left,
                       .assetName = "LotteryWheelV2MapTopEntrance",
                       .filters = {MapEntranceAvailable},
                       .assetNameModifiers = {AssetNamePredictor}});
    content.Add<TokenOrderHook>([] { return Model().Active(); }, TokensOf);
    // The plain modifier is enough for this unit, since its filter admits it only during an active
    // period.
    content.Add<LotteryWheelV2MergeBarUnitBehaviour>("LotteryWheelV2MergeBarUnit", false,
                                                     Filters{[] { return Model().Active(); }},
                                                     AssetNameModifiers{AssetNameModifier});
    // The returned vector lives until the loop ends, so its rows can be moved out.
    for (PopupRow& row : MapPopups()) content.Add<GeneralMapTopPopupBehaviour>(std::move(row));
    content.Add<RewardPanelDistinctionBehaviour>(AssetNameModifier,
                                                 RewardPanelType::LotteryWheelV2FinalRewardPanel);
}

std::string Wheel::AssetNameModifier(const std::string& name) {
    return WithSkin(name, Model().Schedule());
}

// The player's running period comes first, then the announced one. The last resort is the table's
// row for the present moment, which matters when a period is open by date but the player has not
// started it. If there is no such row either, the name stays bare.
std::string Wheel::AssetNamePredictor(const std::string& name) {
    if (Model().Active()) return AssetNameModifier(name);
    if (const auto* next = Model().PreviewSchedule()) return WithSkin(name, next);
    return WithSkin(name, DTLotteryWheelV2::Get().GetCurrentSchedule(Model().Now()));
}

// The preview waits until the farewells of the old period are through; an active period needs no
// such check.
bool Wheel::MapEntranceAvailable() {
    return Model().Active() || (Model().PreviewSchedule() && IsActivityFullyEnded());
}

// Does nothing when there is neither an active period nor a preview.
void Wheel::Open() {
    if (Model().Active())
        GameManager::UI->ShowUIFormWithGlobalMask(AssetNameModifier("LotteryWheelV2Panel"));
    else if (Model().PreviewSchedule())
        GameManager::UI->ShowUIFormWithGlobalMask(AssetNamePredictor("LotteryWheelV2OpenPanel"));
}

AssetRequest Wheel::ApplyTokenTipsSprite(PromptBox& promptBox, Action<> loaded) {
    Image* image = promptBox.box->GetObject().Find<Image>();
    // Without an image there is nothing to load: the caller gets an empty request and loaded is
    // not called.
    if (!image) return {};
    return Assets::Load(AssetKind::Picture, AssetNamePredictor("LotteryWheelV2Atlas") + "[tips]",
                        On(image, [=](const AssetRequest& answer) {
                            // A failed load leaves the box's picture as it was and does not call
                            // loaded.
                            if (!answer.Succeeded()) return;
                            image->SetPicture(answer.GetPicture());
                            loaded();
                        }));
}
