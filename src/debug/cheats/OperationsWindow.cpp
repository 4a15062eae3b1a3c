/*
 * Builds the console page from which testers change time, money, orders, saves, story and
 * vibration. OnDrawScrollableWindow calls the sections in the order in which they appear, and each
 * reads live values into its labels and attaches actions to its buttons. Actions that take a
 * parameter come from small factories such as MovesClock, LoadsSave and Plays, which store the
 * value for the press. The window itself keeps only what the tester types or picks, such as the
 * save name, the area and the story id; longer work is left to Cheats and TestSaves.
 */
#include "debug/cheats/OperationsWindow.h"

#include "account/EvaluationScreens.h"
#include "account/cloud/FirebaseServiceUtil.h"
#include "debug/cheats/Cheats.h"
#include "debug/tools/DressUpRehearsal.h"
#include "debug/tools/SimDevice.h"
#include "debug/tools/TestSaves.h"
#include "debug/watch/DateText.h"
#include "engine/assets/Assets.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Numbers.h"
#include "engine/data/Json.h"
#include "engine/data/RecordTools.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/frame/Screen.h"
#include "engine/services/Ads.h"
#include "engine/services/Attribution.h"
#include "engine/services/Preferences.h"
#include "engine/services/Services.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/util/WholeNumber.h"
#include "map/decoration/DecorationModel.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/BubbleManager.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/ui/book/MergePropIllustrationMenu.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/TutorialFront.h"
#include "player/overrides/DataOverriderModel.h"
#include "services/device/GameHapticManager.h"
#include "services/experiments/PlayerActivityLevelModel.h"
#include "services/notifications/NotificationComponent.h"
#include "services/remote/FirebaseExtension.h"
#include "story/MergeStoryPanel.h"
#include "story/dressup/MurmelDressUpModel.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr int ExpOfLevel12 = 5917;

// Looked up at every call instead of being stored; the player component must exist before a button
// or label uses it.
PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}
PlayerBehaviorModel& Behaviour() {
    return PlayerBehaviorModel::Instance();
}

// Holds a reference, so the flag must outlive the button. Pass a static or a member of a lasting
// object, never a local variable.
Action<> Flips(bool& flag) {
    return Always([&flag] { flag = !flag; });
}

Action<> MovesClock(int seconds) {
    return Always([seconds] {
        // The offset is read at the press, so presses add up: two of +1 h give 7200 seconds. The
        // addition stops at the limit of the type instead of wrapping round to the other sign.
        TimeUtil::SetLocalTimeOffset(AddSaturated(TimeUtil::LocalTimeOffsetInSenconds(), seconds));
    });
}

std::string DurationText(std::int64_t seconds) {
    // The sign is written apart, as division would otherwise put a minus into every part. -90061
    // becomes "-1.01:01:01": 90061 / 86400 is 1 day, 25 % 24 is 1 hour, 1501 % 60 is 1 minute, and
    // 1 second is left.
    const std::int64_t length = std::abs(seconds);
    return Format("{0}{1}.{2:D2}:{3:D2}:{4:D2}", seconds < 0 ? "-" : "", length / 86'400,
                  length / 3600 % 24, length / 60 % 60, length % 60);
}

// Takes the new total, not a gain; callers that add must work out the sum first. The event comes
// after the change, so a listener that reads the player finds the new value.
void SetExp(int exp) {
    Player().SetExp(exp);
    GameManager::Event->Fire(ExpNumRefreshEventArgs{});
}

void AddCoins() {
    // The balance changes first, then the event announces the gain, then the gain is recorded
    // under the debug source. The amount stands in all three calls, so change it in all of them
    // together.
    Player().AddCoin(1000);
    GameManager::Event->Fire(CoinNumChangeEventArgs{1000});
    FirebaseExtension::RecordCoinGet(Cheats::Source, 1000);
}

