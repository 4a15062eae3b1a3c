// On some days the shop's diamonds come with a card pack; a popup says so once a day.
#include "cards/extra/DTDiamondPackSchedule.h"
#include "framework/steps/HandOver.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/ShopExtraCards.h"
#include "player/fronts/ShopFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/FlowForms.h"
#include "ui/popups/Popup.h"

// CanOpen and OnOpen each ask FindRun anew, so if the run ends between the two calls the popup
// merely gets no countdown.
class DiamondExtraCardPackMainMenu : public Popup {
public:
    Ref<DelayButton> goToStoreBtn;
    FIELDS_AFTER(DiamondExtraCardPackMainMenu, Popup, goToStoreBtn)

protected:
    bool CanOpen() override { return ShopExtraCards::Get().FindRun().has_value(); }
    void OnOpen(const Value&) override {
        Bind(goToStoreBtn, &DiamondExtraCardPackMainMenu::GoToShop);
        if (const auto run = ShopExtraCards::Get().FindRun()) CountDownTo(run->endTime);
    }

private:
    // Who waited for this popup waits for the shop instead.
    void GoToShop() {
        // With the shop front off there is nothing to hand over to, so the popup just closes.
        if (!ShopFront::Get().IsOn()) return HideThisForm();
        GameManager::UI->ShowUIFormWithGlobalMask(
            "MergeShopMenu", On(Showing(), [this](UIForm& form) {
                // Take empties this popup's action before the popup hides. Without that, hiding
                // would run it while the shop is still open.
                HandOver(onHideCompleteAction.Take()).To(form.onHideCompleteAction);
                GameManager::UI->HideUIForm(this);
                if (auto* shop = dynamic_cast<IShopForm*>(&form)) shop->ExternalChangeToIAPTab();
            }));
    }
};

namespace {
// RowWithoutInfoButtons is compared with a row's scheduleID, not with its position in the table.
constexpr int PopupLimit = 2, RowWithoutInfoButtons = 1;

class ExtraCardShop : public ShopExtraCards, public Singleton<ExtraCardShop> {
public:
    // Each step needs the one before it: the level, the table, the current row, its package group.
    // If one is missing the result is empty, which also keeps the popup from opening.
    std::optional<Run> FindRun() const override {
        if (GameManager::PlayerData->GetAnimLevel() < GameConfig::UnlockDiamondExtraCardLevel)
            return std::nullopt;
        const auto* table = TableOf<DTDiamondPackSchedule>();
        const auto* row = table ? table->FindCurrentSchedule() : nullptr;
        const auto* group = row ? table->GetDiamondPackPackageGroupData(row->groupID) : nullptr;
        if (!group) return std::nullopt;
        // The packages go in by position, diamond 1 first and diamond 6 last. The closing flag is
        // false for schedule 1 and true for other ids.
        return Run{
            row->GetEndDateStamp(),
            {group->packageIDForDiamond1, group->packageIDForDiamond2, group->packageIDForDiamond3,
             group->packageIDForDiamond4, group->packageIDForDiamond5, group->packageIDForDiamond6},
            row->scheduleID != RowWithoutInfoButtons};
    }
};

void AddBehaviours(CustomContentBehaviourCollection& content) {
    // The first filter asks the same question as CanOpen. The second reads the mark that
    // onPopupReady records, so the popup does not come up again while that mark stands.
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{
        .type = ProcessType::DiamondExtraCardPackPopup,
        .priority = 405,
        .panelName = "DiamondExtraCardPackMainMenu",
        .remote = true,
        .isPack = true,
        .maxPackPopupLimit = PopupLimit,
        .maxPopupLimit = PopupLimit,
        .onPopupReady = [] { GameManager::PlayerData->RecordDiamondExtraCardPackPoped(); },
        .filters = {[] { return ShopExtraCards::Get().FindRun().has_value(); },
                    [] { return !GameManager::PlayerData->GetDiamondExtraCardPackPoped(); }}});
}
}  // namespace

void AddExtraCardShop(Feature& extra) {
    // FindRun reads this table through TableOf and reports no run while it gets none.
    extra.Table<DTDiamondPackSchedule>();
    extra.Classes<DiamondExtraCardPackMainMenu>();
    extra.Implements<ShopExtraCards, ExtraCardShop>();
    extra.Behaviours(AddBehaviours);
}
