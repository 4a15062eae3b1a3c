// The Easter eggs of 2025, in two runs of four days.
#include <algorithm>

#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessType.h"
#include "framework/steps/StepLease.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferFlow.h"
#include "offers/kit/OfferRows.h"
#include "offers/packs/easter/EasterEggScreens.h"
#include "player/RewardPanelType.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/IMapTopPanel.h"
#include "plugins/MapBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "tables/GameConfig.h"

namespace {
using Status = PlayerBehaviorModel::GiftStatus;

PlayerBehaviorModel& Records() {
    return PlayerBehaviorModel::Instance();
}

bool HasLevel() {
    return Offers::ShownLevel() >= GameConfig::EasterEggPackLevel;
}

class EasterEggPackEntrance : public OfferEntrance {
public:
    std::int64_t EndTime() const override { return Records().GetEasterEggEndTimeStamp(); }

protected:
    // Counts the eggs in state 0, closed and free to open. Opened eggs (1) and locked ones (2)
    // don't count.
    int WaitingCount() const override {
        return static_cast<int>(std::ranges::count(Records().GetEasterEggOptionalGiftPool(), 0));
    }
};

// Decides by the eggs' status, whatever the map has shown before.
class EasterEggPopBehaviour : public MapTopPopupBehaviour {
public:
    bool Active() const override { return true; }
    int Priority() const override { return 150; }
    ProcessType Type() const override { return ProcessType::PopEasterEggOptionalGiftPack; }

    // One step does one thing, chosen by the status: with no run it checks whether the next part
    // can begin, a run that is over is paid out, and otherwise the strike is recorded and the menu
    // shown.
    void MapTopPopup(IMapTopPanel& panel) override {
        constexpr const char* Menu = "EasterEggPackPopupMenu";
        // The lease is local, so the early returns let it go; only the two paths that show
        // something move it on.
        StepLease step = PopupStep::Begin(Type());
        const Status status = Records().GetEasterEggOptionalGiftStatus();
        // The menu's readiness is asked before a strike is recorded, so a panel that can't be
        // shown yet doesn't use one up.
        if (!HasLevel() || status == Status::Offered || !IsReadyOrOnItsWay(Menu, true)) return;
        if (status == Status::Nothing) return Records().CheckEasterEggFirstPartFinish();
        if (status == Status::Over) return HandOutClosedEggs(std::move(step));
        if (status == Status::OfferNow)
            Records().RecordEasterEggOptionalGiftFirstStrike(Offers::Now());
        else
            Records().RecordEasterEggOptionalGiftSecondStrike();
        // Lets the entrance follow the new status before the menu covers the map.
        GameManager::Event->Fire(CommonEventType::EasterEggOptionalGiftStatusChange);
        ++panel.processPopUpTimes;
        ++panel.popPackTimes;
        PopupStep::Show(std::move(step), Menu);
    }

private:
    // Gives the player the free eggs left unopened when time ran out. Locked eggs stay out, as
    // they were not bought: from states 0, 1, 2 only the first is opened.
    static void HandOutClosedEggs(StepLease step) {
        int index = 0;
        // Loops over a copy, because Open records into the pool during the loop.
        for (const int state : std::vector(Records().GetEasterEggOptionalGiftPool())) {
            if (state == 0) EasterEggs::Open(index);
            ++index;
        }
        // After the loop, since this may close the run whose eggs were just read.
        Records().CheckEasterEggFirstPartFinish();
        // The lease goes along with the panel, so the map's step lasts until the rewards are
        // hidden.
        OfferFlow::Present(std::move(step).WhenHidden(), RewardPanelType::DefaultRewardPanel, true);
    }
};

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    // The level is asked as well as the status, by the same rule as the popup. An ended run keeps
    // its entrance until the status turns to Nothing.
    const auto isThere = [] {
        return HasLevel() && Records().GetEasterEggOptionalGiftStatus() != Status::Nothing;
    };
    OfferRows::AddEntrance(content, "EasterEggPackEntrance", isThere,
                           {CommonEventType::EasterEggOptionalGiftStatusChange});
    // Twice: the first step may close the first run, and the second open the next.
    content.Add<EasterEggPopBehaviour>();
    content.Add<EasterEggPopBehaviour>();
}
}  // namespace

void AddEasterEggPack(Feature& pack) {
    pack.Classes<EasterEggPackEntrance, EasterEggPackOptionalGift, EasterEggPackPopupMenu,
                 EasterEggPackRewardPanel>();
    pack.Behaviours(GetCustomContentBehaviour);
}