void AddDiamonds() {
    Player().AddDiamond(1000);
    GameManager::Event->Fire(DiamondNumChangedEventArgs{1000});
    FirebaseExtension::RecordDiaGet(Cheats::Source, 1000);
}

void AddMurmelCoins() {
    Player().AddMurmelCoin(100);
    GameManager::Event->Fire(MurmelCoinNumChangeEventArgs{100});
}

void FetchOverrides() {
    const bool success = DataOverriderModel::Instance().GetDebugOnlineOverrider();
    EngineLog::Info("GetDebugOnlineOverrider {0}", success ? "Success" : "Failed");
}

void SyncWithCloud() {
    // The fetch is asynchronous, so the analysis has to start from the callback; placed after this
    // call, it would run before the data is there.
    FirebaseServiceUtil::Instance().GetDataFromServerAsync(
        [] { FirebaseServiceUtil::Instance().AnalyzeServerSaveData(false); }, {});
}

// A list's values stand between semicolons.
std::string MemberText(const ValueType& type, void* value) {
    // Anything but a list goes straight to ValueText. A list calls this function for each element:
    // 3 and 5 give "3;5", and an empty list gives an empty text. Nested lists lose their bounds,
    // so {1,2},{3} is printed as "1;2;3".
    if (type.kind != ValueKind::List) return RecordTools::ValueText(type, value);
    std::string text;
    for (std::size_t i = 0; i < type.list->count(value); ++i)
        text += (i ? ";" : "") + MemberText(type.element(), type.list->at(value, i));
    return text;
}

void PrintActivityLevel() {
    // Reads from a copy, because the field access below takes a pointer that could also be written
    // through. The loop follows the record's own field list, so a field added there is logged
    // without a change here.
    PlayerActivityLevelModelData data = PlayerActivityLevelModel::Instance().Data;
    std::string text;
    for (const Field& each : data.Fields().fields)
        text += Format("Data.{0} : {1}\n", each.name, MemberText(*each.type, each.In(&data)));
    EngineLog::Info("{0}", text);
}

void CleanCache() {
    EngineLog::Info("Start Cleaning Bundle Cache");
    // The closing line is logged in the callback, so it marks the end of the cleaning and not
    // merely its start.
    Assets::CleanCache([](bool) { EngineLog::Info("Clean Bundle Cache Finish"); });
}

Action<> LoadsSave(std::string name) {
    // The action owns its copy of the name, fixed when the button is made. The saves are all
    // loaded with GameTime::Keep.
    return Always([name] { TestSaves::LoadAndQuit(name, SaveDataUtil::GameTime::Keep); });
}

Action<> Plays(GameHapticPreset preset) {
    return Always([preset] { GameHapticManager::PlayPresetForDebug(preset); });
}

// Chosen over the preset version by its three numbers: strength, frequency and length in seconds.
Action<> Plays(float amplitude, float frequency, float seconds) {
    return Always([=] { GameHapticManager::PlayConstantForDebug(amplitude, frequency, seconds); });
}
}  // namespace

void OperationsWindow::OnDrawScrollableWindow(DebugPage& page) {
    page.Heading("Operations");
    DrawTime(page);
    DrawSpending(page);
    DrawPacks(page);
    DrawAds(page);
    DrawTools(page);
    DrawNotches(page);
    DrawCurrencies(page);
    DrawPasses(page);
    DrawCards(page);
    DrawBoard(page);
    DrawEventBoards(page);
    DrawBoosts(page);
    DrawMapEvents(page);
    DrawTrials(page);
    DrawChecks(page);
    DrawSaves(page);
    DrawVillage(page);
    DrawHaptics(page);
}

