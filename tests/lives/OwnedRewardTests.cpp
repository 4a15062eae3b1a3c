// Whatever a table pays, the player has more afterwards.
#include <filesystem>
#include <fstream>
#include <regex>

#include "engine/frame/Device.h"
#include "player/fronts/DecorationRecords.h"
#include "player/profile/DTUserPortrait.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tables/items/DTMergeItem.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/Belongings.h"
#include "tests/lives/LifeRun.h"

namespace {
using Items = std::map<std::string, std::string>;  // "1|1002|50", and where it first stands

// Three numbers may mean something else, such as seconds or odds.
bool IsItem(const MergeItemData& item) {
    constexpr int LowestKey = 1000;
    switch (static_cast<MergeItemDataType>(item.itemType)) {
        case MergeItemDataType::Item:
            return std::ranges::count(TableOf<DTMergeItem>()->mergeItemData, item.itemID,
                                      &DTMergeItemData::ID) > 0;
        case MergeItemDataType::StorageUnlock:
            return item.itemID == 1;
        case MergeItemDataType::IAPUnlockKey:
            return item.itemID >= LowestKey;
        // These two count whatever their number is, as no table is asked about them.
        case MergeItemDataType::CardPack_20:
        case MergeItemDataType::JokerCard:
            return true;
        case MergeItemDataType::HeadPortraitOrFrame:
            return TableOf<DTUserPortrait>()->GetDataRow(item.itemID) != nullptr;
        default:
            // The type is checked first, so a triple with a higher type is turned down without a
            // look at the table.
            return item.itemType <= static_cast<int>(MergeItemDataType::ColossalBoardProp) &&
                   TableOf<DTMergePropData>()->GetDataRow(item.itemID, true) != nullptr;
    }
}

Items AllThatIsPaid() {
    Items items;
    // The triple is the second group, since the first takes the character before it. The lookahead
    // leaves the character after it unread, so in "1|1002|50;1|1003|5" the semicolon can still
    // open the second match. Longer rows such as "1|1002|50|3" give nothing, not even a part.
    const std::regex item(R"((^|[^0-9.|])([0-9]+\|[0-9]+\|[0-9]+)(?![0-9.|]))");
    for (const char* folder : {"content/tables", "content/orders"}) {
        // The folders are relative to the working directory, and a missing one throws.
        for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            std::ifstream file(entry.path());
            if (entry.path().extension() != ".csv") continue;
            for (std::string line; std::getline(file, line);) {
                if (line.starts_with('#')) continue;
                for (std::sregex_iterator at(line.begin(), line.end(), item), end; at != end; ++at)
                    if (IsItem(MergeItemData((*at)[2].str())))
                        items.emplace((*at)[2], entry.path().filename().string() + ": " + line);
            }
        }
    }
    return items;
}

// Drops those by which the player owns more.
void CreditEach(Items& items) {
    // The test for dropping an entry also credits it, so the rewards pile up in the order of the
    // map's keys.
    std::erase_if(items, [](const auto& entry) {
        const MergeItemData item(entry.first);
        const auto credit = [](const MergeItemData& each) {
            RewardManager::Instance().AddRewardWithoutAnim(each, "Test", true);
        };
        // Makes the VIP pass a super VIP pass.
        constexpr int Vip = 3101, Upgrade = 3103;
        // Credited before the belongings are noted, so that the VIP pass itself is not taken for
        // what the upgrade brings.
        if (item.IsIAPKey() && item.itemID == Upgrade) credit({item.itemType, Vip, 1});
        // Noted anew for each item, or the gains of earlier ones would count for it.
        const Belongings before = Belongings::Now();
        credit(item);
        return Belongings::Now().HoldsMoreThan(before);
    });
}

TEST(Rewards, WhateverATablePaysIsOwnedAfterwards) {
    GameRun::Settings with;
    with.begin = GameRun::Begin::Map;
    with.assets = Device::AssetFolder();
    Items left;
    {
        GameRun game(with);
        Visitor(game).BecomePlayer(20, 30);
        left = AllThatIsPaid();
        // With no items read, the rest of the test would pass without checking anything.
        EXPECT_GT(left.size(), 300u);
        CreditEach(left);
    }
    // Tokens and keys count while their feature runs, and some keys exclude each other.
    for (const Life& life : Life::All()) {
        // Each round is a fresh run of the life, repeated until one drops nothing. With 5 left, a
        // round that leaves 3 is followed by another, and if that also leaves 3 the next life has
        // its turn.
        for (std::size_t before = 0; before != left.size() && !left.empty();) {
            before = left.size();
            LifeRun run(life);
            run.Play(life.stations.front().play);
            CreditEach(left);
        }
    }
    for (const auto& [item, place] : left) ADD_FAILURE() << item << " brings nothing, " << place;
}

TEST(Rewards, EveryPortraitAndFrameCanBeHad) {
    GameRun::Settings with;
    with.begin = GameRun::Begin::Map;
    with.assets = Device::AssetFolder();
    GameRun game(with);
    const Items paid = AllThatIsPaid();
    for (const UserPortraitData& look : TableOf<DTUserPortrait>()->userPortraitData) {
        const int step = look.UnlockByDecorateItem;
        const MergeItemData reward(MergeItemDataType::HeadPortraitOrFrame, look.id, 1);
        // Step 0 needs nothing, a positive step needs a story title, and a negative one needs a
        // table that pays the look exactly once, as the key ends in 1.
        const bool canBeHad =
            step == 0 || (step > 0 ? !DecorationRecords::Get().GetStoryTitleTerm(step).empty()
                                   : paid.contains(reward.ToString()));
        EXPECT_TRUE(canBeHad) << look.id;
    }
}
}  // namespace
