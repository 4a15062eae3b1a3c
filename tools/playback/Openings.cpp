/*
 * Tells which screens belong to a feature, and opens a screen with the state and the value it
 * needs. ScreensOf joins the forms named by the feature's life with the layout files whose root is
 * a form of that feature. Show looks the screen up in a table of openings, which prepare the
 * visitor's game and then have the form shown; a screen without an entry is shown as it is. Reward
 * panels go another way, through RewardManager. Showing acts on the running game's shared
 * managers, so a game must have begun before.
 */
#include "tools/playback/Openings.h"

#include <filesystem>
#include <fstream>
#include <functional>
#include <iterator>
#include <map>
#include <regex>

#include "cards/CardCollectionManager.h"
#include "cards/album/AlbumScreens.h"
#include "cards/tables/DTCardExchangeConfig.h"
#include "engine/frame/Device.h"
#include "engine/scene/Scene.h"
#include "events/cake/CakeActivityModel.h"
#include "events/farm/FarmActivityModel.h"
#include "events/recycle/jumble/RecycleTaskV2Model.h"
#include "events/wish/WishActivityModel.h"
#include "game/Components.h"
#include "game/GameLists.h"
#include "map/decoration/DecorationModel.h"
#include "merge/board/model/MergeModel.h"
#include "merge/props/PropLogic.h"
#include "merge/props/tools/ToolMenus.h"
#include "merge/ui/bubbles/BubbleInfoMenu.h"
#include "offers/passes/piggy/PiggyBankManager.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "rewards/popups/UnclaimedRewardPanel.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/LifeRun.h"
#include "ui/popups/GeneralConfirmPopup.h"
#include "ui/widgets/items/PropRouteArguments.h"

