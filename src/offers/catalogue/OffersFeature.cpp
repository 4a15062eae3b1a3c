// The catalogue of packages, on which the shop, the passes, the packs and many events stand, and the
// widgets that passes and packs share.
#include "framework/core/Singleton.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "offers/catalogue/QuestProgress.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/PackageRecords.h"
#include "plugins/Feature.h"
#include "tables/items/MergeItemData.h"

namespace {
class CatalogueRecords : public PackageRecords, public Singleton<CatalogueRecords> {
public:
    std::vector<MergeItemData> GetRewards(ProductNameType type) const override {
        return PackageContents(type);
    }
    int GetDefaultPrice(ProductNameType type) const override {
        const ShopPackageData* package = FindPackage(type);
        return package ? package->DefaultPrice : 0;
    }
    std::string GetPriceText(ProductNameType type) const override {
        const ShopPackageData* package = FindPackage(type);
        return package ? package->GetDefaultPriceString() : "";
    }
};
}  // namespace

void AddOffers(Feature& offers) {
    offers.Table<DTShopPackageData>();
    offers.Classes<ItemRow>();
    offers.Implements<PackageRecords, CatalogueRecords>();
    offers.OnQuestProgress(QuestProgress::TellBehaviours);
}
