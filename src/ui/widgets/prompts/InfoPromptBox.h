// A small card beside a selected prop: the key that it needs, a count and an info button. A touch
// elsewhere closes it.
#pragma once

#include <functional>
#include <optional>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "tables/items/MergeItemData.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class Text;

class InfoPromptBox : public Component {
public:
    // A layout may leave out any of these.
    Ref<DelayButton> infoButton;
    Ref<SceneObject> requiredKeyInfo;
    Ref<Image> keyPropImage;
    Ref<Text> progressText;
    bool forbidShow = false;
    bool closeOnOutsideClick = true;
    HAS_FIELDS
    // A touch on what the card belongs to does not close it.
    std::function<bool(Vector2 screenPoint)> IsPointerOverOwner;

    void Init(const MergeItemData* keyProp, std::optional<int> count, Action<> onInfoClick = {});
    void BindInfoButton(Action<> action);
    void SetKeyProp(const MergeItemData& item);
    void SetCount(int count);              // hidden below 1
    void SetCount(int current, int need);  // "2/5"
    void SetCountVisible(bool on);
    void SetRequiredKeyInfoActive(bool on);
    void SetInfoButtonActive(bool on);
    // What has to be collected before the prop can be had.
    void ApplyCollectData(int itemId, int amount);

    void ShowPromptBox();  // where it stands
    void ShowPromptBox(Vector2 worldPosition);
    void HidePromptBox();
    void OnRelease();

    bool IsPointerOverInfoButton() const;  // the first finger
    bool IsPointerOverInfoButton(Vector2 screenPoint) const;
    // The board leaves a touch on the info button of the card that is shown to the button.
    static bool ShouldBlockBoardInput();
    static bool ShouldBlockBoardInput(Vector2 screenPoint);

    void EachFrame() override;

private:
    static constexpr double InputProtectDuration = 0.15;
    static inline Ref<InfoPromptBox> s_VisibleInstance;  // the one shown last
    ImageSlot keyPicture;
    double inputProtectTime = 0;  // the touch that opened the card does not close it
    bool isRelease = false;
};
