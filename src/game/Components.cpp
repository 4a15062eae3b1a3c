#include "game/Components.h"

#include "engine/assets/Elements.h"
#include "engine/assets/Layout.h"
#include "engine/draw/Text.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/StatueFocusHelper.h"
#include "events/kit/collection/CollectionAreaBase.h"
#include "events/kit/collection/CollectionSlotBase.h"
#include "framework/util/SetDelayTime.h"
#include "game/Forms.h"
#include "merge/board/ChessBoard.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "merge/orders/cards/OrderCards.h"
#include "merge/props/PropsManager.h"
#include "merge/props/input/LevelLockMark.h"
#include "merge/props/views/PropViews.h"
#include "merge/ui/MergeMainBoardMaskRoot.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/bottombar/BottomBar.h"
#include "merge/ui/orderbar/BasicMergeBarUnitBehaviours.h"
#include "merge/ui/routes/Routes.h"
#include "offers/passes/royal/RoyalPassColumn.h"
#include "player/rewards/Rewards.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"
#include "services/language/LocalizedText.h"
#include "services/screens/LanguageMenu.h"
#include "services/screens/SyncAccountPanels.h"
#include "ui/BlackBgManager.h"
#include "ui/bars/Bars.h"
#include "ui/buttons/MultiTintDelayButton.h"
#include "ui/buttons/SwitchButton.h"
#include "ui/buttons/TileDelayButton.h"
#include "ui/buttons/TweenToggle.h"
#include "ui/effects/Effects.h"
#include "ui/flights/Flights.h"
#include "ui/widgets/Widgets.h"

namespace {
void ShowTerm(Text& text, const std::string& term) {
    text.GetObject().FindOrAdd<LocalizedText>().SetTerm(term);
}
}  // namespace

// A screen or widget stands here from the day its class exists; until someone lays it out it gets a
// generated layout. One class a line.
void RegisterComponents() {
    RegisterEngineElements();
    Scene::Register<BlackBgManager>();
    Scene::Register<LocalizedText>();
    Scene::Register<LanguageItem>();
    Scene::Register<SyncAccountDataItem>();
    Layout::ShowTermsWith(&ShowTerm);
    Scene::Register<SetDelayTime>();
    Scene::Register<DelayObject>();
    Scene::Register<DelayButton>();
    Scene::Register<MultiTintDelayButton>();
    Scene::Register<TileDelayButton>();
    Scene::Register<TweenToggle>();
    Scene::Register<SwitchButton>();
    RegisterWidgets();
    RegisterFlights();
    RegisterBars();
    RegisterEffects();
    RegisterRewards();
    Scene::Register<GeneralMapTopEntrance>();
    Scene::Register<StatueFocusHelper>();
    Scene::Register<CollectionAreaBase>();
    Scene::Register<CollectionSlotBase>();
    Scene::Register<Square>();
    Scene::Register<SquareBoarderArea>();
    Scene::Register<SelectedBox>();
    Scene::Register<MergeMainBoardMaskRoot>();
    Scene::Register<ChestBoardGenerator>();
    Scene::Register<MergeChessBoard>();
    Scene::Register<PropsManager>();
    Scene::Register<LevelLockMark>();
    Scene::Register<RoyalPassColumn>();
    RegisterBottomBar();
    RegisterRoutes();
    RegisterOrderBar();
    RegisterPropViews();
    RegisterStorage();
    RegisterOrderCards();
    RegisterMainBoard();
    RegisterForms();
}
