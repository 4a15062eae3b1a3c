/*
 * Looks for one material on the board, in the storage, in another instrument and in a stored
 * instrument, in that order, and sends it to the given instrument. A prop of the board flies
 * itself; for the other places a picture flies. These places are checked twice: at the start to
 * choose one, and on arrival, when the material is really taken. Nothing is reserved in between,
 * so an arrival may find nothing, and then nothing changes.
 */
#include "merge/props/cooking/MaterialFlight.h"

#include "engine/base/Lists.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/PropKeys.h"
#include "merge/board/model/MergeModel.h"
#include "merge/board/queries/BoardQueries.h"
#include "merge/props/Prop.h"
#include "merge/props/PropFlight.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/PlayerDataComponent.h"
#include "ui/MaskToken.h"
#include "ui/widgets/ImageSlot.h"

namespace {
constexpr auto Mask = GlobalMaskReason::MaterialFlyFromAnyWhere;
constexpr float Seconds = 0.25f;

// ---- Sources. Each gives up one material and answers its extra data; none when it has none.

using ExtraData = std::optional<std::string>;

// Once cooking has begun the materials belong to the dish, so only an instrument at rest gives one
// up.
bool HoldsIdle(const PropLogic& instrument, int materialId) {
    return !instrument.IsCookingOrCookingFinished() &&
           Contains(instrument.containingMaterialList, materialId);
}
// The other instrument may be gone or have begun to cook during the flight, hence the tests here
// although it was chosen by the same rule.
ExtraData TakeFromInstrument(int materialId, PropLogic* other) {
    if (!other || !HoldsIdle(*other, materialId)) return std::nullopt;
    return other->RemoveFromCookingMaterialListWithoutInstantiateProp(materialId);
}

template <class Fits>
std::optional<int> FindSlot(Fits fits) {
    const auto& slots = MergeModel::Instance().GetPropsInBoxList();
    const auto found = std::ranges::find_if(slots, fits);
    if (found == slots.end()) return std::nullopt;
    return static_cast<int>(found - slots.begin());
}

// Saved data holds the id as text, so the number is turned into text once and compared as such.
std::optional<int> FindStored(int materialId) {
    return FindSlot([id = std::to_string(materialId)](const PropSavedData& slot) {
        return slot.GetData(PropKeys::PropId) == id;
    });
}
ExtraData TakeFromStorage(int materialId) {
    const auto slot = FindStored(materialId);
    if (!slot) return std::nullopt;
    // Read before the removal, as the slot is no longer there afterwards.
    std::string usesLeft = MergeModel::Instance().GetPropInBox(*slot).GetData(PropKeys::TapUses);
    GameManager::PlayerData->RemovePropFromStorage(*slot);
    return usesLeft;
}

std::optional<int> FindStoredInstrument(int materialId) {
    return FindSlot([=](const PropSavedData& slot) {
        return !slot.IsCookingOrCookingFinished() &&
               slot.ContainingMaterialListContainsTargetPropID(materialId);
    });
}
ExtraData TakeFromStoredInstrument(int materialId) {
    const auto slot = FindStoredInstrument(materialId);
    if (!slot) return std::nullopt;
    PropSavedData& instrument = MergeModel::Instance().GetPropInBox(*slot);
    const auto materials = instrument.ContainingMaterials();
    // Used without a test for the end: it relies on the slot having been picked because it
    // contains this material.
    const int usesLeft =
        std::ranges::find(materials, materialId, &PropSavedData::Material::propID)->usesLeft;
    // This changes the slot itself through the reference, so it has to come before the slot is
    // saved by its index.
    instrument.RemoveTargetPropIDFromCMLList(materialId);
    GameManager::PlayerData->SavePropSaveDataOfTargetIndexBackToString(*slot);
    // An empty text still means that the material was taken. With 3 uses left the answer is "3";
    // with 0 it is "", which leaves the count of a prop made from it later as it is.
    return usesLeft > 0 ? std::to_string(usesLeft) : "";
}

// ---- Flights

bool FlyFromBoard(int materialId, PropLogic& instrument) {
    for (auto& prop : GameManager::Merge->GetAllProps()) {
        if (prop->propId != materialId || !prop->GetProp() || !prop->GetSquare() ||
            !prop->IsUsable() || prop->GetMovementState() != PropMovementState::Static)
            continue;
        // Marked at once: the test above takes static props only, so a second request cannot pick
        // the same prop while it flies.
        prop->GetProp()->SetMovementState(PropMovementState::ForcedMoving);
        PropFlight::Start(
            *prop, instrument, Mask,
            [](PropLogic& material, PropLogic& into) { into.TryStorePropAsMaterial(material); },
            Seconds);
        return true;
    }
    return false;
}

// Stands in for a material that is no prop of the board.
class FlyingPicture : public Component {
public:
    template <class Take>
    static void Fly(int materialId, Vector2 from, PropLogic& instrument, Take take) {
        SceneObject& object =
            SceneObject::Create("flying material", instrument.GetProp()->GetObject().GetParent());
        object.GetTransform().SetPosition(from);
        auto& image = object.Add<Image>();
        image.takesTouches = false;
        auto& flying = object.Add<FlyingPicture>();
        flying.picture.Load(image, MergeItemData::FromSinglePropID(materialId));
        flying.mask.Raise(Mask);

        // Storing repeats the tests of the start, for the instrument may have begun to cook or
        // received this material meanwhile. They must come before take, which removes the material
        // from its source for good.
        const auto arrive = [=, into = &instrument] {
            if (into->IsCookingOrCookingFinished() ||
                !Contains(into->allAvailableMaterialList, materialId))
                return;
            if (const ExtraData extra = take()) into->TryStorePropAsMaterial(materialId, *extra);
        };
        Motion::PunchScale(flying, {-0.4f, -0.4f}, 0.4f, 6, 1);
        // The material is stored when the jump completes, but the picture is removed when it is
        // killed, so its removal does not hang on the instrument.
        PropFlight::Jump(flying, *instrument.GetSquare(), Seconds)
            .OnComplete(On(&instrument, arrive))
            .OnKilled(On(&flying, [&object] { object.Destroy(); }));
    }
    // The mask is bound to the life of the picture, so touches come back however the flight ends.
    void WhenDestroyed() override {
        mask.Drop();
        picture.Release();
    }

private:
    ImageSlot picture;
    MaskToken mask;
};

// Without a storage button the picture starts on the square where it will also land.
Vector2 PlaceOfStorage(const PropLogic& instrument) {
    const PropsManager* input = PropsManager::Instance.Get();
    return input && input->storageButton ? input->storageButton->GetTransform().GetPosition()
                                         : instrument.GetSquare()->GetTransform().GetPosition();
}
}  // namespace

void MaterialFlight::Start(int materialId, PropLogic& instrument) {
    if (!instrument.GetProp() || !instrument.GetSquare() || FlyFromBoard(materialId, instrument))
        return;
    const auto fly = [&](Vector2 from, auto take) {
        FlyingPicture::Fly(materialId, from, instrument, take);
    };
    if (FindStored(materialId))
        return fly(PlaceOfStorage(instrument), [=] { return TakeFromStorage(materialId); });

    // The instrument itself is left out, or it could be chosen as its own source.
    const Ref<PropLogic> other = BoardQueries::FindFirst(
        GameManager::Merge->GetSquares(),
        [&](const PropLogic& prop) { return &prop != &instrument && HoldsIdle(prop, materialId); });
    // The Ref is captured by value and asked for its prop only on arrival, when it may answer
    // null.
    if (other)
        return fly(other->GetSquare()->GetTransform().GetPosition(),
                   [=] { return TakeFromInstrument(materialId, other.Get()); });

    if (FindStoredInstrument(materialId))
        fly(PlaceOfStorage(instrument), [=] { return TakeFromStoredInstrument(materialId); });
}
