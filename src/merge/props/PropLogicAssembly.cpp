// What can be seen of a prop: its view, with an attachment before or behind it and a cloud on top.
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/inventory/attachments/PropAttachmentLogic.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/effects/SquareCloud.h"
#include "player/PlayerDataComponent.h"
#include "tables/props/DTMergePropData.h"

namespace {
// The two series with a view of their own are tested first, so a prop of series 1183 gets
// HourglassProp even when it is also a highest level coin or energy pile. The shiny check is
// reached by the remaining series.
const char* CollectableView(const PropLogic& prop) {
    constexpr int Hourglass = 1183, MagicWand = 1286;
    if (prop.propData->Series == Hourglass) return "HourglassProp";
    if (prop.propData->Series == MagicWand) return "MagicWandProp";
    return prop.PropIsHighestLevelCoinOrEnergyPile() ? "CollectablePropShinny" : "CollectableProp";
}

// Asks for neighbours instead of comparing with a board size. For a square at row 3, column 5 it
// looks for (4, 5) and (3, 6), and finding either one is enough to answer false.
bool IsInLowerRightCorner(const Square& square) {
    const MergeComponent& board = *GameManager::Merge;
    return !board.GetSquare(square.row + 1, square.col) &&
           !board.GetSquare(square.row, square.col + 1);
}

// The first match wins, so the order is the rule: the asset name beats the bubbles, the bubbles
// beat the ice, and all of these beat the type. A frozen prop of type Scissors_16 therefore shows
// FrozenProp and not ScissorProp. propData is read straight away and must be set before a view is
// asked for.
const char* ViewOf(const PropLogic& prop) {
    if (prop.propData->AssetName.starts_with("prop_add_times_currency"))
        return "DefaultPropShinnyStar";
    if (prop.isSmallBoardBubble) return "SmallBoardBubbleV2";
    if (prop.isInBubble) return "PropInBubble";
    if (prop.IsFrozenProp()) return "FrozenProp";
    switch (prop.propData->propType) {
        case PropType::CollectaleProp_9:
        case PropType::Convertable_33:
            return CollectableView(prop);
        case PropType::Duiplicate_23:
            return "CameraProp";
        case PropType::CookingInstrument_8:
        case PropType::OneTimeCookingInstrument_13:
            return "GeneratorProp";
        case PropType::Scissors_16:
            return "ScissorProp";
        case PropType::SingleAccelerator_24:
            return "AnimalAcceleratorProp";
        case PropType::Battery_25:
            return "BatteryProp";
        case PropType::Gate_26:
            return "GateProp";
        case PropType::Mineral_27:
            return "MineralProp";
        case PropType::LockedChest_28:
        case PropType::Converter_32:
            return "LockedChestProp";
        case PropType::WildCard_30:
            return "WildCardProp";
        case PropType::RestorationPotion_34:
            return "RestorationPotionProp";
        case PropType::CakeBoardDog_35:
            return "CakeBoardDogProp";
        // A type without a case above ends here, so a new type with its own view needs a case or
        // it will look like an ordinary prop.
        default:
            return "DefaultProp";
    }
}

// Falls back to the manager's own object when it has no normalPropRoot, and gives null when there
// is no manager, so whoever receives the layer may be handed no parent at all.
SceneObject* RestingLayer() {
    const PropsManager* input = PropsManager::Instance.Get();
    if (!input) return nullptr;
    return input->normalPropRoot ? &input->normalPropRoot->GetObject() : &input->GetObject();
}

// What is made at a place of the world.
template <class T>
T* FindAt(const AssetRequest& made, Vector2 position) {
    // Null covers two cases, nothing was made or there is no T beneath what was made, so callers
    // need a single test for both.
    SceneObject* object = made.GetObject();
    if (!object) return nullptr;
    object->GetTransform().SetPosition(position);
    return object->FindBeneath<T>(true);
}
}  // namespace

void PropLogic::SpawnProp(Vector2 position, PropMovementState movementState) {
    // Counted before the request, so the count is already up whenever the callback comes.
    // FinishWaitingLoad in the callback is its counterpart.
    AddWaitingLoad();
    propHandle = Assets::Instantiate(
        ViewOf(*this), RestingLayer(), On(this, [=, this](const AssetRequest& made) {
            // Kept so that the check after TakeView can tell whether this prop is still there.
            // Showing a prop runs other code, and the steps after it touch members.
            const Ref<PropLogic> self = this;
            // A prop that cannot be shown still counts, and does not hold up its board.
            if (Prop* spawned = FindAt<Prop>(made, position)) {
                Safely("showing a prop", [&] { TakeView(*spawned, movementState); });
            } else {
                Log::Error("The prop {0} has no view: {1}", propId, made.GetError());
            }
            if (!self) return;
            FinishWaitingLoad();
            // Emptied before the call, so one callback is told about one load and may set a new
            // one while it runs. It comes after FinishWaitingLoad, so when this was the last load
            // the attachment and cloud already hang under the view.
            auto told = std::exchange(spawnPropComplete, {});
            if (view) told(*view);
        }));
}

// The view is stored before anything else, so code that runs from Initialize onwards can already
// reach it through this prop.
void PropLogic::TakeView(Prop& spawned, PropMovementState movementState) {
    view = &spawned;
    view->Initialize(*this);
    RefreshPropMark();
    view->SetMovementState(movementState);
    InternalAutoGenerateProp();
}

