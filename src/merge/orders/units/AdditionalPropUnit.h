// The reward area: where props and card packs wait that the player has won. It shows the next of
// them and how many there are. A tap opens the pack, puts the prop on the board or, for a seasoned
// player with several kinds, opens the list of all. It leaves the bar when nothing waits.
#pragma once

#include <vector>

#include "merge/orders/units/MergeBarUnit.h"
#include "ui/widgets/ImageSlot.h"

class AdditionalPropDetailArea;
class DelayButton;
class Text;

class AdditionalPropUnit : public MergeBarUnit {
public:
    static constexpr int RestorationPotionID = 102451;

    std::vector<Ref<SceneObject>> backGO;  // the pile: for the third, and for the second
    Ref<Image> propImage;
    Ref<DelayButton> button;
    Ref<Text> numText;
    Ref<Transform> offsetTransform;  // where rewards fly to
    Ref<AdditionalPropDetailArea> additionalPropDetailArea;
    Ref<Transform> onHitEffectRoot;
    HAS_FIELDS

    static bool HasAnything();

    void OnSpawn(const Value& unitData) override;
    void OnUpdate(float deltaTime, float realElapseSeconds) override;
    void OnUnspawn() override;
    void OnRelease() override { picture.Release(); }

    void Refresh();
    void ForceShowItem(int propID);  // until the next refresh
    void ShowOnHitEffect();
    void PopProp();

private:
    void OnButtonClick();
    void OpenPack(int packID);
    void Show(const MergeItemData& item);

    ImageSlot picture;
    std::string shownIcon;
    bool countsPacks = false;
    double lastTap = -1;     // when its button was tapped
    bool isEmptied = false;  // it stays a moment, so that one tap too many hits nothing else
    bool isPlacing = false;  // a prop is on its way to the board; taps are ignored
};
