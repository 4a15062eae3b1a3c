// In the cake event's book, a prop whose gift was taken can be tapped for its description.
#pragma once

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/cake/CakeActivityModel.h"
#include "events/kit/screens/EventCollection.h"
#include "events/kit/screens/OfEvent.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/ImageSlot.h"

class CollectionAreaBase;
class Image;
class LocalizedText;
class SceneObject;
class Value;

class CakeActivityCollectionSlot : public OfEvent<CakeActivityModel, EventCollectionSlot> {
public:
    Ref<SceneObject> redPoint;  // the description is unread; may be missing
    bool tryUseDesc = false;
    HAS_FIELDS

    void OnSpawn(int propId, bool isShowArrow, CollectionAreaBase& area) override;
    void OnClick() override;

private:
    bool HasDescription() const;
    void RefreshRedPoint();
};

// Its user data is the prop id.
class CakeActivityCollectionDetailPanel : public Popup {
public:
    Ref<LocalizedText> propNameLocale, propDescLocale;
    Ref<Image> propImg;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;

private:
    ImageSlot picture;
};