namespace {
constexpr int BreadBasket = 101554, Flatbread = 101581, Pretzel = 101583, Herbs = 100061;
constexpr int Oven = 101654, EnergyBottle = 601302;
constexpr int Potion = 102451, Joker = 100777, Scissors = 102354, Butter = 801301;
constexpr const char* SomeItems = "1|1002|50;1|1003|5;1|1004|25";

// Parsed anew at each call, so a caller may change or keep its own list. The text holds three
// entries parted by semicolons, each with type, id and count.
std::vector<MergeItemData> SomeRewards() {
    std::vector<MergeItemData> items;
    MergeItemData::ParseMergeItemDataList(SomeItems, items);
    return items;
}

// ---- Which there are

struct LayoutFile {
    // Class of the first element in the file; ScreensOf looks up its kind to learn whether the
    // layout is a form.
    std::string root;
    std::set<std::string> within;  // the classes of the elements below it
};

// Reads the layout folder at the first call and keeps the result, so files added while the program
// runs are not noticed. The key is the file's name without its extension, which is also the name a
// screen is shown by.
const std::map<std::string, LayoutFile>& Layouts() {
    static const auto layouts = [] {
        std::map<std::string, LayoutFile> read;
        // Comments are taken out first, so that elements within them do not count. The match is
        // the shortest one: two comments do not swallow what stands between them. A closing tag
        // has a slash after the bracket and so is no element.
        const std::regex comment("<!--[\\s\\S]*?-->"), element("<(\\w+)");
        for (auto& entry : std::filesystem::directory_iterator(Device::AssetFolder() + "/layout")) {
            std::ifstream file(entry.path());
            std::string text{std::istreambuf_iterator<char>(file), {}};
            text = std::regex_replace(text, comment, "");
            LayoutFile& layout = read[entry.path().stem()];
            for (std::sregex_iterator each(text.begin(), text.end(), element), end; each != end;
                 ++each) {
                // The first element found is the root and the others go into the set:
                // <A><B/><B/></A> gives root A and within B.
                if (layout.root.empty()) {
                    layout.root = (*each)[1];
                } else {
                    layout.within.insert((*each)[1]);
                }
            }
        }
        return read;
    }();
    return layouts;
}

// What makes a form is a field called UIType. A root class without a known kind comes in as null
// and is no form.
bool IsForm(const ComponentKind* kind) {
    return kind && kind->fields && kind->fields().Find("UIType");
}

// Such as the coin bar: a form, but never a screen by itself.
bool StandsInOthers(const std::string& name) {
    // The name of a layout file is sought among the element classes of all layouts. Roots are not
    // part of `within`, so a form does not count as standing in itself merely because its file is
    // named like its root.
    return std::ranges::any_of(Layouts(),
                               [&](auto& each) { return each.second.within.contains(name); });
}

// The pages about an event's supplies belong to the board, but their pictures to that event.
std::string FeatureOf(const std::string& screen, const ComponentKind* kind) {
    if (screen == "ActivityMergeRouteMenu" || screen == "ActivityPreCollectConfirmMenu")
        return "Excavation";
    // Types are compared by value, and the first class in the lists that matches decides. Kind
    // must not be null here; ScreensOf asks IsForm first for that reason. A class in none of the
    // lists belongs to Rest.
    for (const GameLists::Class& each : Features::Lists().classes)
        if (*each.kind->type == *kind->type) return each.feature;
    return Openings::Rest;
}

// ---- What they are shown with

using Opening = std::function<void(Visitor&, const std::string& screen)>;

// The value is made when the table is built, once for all showings. What depends on the state of
// the running game must be made within an opening instead, as OneClickConfirmMenu does with the
// next step.
Opening With(const Value& data) {
    return [data](Visitor&, const std::string& screen) {
        GameManager::UI->ShowUIFormWithGlobalMask(screen, {}, {}, data);
    };
}

// On the board, with a value made of a prop that lies there.
template <class Make>
Opening OnBoard(int propId, Make make) {
    // The prop is put down before `make` is called, and the form is shown after it. So `make` may
    // still change the board, and what it returns is what the form is told.
    return [=](Visitor& visitor, const std::string& screen) {
        visitor.GoToBoard();
        const Ref<PropLogic> prop = MainBoard::Put(visitor.game, propId, 4, 3);
        GameManager::UI->ShowUIFormWithGlobalMask(screen, {}, {}, make(visitor, prop));
    };
}

// About an oven with all that a dish needs.
Opening AboutCooking() {
    return OnBoard(Oven, [](Visitor& visitor, const Ref<PropLogic>& oven) {
        // Each material is put on the square beside the oven and dragged onto it. The second that
        // passes leaves time for it to be taken in before the next one needs the same square.
        for (const int material : {Flatbread, Herbs}) {
            MainBoard::Put(visitor.game, material, 4, 4);
            visitor.game.Drag(MainBoard::PointOf(4, 4), MainBoard::PointOf(4, 3));
            visitor.game.Pass(1);
        }
        return Value(oven);
    });
}

Opening AboutProp(int propId) {
    return OnBoard(propId, [](Visitor&, const Ref<PropLogic>& prop) { return Value(prop); });
}

// So many days later, before any popup of that day.
Opening After(double days) {
    return [=](Visitor& visitor, const std::string& screen) {
        // Sleep counts seconds: After(8) is 691,200 of them.
        visitor.game.Sleep(days * 86'400);
        GameManager::UI->ShowUIFormWithGlobalMask(screen);
    };
}

// Once the state has been set that the screen tells of.
Opening Once(std::function<void(Visitor&)> arrange) {
    // The form is told nothing here; it has to find what `arrange` has set in the models. The
    // function is kept by value, so the opening can be used again.
    return [=](Visitor& visitor, const std::string& screen) {
        arrange(visitor);
        GameManager::UI->ShowUIFormWithGlobalMask(screen);
    };
}

// A boost is offered to who has not unlocked a step for long.
template <class Model>
Opening WithBoost() {
    // The day and a half has to pass before the boost is tried, as the offer depends on how long
    // the player has been stuck. Model can be any class with Instance() and Boost().
    return Once([](Visitor& visitor) {
        visitor.game.Sleep(1.5 * 86'400);
        visitor.GoToBoard();
        Model::Instance().Boost().TryStartActivityBoost();
    });
}

void FillPiggyBank(Visitor& visitor) {
    visitor.GoToBoard();
    // One energy is spent by playing; the other 5000 are reported to the bank directly, which
    // spares thousands of taps. The visitor then goes back to the map, where the screen is shown.
    visitor.SpendEnergy(1);
    PiggyBankManager::Instance().SpendEnergy(5000);
    visitor.GoToMap();
}

// Late in the game the storage takes in the best generators, and pays for what they make useless.
void GrowPastFlowersAndBread(Visitor& visitor) {
    constexpr int BestFlowers = 100010, Buckets = 100005, BestBread = 101558, Sapling = 100060,
                  Seeds = 100021, SmallBread = 101581, WaveAfterBoth = 92;
    visitor.GoToBoard();
    int column = 0;
    // The six props go side by side into row 4, columns 0 to 5, in place of what lies there. They
    // are on the board before the wave is set.
    for (const int prop : {BestFlowers, Buckets, BestBread, Sapling, Seeds, SmallBread})
        MainBoard::Put(visitor.game, prop, 4, column++);
    GameManager::PlayerData->SetOrderSingleWaveRewardIndexAndProgress(WaveAfterBoth, 0);
}

// Only a collector who lacks few cards is offered one for certain.
void LackOneCard(Visitor&) {
    constexpr int NearlyWholeSet = 5, Missing = 1509;
    CardCollectionManager& album = CardCollectionManager::Instance();
    // Adds the cards of the set except the missing one, so exactly that card is not given here.
    for (const CardInfoData* card : album.GetPools().GetSet(NearlyWholeSet))
        if (card->ID != Missing) album.AddCardToCollection(card->ID);
}

// ID and chest type get the same number. The reward text has the form of SomeItems: type, id and
// count.
CardExchangeData Chest(int number, int stars, const char* rewards) {
    CardExchangeData row;
    row.ID = row.chestType = number;
    row.starCost = stars;
    row.rewardString = rewards;
    return row;
}

// For popups that are told their texts through a method and not through a value. The template
// names the class, so the screen's name is not needed.
template <class Popup>
void AskSomething(Visitor&, const std::string&) {
    GameManager::UI->ShowUIFormWithGlobalMask<Popup>(
        [](Popup& popup) { popup.SetInfo("UI.Map.Decorate", "Order.ComingSoon.About", {}); });
}

const std::map<std::string, Opening>& All() {
    static const Opening onBoard = [](Visitor& visitor, const std::string& screen) {
        visitor.GoToBoard();
        GameManager::UI->ShowUIFormWithGlobalMask(screen);
    };
    // Built at the first call and kept. The arguments of With are evaluated then, while the bodies
    // of the lambdas run when their screen is shown. The keys must be the names by which ScreensOf
    // lists the screens, or Show does not find them.
    static const std::map<std::string, Opening> openings{
        {"MergeRouteMenu", With(PropRouteArguments{Pretzel})},
        {"ActivityMergeRouteMenu", With(PropRouteArguments{EnergyBottle})},
        {"MergeNewGeneratorMenu", With(BreadBasket)},
        {"MergeItemInfoMenu", With(MergeItemData("1|1004|25"))},
        {"PackPossibilityMenu", With(MergeItemData::PackItemData(2))},
        {"SellConfirmMenu", With(Pretzel)},
        {"CardCollectionOpenEndMenu", With(CardCollectionOpenEndMenuState::Open_LevelEnough)},
        {"ActivityPreCollectConfirmMenu", AboutProp(EnergyBottle)},
        {"ConvertConfirmPanel", AboutProp(Pretzel)},
        {"CookingConfirmPanel", AboutCooking()},
        {"MergeCancelProductionMenu", AboutCooking()},
        {"ScissorsConfirmMenu",
         [](Visitor& visitor, const std::string&) {
             visitor.GoToBoard();
             const Ref<PropLogic> prop = MainBoard::Put(visitor.game, Pretzel, 4, 3);
             const Ref<PropLogic> scissors = MainBoard::Put(visitor.game, Scissors, 4, 4);
             // The menu is not asked for by name: it comes from the attempt to use the scissors on
             // the prop, so both must lie on the board.
             if (prop && scissors) prop->TryUseScissorProp(*scissors);
         }},
        {"WildCardConfirmMenu",
         OnBoard(Pretzel,
                 [](Visitor& visitor, const Ref<PropLogic>& prop) {
                     const auto joker = MainBoard::Put(visitor.game, Joker, 4, 4);
                     // The third member is the id after the prop's own, 101584 for a prop of
                     // 101583.
                     return Value(WildCardConfirmMenuParam{prop, joker, Pretzel + 1});
                 })},
        {"RestorationPotionConfirmMenu",
         OnBoard(Pretzel,
                 [](Visitor& visitor, const Ref<PropLogic>& prop) {
                     const auto potion = MainBoard::Put(visitor.game, Potion, 4, 4);
                     return Value(RestorationPotionConfirmMenuParam{prop, potion});
                 })},
        {"BubbleInfoMenu",
         [](Visitor& visitor, const std::string&) {
             visitor.GoToBoard();
             const Ref<PropLogic> prop = MainBoard::Put(visitor.game, Pretzel, 4, 3);
             // The menu has its own way in, which takes the prop itself and not a value; hence the
             // check that there is one.
             if (prop) BubbleInfoMenu::Open(*prop, false);
         }},
        {"MergeStorageMenu", onBoard},
        {"AutoMergeMenu", onBoard},
        {"MergeStorageAutoRecyclePanel", Once(GrowPastFlowersAndBread)},
        {"MergeShopMenu", onBoard},
        {"OrderSingleWaveV2Panel", onBoard},
        {"GeneralConfirmPopup", AskSomething<GeneralConfirmPopup>},
        {"GeneralConfirmCancelPopup", AskSomething<GeneralConfirmCancelPopup>},
        {"UnclaimedRewardPanel",
         [](Visitor&, const std::string&) {
             GameManager::UI->ShowUIFormWithGlobalMask<UnclaimedRewardPanel>(
                 [](UnclaimedRewardPanel& panel) {
                     panel.SetUnclaimedRewards(SomeRewards(), "Test");
                 });
         }},
        {"CakeActivityCollectionDetailPanel", With(Butter)},
        {"TaskPassRewardPanel", With(SomeRewards())},
        {"EXCVStyleUnclaimedRewardPanel", With(SomeRewards())},
        {"CardCollectionExchangeConfirmMenu",
         [](Visitor&, const std::string& screen) {
             constexpr int FiveStarCard = 2207;
             // The same card five times leaves at least four to spare, set against a chest that
             // costs 10 stars.
             for (int i = 0; i < 5; ++i)
                 CardCollectionManager::Instance().AddCardToCollection(FiveStarCard);
             GameManager::UI->ShowUIFormWithGlobalMask(screen, {}, {}, Chest(1, 10, "1|1004|30"));
         }},
        {"OneClickConfirmMenu",
         [](Visitor& visitor, const std::string& screen) {
             // The step is looked up when the screen is shown, after the credit, since it depends
             // on how far this player's village has come.
             visitor.Credit({MergeItemDataType::Item, 1002, 300});
             GameManager::UI->ShowUIFormWithGlobalMask(screen, {}, {},
                                                       DecorationModel::Instance().FindNextStep());
         }},
        {"ParrrotActivityWaitingPanel", After(8 * 7 - 1)},
        {"EnergyChallengeLastChanceMenu", After(8)},
        {"PackChallengeLastChanceMenu", After(8)},
        {"CakeActivityEndAndUnclaimedRewardPanel", After(8)},
        {"FarmActivityEndAndUnclaimedRewardPanel", After(8)},
        {"WishActivityEndAndUnclaimedRewardPanel", After(8)},
        {"ExcavationActivityEndAndUnclaimedRewardPanel", After(8)},
        {"CakeActivityBoostPanel", WithBoost<CakeActivityModel>()},
        {"FarmActivityBoostPanel", WithBoost<FarmActivityModel>()},
        {"WishActivityBoostPanel", WithBoost<WishActivityModel>()},
        {"PiggyBankLastChanceMenu", Once(FillPiggyBank)},
        {"PiggyBankLastChanceConfirmMenu", Once(FillPiggyBank)},
        {"GuaranteeCardPackInfoMenu", Once(LackOneCard)},
        {"TimeLimitedMergeTaskBuffPanel", AboutCooking()},
        {"TLTERStartMenu", Once([](Visitor& visitor) {
             visitor.GoToBoard();
             // The start is set to the present moment, after the way to the board, so the task
             // counts as just begun.
             MergeModel::Instance().Data.TLTERLastTimeStartTimeStamp =
                 TimeUtil::GetRecentTimeStampInSeconds();
         })},
        {"RecycleTaskV2NotEndPanel", Once([](Visitor& visitor) {
             visitor.GoToBoard();
             // The stage ends ten minutes from now, so it still runs while the screen is shown.
             RecycleTaskV2Model::Instance().Data.stage2EndTimestamp =
                 TimeUtil::GetRecentTimeStampInSeconds() + 600;
         })},
        {"CardCollectionExchangeMenu", Once([](Visitor&) {
             // Puts four chests of its own in place of the exchange table. Their prices are 0, 10,
             // 15 and 10 stars, so one of them can be had without any star.
             GiveTable(DTCardExchangeConfig{{Chest(1, 0, "1|1004|10"), Chest(2, 10, "1|1004|30"),
                                             Chest(3, 15, "1|1004|90"), Chest(0, 10, "21|5|1")}});
         })},
        {"DownloadConfirmCancelPopup", With(std::int64_t{6'400'000})},
        {"CriticalResourceDownloadProgressMenu", With(std::string("picture/Roadside.png"))},
    };
    return openings;
}
}  // namespace

std::set<std::string> Openings::ScreensOf(const std::string& feature) {
    // Kinds have to be registered before Scene::FindKind can find the class of a layout's root.
    RegisterComponents();
    std::set<std::string> screens = LifeRun::FormsOf({feature});
    for (auto& [name, layout] : Layouts()) {
        const ComponentKind* kind = Scene::FindKind(layout.root);
        // IsForm comes first because FeatureOf reads the kind without a check. The set keeps a
        // screen once, though both the life and a layout may name it.
        if (IsForm(kind) && FeatureOf(name, kind) == feature && !StandsInOthers(name))
            screens.insert(name);
    }
    return screens;
}

// The opening gets the screen's name as well, since one opening, such as onBoard, serves several
// screens. Names without an entry are shown directly, in whatever state the game is.
void Openings::Show(Visitor& visitor, const std::string& screen) {
    const auto opening = All().find(screen);
    if (opening != All().end()) return opening->second(visitor, screen);
    GameManager::UI->ShowUIFormWithGlobalMask(screen);
}

std::vector<std::string> Openings::RewardPanels() {
    std::vector<std::string> panels;
    // Keeps the order of the enum and leaves out entries that have no layout of the same name, as
    // there would be nothing to show.
    for (const EnumEntry& each : EntriesOf(RewardPanelType{}))
        if (Layouts().contains(each.name)) panels.emplace_back(each.name);
    return panels;
}

void Openings::ShowRewardPanel(const std::string& panel) {
    // The reward must be owed before it can be presented. Panel has to be a name of
    // RewardPanelType, such as RewardPanels returns, for the result of the lookup is used without
    // a check.
    RewardManager::Instance().AddNeedGetReward(SomeRewards(), "Test");
    RewardManager::Instance().ShowNeedGetRewards(*EnumFromName<RewardPanelType>(panel), false);
}
