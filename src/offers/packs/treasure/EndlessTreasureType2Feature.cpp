// The seashells: the endless treasure of the map.
#include "engine/motion/Sequence.h"
#include "engine/scene/Transform.h"
#include "framework/events/CommonEventType.h"
#include "framework/steps/ProcessType.h"
#include "merge/props/views/collecting/CollectFlights.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferRows.h"
#include "offers/packs/treasure/EndlessTreasureModels.h"
#include "offers/packs/treasure/EndlessTreasureTables.h"
#include "offers/packs/treasure/TreasurePanel.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/popups/EnergyPackLeaveWithoutPurchaseBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "plugins/popups/UnclaimedRewards.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/UIEasyAnim.h"

namespace {
constexpr const char* Panel = "EndlessTreasureType2PackPanel";
constexpr auto StatusChange = CommonEventType::EndlessTreasureType2StatusChange;

EndlessTreasureType2Model& Model() {
    return EndlessTreasureType2Model::Instance();
}

// The schedule is asked for at each call, so a name follows a change of schedule. With none
// running the plain name is returned.
std::string EndlessTreasureThemePredictor(const std::string& name) {
    return Model().CurrentSchedule() ? name + Model().CurrentSchedule()->suffix : name;
}

bool IsUnlocked() {
    // Both bounds are exclusive: level 5 in wave 3 is the first that passes.
    return Offers::ShownLevel() > 4 && Offers::Wave() > 2;
}

// A due popup is enough by itself, even while ActivityAvailable is still false; the chain is then
// begun by onPopupReady or by CanOpen.
bool IsOnOffer() {
    return Model().GetNeedPopup() || (Model().ActivityAvailable() && !Model().IsExhausted());
}

class EndlessTreasureType2PackEntrance : public OfferEntrance {
public:
    std::int64_t EndTime() const override {
        // This end comes from the schedule that the table has running now, while the panel counts
        // down to the EndTime of the chain.
        return Model().CurrentSchedule() ? Model().CurrentSchedule()->EndMomentTimeStamp() : 0;
    }
    std::string PopupPanelName() const override { return EndlessTreasureThemePredictor(Panel); }

protected:
    int WaitingCount() const override {
        // Passing false only looks, so asking for the count does not move the chain. The result is
        // 1 however many rewards wait.
        return Model().GetAvailableFreeRewards(false).empty() ? 0 : 1;
    }
};

// LocksOffers is not overridden, so an offer whose turn has come shows an open lock before it is
// bought, and its claim does not wait for a lock to come off.
class EndlessTreasureType2PackPanel : public TreasurePanel {
public:
    Ref<Transform> titleTransform, track;
    FIELDS_AFTER(EndlessTreasureType2PackPanel, TreasurePanel, titleTransform, track)

protected:
    TreasureChain& Chain() override { return Model(); }
    std::string Source() const override { return "EndlessTreasureType2"; }
    std::string LockedHint() const override { return "WeakHint.ClaimPreviousOfferToUnlock"; }

    bool CanOpen() override {
        // The chain has to be started first, because the check of the base needs a current step.
        // This also serves openings that do not come through the popup row and its onPopupReady.
        if (!Model().ActivityAvailable()) Model().StartCurrentActivity();
        return Model().ActivityAvailable() && TreasurePanel::CanOpen();
    }

    void OnOpen(const Value& userData) override {
        // The base goes first: it puts the slots back on their places at full size, and the
        // entrance below animates those same transforms.
        TreasurePanel::OnOpen(userData);
        Model().RecordPopup();
        std::vector<Transform*> cards;
        // Slots are taken in their present order, which MoveForward may have rotated, so the card
        // of the current step is first in the list.
        for (auto& slot : slots) cards.push_back(&slot->GetTransform());
        Sequence entrance =
            UIEasyAnim::InitOffersAppearanceSequence(*titleTransform, closeButton.Get(), cards);
        // The track starts without width and widens between 0.333 and about 0.533 seconds.
        track->SetScale({0, 1});
        entrance.Insert(0.333f, Motion::ScaleX(*track, 1, 0.2f));
        // The sequence is tied to this showing, so that closing the panel early does not leave it
        // running on the cards. The handler holds its own copy, and Kill needs that copy to be
        // mutable.
        Showing().AtEnd(Always([entrance]() mutable { entrance.Kill(true); }));
    }

