// The storage pack, which the storage's screens bring up.
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "merge/fronts/StoragePack.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "offers/kit/OfferFlow.h"
#include "offers/kit/PackPopup.h"
#include "offers/packs/storage/StoragePackModel.h"
#include "player/RewardPanelType.h"
#include "plugins/Feature.h"
#include "tables/ProductNameType.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"

namespace {
StoragePackModel& Model() {
    return StoragePackModel::Instance();
}

MergeStorageMenu* OpenStorage() {
    return GameManager::UI->GetUIForm<MergeStorageMenu>();
}

class StoragePackPopUp : public PackPopup {
public:
    Ref<Text> moreValueText;
    FIELDS_AFTER(StoragePackPopUp, PackPopup, moreValueText)

protected:
    // With no offer running, or no table row for its tier, the product is None. A purchase has the
    // same effect, since OnTaken sets the bought flag that ShowEntrance reads.
    ProductNameType Product() override {
        return Model().ShowEntrance() && Model().GetOffer() ? Model().GetOffer()->shopPackageID
                                                            : ProductNameType::None;
    }

    std::int64_t EndTime() override { return Model().GetPackEndTimeStamp(); }
    void OnTaken() override { Model().MarkPackBought(); }

    void OnOpen(const Value& userData) override {
        PackPopup::OnOpen(userData);
        moreValueText->SetText(Model().GetOffer()->moreValueString);
    }

    void PresentRewards() override {
        // The storage menu is told twice: once before this popup closes, and again from the
        // callback passed to CloseAndPresent. It is looked up afresh the second time because it
        // may have gone in between.
        if (auto* storage = OpenStorage()) storage->AfterStoragePackBought();
        OfferFlow::CloseAndPresent(*this, RewardPanelType::ShopRewardPanel_IAP, false, [] {
            if (auto* storage = OpenStorage()) storage->AfterStoragePackBoughtPart2();
        });
    }

    // An offer that is left flies back into its button.
    void OnCloseClicked() override {
        constexpr float CloseFlyPrepareDuration = 1 / 6.0f, CloseFlyMainDuration = 0.5333f;
        const MergeStorageMenu* storage = OpenStorage();
        // Without the storage menu, or with its button hidden, there is nowhere to fly to, so the
        // popup closes in the plain way.
        if (!storage || !storage->packButton->GetObject().IsActiveSelf()) return HideThisForm();
        Transform& panel = *cachedTransform;
        Showing().Mask(GlobalMaskReason::PackAnim);
        // The flight leaves the panel shrunk to nothing on top of the button. Its resting position
        // is therefore captured here, before anything moves, and put back with full scale when the
        // showing ends.
        Showing().AtEnd(On(&panel, [&panel, home = panel.GetLocalPosition()] {
            panel.SetLocalPosition(home);
            panel.SetScale(1);
        }));
        // Runs last in the sequence. The menu is fetched again because the pointer tested above
        // may be out of date by the time the flight is over.
        const auto arrive = [this] {
            GameManager::UI->HideUIForm(this);
            if (auto* menu = OpenStorage()) menu->PlayPackButtonAbsorbFeedback();
        };
        // The panel first dips to 0.88 of its size for a sixth of a second, then moves and shrinks
        // to zero together for 0.5333 seconds. The background fade is inserted at time zero and
        // lasts the sum, about 0.7 seconds, so it ends with the flight.
        Showing().Own(
            Sequence(*this)
                .Append(Motion::Scale(panel, 0.88f, CloseFlyPrepareDuration))
                .Append(Motion::Move(panel, storage->packButton->GetTransform().GetPosition(),
                                     CloseFlyMainDuration))
                .Join(Motion::Scale(panel, 0, CloseFlyMainDuration))
                .Insert(0,
                        Motion::Fade(*bgImage, 0, CloseFlyPrepareDuration + CloseFlyMainDuration))
                .Call(On(this, arrive)));
    }
};
}  // namespace

void AddStoragePack(Feature& pack) {
    pack.Table<DTStoragePack>();
    pack.Model<StoragePackModel>();
    pack.Classes<StoragePackPopUp>();
    pack.Implements<StoragePack, StoragePackModel>();
}
