// The slots of the cake event's book, and the page of one prop.
#pragma once

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/cake/CakeActivityModel.h"
#include "events/kit/screens/EventCollectionScreens.h"
#include "events/kit/screens/OfEvent.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/ImageSlot.h"

class Image;
class LocalizedText;
class Value;

class CakeActivityCollectionSlot : public OfEvent<CakeActivityModel, PagedCollectionSlot> {
public:
    bool tryUseDesc = false;  // the skin has pages
    HAS_FIELDS

private:
    bool HasPage() const override { return tryUseDesc && PagedCollectionSlot::HasPage(); }
    void ShowPage() override;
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
