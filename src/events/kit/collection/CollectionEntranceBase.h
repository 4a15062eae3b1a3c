// The button on an event's board that opens its collection book, with how much of it is full.
#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "framework/events/CommonEventArgs.h"

class DelayButton;
class SceneObject;
class Text;

class CollectionEntranceBase : public Component {
public:
    Ref<DelayButton> collectionEntrance;
    Ref<Text> collectionText;
    Ref<SceneObject> collectionRedPoint;
    HAS_FIELDS

    void OnInit();
    void OnRelease();
    void Refresh();

protected:
    // Fired by the event when its book changes.
    virtual CommonEventType RefreshTrigger() const {
        return CommonEventType::WishActivityCollectionStatusChanged;
    }
    virtual std::string CollectionPanelName() const { return ""; }
    virtual int GetTotalCount() const { return 1; }
    virtual int GetCurrentCount() const { return 1; }
    virtual bool ShowRedPoint() const { return true; }

private:
    void OnCollectionEntranceClicked();
    void OnCommonEvent(const CommonEventArgs& event);
};
