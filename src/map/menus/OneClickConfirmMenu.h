// Asks before all steps that the coins pay for are bought at once. Opened with the first of them, a
// const DecorateItem*.
#pragma once

#include "engine/data/Json.h"
#include "ui/popups/Popup.h"

class LocalizedText;
class SimpleItemSlot;
struct DecorateItem;

class OneClickConfirmMenu : public Popup {
public:
    Ref<DelayButton> giveUpButton, confirmButton;
    Ref<LocalizedText> contentText;
    std::vector<Ref<SimpleItemSlot>> itemSlots;
    HAS_FIELDS

    void OnRelease() override;
    // What both of its analytics events begin with.
    static Json::Object AnalyticsOf(const DecorateItem& step);

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnConfirmClicked();

    const DecorateItem* decorateItemCache = nullptr;
};
