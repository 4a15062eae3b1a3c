// One letter in the mailbox's list.
#pragma once

#include <cstdint>
#include <string>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class LocalizedText;
class Text;
struct MailData;

class MailBoxSingleMailEntry : public Component {
public:
    Ref<Image> iconImg;
    Ref<LocalizedText> titleLocalize, expireLocalize;
    Ref<Text> sendTimeText;
    Ref<DelayButton> button;
    Ref<SceneObject> redPointGO;
    HAS_FIELDS

    void ApplyInfo(const MailData& mail, Action<> open);
    // Call it after ApplyInfo, and again whenever the letter may have been read or claimed.
    void Refresh();
    // Frees the icon; the panel destroys the entry's object afterwards.
    void OnRelease() { icon.Release(); }
    // In its largest unit: "5m", "23h", "2d".
    static std::string TranslateDeltaTimeToExpireString(std::int64_t seconds);

private:
    void SetExpireTime();
    void UpdateRedPoint();

    // Not owned, and null until ApplyInfo; both methods above need it set.
    const MailData* mailDataCache = nullptr;
    ImageSlot icon;
};
