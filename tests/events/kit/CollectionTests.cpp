#include "engine/assets/Layout.h"
#include "engine/draw/Text.h"
#include "events/kit/collection/CollectionEntranceBase.h"
#include "events/kit/collection/CollectionPanelBase.h"
#include "events/kit/collection/CollectionSlotBase.h"
#include "framework/core/TimeUtil.h"
#include "guide/hints/WeakHintMenu.h"
#include "services/language/LocalizedText.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/GiveTable.h"
#include "tests/ui/UITest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/fronts/RewardFront.h"

namespace {
// Two areas of three breads and five cakes; what the player has found and opened.
struct Book {
    std::set<int> found, opened;
    bool areaIsDue = false, bookIsDue = false, isPaid = false;
} book;

class CakeSlot : public CollectionSlotBase {
public:
    FIELDS_AFTER(CakeSlot, CollectionSlotBase)
    bool PropIsCollected(int id) const override { return book.found.count(id) != 0; }
    bool RewardIsCollected(int id) const override { return book.opened.count(id) != 0; }
    // insert tells whether the id is new: the first claim gives true, and a repeat gives false and
    // leaves the book as it was.
    bool TryClaimPropRewardIsCollected(int id) override { return book.opened.insert(id).second; }
    std::string RewardSourceString() const override { return "Cakes"; }
};

class CakeBook : public CollectionPanelBase {
public:
    CakeBook() { playPopUpSE = false; }
    FIELDS_AFTER(CakeBook, CollectionPanelBase)
    using CollectionPanelBase::FinishClaimAll;
    // A layout would name the event's own slot.
    void WhenCreated() override {
        auto& slot = SceneObject::Create("slot", &GetObject()).Add<CakeSlot>();
        Layout::Bind(slot);
        illustrationSlotTemplate = &slot;
        auto& button = SceneObject::Create("claimAll", &GetObject()).Add<DelayButton>();
        Layout::Bind(button);
        claimAllButton = &button;
        // Comes last, because the template slot and the button have to be in place when the base
        // class sets itself up.
        CollectionPanelBase::WhenCreated();
    }

protected:
    std::int64_t EndTime() const override { return TimeUtil::GetRecentTimeStampInSeconds() + 3600; }
    std::vector<CollectionInfoPackage> GetAllCollectionInfos() const override {
        return {{{MergeItemData::EnergyItemData(5)}, {11, 12, 13}, "Breads"},
                {{MergeItemData::CointItemData(50)}, {21, 22, 23, 24, 25}, "Cakes"}};
    }
    int GetCollectedItemNum() const override { return static_cast<int>(book.found.size()); }
    std::optional<MergeItemData> GetFinalRewardIconItemData() const override {
        return MergeItemData::DiamondItemData(100);
    }
    // Reading the flag also clears it. A due reward is granted to one call, and the next gets
    // false until a test sets the flag again.
    bool TryClaimGroupReward() override { return std::exchange(book.areaIsDue, false); }
    bool TryClaimFinalReward() override {
        if (!std::exchange(book.bookIsDue, false)) return false;
        // An assignment, not a comparison: it records the payment and returns true.
        return book.isPaid = true;
    }
    bool IsFinalRewardTaken() const override { return book.isPaid; }
};

struct Rewards : RewardFront {
    static Rewards& Instance() {
        static Rewards rewards;
        return rewards;
    }
    void AddRewardWithoutAnim(const MergeItemData& item, const std::string& source) override {
        log += item.ToString() + " " + source + "; ";
    }
    // The callback is kept and not run, so the sequence stands still at the panel until a test
    // calls taken, as a player would by accepting the rewards.
    void ShowNeedGetRewards(RewardPanelType, Action<> whenTaken) override {
        log += "panel; ";
        taken = std::move(whenTaken);
    }
    void FlyIcon(const MergeItemData& item, Transform&) override {
        log += "fly " + item.ToString() + "; ";
    }
    std::string log;
    Action<> taken;
};

struct Collection : UITest {
    Collection() {
        Scene::Register<CakeSlot, CakeBook, WeakHintMenu>();
        RewardFront::Install<Rewards>();
        // The log and the book are static and outlive a test, so each test starts by emptying
        // both.
        Log().clear();
        book = {};
        DTMergePropData props;
        for (int id : {11, 12, 13, 21, 22, 23, 24, 25}) {
            MergePropData row;
            row.ID = id;
            // Breads get series 1 and cakes series 2, by their tens digit. Only 23 gets 3, which
            // breaks the chain in the middle of the cakes.
            row.Series = id == 23 ? 3 : id / 10;
            row.AssetName = "Bread_1";
            props.mergePropData.push_back(row);
        }
        GiveTable(std::move(props));
    }
    static std::string& Log() { return Rewards::Instance().log; }
    CakeBook& Open() {
        UI().ShowUIForm("CakeBook");
        Pass(1);
        return *UI().GetUIForm<CakeBook>();
    }
    static CakeSlot& SlotOf(CakeBook& shown, int propID) {
        for (auto* slot : shown.areaRoot->GetObject().FindAllBeneath<CakeSlot>())
            if (slot->PropID() == propID) return *slot;
        throw std::runtime_error("no such slot");
    }
    static void ExpectPaleFinalReward(const CakeBook& shown) {
        EXPECT_TRUE(shown.finalRewardImage->GetObject().IsActive());
        EXPECT_GT(shown.finalRewardImage->GetTransform().GetScale().x, 0);
        EXPECT_EQ(shown.finalRewardImage->GetColour().a, 0.5f);
    }
};
}  // namespace

