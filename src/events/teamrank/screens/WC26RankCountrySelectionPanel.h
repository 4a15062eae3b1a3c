// The choice of a team, which is final: 32 flags, one mark, and a button that claims the marked team
// in the database. With a team the main menu follows.
#pragma once

#include <vector>

#include "events/kit/contest/ContestPopup.h"

class DatabaseWait;
class LocalizedText;

class WC26RankCountrySelector : public Component {
public:
    Ref<DelayButton> button;
    Ref<Image> flag;
    Ref<LocalizedText> countryName;
    Ref<SceneObject> selectedEffectRoot;
    HAS_FIELDS

    void OnInit(int team, Action<> onSelected);
    void SetSelected(bool isSelected);
};

class WC26RankCountrySelectionPanel : public ContestPopup {
public:
    Ref<SceneObject> selectorRoot;
    Ref<WC26RankCountrySelector> selectorTemplate;
    Ref<DelayButton> confirmButton;
    Ref<DatabaseWait> confirmWait;
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnCountrySelected(int team);  // -1 takes the mark away

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override { HideThisForm(); }

private:
    void CreateSelectors();
    void OnConfirmClicked();
    void OnEndSyncData();

    std::vector<Ref<WC26RankCountrySelector>> selectorList;  // by team id
    int selectedGroupID = -1;
};
