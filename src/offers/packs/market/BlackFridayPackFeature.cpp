// Market week: its stall, its entrance and its last chance.
#include <algorithm>

#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/CommonEventType.h"
#include "framework/steps/ProcessType.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferFlow.h"
#include "offers/kit/OfferRows.h"
#include "offers/kit/PackPopup.h"
#include "offers/packs/market/BlackFriday2025PackModel.h"
#include "player/items/GameExtension.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "services/language/LocalizedText.h"
#include "services/language/NumberText.h"
#include "tables/ProductNameType.h"
#include "ui/GlobalMaskReason.h"
#include "ui/bars/CountUpBar.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/entrance/EntranceFlyObject.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/popups/Popup.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/PopIn.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/sliders/SimpleSlider.h"

namespace {
// Both map rows and the reconsider button of the last-chance popup open the stall by this name, so
// they all lead to the same form.
constexpr const char* Stall = "BlackFriday2025PackPopUp";
constexpr int MaxPhase = BlackFriday2025PackModel::MaxPhase;

BlackFriday2025PackModel& Model() {
    return BlackFriday2025PackModel::Instance();
}

// The map button of the run. It takes its end time, its badge and the energy that flies in from
// the model and keeps no state of its own.
class BlackFriday2025PackEntrance : public OfferEntrance {
public:
    Ref<Transform> scaleBody;
    Ref<NormalEntranceFlyObject> flyObject;
    Ref<Particles> punchParticle;
    FIELDS_AFTER(BlackFriday2025PackEntrance, OfferEntrance, scaleBody, flyObject, punchParticle)

    std::int64_t EndTime() const override { return Model().EndTime(); }

    // The energy that was spent since the last visit flies in.
    bool OnFlyObject() override {
        // False means that nothing flies. A gain of 0 is turned away here, so ShowGain gets at
        // least 1.
        if (!Model().ShowEntrance() || Model().Data.needToFlyEnergyNum < 1) return false;
        flyObject->ShowGain(Model().TakeEnergyToFly(), *scaleBody,
                            On(this, [this] { punchParticle->Play(); }));
        return true;
    }

protected:
    int WaitingCount() const override { return Model().Data.needToPopNextTime ? 1 : 0; }
};

// The stall draws what the player saw last and then moves to the present state. What it sells
// follows the phase in the model, even while the older phase is still on screen.
class BlackFriday2025PackPopUp : public PackPopup {
public:
    Ref<SimpleSlider> energySlider;
    Ref<SceneObject> notMaxPhaseRoot, maxPhaseRoot, recentOffTag, formerPriceRoot;
    Ref<Text> recentOffText, formerPriceText;
    Ref<LocalizedText> maxOffLocalize;
    Ref<Particles> tagHitEffect;
    Ref<Skeleton> stall;
    FIELDS_AFTER(BlackFriday2025PackPopUp, PackPopup, energySlider, notMaxPhaseRoot, maxPhaseRoot,
                 recentOffTag, formerPriceRoot, recentOffText, formerPriceText, maxOffLocalize,
                 tagHitEffect, stall)

protected:
    // Without a run, or after the purchase, this is None. Otherwise the package comes from phaseID
    // and not from observedPhaseID, so a phase that was just reached counts at once.
    ProductNameType Product() override {
        return StillStands() ? Model().GetPackage(Model().Data.phaseID) : ProductNameType::None;
    }

    std::int64_t EndTime() override { return Model().EndTime(); }
    // The schedule is asked first because asking can begin or end a run, and everBought has to be
    // read from the run that results. The clock is not looked at here: a run that is over can
    // still sell until it is ended.
    bool StillStands() override { return Model().RecentScheduleData() && !Model().Data.everBought; }
    // The stall stays open when the countdown runs out, as the offer may still have its last
    // chance.
    void OnTimeOver() override {}

    void OnTaken() override {
        Model().MarkBought();
        Offers::Report("BlackFriday_Purchase",
                       {{"shopPackageID", static_cast<int>(ShownProduct())}});
    }

    // Plays the way from the last visit to now. Seen in phase 2 with 30 energy and now in phase 3
    // with 10, the slider starts at 30, runs to its end in 0.87 seconds, and RaisePhase then shows
    // phase 3 and counts from 0 to 10. Within one phase it only counts up from the old number.
    void OnOpen(const Value& userData) override {
        PackPopup::OnOpen(userData);
        const BlackFridayPackModelData& data = Model().Data;
        // The best discount is read from the row of the last phase, and the former price below
        // from that of phase 1. A missing row leaves its text as it was.
        if (const auto* best = Model().GetPackInfo(MaxPhase))
            maxOffLocalize->SetParameterValue("0", PercentText(best->offValueString));
        if (const auto* plain = Model().GetPackInfo(1))
            GameExtension::SetPriceFromProduct(*formerPriceText, plain->Product());
        ShowPhase(data.observedPhaseID, data.observedUsedEnergy);
        const bool hasRisen = data.observedPhaseID < data.phaseID;
        PlayThenLoop(*stall, hasRisen ? "show2" : "show", "idle");
        if (hasRisen) {
            // RaisePhase lifts this mask when the slider arrives, and has to name the same reason.
            Showing().Mask(GlobalMaskReason::BlackFridayAnim);
            Showing().Own(energySlider->DOValue(1, 0.87f, On(Showing(), [this] { RaisePhase(); })));
        } else {
            CountUp(1.5f);
        }
        // This comes last because data refers to the live record: the observed values had to be
        // drawn and compared before they are brought up to date.
        Model().ObserveEnergyAndPhase();
        // Clears the badge of the entrance and keeps the first map row from opening the stall
        // again.
        Model().SetNeedToPopNextTime(false);
    }

