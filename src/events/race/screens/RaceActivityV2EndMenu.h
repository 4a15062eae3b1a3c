// The race's farewell, with the medals that the player has won.
#pragma once

#include "events/kit/contest/ContestPopup.h"
#include "ui/tutorials/ActivityTutorialBase.h"
#include "ui/widgets/ImageSlot.h"

class LocalizedText;
class ScrollView;

// A medal for each won round, and an empty place for each of the others.
class RaceActivityV2HistoricRankRoot : public Component {
public:
    Ref<ScrollView> scrollRect;
    std::vector<Ref<Image>> rankImages;
    HAS_FIELDS

    void OnInit();
    void Release() { pictures.clear(); }
    bool CheckInitComplete() const;  // all pictures are there

private:
    std::vector<ImageSlot> pictures;
};

class RaceActivityV2EndMenu : public ContestPopup {
public:
    Ref<LocalizedText> titleText;
    Ref<RaceActivityV2HistoricRankRoot> historicRankRoot;
    Ref<DelayButton> confirmButton;
    HAS_FIELDS

    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
};

class RaceActivityV2Tutorial : public ActivityTutorialBase {};