TEST_F(Collection, ATapOpensAGiftOnce) {
    book.found = {11, 12};
    book.opened = {12};
    CakeBook& shown = Open();
    EXPECT_EQ(shown.progressText->GetText(), "2/8");
    // 13 is not found, 12 is already opened, and 11 is tapped twice: one payment and one flight in
    // all.
    for (int prop : {13, 12, 11, 11}) {
        SlotOf(shown, prop).m_ClickButton->Press();
        Pass(0.3);
    }
    EXPECT_EQ(Log(), "1|1007|1 Cakes; fly 1|1007|1; ");
    Pass(1);
    EXPECT_FALSE(SlotOf(shown, 11).notCollectedRoot->IsActive());
    EXPECT_FALSE(SlotOf(shown, 13).normalBg->IsActive());
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());

    // Another showing is made anew.
    UI().HideUIForm("CakeBook");
    Pass(1);
    book.found.insert(13);
    EXPECT_TRUE(SlotOf(Open(), 13).notCollectedRoot->IsActive());
    EXPECT_EQ(shown.areaRoot->GetObject().FindAllBeneath<CollectionAreaBase>().size(), 2u);
}

TEST_F(Collection, AFullAreaAndThenTheFullBookShowTheirRewards) {
    book.found = {11, 12, 13};
    CakeBook& shown = Open();
    book.areaIsDue = true;
    SlotOf(shown, 11).m_ClickButton->Press();
    Pass(1);
    EXPECT_TRUE(UI().GlobalMaskPanelIsShown());
    Log().clear();
    Pass(1);
    EXPECT_EQ(Log(), "panel; ");
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
    // Set before the callback runs, since taking the area's panel is what leads on to the book's
    // reward and the second panel.
    book.bookIsDue = true;
    Rewards::Instance().taken();
    Pass(1);
    EXPECT_EQ(Log(), "panel; panel; ");
    ExpectPaleFinalReward(shown);

    // Closed in the middle it leaves nothing behind.
    book.areaIsDue = true;
    SlotOf(shown, 12).m_ClickButton->Press();
    Pass(0.5);
    UI().HideUIForm("CakeBook");
    Pass(2);
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
}

