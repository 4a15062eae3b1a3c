// The talking statue of the wish board. It grows with the main series, and gives props for clovers.
#pragma once

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/statue/GrowingStatue.h"
#include "merge/props/PropsManager.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class Image;
class LocalizedText;
class PropLogic;
class Square;
class Transform;
struct CommonEventArgs;

class WishActivityStatue : public GrowingStatue {
public:
    Ref<Transform> propOutPositionRef;
    Ref<DelayButton> clickArea;
    Ref<LocalizedText> levelTextLocale, textBubbleLocale;
    Ref<Transform> textBubbleTrans, propBubbleTrans;
    Ref<Image> requiredProp;
    HAS_FIELDS

    static PropLogic* FindClover();  // a free one on the live board
    void OnNewMainSeriesPropGot(int propID);
    // Takes a clover off the board; other props are refused.
    void OnPutOn(PropLogic& prop);

    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnCommonEvent(const CommonEventArgs& event) override;
    void OnChessboardLayoutChange() override { AutoPopStoredItems(); }
    void OnRelease() override;

private:
    struct Bubble {
        Ref<Transform> root;
        bool isShown = false;
        float seconds = 0;  // since it last changed
    };
    void Show(Bubble& bubble, bool shown);
    void Speak();
    void OnClick(PropLogic* clover);
    void ShowLevel();
    void AutoPopStoredItems();

    Bubble words, wish;
    ImageSlot wishPicture;
};

// Lets clovers be dropped on the statue that it stands in.
class WishActivityStatueReceiver : public CustomPropReceiver {
public:
    Square* OnPutOn(PropLogic& dropped) override;
};
