// The storage: putting a prop away and back, merging there, its special page, and its generators.
#include "guide/steps/MainSteps.h"

#include "guide/GuideStep.h"
#include "guide/MergeGuide.h"
#include "map/top/MapTopResourceLayoutController.h"
#include "merge/board/Square.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "merge/inventory/storage/board/MergeStorageProp.h"
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"
#include "merge/props/PropLogic.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "tables/GameConfig.h"
#include "ui/GameUIComponent.h"

using namespace Guide;
using namespace MainSteps;
using enum MergeGuideType;

namespace {
// Holds the guide rows for the storage, from the first prop put away to the page for generators.
// The `needs` functions point at the storage button on the board, at a prop, or at something
// inside the storage menu, and refuse while it is missing. The first lesson carries state from row
// to row: HasPropToStore notes which prop is to be dragged, and HasStoredProp looks for the same
// id in the storage to show the way back. Other groups depend on finished steps: 54_1 asks for
// 54_0, and 55_0 for 54_1.
constexpr int GeneratorPage = 102;

// Not saved: after a restart the way back from the storage is not shown.
struct StoredInLesson : Singleton<StoredInLesson> {
    // 0 means that no prop was noted since the start of the program; HasStoredProp takes anything
    // below 1 that way.
    int propId = 0;
};

MergeStorageMenu* FindStorage() {
    return GameManager::UI->GetUIForm<MergeStorageMenu>();
}

// The button may be switched off, so that is tested before PointAt replaces the targets.
bool PointAtStorageButton(GuideTargets& targets) {
    return FindBoard() && FindBoard()->storageButton->GetObject().IsActiveSelf() &&
           PointAt(targets, &FindBoard()->storageButton->GetTransform());
}

bool HasPropToStore(GuideTargets& targets) {
    if (!PointAtStorageButton(targets)) return false;
    const PropLogic* prop = FindBoard()->propsManager->FindPropLogicForPuttingIntoStorage(false);
    // PointAt replaces the targets, so the button found above is read from `at` and handed over as
    // `other`. The drag then leads from the prop's square to the button.
    if (!PointAt(targets, SquareOf(prop), nullptr, targets.at.Get())) return false;
    KeepTipAway(targets, prop);
    // Noted once the square has been accepted, and before the drag: afterwards the prop is no
    // longer on the board to be asked.
    StoredInLesson::Instance().propId = prop->propId;
    FindBoard()->gameTopBar->ExternalHideAdditionalPropUnitIfPossible();
    return true;
}

bool HasStoredProp(GuideTargets& targets) {
    if (!FindStorage() || !IsFinished(MergeGuide_39_1)) return false;
    const int propId = StoredInLesson::Instance().propId;
    // Without a noted prop there is no way back to show, so the step is marked as finished instead
    // of being left open.
    if (propId < 1) MarkFinished(MergeGuide_39_3);
    MergeStorageProp* prop = FindStorage()->storageBoard->FindFirstPropByPropID(propId);
    if (!prop) return false;
    // Builds the targets anew, with nothing left from the step before. The storage becomes their
    // owner, because prop and button belong to that menu and not to the board.
    targets = {.at = &prop->GetTransform(),
               .other = &FindStorage()->mainBoardButton->GetTransform(),
               .owner = &FindStorage()->Showing()};
    // Puts the tip into the half without the prop: at a y of 120 the height is -300, at 0 or -50
    // it is 300.
    const bool isInUpperHalf = targets.at->GetPosition().y > 0;
    targets.tipHeight = isInUpperHalf ? -300 : 300;
    return true;
}

// For a button that comes with the offer of the step; a missing or hidden one holds the step back.
bool IsShown(GuideTargets& targets) {
    return targets.at && targets.at->GetObject().IsActive();
}

bool CanMergeInStorage(GuideTargets& targets) {
    return GameManager::PlayerData->GetAnimLevel() >= GameConfig::UnlockAutoMergeLevel &&
           PointAtStorageButton(targets);
}

bool WasRecycled(GuideTargets& targets) {
    // Index 0 counts as a recycled prop; a negative one means there is none to tell about.
    return MergeModel::Instance().GetLastAutoRecycleIndex() >= 0 && PointAtStorageButton(targets);
}

// The earlier step is a template argument because an enter hook is a plain function pointer and
// cannot carry a value. It is marked when the later step begins, so 52_0 is settled by 52_1 and
// 52_1 by 52_2.
template <MergeGuideType Earlier>
void Store(MergeGuide&, GuideTargets&) {
    MarkFinished(Earlier);
}

bool StoresGenerators() {
    return MergeModel::Instance().IsGeneratorStorageEnabled();
}

void TurnToGenerators(MergeGuide&, GuideTargets&) {
    if (FindStorage()) FindStorage()->ExternalSetRecentPage(GeneratorPage);
}

// Empty squares are passed over, and so is a material that PointAtProp refuses; the search then
// goes on to the next square. The tip is moved after that call, since it replaces the targets.
bool HasMaterial(GuideTargets& targets) {
    if (!FindBoard() || !IsFinished(MergeGuide_54_1)) return false;
    for (const Square* square : GameManager::Merge->GetSquares().All()) {
        PropLogic* prop = square->GetFilledProp();
        if (!prop || !prop->isGeneratorStorageMaterial || !PointAtProp(targets, prop)) continue;
        KeepTipAway(targets, prop);
        return true;
    }
    return false;
}

// In the first lesson 39_1 leads straight on to 39_2, while 39_3 has no link and waits until the
// storage is open and 39_1 is finished. 55_0 is saved by 55_1, so the two must be changed
// together.
const GuideStep Steps[] = {
    DragTo(MergeGuide_39_1, {"Guide.MergeGuide_39_1"}, HasPropToStore).Then(MergeGuide_39_2),
    Press(MergeGuide_39_2, {"Guide.MergeGuide_39_2"}, PointAtStorageButton),
    DragTo(MergeGuide_39_3, {"Guide.MergeGuide_39_3"}, HasStoredProp),

    Press(MergeGuide_44_1, {"Guide.MergeGuide_44_1", -150}, CanMergeInStorage)
        .Shaded(Shade::FadesIn),
    Press(MergeGuide_44_2, {"Guide.MergeGuide_44_2", -150}, IsShown).EndingOnClick(),
    Press(MergeGuide_44_3, {"Guide.MergeGuide_44_3", 580}).Shaded(Shade::FadesIn).EndingOnClick(),

    Press(MergeGuide_52_0, {"Guide.MergeGuide_52_0", 0}, WasRecycled)
        .WithoutFinger()
        .Shaded(Shade::Focused),
    Press(MergeGuide_52_1, {"Guide.MergeGuide_52_1", 0})
        .Shaded(Shade::Focused)
        .Entering(Store<MergeGuide_52_0>),
    Explain(MergeGuide_52_2, "Guide.MergeGuide_52_2", -500)
        .Shaded(Shade::Focused)
        .Entering(Store<MergeGuide_52_1>)
        .Then(MergeGuide_52_3),
    Explain(MergeGuide_52_3, "Guide.MergeGuide_52_3", -500).Shaded(Shade::Focused).Gliding(),

    Press(MergeGuide_54_0, {"UI.GeneratorStorage.Guide.1", -150},
          [](GuideTargets& targets) { return StoresGenerators() && PointAtStorageButton(targets); })
        .Shaded(Shade::FadesIn)
        .EndingOnClick(),
    Explain(MergeGuide_54_1, "UI.GeneratorStorage.Guide.2", 640,
            [](GuideTargets&) { return StoresGenerators() && IsFinished(MergeGuide_54_0); })
        .Shaded(Shade::FadesIn)
        .Entering(TurnToGenerators),
    TapSquare(MergeGuide_55_0, {"UI.GeneratorStorage.Guide.3"}, HasMaterial)
        .After(0.4f)
        .Shaded(Shade::Focused)
        .Entering(SelectProp)
        .StoredLater()
        .Then(MergeGuide_55_1),
    Explain(MergeGuide_55_1, "UI.GeneratorStorage.Guide.4", 0, PointAtStorageButton)
        .Shaded(Shade::Focused)
        .Storing(MergeGuide_55_0),
};
}  // namespace

void MainSteps::AddStorage() {
    GuideSteps::Add(Steps);
}
