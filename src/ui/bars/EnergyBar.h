// The player's energy, with the time until the next one comes back.
#pragma once

#include "ui/bars/CountUpBar.h"

class EnergyBar : public CountUpBar {
public:
    EnergyBar() : CountUpBar("SFX_ENERGY_Hit", PunchGate(0.15f, PunchGate::Shape::Swing)) {}
    Ref<Text> m_TimerText;             // "01:59"
    Ref<SceneObject> m_TimerTextBack;  // shown and hidden with it
    float m_UpdateInterval = 1;        // real seconds
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Refresh(bool isShowNumChangeAnim) override;
    void RefreshTimerText();

    ::ReceiverType ReceiverType() const override { return ::ReceiverType::Energy; }
    SceneObject& GetReceiverObject() override { return GetObject(); }
    void OnFlyEnd(const MergeItemData& item) override;

protected:
    int GetAmount() const override;
    void Listen() override;
    void OnAddButtonClick() override;

private:
    void RefreshTimer();
    float updateTimer = 0;
};
