/*
 * Fills the confirmation from the prop it is opened with and passes a "yes" back to that prop's
 * view. Button references are completed once at creation; each Fill then shows the chain, the icon
 * and the title line, and binds the two buttons. Collecting itself is left to CollectableProp and
 * starts from the callback given to Close.
 */
#include "merge/ui/routes/collectables/ActivityPreCollectConfirmMenu.h"

#include "engine/draw/Pictures.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/collecting/CollectableProp.h"
#include "merge/ui/routes/collectables/ActivityMergeRouteSlot.h"
#include "player/items/ItemIcons.h"
#include "services/language/LocalizedText.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/PropRouteArguments.h"

FIELDS_OF_AFTER(ActivityPreCollectConfirmMenu, ActivityMergeRouteMenu, propIcon, infoTitleLocalize,
                confirmCollectButton | MayBeMissing, cancelButton | MayBeMissing)

void ActivityPreCollectConfirmMenu::WhenCreated() {
    // Runs before the base class's set-up, so that the inherited close and backdrop buttons are
    // already looked up by then.
    ResolveButtonRefsIfNeeded();
    ActivityMergeRouteMenu::WhenCreated();
}

void ActivityPreCollectConfirmMenu::ResolveButtonRefsIfNeeded() {
    const auto resolve = [this](Ref<DelayButton>& button, std::string_view path) {
        if (button) return;
        const SceneObject* node = GetObject().FindChild(path);
        // Falls back to the last part of the path, here "SleepBtn" for the confirm button. A path
        // without a slash gives npos, and npos + 1 is 0, so the whole name is used.
        if (!node) node = GetObject().FindNamed(path.substr(path.rfind('/') + 1));
        if (node) button = node->Find<DelayButton>();
    };
    resolve(confirmCollectButton, "Root/Root_PositionYOffset/Bg/ButtonArea/SleepBtn");
    resolve(cancelButton, "Root/Root_PositionYOffset/Bg/ButtonArea/StnBtn");
    resolve(m_CloseButton, "CloseButton");
    resolve(blackButton, "black");
}

void ActivityPreCollectConfirmMenu::Fill(const Value& userData) {
    // Also accepts plain PropRouteArguments. There is no prop then, so the page can show the
    // chain, but confirming just closes it.
    const Ref<PropLogic> prop = userData.Or(Ref<PropLogic>());
    const int propId = prop ? prop->propId : userData.Or(PropRouteArguments{}).propID;
    ShowProp(propId);
    propIconHandler.Load(*propIcon, GameUtility::GetPropIcon(propId), {}, false);
    ApplyInfoTitle(propId);
    if (cancelButton) cancelButton->OnInit(On(Showing(), [this] { Close(); }));
    if (!confirmCollectButton) return;
    confirmCollectButton->OnInit(On(Showing(), [=, this] { OnConfirmCollectButtonClick(prop); }));
}

void ActivityPreCollectConfirmMenu::ApplyInfoTitle(int propId) {
    const LevelGoodsCollectData* brings = ActivityMergeRouteSlot::FindCollectData(propId);
    if (brings) {
        const MergeItemData item(MergeItemDataType::Item, brings->itemId, 1);
        infoTitleLocalize->Target().SetSprites({Pictures::Find(GameUtility::GetRewardIcon(item))});
    }
    // Without a row the line reads 0 and its picture is not set here.
    infoTitleLocalize->SetParameterValue("0", std::to_string(brings ? brings->amount : 0));
}

void ActivityPreCollectConfirmMenu::OnConfirmCollectButtonClick(Ref<PropLogic> prop) {
    Close(Always([prop] {
        // The view is looked up when the callback runs, not at the tap, as the prop may have lost
        // it or have a view of another kind.
        auto* view = prop ? dynamic_cast<CollectableProp*>(prop->GetProp()) : nullptr;
        if (view) view->ConfirmCollectFromPreCollectMenu();
    }));
}
