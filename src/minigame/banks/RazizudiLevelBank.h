// The older bank: one flat list of levels for the Legacy mode, all built and checked at the load.
#pragma once

#include "framework/core/Singleton.h"
#include "minigame/banks/RazizudiBankDtos.h"
#include "minigame/banks/RazizudiBankLoader.h"

class RazizudiLevelBank : public Singleton<RazizudiLevelBank>, public RazizudiBankLoader {
public:
    RazizudiLevelBank() : RazizudiBankLoader(RazizudiLevelBankDto::AssetName, "level bank") {}

    int Count() const { return static_cast<int>(levels.size()); }
    // An index outside the list gives its first or last level. Throws when it is not ready.
    const RazizudiPuzzleLevel& Get(int index) const;
    int FindFirstIndexBySize(int size) const;  // 0 when there is none

private:
    bool Parse(const std::string& bytes) override;

    std::vector<RazizudiPuzzleLevel> levels;
};
