// The album's small popups, and its entrance on the map.
#pragma once

#include "cards/widgets/AlbumWidgets.h"
#include "plugins/IMapTopSortHelper.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"
#include "ui/popups/Popup.h"

enum class CardCollectionOpenEndMenuState {
    None,
    Preview,
    Open_LevelNotEnough,
    Open_LevelEnough,
    AboutToEnd,
    End
};

// Announces a season, from its preview to its end; its data is the state. Closing the announcement
// of an open season leads into the album, and closing that of its end ends the season.
class CardCollectionOpenEndMenu : public Popup {
public:
    Ref<DelayButton> confirmButton, confirmButton_WaitForLevel_Gray;
    Ref<LocalizedText> confirmText, messageText, countdownCaption;
    Ref<SceneObject> countDownRoot, endFrontLayer;
    Ref<Info5TitleController> bookTitle;
    std::vector<Ref<Image>> setPictures;  // of what the album collects
    Ref<LocalizedText> endStatisticsLocalize1, endStatisticsLocalize2;  // cards, and sets
    HAS_FIELDS

    CardCollectionOpenEndMenuState GetState() const { return state; }

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    void OpenAlbum();
    void EndSeason();
    CardCollectionOpenEndMenuState state{};
};

// Asks whether to begin the full album anew, and shows what the next one pays.
class CardAlbumUpgradeMenu : public Popup {
public:
    Ref<DelayButton> cancelButton, confirmButton;
    std::vector<Ref<SimpleItemSlot>> simpleItemSlotList;
    Ref<Skeleton> bookSkeleton;
    Ref<LocalizedText> spareCardsWarning;  // warns that spare cards and their stars are lost
    HAS_FIELDS

    void RegisterConfirmAction(Action<> action) { confirmBtnCallback = std::move(action); }

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;

private:
    Action<> confirmBtnCallback;
};

// After the very first pack the album waits at the lower right, and the tutorial points at it.
class CardTutorialBottomRightEntrance : public Popup {
public:
    Ref<DelayButton> bottomRightButton;
    HAS_FIELDS

    void OnShowInit() override;

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};

class CardCollectionEntrance : public GeneralMapTopEntrance, public IMapTopSortHelper {
public:
    Ref<SceneObject> alertObj;
    HAS_FIELDS

    int Priority() const override { return 1500; }
    std::int64_t EndTime() const override;  // of the preview, and then of the season
    void OnButtonClicked() override;
    void OnCountdownOver() override;
    void UpdateObj() override;
};
