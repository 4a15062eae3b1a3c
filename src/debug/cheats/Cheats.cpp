/*
 * Carries out the console's test actions through the game's own managers and models. Items reach
 * the player as MergeItemData, mostly through Credit; the two order cheats share OrderedItems and
 * differ in whether they credit its items or place them on the board. The functions that reopen a
 * pack first check that this is possible, then change the pack's data, and return a text for
 * success or refusal. Where saved data is edited directly, it is saved before the event that tells
 * the screens is sent.
 */
#include "debug/cheats/Cheats.h"

#include <filesystem>

#include "cards/CardCollectionManager.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Lists.h"
#include "engine/frame/Device.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"
#include "map/decoration/DecorationModel.h"
#include "map/decoration/DecorationTables.h"
#include "merge/board/MergeComponent.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/MergeTaskDataManager.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "offers/packs/combo/ComboFivePackModel.h"
#include "offers/packs/matrix/MatrixPackModel.h"
#include "offers/packs/spire/SpirePackModel.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"

namespace {
// "7|3" adds card 7 three times. Both numbers are read before the first card is added, so a bad
// count grants nothing; a count of zero or less leaves the loop at once.
void AddCards(std::string_view idAndCount) {
    const auto parts = SplitAll(idAndCount, '|');
    if (parts.size() < 2) return;
    int id = 0, count = 0;
    try {
        id = ReadWholeNumber(parts[0]);
        count = ReadWholeNumber(parts[1]);
    } catch (const std::invalid_argument&) {
        return;
    }
    for (int i = 0; i < count; ++i) CardCollectionManager::Instance().AddCardToCollection(id);
}

// Gathers the items into a list of its own before any is granted or placed, so the callers never
// walk the orders while changing the game. An id without a row is passed over.
std::vector<MergeItemData> OrderedItems() {
    MergeTaskDataManager::Instance().EnsureGraphReadySync();
    std::vector<MergeItemData> items;
    for (const int id : GameManager::MergeTask->GetCurrentMergeTaskIds()) {
        const MergeTaskData* order = GameManager::MergeTask->GetRow(id);
        if (!order) continue;
        AddAll(items, order->RecipeItemDataList());
    }
    return items;
}

void PlaceProp(int propId) {
    MergeComponent& board = *GameManager::Merge;
    Square* square = board.GetRandomEmptySquare();
    if (!square) {
        // On a full board the prop isn't lost: it goes to the player's extra props, and the flying
        // image only shows where it went.
        GameManager::PlayerData->AddExtraAdditionalPropID(propId);
        RewardManager::Instance().SimpleFlyMergePropToAdditionalPropUnit(
            propId, {}, "MainBoard", 0, "OnlyImageFlyRewardWithTrail");
        return;
    }
    board.GenerateProp({.propId = propId,
                        .square = square,
                        .movementState = PropMovementState::NewBouncing,
                        .onSpawnPropComplete = [](Prop& prop) { prop.ShowPropTrailEffect(); }});
    board.SavePropDistributedMap();
}
}  // namespace

void Cheats::Credit(const MergeItemData& item) {
    RewardManager::Instance().AddRewardWithoutAnim(item, Source, true);
}

// The text is parsed here, when the button is made; each press then credits the same parsed item.
Action<> Cheats::Credits(std::string_view item) {
    return Always([item = MergeItemData(item)] { Credit(item); });
}

void Cheats::ParseCheatCode(const std::string& code) {
    const auto words = SplitAll(code, ' ');
    if (words.size() < 2) return;
    if (words[0] == "addcard") return AddCards(words[1]);
    // Unknown commands stop here, before the parser sees their argument, so they leave no parse
    // error in the log. Words after the second are ignored.
    if (words[0] != "additem" && words[0] != "getreward") return;

    const MergeItemData item(words[1]);
    if (static_cast<int>(item.itemType) == 0) return;  // the parser has logged it
    if (words[0] == "additem") return Credit(item);
    // The reward is queued first, since the panel takes no item itself and shows what is waiting.
    RewardManager::Instance().AddNeedGetReward(item, Source);
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel);
}

void Cheats::CreditOrderProps() {
    for (const MergeItemData& item : OrderedItems()) Credit(item);
}

void Cheats::PlaceOrderProps() {
    for (const MergeItemData& item : OrderedItems()) PlaceProp(item.itemID);
}

const PropLogic* Cheats::SelectedProp() {
    return PropsManager::Instance ? PropsManager::Instance->GetSelectedProp() : nullptr;
}