    // Replaces the flight of the base and, unlike it, leaves the item row visible. Reward i starts
    // at from[i], so there must be at least as many positions as rewards.
    void FlyRewards(const std::vector<MergeItemData>& rewards,
                    const std::vector<Vector2>& from) override {
        for (std::size_t i = 0; i < rewards.size(); ++i)
            CollectFlights::FlyClaimed(rewards[i], from[i]);
    }

    void OnCloseClicked() override {
        Model().RecordPopup();
        HideThisForm();
    }
};

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    OfferRows::AddEntrance(content, "EndlessTreasureType2PackEntrance",
                           [] { return IsOnOffer() && IsUnlocked(); }, {StatusChange},
                           {&EndlessTreasureThemePredictor});
    // The panel name is given without suffix, and the modifier adds that of the running schedule.
    // The filter decides on the popup before onPopupReady has begun the chain.
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::CheckEndlessTreasureType2PackStart,
                 .priority = 41,
                 .panelName = Panel,
                 .remote = true,
                 .isPack = true,
                 .maxPackPopupLimit = 1,
                 .maxPopupLimit = 2,
                 .onPopupReady = [] { Model().StartCurrentActivity(); },
                 .filters = {[] { return Model().GetNeedPopup() && IsUnlocked(); }},
                 .assetNameModifiers = {&EndlessTreasureThemePredictor}});
    content.Add<GeneralUnclaimRewardPanelPopup>(UnclaimedRewardRow{
        .type = ProcessType::CheckEndlessTreasureType2PackEnd,
        .priority = 42,
        .availableRewardHandler =
            [] {
                // Here true moves the chain past what it returns, so the same rewards are not
                // handed out a second time.
                return OfferRows::Paid(Model().GetAvailableFreeRewards(true),
                                       "EndlessTreasureType2 Unclaimed Rewards");
            },
        .filters = {[] {
            // Only looks, with false. If the filter took the rewards, the handler would find
            // nothing left to pay. It also waits until the activity is no longer available, since
            // until then the player can claim in the panel.
            return !Model().ActivityAvailable() && !Model().GetAvailableFreeRewards(false).empty();
        }}});
    const auto offer = [] {
        // Worked out when the offer is made, not when the behaviour is added, because the suffix
        // depends on the schedule of that moment.
        const std::string name = EndlessTreasureThemePredictor(Panel);
        if (IsReadyOrOnItsWay(name, true)) GameManager::UI->ShowUIFormWithGlobalMask(name);
    };
    content.Add<EnergyPackLeaveWithoutPurchaseBehaviour>(&IsOnOffer, offer, 10);
}
}  // namespace

void AddEndlessTreasureType2(Feature& treasure) {
    treasure.Table<DTEndlessTreasureType2Schedule>();
    treasure.Model<EndlessTreasureType2Model>();
    treasure.Classes<EndlessTreasureType2PackEntrance, EndlessTreasureType2PackPanel>();
    treasure.Behaviours(GetCustomContentBehaviour);
    // Keys reach the chain as credited items: the first function picks out the keys of this
    // treasure, the second stores their package. KeyExisted can then find it, and RecordTakeReward
    // spends it when the step is claimed.
    treasure.Credits(
        [](const MergeItemData& item) {
            return item.IsIAPKey() && item.GetEndlessTreasureType2Key() > 0;
        },
        [](const MergeItemData& key, const std::string&, bool) {
            Model().AddKey(key.GetEndlessTreasureType2Key());
        });
    treasure.OnScheduleRepair([] { Model().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
}
