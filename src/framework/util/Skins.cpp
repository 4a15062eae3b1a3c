/*
 * Holds one list of asset names for each feature and passes a suffix to the whole list at once.
 * Each public function picks its list, and Dress hands the names one by one to SetTypeNameSuffix,
 * which keeps the result for later lookups. The lists share no name, so the skin of one feature
 * leaves the others alone. Nothing is loaded or released here.
 */
#include "framework/util/Skins.h"

#include <span>

#include "framework/util/TypeNames.h"

namespace {
// The V2 belongs to the plain name and the suffix follows it: "_Valentines" makes
// "TaskPassColumnV2_Valentines". An entry need not be a class, since the lookup only compares
// text.
constexpr const char* TaskPass[] = {"TaskPassBPPurchaseSuccessPanelV2",
                                    "TaskPassColumnV2",
                                    "TaskPassColumnEndlessChestV2",
                                    "TaskPassConfirmMenuV2",
                                    "TaskPassFinishTaskMenuV2",
                                    "TaskPassFinishTaskPanelV2",
                                    "TaskPassMainMenuV2",
                                    "TaskPassOpenEndMenuV2",
                                    "TaskPassPurchaseMenuV2",
                                    "TaskPassRewardMenuV2",
                                    "TaskPassTaskPropV2",
                                    "MapTopTaskPassEntranceV2",
                                    "TaskPassEntranceUnitV2",
                                    "TaskPassRewardPanel",
                                    "2001"};  // the item: points of the pass
// Upper and lower case count in the lookup, so the mixed "Smallboard" and "SmallBoard" must stay
// as they are. A name spelled otherwise would be stored under a key of its own, and the form would
// keep its plain look.
constexpr const char* Smallboard[] = {
    "SmallboardActivityBoard",        "MapTopSmallBoardActivityEntrance",
    "SmallBoardActivityEntranceUnit", "SmallBoardActivityOpenEndMenu",
    "SmallBoardActivityRewardMenu",   "SmallBoardActivityTutorial"};
constexpr const char* Gateboard[] = {
    "GateboardActivityBoard",        "GateBoardActivityEntrance",
    "GateboardActivityMergeBarUnit", "GateboardActivityOpenEndMenu",
    "GateboardActivityRewardMenu",   "GateboardActivityTutorial",
    "GateboardOpenGateMenu",         "GateboardCollectionDetailPanel"};
constexpr const char* BattleBoard[] = {
    "BattleBoardActivityBoard",      "BattleBoardActivityOpenEndMenu",
    "BattleBoardActivityRewardMenu", "BattleBoardActivityTutorial",
    "BattleBoardActivityPackPopUp",  "BattleBoardActivityPhaseGiftMenu"};
constexpr const char* CardCollect[] = {
    "CardCollectionAlbumDetailMenu", "CardCollectionMainMenu",          "CardCollectionOpenEndMenu",
    "CardCollectionTutorial",        "CardTutorialBottomRightEntrance", "CardRewardMenu",
    "CardBatchOpenPackMenu",         "CardBatchOpenResultMenu"};
constexpr const char* DailySignIn[] = {"DailySignInMenu"};

// The span takes its length from the array, so a name added to a list is dressed without further
// change. Suffixes do not pile up, because each is put after the plain name and not after the name
// last stored.
void Dress(std::span<const char* const> names, std::string_view suffix) {
    for (const char* name : names) GameUtility::SetTypeNameSuffix(name, suffix);
}
}  // namespace

namespace GameUtility {
void SetTaskPassTaskpassNameDic(std::string_view suffix) {
    Dress(TaskPass, suffix);
}
void SetSmallboardActivityNameDic(std::string_view suffix) {
    Dress(Smallboard, suffix);
}
void SetGateboardActivityNameDic(std::string_view suffix) {
    Dress(Gateboard, suffix);
}
void SetBattleboardActivityNameDic(std::string_view suffix) {
    Dress(BattleBoard, suffix);
}
void SetCardCollectActivityNameDic(std::string_view suffix) {
    Dress(CardCollect, suffix);
}
void SetDailySigninNameDic(std::string_view suffix) {
    Dress(DailySignIn, suffix);
}
}  // namespace GameUtility
