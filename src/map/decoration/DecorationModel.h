// How far the player has decorated the village: the areas reached, the state of every step, and the
// box that fills with stars meanwhile.
#pragma once

#include "engine/base/SlotMap.h"
#include "map/decoration/DecorationTables.h"
#include "player/fronts/DecorationRecords.h"
#include "player/saves/BaseModel.h"

// The states of a step; its object has a look for each.
namespace DecorationState {
inline constexpr int Shabby = 0, Decorated = 1, ChangedAgain = 2;
}

struct DecorationModelData : BaseModelData {
    int DecorationAreaID = 1;  // the highest one that is open
    SlotMap<int, bool> areaGetRewardDic;
    SlotMap<int, int> decorateIDTypeDic;  // states by step
    int DecorationOperatingAreaID = 0;    // 0: the highest
    bool NeedToShowDecorationViewAnim = false;
    int starTreasureBoxIndex = 1;
    int starTreasureBoxProgress = 0;
    int rewardABTestType = -1;
    FIELDS(DecorationModelData, DecorationAreaID, areaGetRewardDic, decorateIDTypeDic,
           DecorationOperatingAreaID, NeedToShowDecorationViewAnim, starTreasureBoxIndex,
           starTreasureBoxProgress, rewardABTestType)
};

class DecorationModel : public BaseModel<DecorationModel, DecorationModelData>,
                        public DecorationRecords {
public:
    using Steps = std::vector<const DecorateItem*>;

    // ---- The tables. Each returns null or nothing while its table is not loaded.
    static int LastArea();  // as far as the table goes; 1 at the least
    static const DecorateArea* FindArea(int areaId);
    static Steps StepsOf(int areaId);
    static const DecorateItem* GetTargetDecorationItem(int areaId, int position);
    static const DecorateItem* GetTargetDecorationItem(int decorateItemID);

    // ---- Areas
    int DecorationAreaID() const override;
    void SetDecorationAreaID(int id);
    // The area that the map shows: the one being viewed, else the one being worked on.
    int GetDecorationOperatingAreaID() const override;
    void SetDecorationOperatingAreaID(int id);
    void SetTempDecoratingOperatingAreaID(int id);  // for viewing; not saved
    void ClearTempDecoratingOperatingAreaID();
    void AdvanceToNextArea();
    // Pays for the highest area, once; the action runs when the player has the reward.
    void CompleteNowAreaAndClaimReward(Action<> onGetRewardComplete);
    bool GetTargetAreaGetReward(int areaID) const override;
    void SetTargetAreaGetReward(int areaID, bool isPaid);
    bool GetInAreaCompleteAnim() const override { return inAreaCompleteAnim; }
    void SetInAreaCompleteAnim(bool on) override { inAreaCompleteAnim = on; }
    bool GetNeedToShowDecorationViewAnim() const { return Data.NeedToShowDecorationViewAnim; }
    void SetNeedToShowDecorationViewAnim(bool on) { Change(Data.NeedToShowDecorationViewAnim, on); }

    // ---- Steps
    int GetTargetDecorationType(int decorateItemID) const;
    int GetTargetDecorationType(int areaId, int index) const;  // -1 without such a step
    void SetDecorationType(int decorateItemID, int state);
    // Pays for a step, records it and credits its rewards, which then wait to be shown. False,
    // with nothing changed, when it is done already or the coins are refused.
    bool Decorate(const DecorateItem& step);
    bool IsDecorated(int step) const override { return GetTargetDecorationType(step) >= 1; }
    // Not done, and all that it requires is.
    bool GetTargetDecorationItemIsUnlocked(const DecorateItem& step) const;
    const DecorateItem* FindNextStep() const;  // the first unlocked one of the shown area
    bool CheckTargetAreaIsComplete(int areaID) const override;
    int GetTargetAreaMaxDecorationCount(int areaID) const override;
    int GetTargetAreaFinishedDecorationCount(int areaID) const;
    int GetHighestDecoratedDecorateItemID() const override;
    int GetOperatingAreaCanDecorateObjectNum() const override;
    int GetCanDecorateObjectNumSequencely() const override;
    std::string GetStoryTitleTerm(int step) const override;

    // ---- Assets
    static std::string GetAreaNameById(int id);
    static std::string GetAreaDecorationObjectAssetNameById(int id);    // by the device's class
    std::vector<std::string> GetAreaAssetNames(int id) const override;  // none beyond the last
    std::vector<std::string> GetNeedDownloadByMenu() const override;
    std::vector<std::string> GetNeedDownNameList(bool isContainNext, int addIndex) const override;

    // ---- Star boxes
    std::optional<StarBox> GetStarTreasureBox(int index) const override;
    int GetStarTreasureBoxIndex() const override { return Data.starTreasureBoxIndex; }
    int GetStarTreasureBoxProgress() const override { return Data.starTreasureBoxProgress; }
    void SetStarTreasureBoxIndexAndProgress(int index, int progress) override;

    void ClearCache() override;

private:
    void Repair(DecorationModelData& data) const override;
    void AnnounceArea() const;
    static std::vector<std::string> AssetsOfAreas(int first, int last);

    bool inAreaCompleteAnim = false;
    int tempDecoratingOperatingAreaID = 0;
};

// How many of these prices the coins pay for, one after the other.
int CountAffordable(const std::vector<int>& prices, int coins);
