/*
 * Keeps one editable line of cheat code that the run button passes to Cheats::ParseCheatCode. The
 * buttons made by Fills only replace that line, so a code can be changed before it is run. Those
 * made by Gives skip the line and credit a prop at once.
 */
#include "debug/cheats/OperationsWindow3.h"

#include "cards/tables/CardTables.h"
#include "debug/cheats/Cheats.h"
#include "engine/base/EngineLog.h"
#include "events/gateboard/DTGateBoardActivitySchedule.h"
#include "events/gateboard/GateboardActivityManager.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"

namespace {
// Stand in when no gate board edition is there, or when the card table is missing or empty.
constexpr int DefaultGateProp = 501001, DefaultCard = 10101;

int FirstCard() {
    const auto* cards = TableOf<DTCardConfig>();
    return cards && !cards->cardInfoData.empty() ? cards->cardInfoData.front().ID : DefaultCard;
}

// The prop is looked up first, so an ID that the tables lack, or a missing table, ends in a
// warning and credits nothing.
void Give(int propId) {
    const auto* props = TableOf<DTMergePropData>();
    if (!props || !props->GetDataRow(propId, true))
        return EngineLog::Warning("The tables have no prop {0}", propId);
    Cheats::Credit(MergeItemData::FromSinglePropID(propId));
}

DebugButton Gives(const char* label, int propId) {
    return {label, Always([propId] { Give(propId); })};
}
}  // namespace

// The closure keeps its own copy of the code. A press overwrites whatever was typed.
Action<> OperationsWindow3::Fills(std::string code) {
    return On(this, [this, code] { cheatCode = code; });
}

void OperationsWindow3::OnDrawScrollableWindow(DebugPage& page) {
    page.Label("输入作弊指令: ");
    page.TextField(cheatCode);
    page.Button("执行", On(this, [this] { Cheats::ParseCheatCode(cheatCode); }));

    // May be null; the gate code below then reads "additem 14|501001|1".
    const GateboardActivityInfo* gate = GateboardActivityManager::Instance().Edition();
    page.Row({{"主棋盘", Fills("additem 2|100001|1")}, {"卡包", Fills("additem 20|3|1")}});
    page.Row({{"双链小棋盘", Fills("additem 11|301001|1")},
              {"战斗小棋盘", Fills("additem 12|304001|1")},
              {"开门小棋盘",
               Fills(Format("additem 14|{0}|1", gate ? gate->basePropID : DefaultGateProp))}});
    page.Button("添加卡牌(10101~11509)", Fills(Format("addcard {0}|1", FirstCard())));

    page.Label("点击获得一个:");
    page.Row({Gives("+8卡", 102201), Gives("小型加速器", 102255), Gives("剪刀", 102354)});
    page.Row({Gives("蓝色照相机", 102261), Gives("蓝色魔法棒", 102271),
              Gives("最低级的小动物加速器", 102291)});
    page.Row(
        {Gives("三选一礼盒1", 100764), Gives("三选一礼盒2", 100765), Gives("三选一礼盒3", 100766)});
    page.Row(
        {Gives("五选一礼盒", 100768), Gives("能量电池", 100774), Gives("万能升级道具", 100777)});
}
