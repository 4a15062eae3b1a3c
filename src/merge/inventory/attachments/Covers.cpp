// Boxes and clouds hide a prop and hold it. Boxes break when props merge beside them; clouds go
// when their event opens the row. Either may leave something else behind.
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/attachments/AttachmentKinds.h"
#include "merge/inventory/attachments/PropAttachmentLogic.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergeAttachmentData.h"
#include "tables/props/DTMergePropData.h"
#include "ui/UIExtension.h"

namespace {
// One row describes one kind, and the single class Cover acts by its flags. Of the three ways to
// name what is left behind, GetNext tries nextStage first, then nextAfter, then next; with all of
// them 0 nothing is left.
struct CoverKind {
    const char* name;
    // Played when it breaks. "Effect_..." has a look for each run of its event.
    const char* effect = "FX_Box_Broken_3";
    // The attachment that it leaves: an id, one of the same thousand, or its own id and so much.
    int next = 0, nextStage = 0, nextAfter = 0;
    bool shakes = false;       // before it breaks
    bool isCloud = false;      // merges beside it do nothing
    bool saysLocked = false;   // when it is selected; the prop does not bounce then
    bool tellsOfKeys = false;  // the event hears of a key that was beneath it
    bool takesProp = false;    // and leaves the board
    // Of the excavation: a merge beside one opens all that hang together.
    bool opensNeighbours = false;
    bool chestsAreFound = false;  // it leaves nothing over chests and their keys
};

constexpr const char* CakeBox = "Effect_Cake_BoxSmoke";
constexpr const char* CakeCloud = "Effect_Cake_Cloud";
constexpr const char* FarmBox = "Effect_Farm_BoxSmoke";
constexpr const char* FarmCloud = "Effect_Farm_Cloud";
constexpr const char* WishBox = "Effect_Halloween_Ziva_BoxSmoke";
constexpr const char* WishCloud = "Effect_Halloween_Ziva_Cloud";
constexpr const char* RebateBox = "Effect_Rebate_BoxSmoke";

// clang-format off
constexpr CoverKind Kinds[] = {
    {.name = "PackingboxLogic", .effect = "FX_Box_Broken_2", .next = 2001, .shakes = true},

    {.name = "ActivityPackingboxLogic", .next = 2002},
    {.name = "BattleBoardPackingboxLogic", .effect = "FX_Box_Broken_BB", .next = 2003},
    {.name = "GateboardPackingboxLogic", .next = 2011},
    {.name = "GateboardPackingboxType2Logic"},
    {.name = "GateboardJunglePackingboxLogic", .next = 2111},
    {.name = "GateboardJunglePackingboxType2Logic"},
    {.name = "GateboardDogPackingboxLogic", .next = 2211},
    {.name = "GateboardDogPackingboxType2Logic"},
    {.name = "GateboardCatPackingboxLogic", .effect = "FX_Box_New", .next = 2311},
    {.name = "GateboardCatPackingboxType2Logic", .effect = "FX_Box_New"},

    {.name = "ExcavationBoardPackingboxLogic", .next = 2012, .saysLocked = true},
    {.name = "ExcavationBoardPackingboxLogic_Beach", .next = 2013, .saysLocked = true},
    {.name = "ExcavationBoardPackingboxLogicNoWeb", .saysLocked = true, .opensNeighbours = true},

    {.name = "RebateBoardPackingboxLogic", .effect = RebateBox, .next = 7004},
    {.name = "ColossalBoardPackingboxLogic", .effect = RebateBox, .next = 8002, .chestsAreFound = true},

    {.name = "CakeBoardPackingboxLogic", .effect = CakeBox, .nextStage = 801},
    {.name = "CakeBoardPackingboxType2Logic", .effect = CakeBox, .tellsOfKeys = true},
    {.name = "CakeBoardCloud", .effect = CakeCloud, .nextAfter = 100, .isCloud = true, .saysLocked = true},
    {.name = "CakeBoardEmptyCloud", .effect = CakeCloud, .isCloud = true, .saysLocked = true, .takesProp = true},

    {.name = "FarmBoardPackingboxLogic", .effect = FarmBox, .nextStage = 501},
    {.name = "FarmBoardPackingboxType2Logic", .effect = FarmBox, .tellsOfKeys = true},
    {.name = "FarmBoardCloud", .effect = FarmCloud, .nextAfter = 100, .isCloud = true, .saysLocked = true},
    {.name = "FarmBoardEmptyCloud", .effect = FarmCloud, .isCloud = true, .saysLocked = true},

    {.name = "WishBoardPackingboxLogic", .effect = WishBox, .nextStage = 801},
    {.name = "WishBoardPackingboxType2Logic", .effect = WishBox, .tellsOfKeys = true},
    {.name = "WishBoardCloud", .effect = WishCloud, .nextAfter = 100, .isCloud = true, .saysLocked = true},
    {.name = "WishBoardEmptyCloud", .effect = WishCloud, .isCloud = true, .saysLocked = true, .takesProp = true}};
// clang-format on

constexpr const char* Pool = AttachmentKinds::BoxBreakPool;
constexpr float EffectSeconds = 1;

// Petrifies its prop from OnInitialize until OnBroken. A merge beside it ends in Release, which
// frees the prop and then calls OnBroken; there the effect, the next attachment and the event's
// count follow in that order. Clouds ignore merges, so their Release has to be called from
// elsewhere.
class Cover : public PropAttachmentLogic {
public:
    explicit Cover(const CoverKind& kind) : kind(kind) {}
    const char* GetKind() const override { return kind.name; }
    void OnMergeOccurAround() override;
    bool OnSelected() override;
    bool BecomesNext() override;

private:
    void OnInitialize(PropLogic& prop) override;
    void OnBroken(PropLogic& prop, int brokenId) override;
    void Shake(Transform& box);
    int GetNext(const PropLogic& prop, int brokenId) const;
    void Uncover(PropLogic& prop) const;
    void Burst(Vector2 place) const;

