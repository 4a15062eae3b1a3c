// The levels of the campaign, the guide level and the levels by size and rank. A level is built
// anew at each request. Every look-up throws when the bank is not ready or the level is not sound.
#pragma once

#include "framework/core/Singleton.h"
#include "minigame/banks/RazizudiBankDtos.h"
#include "minigame/banks/RazizudiBankLoader.h"

class RazizudiCampaignBank : public Singleton<RazizudiCampaignBank>, public RazizudiBankLoader {
public:
    RazizudiCampaignBank()
        : RazizudiBankLoader(RazizudiCampaignBankDto::AssetName, "campaign bank") {}

    RazizudiPuzzleLevel GetCampaignLevel(int campaignLevel) const;  // from 1
    int GetCampaignLevelSize(int campaignLevel) const;              // 0 when there is none
    RazizudiPuzzleLevel GetGuideLevel() const;
    RazizudiPuzzleLevel GetSpLevel(int spId) const;
    RazizudiPuzzleLevel GetTierLevel(int size, int rank, int bankIndex) const;  // the index wraps
    int GetTierLevelCount(int size, int rank) const;

private:
    bool Parse(const std::string& bytes) override;
    const RazizudiCampaignLevelEntryDto* FindCampaignEntry(int campaignLevel) const;
    const RazizudiTierBankDto* FindTierBank(int size, int rank) const;

    RazizudiCampaignBankDto bank;
};
