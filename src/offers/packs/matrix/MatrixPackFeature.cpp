// The hamper of the week.
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessType.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferRows.h"
#include "offers/kit/PackPopup.h"
#include "offers/kit/PackSchedule.h"
#include "offers/packs/matrix/MatrixPackModel.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "services/language/NumberText.h"
#include "tables/DataTableComponent.h"
#include "tables/ProductNameType.h"
#include "ui/GameUIComponent.h"
#include "ui/widgets/items/ItemSlot.h"

namespace {
// Fired after a purchase, on a new day, and when a click finds no offer. The entrance and an open
// panel both listen to it.
constexpr auto StatusChange = CommonEventType::MatrixPackStatusChange;

MatrixPackModel& Model() {
    return MatrixPackModel::Instance();
}

class MatrixPackEntrance : public OfferEntrance {
public:
    std::int64_t EndTime() const override { return Model().Data.endTimestamp; }
    // The offer may have lapsed while the button was still on screen. The click then opens nothing
    // and fires the event, so that the entrance checks its condition again.
    void OnButtonClicked() override {
        if (Model().RefreshSchedule()) {
            OfferEntrance::OnButtonClicked();
        } else {
            Model().NotifyStatusChanged();
        }
    }
};

class MatrixPackItemSlot : public ClickableItemSlot {
public:
    Ref<Skeleton> rewardLight;
    FIELDS_AFTER(MatrixPackItemSlot, ClickableItemSlot, rewardLight)

    void InitSingleReward(const MergeItemData& item) override {
        // The base fills the slot first, so the plain number set below is the text that remains.
        ClickableItemSlot::InitSingleReward(item);
        itemNumText->SetText(std::to_string(item.itemNum));
        rewardLight->PlayClip(item.IsEnergy() ? "idle2" : "idle1", true);
    }
};

class MatrixPackMainPanel : public PackPopup {
public:
    Ref<Skeleton> bgSpine;
    Ref<Text> discountText;
    FIELDS_AFTER(MatrixPackMainPanel, PackPopup, bgSpine, discountText)

protected:
    // RefreshSchedule has to run before selectedProduct is read, because it may open a new period
    // and choose another product. A package without contents counts as no offer.
    ProductNameType Product() override {
        const bool stands =
            Model().RefreshSchedule() && !PackageContents(Model().Data.selectedProduct).empty();
        return stands ? Model().Data.selectedProduct : ProductNameType::None;
    }

    std::int64_t EndTime() override { return Model().Data.endTimestamp; }
    // The remembered start ties the panel to its period. Left open into the next one, it no longer
    // stands, even if the same product is chosen again.
    bool StillStands() override { return Model().CanPurchase(startTimestamp, ShownProduct()); }
    void OnTaken() override { Model().OnPurchased(); }

    void OnOpen(const Value& userData) override {
        PackPopup::OnOpen(userData);
        startTimestamp = Model().Data.startTimestamp;
        bgSpine->PlayClip("active");
        // RefreshSchedule answers true only if the selected product has an offer row, and reading
        // through the pointer rests on that. The table holds whole percents, so 35 becomes 0.35;
        // dividing by 100.0 keeps the fraction.
        discountText->SetText(PercentText(
            TableOf<DTMatrixPack>()->GetOffer(ShownProduct())->discountPercent / 100.0));
        // From here on NeedAutoPopup is false until another period opens and resets the record.
        Model().RecordPopup();
        GameManager::Event->Subscribe<CommonEventArgs>(
            On(Showing(), [this](const CommonEventArgs& event) {
                // After a purchase OnPurchased fires this event, the offer is no longer active,
                // and the panel hides itself. An event that leaves the offer standing changes
                // nothing.
                if (event.Type == StatusChange && !StillStands()) HideThisForm();
            }));
    }

private:
    std::int64_t startTimestamp = 0;
};

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    // The condition is also what opens a period: asking whether the entrance shows can choose and
    // save the new offer.
    OfferRows::AddEntrance(content, "MatrixPackEntrance", [] { return Model().RefreshSchedule(); },
                           {StatusChange});
    OfferRows::AddMapPack(content, {.type = ProcessType::MatrixPackPopup,
                                    .priority = 452,
                                    .panelName = "MatrixPackMainPanel",
                                    .filters = {[] { return Model().NeedAutoPopup(); }}});
}

// Periods begin and end with a game day.
void OnNewDay() {
    // The entrance is told first, wherever the player is. The popup is queued only when the map's
    // top panel is showing and this period's offer was neither shown nor bought.
    Model().NotifyStatusChanged();
    if (GameManager::UI->IsInMapTopPanel() && Model().NeedAutoPopup())
        PackSchedule::QueueOnOpenMap(ProcessType::MatrixPackPopup);
}
}  // namespace

void AddMatrixPack(Feature& pack) {
    pack.Table<DTMatrixPack>();
    pack.Model<MatrixPackModel>();
    pack.Classes<MatrixPackEntrance, MatrixPackItemSlot, MatrixPackMainPanel>();
    pack.Behaviours(GetCustomContentBehaviour);
    pack.OnNewDay(OnNewDay);
}
