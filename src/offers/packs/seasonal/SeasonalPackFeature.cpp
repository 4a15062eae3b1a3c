// The seasonal pack. A season's theme names its entrance, "SeasonalPackEntrance_Normal", and that
// entrance's layout names the popup.
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Singleton.h"
#include "framework/steps/StepLease.h"
#include "framework/steps/TaskComponent.h"
#include "map/MapFronts.h"
#include "map/MapTopPanelManager.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferFlow.h"
#include "offers/kit/OfferRows.h"
#include "offers/kit/PackPopup.h"
#include "offers/packs/seasonal/SeasonalPackManager.h"
#include "offers/shop/ShopFronts.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/popups/PopupStep.h"
#include "tables/ProductNameType.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/widgets/countdown/TimeUp.h"

namespace {
class SeasonalPackEntrance : public OfferEntrance {
public:
    // More than a read: once the period has run out, asking for its end starts the next one and
    // returns the new end.
    std::int64_t EndTime() const override { return SeasonalPackManager::SeasonalPackEndTime(); }
    // The next offer follows, unless the season has ended.
    void OnCountdownOver() override {
        // The base class finishes with the old countdown first; the buttons are refreshed after a
        // delay of OfferGap.
        OfferEntrance::OnCountdownOver();
        GameManager::Task->AddDelayTriggerTask(MapTopPanelManager::OfferGap,
                                               On(this, &OfferFlow::RefreshMapButtons));
    }
};

class SeasonalPackPopup_Normal : public PackPopup {
protected:
    ProductNameType Product() override {
        // The season is checked first because RecentSeasonalPackType returns a package from the
        // record even outside a season, and may start a new period in doing so.
        return SeasonalPackManager::NeedShowEntrance()
                   ? SeasonalPackManager::RecentSeasonalPackType()
                   : ProductNameType::None;
    }
    std::int64_t EndTime() override { return SeasonalPackManager::SeasonalPackEndTime(); }
    void OnTimeOver() override { ShowLastChance(*countdownTimer); }

    void OnTaken() override {
        // The record must move on before the map buttons are refreshed, or they would be drawn
        // from the package just taken.
        SeasonalPackManager::RefreshNextSeasonalPackAfterBuy();
        OfferFlow::RefreshMapButtons();
    }
};

class SeasonalPackPopup_Mexico2026 : public SeasonalPackPopup_Normal {
public:
    Ref<Skeleton> themeSkeleton;
    FIELDS_AFTER(SeasonalPackPopup_Mexico2026, SeasonalPackPopup_Normal, themeSkeleton)

protected:
    void OnOpen(const Value& userData) override {
        // The base class opens the popup first; the theme adds no more than its own animation.
        SeasonalPackPopup_Normal::OnOpen(userData);
        PlayThenLoop(*themeSkeleton, "active", "idle");
    }
};

// Opens the popup by itself at most once per period for each of two occasions, an ordinary one and
// running low on diamonds. Each has its own flag, and StartRecentSeasonalPack clears both.
class SeasonalPackSteps : public SeasonalPackOnMap, public Singleton<SeasonalPackSteps> {
public:
    bool ShowPopupIfDue(StepLease step, bool lowOnDiamonds) override {
        const MapTopPanelManager* map = MapTopPanelManager::Find();
        // The popup's name comes from the entrance on the map, so without a map or an entrance
        // there is nothing to open and the step stays unused.
        const auto* entrance = map ? map->GetObject().FindBeneath<SeasonalPackEntrance>() : nullptr;
        if (!entrance || !SeasonalPackManager::NeedShowEntrance()) return false;
        PlayerBehaviorModel& records = PlayerBehaviorModel::Instance();
        if (lowOnDiamonds ? records.GetSeasonalPackEverPopUp_NoDia()
                          : records.GetSeasonalPackEverPopUp())
            return false;
        // Just the flag of this occasion is set, so the other one can still open the popup in the
        // same period.
        if (lowOnDiamonds) {
            records.RecordSeasonalPackEverPopUp_NoDia();
        } else {
            records.RecordSeasonalPackEverPopUp();
        }
        // The lease passes to the popup here, so step must not be used afterwards.
        PopupStep::Show(std::move(step), entrance->PopupPanelName());
        return true;
    }
};

class SeasonalShopUnit : public SeasonalPackInShop, public Singleton<SeasonalShopUnit> {
public:
    std::optional<Offer> FindOffer() override {
        using namespace SeasonalPackManager;
        if (!NeedShowEntrance()) return std::nullopt;
        // Braces evaluate from left to right. If the period has run out, the first call starts the
        // next one, and the end time read after it belongs to the same package.
        return Offer{RecentSeasonalPackType(), SeasonalPackEndTime(), GetRecentProductSeriesName()};
    }
    void OnTaken() override { SeasonalPackManager::RefreshNextSeasonalPackAfterBuy(); }
};
}  // namespace

void AddSeasonalPack(Feature& pack) {
    pack.Table<DTSeasonalPack>();
    pack.Classes<SeasonalPackEntrance, SeasonalPackPopup_Normal, SeasonalPackPopup_Mexico2026>();
    // The map and the shop reach this pack through these two interfaces, each served by a
    // singleton.
    pack.Implements<SeasonalPackOnMap, SeasonalPackSteps>();
    pack.Implements<SeasonalPackInShop, SeasonalShopUnit>();
    pack.Behaviours([](CustomContentBehaviourCollection& content) {
        // The theme is looked up on each call, so the entrance's name follows the season that runs
        // at that moment.
        const auto themed = [](const std::string& name) {
            return name + "_" + SeasonalPackManager::GetRecentProductSeriesName();
        };
        OfferRows::AddEntrance(content, "SeasonalPackEntrance",
                               &SeasonalPackManager::NeedShowEntrance, {}, {themed});
    });
}
