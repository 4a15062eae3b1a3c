// One member of a chain of collectable props, with a badge that tells what collecting it brings. It
// takes no taps.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/widgets/ImageSlot.h"

class Text;
struct LevelGoodsCollectData;

class ActivityMergeRouteSlot : public Component {
public:
    Ref<Image> m_PropImage;
    Ref<SceneObject> selectedMark, m_ArrowImage;
    Ref<SceneObject> iconRoot, highlightBg;
    Ref<Image> itemImage;
    Ref<Text> amountText;
    HAS_FIELDS

    void OnSpawn(int propId, bool isShowArrow, bool isSelected);
    int PropId() const { return m_PropId; }
    void WhenDestroyed() override;

    // Null for a prop that brings nothing.
    static const LevelGoodsCollectData* FindCollectData(int goodsId);

private:
    void ApplyConvertItem();

    int m_PropId = 0;
    ImageSlot picture, itemIcon;
};
