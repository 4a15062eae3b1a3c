// The sale's button on the map, and the popup that explains it.
#pragma once

#include "plugins/IMapTopSortHelper.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"
#include "ui/popups/Popup.h"

class Skeleton;

class BubbleSaleEntrance : public GeneralMapTopEntrance, public IMapTopSortHelper {
public:
    std::int64_t EndTime() const override;
    int Priority() const override { return 940; }
};

class BubbleSalePanel : public Popup {
public:
    Ref<DelayButton> closeButton2;
    Ref<Skeleton> backgroundAnimation;
    HAS_FIELDS

    void OnShowInit() override;

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
};
