// The counters of currencies.
#pragma once

#include "framework/assets/ResourceManager.h"
#include "ui/bars/CountUpBar.h"

// Draws the player's eye to a bar during a tutorial step.
class GuideShine {
public:
    void Show(UIForm& bar, Ref<Transform> root);
    void Hide();

private:
    AssetHandle handle;
    Ref<SceneObject> effect;
    bool wanted = false;
};

class CoinBarManager : public CountUpBar {
public:
    CoinBarManager() : CountUpBar("SFX_COIN_Hit") {}
    Ref<Transform> shinningEffectRoot;
    HAS_FIELDS

    ::ReceiverType ReceiverType() const override { return ::ReceiverType::Coin; }
    void ShowGuideShinningEffect() { shine.Show(*this, shinningEffectRoot); }
    void HideGuideShinningEffect() { shine.Hide(); }

protected:
    int GetAmount() const override;
    void Listen() override;
    std::string Write(int number) const override;  // "12k"

private:
    GuideShine shine;
};

// Its button opens the shop where it sells diamonds.
class DiamondBarManager : public CountUpBar {
public:
    DiamondBarManager()
        : CountUpBar("SFX_DIAMOND_Hit", PunchGate(0.15f, PunchGate::Shape::Swing)) {}
    ::ReceiverType ReceiverType() const override { return ::ReceiverType::Diamond; }
    SceneObject& GetReceiverObject() override { return GetObject(); }

protected:
    int GetAmount() const override;
    void Listen() override;
    bool CanGetMore() const override;
    void OnAddButtonClick() override;
};

// The coins of the stories.
class MurmelCoinBarManager : public CountUpBar {
public:
    MurmelCoinBarManager() : CountUpBar("SFX_COIN_Hit") {}
    ::ReceiverType ReceiverType() const override { return ::ReceiverType::MurmelCoin; }

protected:
    int GetAmount() const override;
    void Listen() override;
};

// Counts both ways, and nothing flies to it. Its button opens the board's shop.
class AccelerateCardBarManager : public CountUpBar {
public:
    int shownNum = 0;  // shown in place of the player's cards, unless it is 0
    Ref<Transform> shinningEffectRoot;
    HAS_FIELDS

    void OnRelease() override;
    ::ReceiverType ReceiverType() const override { return ::ReceiverType::None; }
    void ShowGuideShinningEffect() { shine.Show(*this, shinningEffectRoot); }
    void HideGuideShinningEffect() { shine.Hide(); }

protected:
    int GetAmount() const override;
    void Listen() override;
    std::string Write(int number) const override;  // "12.3k"
    bool CanGetMore() const override;
    void OnAddButtonClick() override;
    void OnNumChange(int changeNum) override;

private:
    GuideShine shine;
};
