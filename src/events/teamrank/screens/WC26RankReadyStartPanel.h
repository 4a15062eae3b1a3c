// Invites a player without a team, before and during the rank. Its go button leads to the choice of
// a team, and first fetches the teams when they are not known yet.
#pragma once

#include "events/kit/panels/EXCVStyleReadyPanel.h"

class DatabaseWait;
class Text;

class WC26RankReadyStartPanel : public EXCVStyleReadyPanel {
public:
    Ref<Text> rewardNumberText;
    Ref<DatabaseWait> goWait;
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

protected:
    std::int64_t StartDayTimeStamp() const override;
    std::int64_t EndDayTimeStamp() const override;
    std::string PanelName() const override { return "WC26RankCountrySelectionPanel"; }
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;

private:
    void OnGoButtonClicked();
    // False while the teams are not known.
    bool TryGoOn();
    void OnEndSyncData();
};