void OperationsWindow::DrawTime(DebugPage& page) {
    page.Label(Format("游戏速度：{0}倍", Clock::Scale()));
    page.Row({{"1倍速", [] { Clock::SetScale(1); }},
              {"2倍速", [] { Clock::SetScale(2); }},
              {"4倍速", [] { Clock::SetScale(4); }}});
    page.Label("当前时间偏移: " + DurationText(TimeUtil::LocalTimeOffsetInSenconds()));
    page.Label("当前UTC时间: " + DateText(TimeUtil::UtcNow()));
    page.Label(
        Format("服务器时区: {0} (在UTC时间每天这个时间刷新)", TimeUtil::SERVER_RRFRESH_HOUR));
    page.Label("当前本地时间: " + DateText(TimeUtil::Now()));
    // The outer buttons shift the present offset; the middle one sets it to 0 outright, whatever
    // was added before.
    page.Row({{"-1 d", MovesClock(-86'400)},
              {"-1 h", MovesClock(-3600)},
              {"-1 m", MovesClock(-60)},
              {"归零", [] { TimeUtil::SetLocalTimeOffset(0); }},
              {"+1 m", MovesClock(60)},
              {"+1 h", MovesClock(3600)},
              {"+1 d", MovesClock(86'400)}});
}

void OperationsWindow::DrawTools(DebugPage& page) {
    page.Button("测试MaxSDK(Applovin)", [] { Services::Get().ads->ShowMediationDebugger(); });
    page.Button("AppsFlyer DebugMode On", [] { Services::Get().attribution->SetDebugMode(true); });
    page.Button("获得 Debug 数据覆盖字符串", [] { FetchOverrides(); });
    page.Button("Clear all Saved Data", [] { TestSaves::ClearAllAndQuit(); });
    page.Button("(如果已绑定账户) 同步存档至云", [] { SyncWithCloud(); });
    page.Label("Next cloud sync in " + Player().Debug_Get_accumulatedTimeForAutoSave());
    page.Label(Format("当前活跃度：{0}", PlayerActivityLevelModel::Instance().GetActivityLevel()));
    page.Button("打印当前图形 API",
                [] { EngineLog::Info("当前图形 API：{0}", Device::GraphicsName()); });
    page.Button("打印活跃度相关数据", [] { PrintActivityLevel(); });
    page.Button("打印 Merge 仓库/PropsIngrediant 缓存",
                [] { PropsIngrediantManager::Instance().DebugLogIngredientCachesForDebugger(); });
    page.Button("Print what the orders lack",
                [] { PropsIngrediantManager::Instance().TestPrintRes(); });
}

void OperationsWindow::DrawNotches(DebugPage& page) {
    const Rect free = Screen::SafeArea();
    page.Label(Format("Notch: {0} x {1} pixels are free of it", free.width, free.height));
    // The caption is the enum's own name, so a further device needs only one more entry in a row.
    // The device is captured by value, as the parameter is gone by the time of the press.
    const auto button = [](SimDevice device) {
        return DebugButton{EnumName(device), Always([device] { Simulate(device); })};
    };
    using enum SimDevice;
    page.Row({button(None), button(iPhoneX), button(iPhoneXsMax)});
    page.Row({button(Pixel3XL_LSL), button(Pixel3XL_LSR), button(iPhone14Pro)});
}

void OperationsWindow::DrawCurrencies(DebugPage& page) {
    page.Button("添加金币 1000", [] { AddCoins(); });
    // Spends exactly what is there: 37 energy uses up 37 and leaves 0. The other button doesn't
    // touch the player directly but credits an item, so it takes the way of a reward.
    page.Row({{"清空体力", [] { Player().UseEnergy(Player().GetEnergy()); }},
              {"体力+10", Cheats::Credits("1|1004|10")}});
    page.Button("添加钻石 1000", [] { AddDiamonds(); });
    page.Button("添加Murmel代币 100", [] { AddMurmelCoins(); });
    // The first two add to the present total, the third replaces it. From 5900, +100 gives 6000;
    // the level button then sets 5917, so it can also take experience away.
    page.Row({{"加100经验", [] { SetExp(AddSaturated(Player().GetExp(), 100)); }},
              {"加1000经验", [] { SetExp(AddSaturated(Player().GetExp(), 1000)); }},
              {"一键12级", [] { SetExp(ExpOfLevel12); }}});
}

void OperationsWindow::DrawBoard(DebugPage& page) {
    page.Button("一键添加所有任务需求prop", [] { Cheats::CreditOrderProps(); });
    page.Button("一键添加所有任务需求prop到棋盘上", [] { Cheats::PlaceOrderProps(); });
    page.Button("复制当前选中的prop", [] { Cheats::CopySelectedProp(); });
    // A reference to the real flag: the caption shows its value at drawing, and Flips changes the
    // same variable. A copy would leave the game unaffected.
    bool& showsAll = MergePropIllustrationMenu::ShowFullIllustration;
    page.Button(Format("切换是否显示全图鉴 当前:{0}", showsAll), Flips(showsAll));
    bool& alwaysBubbles = BubbleManager::Instance().debugMode_alwaysPopBubble;
    page.Button(Format("总是生成气泡 当前:{0}", alwaysBubbles), Flips(alwaysBubbles));
    page.Button("查看AllPropLogicIsLoadedFinished情况",
                [] { GameManager::Merge->Debug_CheckAllPropLogicIsLoadedFinished(); });
    page.Button("Hide the marks of generators",
                [] { GameManager::Merge->DebugDestroyAllGeneratorMark(); });
}

void OperationsWindow::DrawChecks(DebugPage& page) {
    page.Button("查看当前强制更新版本配置", [] { Behaviour().PrintVersionInfo(); });
    // By the captions, the reminder version stands before the bar and the forced one after it. The
    // one not under test is set to the low 0.0.1, so each button tries out one kind alone.
    page.Row({{"提醒版本设为2.8.0", [] { Behaviour().Debug_SetVersionInfo("2.8.0|0.0.1"); }},
              {"强制更新版本设为2.8.0", [] { Behaviour().Debug_SetVersionInfo("0.0.1|2.8.0"); }}});
    page.Row({{"测试清理缓存", [] { CleanCache(); }},
              {"Print All CachedInfo", [] { Cheats::PrintCachedBundles(); }}});
    // The press reads the stored value again instead of trusting the caption. 0 becomes 1, and any
    // other value becomes 0, so an unexpected number is put right by one press.
    page.Button(
        Format("Change CDN Type recent = {0} \n (0 for googleClound 1 for aliyun)",
               Preferences::GetInt("CDNType")),
        [] { Preferences::SetInt("CDNType", Preferences::GetInt("CDNType") == 0 ? 1 : 0); });
    page.Button("弹出评价弹窗",
                [] { GameManager::UI->ShowUIFormWithGlobalMask<EvaluationMenu>(); });
    page.Button("Send Test Notification in 1min",
                [] { GameManager::Notification->DEBUG_SendTestNotification(); });
}

void OperationsWindow::DrawSaves(DebugPage& page) {
    page.Button("(当出现问题时)*点我发送存档至邮箱*", [] { TestSaves::Mail(); });
    page.Heading("-------载入：-------");
    page.TextField(saveName);
    // Export reads the field at the press, while Import carries the name as it was when this row
    // was drawn.
    page.Row({{"Export", On(this, [this] { TestSaves::Export(saveName); })},
              {"Import", LoadsSave(saveName)}});
    page.Row({{"lv5 刚到等级5", LoadsSave("lv5_1")}, {"lv6 刚到lv6", LoadsSave("lv6_1")}});
    page.Row({{"lv8 即将Lv8", LoadsSave("lv8_1")}, {"lv15", LoadsSave("lv15_1_fake")}});
    page.Row({{"lv57", LoadsSave("lv57")}, {"测试razizudi", LoadsSave("meowTest")}});
    // Serves the saves whose caption equals their name; those above need both, as "lv15" loads
    // "lv15_1_fake".
    const auto named = [](const char* name) { return DebugButton{name, LoadsSave(name)}; };
    page.Row({named("lv88"), named("lv109")});
    page.Heading("-------载入IAP方案存档：-------");
    page.Row({named("lv5_iap"), named("lv6_iap"), named("lv7_iap")});
    page.Row({named("lv10_iap"), named("lv153_iap")});
}

void OperationsWindow::DrawVillage(DebugPage& page) {
    // Refers to the window's member, not to a local, so the actions below may capture it by
    // reference and still use it after this function has returned.
    int& area = currentDecorationAreaNum;
    // 0 means that nothing has been picked yet: the first drawing takes the player's own area, and
    // later ones keep the tester's choice.
    if (area == 0) area = DecorationModel::Instance().DecorationAreaID();
    // The arrows stop at the ends: from area 1, "<<" gives max(0, 1), which is 1 again. Picking
    // changes only this number; the player's village stays as it is until the button below is
    // pressed.
    page.Row(
        {{"<<", On(this, [&area] { area = std::max(area - 1, 1); })},
         {std::to_string(area)},
         {">>", On(this, [&area] { area = std::min(area + 1, DecorationModel::LastArea()); })}});
    page.Button(Format("测试装修第{0}章", area),
                On(this, [&area] { Cheats::SetDecorationAreaToTargetID(area); }));
    page.TextField(currentTestStoryIDString);
    page.Button("<-- 左边的可以改 测试剧情" + currentTestStoryIDString,
                On(this, &OperationsWindow::TellStory));
    page.Row({{"Dress-up: start", [] { DressUpRehearsal::Start(); }},
              {"Dress-up: reset", [] { MurmelDressUpModel::Instance().ResetProgress(); }}});
    page.Label("当前引导：" + EnumName(TutorialFront::Get().CurrentStep()));
}

void OperationsWindow::TellStory() {
    // The typed text is read at the press. If it isn't a whole number, no story opens and the
    // field is emptied, which shows the tester that the input was refused.
    try {
        const int storyId = ReadWholeNumber(currentTestStoryIDString);
        GameManager::UI->ShowUIFormWithGlobalMask<MergeStoryPanel>({}, {}, storyId);
    } catch (const std::invalid_argument&) {
        currentTestStoryIDString.clear();
    }
}

void OperationsWindow::DrawHaptics(DebugPage& page) {
    using enum HapticPreset;
    constexpr float Tick = 0.02f;  // seconds: a constant vibration this short feels like one tap
    page.Heading("Haptics 预设（忽略震动开关，用于真机选型）");
    page.Row({{"Selection", Plays(Selection)},
              {"Success", Plays(Success)},
              {"Warning", Plays(Warning)}});
    page.Row({{"Failure", Plays(Failure)},
              {"LightImpact", Plays(LightImpact)},
              {"MediumImpact", Plays(MediumImpact)}});
    page.Row({{"HeavyImpact", Plays(HeavyImpact)},
              {"RigidImpact", Plays(RigidImpact)},
              {"SoftImpact", Plays(SoftImpact)}});
    page.Heading("Haptics 参数化（可选对比）");
    // The three share one length and rise in strength and frequency, so a tester compares force
    // alone.
    page.Row({{"Emphasis 弱", Plays(0.3f, 0.3f, Tick)},
              {"Emphasis 中", Plays(0.6f, 0.5f, Tick)},
              {"Emphasis 强", Plays(1, 0.8f, Tick)}});
    // The first two differ only in length, 0.035 against 0.2 seconds; the third is longer and also
    // stronger. The preset at the end stands there for comparison.
    page.Row({{"Constant 35ms", Plays(0.5f, 0.5f, 0.035f)},
              {"Constant 200ms", Plays(0.5f, 0.5f, 0.2f)},
              {"Constant 500ms", Plays(0.7f, 0.5f, 0.5f)},
              {"默认(Selection)", Plays(Selection)}});
}