// The loads may end in any order. With a view and a cloud under way the count is 2: the cloud
// arrives and leaves 1, the view arrives and leaves 0, and only then are they put together. A call
// without its AddWaitingLoad would miss the zero.
void PropLogic::FinishWaitingLoad() {
    if (--waitingLoadCount == 0) AssemblePropAttachmentAndCloud();
}

void PropLogic::AssemblePropAttachmentAndCloud() {
    if (!view) return;
    SceneObject& under = view->GetObject();
    if (SceneObject* cover = attachmentLogic ? attachmentLogic->GetView() : nullptr) {
        // These were drawn to the size of their props.
        const bool takesScale = attachmentId == 7004 || attachmentId == 8002;
        cover->SetParent(&under, takesScale ? Keep::LocalPlace : Keep::WorldPlace);
        // Set to zero for both ways of keeping the place, so the choice above does not decide
        // where the cover lies, only what else it keeps.
        cover->GetTransform().SetLocalPosition({});
        if (!attachmentLogic->IsAboveProp()) cover->SetFirstSibling();
    }
    if (levelRestrictCloud) {
        levelRestrictCloud->GetObject().SetParent(&under, Keep::WorldPlace);
        // Done after the attachment was placed, so the cloud ends up last among the children and
        // lies over the rest.
        levelRestrictCloud->GetObject().SetLastSibling();
    }
    // The body stays hidden under a cloud and RemoveCloud shows it again.
    if (view->body) view->body->SetActive(!levelRestrictCloud);
}

void PropLogic::ReleaseAssets() {
    // The member is cleared before Release runs, so code called from there finds no attachment on
    // this prop.
    if (const auto cover = std::exchange(attachmentLogic, nullptr)) cover->Release(true);
    // Told before propHandle is released below, while the object it belongs to is still held.
    if (view) view->OnRelease();
    for (AssetRequest* asset : {&propHandle, &boxBrokenHandle, &cloudHandle}) {
        asset->Release();
        *asset = {};
    }
}

// ---- Attachment

void PropLogic::SpawnAttachment(int id, Vector2 position) {
    // An id below 1 means no attachment. The one already there stays, so this is no way to clear
    // it.
    if (id < 1) return;
    // A cover that ends may leave the next one, such as a box its web.
    while (const auto former = std::exchange(attachmentLogic, nullptr)) former->Release(false);
    // Written after the loop, because releasing a former cover may bring in another with its own
    // id, and this one has to be the last.
    attachmentId = id;
    attachmentLogic = PropAttachmentLogic::Create(id);
    if (attachmentLogic) attachmentLogic->Initialize(id, *this, RestingLayer(), position);
}

void PropLogic::ReleaseAttachment() {
    if (!attachmentLogic || attachmentLogic->BecomesNext()) return;
    // Cleared before the release, so that a follower spawned during it can write its own id
    // without losing it here.
    attachmentId = 0;
    std::exchange(attachmentLogic, nullptr)->Release(false);
}

bool PropLogic::HaveAttachmentOfType(std::string_view kind) const {
    return attachmentLogic && attachmentLogic->GetKind() == kind;
}

// ---- Cloud

void PropLogic::SpawnCloud(Vector2 position) {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    // The player sees it break once the level's animation has been watched.
    if (levelRestrict <= std::min(player.GetAnimLevel(), player.GetObservedBoxBreakLv())) return;
    AddWaitingLoad();
    cloudHandle = Assets::Instantiate(
        "SquareCloud", RestingLayer(), On(this, [=, this](const AssetRequest& made) {
            levelRestrictCloud = FindAt<SquareCloud>(made, position);
            if (levelRestrictCloud)
                levelRestrictCloud->SetToStaticImage(square && IsInLowerRightCorner(*square));
            // Reached without a cloud too, otherwise a failed load would keep the view and
            // attachment from being put together.
            FinishWaitingLoad();
        }));
}

void PropLogic::AnimateBoxBroken(int level) {
    if (level != levelRestrict || !square) return;
    // Read now, because the prop may have left its square by the time the effect has loaded.
    const Vector2 position = square->GetTransform().GetPosition();
    boxBrokenHandle = Assets::Instantiate(
        "FX_Box_Broken", PropsManager::EffectLayer(), On(this, [=, this](const AssetRequest& made) {
            SceneObject* effect = made.GetObject();
            // With either one missing there is nothing to animate, so the cloud goes at once and
            // the body is not left hidden.
            if (!levelRestrictCloud || !effect) return RemoveCloud();
            effect->GetTransform().SetPosition(position);
            // Kept dark until the cloud has finished breaking, then switched on in the callback
            // below.
            effect->SetActive(false);
            levelRestrictCloud->BreakCloud(On(this, [this, effect = Ref<SceneObject>(effect)] {
                RemoveCloud();
                if (!effect) return;
                effect->SetActive(true);
                GameManager::Task->AddDelayTriggerTask(
                    1, On(effect.Get(), [effect] { effect->SetActive(false); }));
            }));
        }));
}

// Undoes what the assembly did to the body. If the view is still loading, the cleared pointer is
// enough: the assembly later finds no cloud and shows the body itself.
void PropLogic::RemoveCloud() {
    cloudHandle.Release();
    levelRestrictCloud = nullptr;
    if (view && view->body) view->body->SetActive(true);
}