void Cheats::CopySelectedProp() {
    // Only the id is taken over, so the copy is a fresh prop without the state of the selected
    // one.
    if (const PropLogic* prop = SelectedProp())
        Credit(MergeItemData::FromSinglePropID(prop->propId));
}

void Cheats::SetDecorationAreaToTargetID(int areaId) {
    DecorationModel& village = DecorationModel::Instance();
    // Starts from an empty map, so steps of the target area and later ones keep no old state. With
    // areaId 3, the loop decorates areas 1 and 2 and marks their rewards as taken; area 3 is then
    // marked as not taken.
    village.Data.decorateIDTypeDic = {};
    for (int area = 1; area < areaId; ++area) {
        for (const DecorateItem* step : DecorationModel::StepsOf(area))
            village.SetDecorationType(step->ID, DecorationState::Decorated);
        village.SetTargetAreaGetReward(area, true);
    }
    village.SetTargetAreaGetReward(areaId, false);
    village.SetDecorationAreaID(areaId);
    village.SetDecorationOperatingAreaID(areaId);
    village.SaveToLocal();
    GameManager::Event->Fire(CommonEventType::RefreshUIBySyncData);  // the area may be the same
}

std::string Cheats::ReopenMatrixPack() {
    MatrixPackModel& pack = MatrixPackModel::Instance();
    // A copy, not a reference: reopening changes Data, and the text below compares old and new.
    // Indexes count from 0, so index 0 is shown as tier 1.
    const MatrixPackModelData before = pack.Data;
    if (!pack.DebugReopenCurrentSchedule())
        return "重开失败：当前无有效排期，或礼包/商品配置未就绪；原数据保持不变。";
    if (UIForm* form = GameManager::UI->GetUIForm("MatrixPackMainPanel"))
        GameManager::UI->HideUIForm(form);
    const std::string was = before.hasOpened
                                ? Format("重开前第{0}档 / {1}", before.selectedIndex + 1,
                                         before.purchased ? "已购" : "未购")
                                : "尚未开启，按首次开启规则选档";
    return Format("{0} → 当期第{1}档（{2}），可从礼包入口打开。", was, pack.Data.selectedIndex + 1,
                  EnumName(pack.Data.selectedProduct));
}

std::string Cheats::ReopenFinishedSpirePack() {
    SpirePackModel& pack = SpirePackModel::Instance();
    if (!pack.Data.hasOpened || !pack.Data.finished)
        return "SpirePack 重开失败：只能在礼包结束后使用。";
    // Erases just this period's id; the record of other opened periods stays.
    std::erase(pack.Data.openedSchedules, pack.Data.scheduleID);
    pack.SaveToLocal(true);
    SpirePackModel::NotifyStatusChanged();
    return "SpirePack 已清除本期的开启记录，排期有效时可重新开启。";
}

std::string Cheats::ReopenFinishedComboFivePack() {
    ComboFivePackModel& pack = ComboFivePackModel::Instance();
    // An id below 1 means that there is no period to reopen. Success sets it to 0, so a second
    // call in a row is refused.
    if (pack.Data.scheduleID < 1 || pack.IsRunning())
        return "ComboFivePack 重开失败：只能在礼包结束后使用。";
    pack.Data.scheduleID = 0;
    pack.ClearCache();
    pack.SaveToLocal(true);
    GameManager::Event->Fire(
        CommonEventArgs{CommonEventType::ComboFivePackStatusChange, {}, &pack});
    return "ComboFivePack 已清除本期的开启记录，排期有效时可重新开启。";
}

void Cheats::RestartEditor() {
    const std::string untranslated = "DATA CHANGED => Please restart game";
    UIExtension::ShowWeakHint(untranslated, Vector2());
}

void Cheats::PrintCachedBundles() {
    namespace fs = std::filesystem;
    const fs::path cache = fs::path(Device::DataFolder()) / "downloads";
    // With an error code, a missing or locked folder gives an iterator already at its end instead
    // of an exception. The loop is then skipped, and the last message covers both that case and an
    // empty folder.
    std::error_code denied;
    bool isEmpty = true;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(cache, denied)) {
        if (!entry.is_regular_file()) continue;
        EngineLog::Warning("{0}", entry.path().lexically_relative(cache).string());
        isEmpty = false;
    }
    if (isEmpty) EngineLog::Warning("No cached bundles found or access denied.");
}
