// The biscuit tin that comes round after each wave of orders.
#include "engine/scene/SceneObject.h"
#include "framework/events/CommonEventType.h"
#include "framework/steps/ProcessType.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferRows.h"
#include "offers/kit/PackPopup.h"
#include "offers/packs/singlewave/SingleWavePackModel.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/IMapTopPanel.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "tables/ProductNameType.h"
#include "ui/widgets/countdown/TimeUp.h"

namespace {
SingleWavePackModel& Model() {
    return SingleWavePackModel::Instance();
}

class SingleWavePackEntrance : public OfferEntrance {
public:
    std::int64_t EndTime() const override { return Model().Data.packEndTimeStamp; }
};

class SingleWavePackPopUp : public PackPopup {
protected:
    ProductNameType Product() override {
        // An inactive pack gives None, so the selected product is offered only while the pack is
        // active.
        return Model().IsPackActive() ? Model().SelectedProduct() : ProductNameType::None;
    }
    std::int64_t EndTime() override { return Model().Data.packEndTimeStamp; }
    void OnTimeOver() override { ShowLastChance(*countdownTimer); }
    void OnTaken() override { Model().OnPurchased(); }

    void OnOpen(const Value& userData) override {
        // The base class opens first, because the loop below reads the items from the row.
        PackPopup::OnOpen(userData);
        int slot = 0;
        // Item and child are matched by position, so the row's children must stand in the order of
        // its items, and each needs a "glow" beneath it. It lights up for merge props and is
        // switched off for the others, so a reused slot does not keep an old glow.
        for (const MergeItemData& item : items->GetItems())
            items->GetObject().GetChild(slot++).FindNamed("glow")->SetActive(item.IsMergeProp());
    }
};

// Neither asks nor raises the map's count of popups.
class SingleWavePackMapTopPopupBehaviour : public GeneralMapTopPopupBehaviour {
public:
    using GeneralMapTopPopupBehaviour::GeneralMapTopPopupBehaviour;
    void MapTopPopup(IMapTopPanel&) override { PopupStep::Play(row); }
};

// Builds the same popup for both occasions, which differ in type and priority alone. Both ask and
// inform the same model, so an opening on one occasion is on record for the other.
PopupRow AutoPopup(ProcessType type, int priority) {
    return {.type = type,
            .priority = priority,
            .panelName = "SingleWavePackPopUp",
            .onPopupReady = [] { Model().RecordAutoPopup(); },
            .filters = {[] { return Model().NeedPendingAutoPopup(); }}};
}

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    // The entrance depends on the same IsPackActive as the popup's product, and is tied to the
    // event for changes of the pack's status.
    OfferRows::AddEntrance(content, "SingleWavePackEntrance", [] { return Model().IsPackActive(); },
                           {CommonEventType::SingleWavePackStatusChange});
    content.Add<SingleWavePackMapTopPopupBehaviour>(
        AutoPopup(ProcessType::SingleWavePackMapTopPopUp, 406));
    content.Add<AfterTaskFinishPopupBehaviour>(
        AutoPopup(ProcessType::SingleWavePackAfterTaskPopUp, 85));
}
}  // namespace

void AddSingleWavePack(Feature& pack) {
    pack.Model<SingleWavePackModel>();
    pack.Classes<SingleWavePackEntrance, SingleWavePackPopUp>();
    pack.Behaviours(GetCustomContentBehaviour);
    // The number passed in is ignored; whether a finished wave starts a pack is left to the model.
    pack.OnWavePaid([](int) { Model().TryTriggerOnSingleWaveComplete(); });
}