    // Points into the constant table Kinds, which lasts as long as the program. A CoverKind made
    // on the stack must not be passed in.
    const CoverKind& kind;
};

// The first cover on the board makes the shared pool and preloads four copies of its own effect,
// switched off so that they do not show. Later covers find the pool and return early, so an effect
// of another name is not preloaded here.
void Cover::OnInitialize(PropLogic& prop) {
    prop.SetPetrified(true);
    ObjectPoolComponent& pools = *GameManager::ObjectPool;
    if (pools.HasObjectPool(Pool)) return;
    constexpr int Count = 4;
    pools.CreateObjectPool(Pool, ObjectPoolManager::Never, Count, ObjectPoolManager::Never);
    pools.PreloadObjectPool(Pool, kind.effect, &pools.GetObject(), Count,
                            [](SceneObject& made) { made.SetActive(false); });
}

// ---- Breaking

void Cover::OnMergeOccurAround() {
    // GetProp is null once the cover is released, so a merge that reaches it afterwards changes
    // nothing. A level-restricted prop keeps its cover.
    if (kind.isCloud || !GetProp() || GetProp()->IsLevelRestricted()) return;
    // Without a loaded view there is nothing to shake, and the box breaks at once.
    if (!kind.shakes || !GetView()) return Release(false);
    // Saved as broken from now on: the board may close before it has shaken.
    GetProp()->attachmentId = kind.next;
    // The cover's own attachmentId still holds the old id while it shakes. Release needs that:
    // with 0 it would return at once, and OnBroken would never run.
    Shake(GetView()->GetTransform());
}

void Cover::Shake(Transform& box) {
    // Another merge beside it may come while it still shakes. The running motion is stopped and
    // the box put back in its place, so that the new one does not start from an offset.
    Motion::Kill(box.GetObject());
    box.SetLocalPosition({});
    const auto even = [](Tween tween) { return tween.Ease(Ease::Linear); };
    // It rises, grows and tilts together, then shrinks, then drops: 0.1 + 0.07 + 0.08 = 0.25
    // seconds until Release.
    Sequence(box)
        .Append(even(Motion::MoveLocalY(box, 30, 0.1f)))
        .Join(even(Motion::Scale(box, 1.1f, 0.07f)))
        .Join(even(Motion::Rotate(box, -7, 0.07f)))
        .Append(even(Motion::Scale(box, 0.7f, 0.07f)))
        .Append(even(Motion::MoveLocalY(box, -20, 0.08f)))
        .OnComplete(On(this, [this] { Release(false); }));
}

// A cloud that lies over another one.
bool Cover::BecomesNext() {
    // Turns the cloud into the next one without breaking it: view and object stay, only the id
    // changes. With nextAfter 100, a cloud of id 7301 looks for row 7401.
    if (!kind.isCloud || kind.nextAfter == 0 || !GetProp()) return false;
    const int next = GetAttachmentId() + kind.nextAfter;
    const MergeAttachmentData* row = TableOf<DTMergeAttachmentData>()->GetDataRow(next);
    // The table may put "Merge." before the name, hence ends_with. If the next row is of another
    // kind, such as an empty cloud, this says no; should the cloud then break, GetNext arrives at
    // the same id and a new attachment is spawned.
    if (!row || !row->LogicTypeName.ends_with(kind.name)) return false;
    // Changes the prop's id as well, so it has to come before the save.
    SetAttachmentId(next);
    GameManager::Merge->SavePropDistributedMap();
    return true;
}

void Cover::OnBroken(PropLogic& broken, int brokenId) {
    const Ref<PropLogic> prop = &broken;
    const Square* square = prop->GetSquare();
    const Vector2 place = square ? square->GetTransform().GetPosition() : Vector2();
    // Lifted before the next attachment is spawned: if that is a cover, its OnInitialize petrifies
    // the prop again, and lifting it afterwards would undo this.
    prop->SetPetrified(false);
    if (square) Burst(place);
    if (const int next = GetNext(*prop, brokenId)) prop->SpawnAttachment(next, place);
    // Comes after the spawn, because Uncover reads the prop's attachmentId to learn whether
    // something still lies on it.
    Uncover(*prop);
    if (kind.takesProp && prop) GameManager::Merge->ReleaseProp(prop.Get(), true);
    GameManager::Merge->SavePropDistributedMap();
}

int Cover::GetNext(const PropLogic& prop, int brokenId) const {
    const PropType type = prop.propData->propType;
    // This test has to come first, as it overrides what the row would otherwise leave.
    if (kind.chestsAreFound &&
        (type == PropType::LockedChest_28 || type == PropType::MultiUseKey_36))
        return 0;
    // The whole-number division drops the last three digits: a broken 12007 with nextStage 501
    // gives 12000 + 501 = 12501.
    if (kind.nextStage > 0)
        return StageBoxesLeaveNothing::IsOn() ? 0 : brokenId / 1000 * 1000 + kind.nextStage;
    return kind.nextAfter > 0 ? brokenId + kind.nextAfter : kind.next;
}

// Type and key are read at the start, since the prop may be gone by the time the neighbours have
// opened.
void Cover::Uncover(PropLogic& prop) const {
    const PropType type = prop.propData->propType;
    const bool isKey = type == PropType::Key_29;
    if (kind.opensNeighbours) {
        const Ref<PropLogic> living = &prop;
        // Neighbouring boxes of this kind break in turn and come back here, so the opening spreads
        // from square to square. A mineral beneath stops it there. It cannot run in circles,
        // because Release clears a cover's id before OnBroken is called.
        if (type != PropType::Mineral_27 && prop.GetSquare())
            PropLogic::TriggerMergeOccurAround(*prop.GetSquare());
        // Counted only if the prop outlived the chain. The key event below needs no such test, as
        // it does not touch the prop.
        if (living && type != PropType::LockedChest_28) AttachmentKinds::CountAsFound(prop);
        if (isKey) GameManager::Event->Fire(CommonEventType::ExcavationActivityKeyFound);
        return;
    }
    // Something left behind puts the count off: a web, for one, counts the prop itself when it
    // goes.
    if (prop.attachmentId == 0) AttachmentKinds::CountAsFound(prop);
    const ActivityBoardKind* event = FindLiveActivityBoard();
    if (kind.tellsOfKeys && isKey && event && event->keyAppeared) event->keyAppeared(prop);
}

void Cover::Burst(Vector2 place) const {
    std::string effect = kind.effect;
    const ActivityBoardKind* event = FindLiveActivityBoard();
    // Only names that start with "Effect_" get the event's suffix; the "FX_Box_..." ones are used
    // as they are, and so are all names while no event is live.
    if (effect.starts_with("Effect_") && event && event->skin) effect += event->skin();
    const PropsManager* input = PropsManager::Instance.Get();
    GameManager::ObjectPool->SpawnWithRecycle(effect, Pool, EffectSeconds, place,
                                              input ? &input->GetObject() : nullptr);
}

// The hint needs a view to stand at, but the answer does not: a cover with saysLocked keeps the
// prop from bouncing even before its picture is there.
bool Cover::OnSelected() {
    if (kind.saysLocked && GetView())
        UIExtension::ShowWeakHint("UI.EXCVB.Locked", GetView()->GetTransform().GetPosition());
    return !kind.saysLocked;
}
}  // namespace

// The name has to match exactly, without "Merge.". None is no error here: Create goes on to ask
// MakeWeb.
std::shared_ptr<PropAttachmentLogic> AttachmentKinds::MakeCover(std::string_view name) {
    for (const CoverKind& kind : Kinds)
        if (name == kind.name) return std::make_shared<Cover>(kind);
    return nullptr;
}

// Does nothing while no event is live, or when the live one does not listen for uncovered props.
void AttachmentKinds::CountAsFound(const PropLogic& prop) {
    const ActivityBoardKind* event = FindLiveActivityBoard();
    if (event && event->propUncovered) event->propUncovered(prop.propId);
}
