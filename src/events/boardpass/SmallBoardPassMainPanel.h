// The board pass: a list of tasks with a free and a paid reward each, and the button that opens the
// paid column. The list scrolls to where something can be taken.
#pragma once

#include <vector>

#include "ui/popups/Popup.h"

class LocalizedText;
class SmallBoardPassTaskUnit;
class Text;

class SmallBoardPassMainPanel : public Popup {
public:
    Ref<DelayButton> purchaseButton;
    Ref<Text> priceText;
    Ref<Transform> smallBoardPassTaskRoot;  // its anchored y is the scroll position
    Ref<SmallBoardPassTaskUnit> smallBoardPassTaskUnitSample;
    Ref<SceneObject> purchaseTextObj, alreadyPurchasedTextObj, purchasedIcon;
    Ref<LocalizedText> aboutText;
    HAS_FIELDS

    const std::vector<Ref<SmallBoardPassTaskUnit>>& GetTaskUnits() const {
        return smallBoardPassTaskUnits;
    }
    void Purchase();

    void OnShowInit() override;
    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override {}

private:
    void BuildRows();
    void ShowPurchaseState();
    void OnClaimed(SmallBoardPassTaskUnit& unit);
    // Brings the first row with something to take to where `from` is, or else to the top.
    void TryMoveToAvailableUnit(const SmallBoardPassTaskUnit* from);
    // Ends the pass once every reward has been taken.
    void CheckAndFinished();

    std::vector<Ref<SmallBoardPassTaskUnit>> smallBoardPassTaskUnits;
};