TEST_F(Collection, ArrowsLeadOnlyAlongOneChain) {
    CakeBook& shown = Open();
    std::string arrows;
    // Of the breads only the last has no arrow. Among the cakes 21 leads to 22; 22 and 23 stand
    // before a change of series, 24 ends a row of four, and 25 is the last.
    for (int id : {11, 12, 13, 21, 22, 23, 24, 25})
        arrows += SlotOf(shown, id).m_ArrowImage->IsActiveSelf() ? '>' : '.';
    EXPECT_EQ(arrows, ">>.>....");
}

TEST_F(Collection, AllGiftsCanBeOpenedTogether) {
    book.found = {11, 21};
    CakeBook& shown = Open();
    // Marked as opened by hand, because FinishClaimAll is given the outcome of a claim and shows
    // it: here one flight for each prop, with no further payment in the log.
    book.opened = {11, 21};
    shown.FinishClaimAll({.propIDs = {11, 21}, .gift = MergeItemData::EnergyItemData(1)});
    EXPECT_EQ(Log(), "fly 1|1004|1; fly 1|1004|1; ");
    Log().clear();
    book.isPaid = true;
    shown.FinishClaimAll({.propIDs = {11, 21}, .groupOrFinal = true, .finalNow = true});
    Pass(0.5);
    EXPECT_EQ(Log(), "panel; ");
    Rewards::Instance().taken();
    Pass(1);
    ExpectPaleFinalReward(shown);
}

TEST_F(Collection, OnlyABookWithGapsAsksForMoreFinds) {
    const auto hint = [&] {
        Open().claimAllButton->Press();
        Pass(0.3);
        const std::string term = UI().GetUIForm<WeakHintMenu>()->weakHintText->GetTerm();
        UI().HideUIForm("CakeBook");
        Pass(3);
        return term;
    };
    // Seven of the eight are found. With 25 the book is full, and the same button gives the other
    // hint.
    book.found = {11, 12, 13, 21, 22, 23, 24};
    EXPECT_EQ(hint(), "UI.Collection.NoClaimableReward");
    book.found.insert(25);
    EXPECT_EQ(hint(), "UI.Collection.AllCollected");
}

TEST_F(Collection, TheBooksRewardIsPaleOnceItWasTaken) {
    for (const bool isTaken : {false, true}) {
        book.isPaid = isTaken;
        CakeBook& shown = Open();
        EXPECT_EQ(shown.finalRewardImage->GetColour().a, isTaken ? 0.5f : 1);
        UI().HideUIForm("CakeBook");
    }
}

TEST(CollectionBook, AreasArrowsAndScrolling) {
    using namespace CollectionLayout;
    // No slots take 133, one row of four takes 133 + 192 = 325, and a fifth slot opens a second
    // row: 325 + 192 = 517.
    EXPECT_EQ(AreaHeight(0), 133);
    EXPECT_EQ(AreaHeight(4), 325);
    EXPECT_EQ(AreaHeight(5), 517);
    std::string arrows;
    for (int i = 0; i < 9; ++i) arrows += HasArrow(i, 9) ? '>' : '.';
    EXPECT_EQ(arrows, ">>>.>>>..");

    const auto target = [](int withGift, float view) {
        std::vector<Area> areas(4, {300, false});
        if (withGift >= 0) areas[withGift].hasUnclaimed = true;
        return ScrollTarget(areas, view);
    };
    // The results fit 340 for each area, its 300 and 40 more, so the third starts at 2 * 340 =
    // 680. The fourth would start at 1020, but 4 * 340 - 500 = 860 is as far as this view scrolls.
    // A view of 2000 holds the whole column and stays at 0.
    EXPECT_EQ(target(0, 500), 0);
    EXPECT_EQ(target(2, 500), 680);
    EXPECT_EQ(target(3, 500), 860) << "the column ends at the foot of the view";
    EXPECT_EQ(target(3, 2000), 0);
    EXPECT_EQ(target(-1, 500), 0);
}
