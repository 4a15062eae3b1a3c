// Three offers of energy for who leaves the energy menus empty-handed: pushed once in half an hour,
// during which it has a button on the map and other offers take turns in its place.
#include <algorithm>
#include <utility>

#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Component.h"
#include "framework/core/Log.h"
#include "map/MapFronts.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferFlow.h"
#include "offers/kit/OfferRows.h"
#include "offers/shop/MergeShopMenu.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/items/GameExtension.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/popups/EnergyPackLeaveWithoutPurchaseBehaviour.h"
#include "tables/GameConfig.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/TimedEffect.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/forms/MeetAs.h"
#include "ui/popups/FlowForms.h"
#include "ui/popups/Popup.h"
#include "ui/popups/ReplacePopup.h"

namespace {
// All reads and writes of the player's record go through here, and a change made through the
// reference lasts only once SaveToLocal has run.
PlayerBehaviorModel& Records() {
    return PlayerBehaviorModel::Instance();
}

// The button on the map and the repeated popup both hang on this check, so they come and go
// together.
bool IsOnOffer() {
    return Records().RecentHasPopEnergyEmptyPack(Offers::Now());
}

// The end is derived from the stamp of the last popup and is not stored anywhere itself, so the
// entrance and the popup count down to the same moment. With a stamp of 10000 and a duration of
// 1800 the offer ends at 11800.
std::int64_t EndOfOffer() {
    return Records().GetLastPopEnergyEmptyPackPopupTimeStamp() +
           GameConfig::ENERGY_EMPTY_PACK_DURATION;
}

class EnergyEmptyPackEntrance : public OfferEntrance {
public:
    std::int64_t EndTime() const override { return EndOfOffer(); }
};

// One of the three offers.
class EnergyEmptyPackOffer : public Component {
public:
    Ref<Text> energyNumText, priceText, formerPriceText;
    Ref<DelayButton> purchaseButton;
    FIELDS(EnergyEmptyPackOffer, energyNumText, priceText, formerPriceText, purchaseButton)

    // `former` is the package whose price is shown struck through, if it has one.
    void Show(ProductNameType product, ProductNameType former) {
        const std::vector<MergeItemData>& contents = PackageContents(product);
        // Only the first item of the package is counted, so the energy has to stand first in its
        // contents. A package without contents leaves the number blank.
        energyNumText->SetText(contents.empty() ? "" : std::to_string(contents[0].itemNum));
        GameExtension::SetPriceFromProduct(*priceText, product);
        GameExtension::SetPriceFromProduct(*formerPriceText, former);
        SetShown(formerPriceText, FindPackage(ProductNameType::EnergyLine1));
    }
};

class EnergyEmptyPackPopupMenu : public Popup, public IPassivePopup {
public:
    std::vector<Ref<EnergyEmptyPackOffer>> offers;
    Ref<Skeleton> topSkeleton;
    Ref<SceneObject> sparkEffect;
    FIELDS_AFTER(EnergyEmptyPackPopupMenu, Popup, offers, topSkeleton, sparkEffect)

    void SetPassivePopup() override { passivePopup = true; }

protected:
    void OnOpen(const Value&) override {
        // The flags are cleared at every opening, so SetPassivePopup has to be called after this
        // line, or its mark would be wiped.
        passivePopup = isTaken = false;
        CountDownTo(EndOfOffer());
        const auto products = Offers::Ladder(ProductNameType::EnergyPack1, 3);
        const auto formers = Offers::Ladder(ProductNameType::EnergyLine1, 3);
        // The loop stops at the shorter of the widgets and the products. The former prices are
        // read by the same index without a check of their own, so both ladders must keep the same
        // number of steps.
        for (std::size_t i = 0; i < std::min(offers.size(), products.size()); ++i) {
            offers[i]->Show(products[i], formers[i]);
            // The product is copied into the callback, because the local list is gone by the time
            // somebody taps.
            Bind(offers[i]->purchaseButton,
                 On(this, [this, product = products[i]] { Take(product); }));
        }
        sparks.Stop();
        PlayThenLoop(*topSkeleton, "active", "idle");
        // The handler is attached to whatever is current, so this has to follow the call that
        // starts the animation.
        topSkeleton->GetCurrent().OnEvent(
            "spark", On(Showing(), [this] { sparks.Play(*sparkEffect, 1.5f); }));
    }

    void OnCloseClicked() override {
        bool& everJumped = Records().Data.activityPackData.everJumpToShopFromEnergyEmptyPack;
        // The order of the two tests matters: a popup that is not passive closes without touching
        // the flag. For a passive one, exchange sets the flag and returns its old value, so the
        // first close goes on to the shop and later ones just hide.
        if (!passivePopup || std::exchange(everJumped, true)) return HideThisForm();
        // The flag was changed in memory by the exchange above. Without this save the jump could
        // happen again after a restart.
        Records().SaveToLocal();
        Log::Warning("JumpToShopFromEnergyEmptyPack");
        ReplacePopup(*this, "MergeShopMenu", [](UIForm& form) {
            if (auto* shop = MeetAs<IShopForm>(form)) shop->ExternalFocusOnFreeReward();
        });
    }

private:
    void Take(ProductNameType product) {
        // The three offers share this flag, so once one purchase is accepted, taps on the others
        // do nothing. A refused attempt leaves it false and the player can try again.
        if (!isTaken)
            isTaken = TakeOffer(product, On(this, [this] { OfferFlow::CloseAndPresent(*this); }));
    }

    TimedEffect sparks;
    bool passivePopup = false;
    bool isTaken = false;
};

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    using FollowUp = EnergyPackLeaveWithoutPurchaseBehaviour;
    // Below level 5 the pack has no end yet, but may have been taken.
    const auto isWelcomePackLeft = [] {
        return WelcomePackOnMap::Get().IsOn() && !Records().WelcomePackPart1Finished() &&
               !Records().Data.LoginData.welcomPackEverBought;
    };
    // Marking the popup as passive is what lets its close button lead to the shop once.
    const auto showAgain = [] {
        GameManager::UI->ShowUIFormWithGlobalMask<EnergyEmptyPackPopupMenu>(
            [](EnergyEmptyPackPopupMenu& menu) { menu.SetPassivePopup(); });
    };
    content.Add<FollowUp>(
        isWelcomePackLeft,
        [] { GameManager::UI->ShowUIFormWithGlobalMask("WelcomePackPopupMenu"); }, 11);
    content.Add<FollowUp>(
        Filter(), [] { GameManager::UI->ShowUIFormWithGlobalMask<MergeShopMenu>(); }, 30);
    content.Add<FollowUp>(&IsOnOffer, showAgain, 40);
    OfferRows::AddEntrance(content, "EnergyEmptyPackEntrance", &IsOnOffer);
}
}  // namespace

void AddEnergyEmptyPack(Feature& pack) {
    pack.Classes<EnergyEmptyPackEntrance, EnergyEmptyPackOffer, EnergyEmptyPackPopupMenu>();
    pack.Behaviours(GetCustomContentBehaviour);
}
