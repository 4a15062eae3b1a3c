// The two welcome packs: the first for two days from level 5 on, then one that changes every six hours
// until it is taken. Their times are in the player's behaviour record; the map has their buttons.
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "map/MapFronts.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferFlow.h"
#include "offers/kit/PackPopup.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "plugins/Feature.h"
#include "tables/ProductNameType.h"
#include "ui/effects/TimedEffect.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/widgets/TypeOut.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"

namespace {
PlayerBehaviorModel& Records() {
    return PlayerBehaviorModel::Instance();
}

class WelcomePackPopupMenu : public PackPopup {
public:
    Ref<SceneObject> titleGO;
    Ref<Skeleton> packSkeleton;
    Ref<SceneObject> crackParticle;  // with the light
    FIELDS_AFTER(WelcomePackPopupMenu, PackPopup, titleGO, packSkeleton, crackParticle)

protected:
    ProductNameType Product() override { return ProductNameType::WelcomeGiftPack_0_0; }
    std::int64_t EndTime() override {
        // Two days are 172800 seconds, counted from the moment level 5 was reached and not from
        // the first opening.
        return Records().GetPlayerReachLv5TimeStamp() + 2 * TimeUtil::SECONDS_PER_DAY;
    }
    void OnTimeOver() override { ShowLastChance(*countdownTimer); }

    void OnOpen(const Value& userData) override {
        PackPopup::OnOpen(userData);
        SetShown(countdownTimer,
                 Records().NeedToShowWelcomePack());  // below level 5 its time has not begun
        SoundExtension::PlayAudio("SFX_PackagePopUp");
        // The typing belongs to the showing, so it does not go on after the popup has closed. A
        // title without a text beneath it is skipped.
        if (auto* title = titleGO->FindBeneath<Text>(true)) Showing().Own(TypeOut(*title, 1));
        // The effect is a member and can outlast a showing, so what is left of an earlier one is
        // stopped before the skeleton starts again.
        crack.Stop();
        PlayThenLoop(*packSkeleton, "active", "idle");
        // About 0.53 seconds into the skeleton's animation. The float keeps this from being an
        // integer division, which would give 0. Binding to the showing keeps a popup that was
        // closed sooner from playing the effect.
        GameManager::Task->AddDelayTriggerTask(
            8 / 15.0f, On(Showing(), [this] { crack.Play(*crackParticle, 2); }));
    }

    void OnTaken() override {
        Offers::Report("WelcomePackBuy_1");
        Offers::Report("WelcomePackBuy");
        // Recorded before the map buttons are refreshed, so that the refresh already meets the
        // purchase in the record.
        Records().RecordWelcomPackEverBought();
        OfferFlow::RefreshMapButtons();
    }

    // Only the purchase counts here; the end of the two days is left to EndTime and OnTimeOver.
    bool StillStands() override { return !Records().Data.LoginData.welcomPackEverBought; }

private:
    TimedEffect crack;
};

class WelcomePackPart2PopupMenu : public PackPopup {
protected:
    // The record names the pack, so the product can differ from one six-hour period to the next.
    ProductNameType Product() override { return Records().GetWelcomePart2PackType(); }
    std::int64_t EndTime() override {
        // The end is 21600 seconds after the recorded start, and it moves along when a new period
        // is recorded.
        return Records().GetWelcomePart2PackStartTime() + 6 * TimeUtil::SECONDS_PER_HOUR;
    }
    void OnTimeOver() override { ShowLastChance(*countdownTimer); }
    // Has its own flag: buying the first welcome pack does not withdraw this one.
    bool StillStands() override { return !Records().Data.LoginData.welcomePack2EverBought; }

    void OnTaken() override {
        Records().RecordWelcomePack2EverBought();
        OfferFlow::RefreshMapButtons();
    }
};
}  // namespace

void AddWelcomePack(Feature& pack) {
    pack.Classes<WelcomePackPopupMenu, WelcomePackPart2PopupMenu>();
    pack.Implements<WelcomePackOnMap, SwitchedOn<WelcomePackOnMap>>();
}