    // While a last chance stands, closing leads to the question whether to give up instead of back
    // to the map.
    void OnCloseClicked() override {
        if (!Model().HasLastChance()) return HideThisForm();
        ReplacePopup(*this, "BlackFriday2025PackLastChancePopUp");
    }

private:
    // Draws one phase with the given energy. Phase 1 has neither tag nor former price, since its
    // own price is the one that later phases are compared with. Without a row the slider and the
    // roots are still set, but the discount and the price stay as they were.
    void ShowPhase(int phase, int energy) {
        SetShown(notMaxPhaseRoot, phase < MaxPhase);
        SetShown(maxPhaseRoot, phase == MaxPhase);
        SetShown(recentOffTag, phase > 1);
        SetShown(formerPriceRoot, phase > 1);
        // The last phase has no target. Its -1 becomes 0 here, which CountUp takes as the sign to
        // do nothing.
        energySlider->TotalNum = static_cast<float>(std::max(Model().GetThreshold(phase), 0));
        energySlider->SetCurrentNum(static_cast<float>(energy));
        const BlackFridayPackInfo* info = Model().GetPackInfo(phase);
        if (!info) return;
        recentOffText->SetText(PercentText(info->offValueString));
        // The package is asked from the model and not from the row, so an OVERRIDE_PACKID shows
        // the price of what is really sold.
        GameExtension::SetPriceFromProduct(*priceText, Model().GetPackage(phase));
    }

    // Goes straight to the present phase, so a rise from 1 to 4 is played as one step.
    void RaisePhase() {
        Showing().Unmask(GlobalMaskReason::BlackFridayAnim);
        ShowPhase(Model().Data.phaseID, 0);
        PopIn(recentOffTag->GetTransform());
        tagHitEffect->Play();
        CountUp(0.5f);
    }

    void CountUp(float seconds) {
        if (energySlider->TotalNum <= 0) return;
        Showing().Own(energySlider->DOValue(static_cast<float>(Model().Data.accumulatedUsedEnergy),
                                            energySlider->TotalNum, seconds));
    }
};

// Asks before an untaken offer is given up. The close button does nothing, so the player has to
// choose one of the two answers.
class BlackFriday2025PackLastChancePopUp : public Popup {
public:
    Ref<DelayButton> giveUpButton, reconsiderButton;
    FIELDS_AFTER(BlackFriday2025PackLastChancePopUp, Popup, giveUpButton, reconsiderButton)

protected:
    void OnCloseClicked() override {}

    void OnOpen(const Value&) override {
        // The run is left as it is, so closing the stall once more brings this question back.
        Bind(reconsiderButton, On(Showing(), [this] { ReplacePopup(*this, Stall); }));
        Bind(giveUpButton, On(Showing(), [this] {
                 // Ending the run also ends the last chance; otherwise the map row would find it
                 // due again.
                 Model().EndActivity();
                 HideThisForm();
             }));
    }
};

// A run that is over and has no last chance ends here.
bool IsLastChanceDue() {
    // The last chance has to be asked before the run is ended. Over and unbought in phase 4, the
    // run is kept and the answer is true; over in phase 3, it is ended and the answer is false.
    if (Model().HasLastChance()) return true;
    if (Model().IsOver()) Model().EndActivity();
    return false;
}

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    OfferRows::AddEntrance(content, "BlackFriday2025PackEntrance",
                           [] { return Model().ShowEntrance(); },
                           {CommonEventType::BlackFriday2025EntranceVisibilityChange});
    OfferRows::AddMapPack(
        content,
        {.type = ProcessType::BlackFriday2025PackPopUp,
         .priority = 490,
         .panelName = Stall,
         .remote = true,
         .filters = {[] { return Model().ShowEntrance() && Model().Data.needToPopNextTime; }}});
    // The last chance opens the stall too. The popup that asks about giving up appears only when
    // the player closes it.
    OfferRows::AddMapPack(content, {.type = ProcessType::BlackFriday2025PackLastChance,
                                    .priority = 800,
                                    .panelName = Stall,
                                    .remote = true,
                                    .filters = {&IsLastChanceDue}});
}
}  // namespace

void AddBlackFridayPack(Feature& pack) {
    pack.Table<DTBlackFriday2025Pack>();
    pack.Model<BlackFriday2025PackModel>();
    pack.Classes<BlackFriday2025PackEntrance, BlackFriday2025PackPopUp,
                 BlackFriday2025PackLastChancePopUp>();
    pack.Behaviours(GetCustomContentBehaviour);
    pack.OnEnergySpent([](int amount) { Model().UseEnergy(amount); });
}
