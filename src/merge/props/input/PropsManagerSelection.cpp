// The selected prop, selling it, and the marks of the levels that open parts of the main board.
#include "engine/assets/Assets.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/ChessBoard.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/TellNow.h"
#include "merge/board/model/MergeModel.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/input/LevelLockMark.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseExtension.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
// Null both when there is no table and when it has no row for the id, so each caller tests the
// result.
const MergePropData* RowOf(int propId) {
    const auto* props = TableOf<DTMergePropData>();
    return props ? props->GetDataRow(propId) : nullptr;
}

bool IsGeneratorOrInstrument(const MergePropData& row) {
    return row.IsGenerator() || row.propType == PropType::CookingInstrument_8;
}

// Where the main board opens with a level.
struct LockedPart {
    int level;
    Vector2 place;  // seen from the board's middle
};
// Each level may appear once only: it is also the key in levelLockMarkDic, and a second part with
// the same level would find the entry of the first and get no mark.
constexpr LockedPart LockedParts[] = {{4, {288, -576}}, {5, {-216, -576}}, {6, {0, 288}},
                                      {7, {0, 432}},    {9, {-360, 504}},  {12, {360, 504}}};
}  // namespace

// ---- Selection

void PropsManager::SetSelectedProp(PropLogic* prop) {
    // Written on a repeated selection too. Both fields are then equal, which tells a second press
    // on the same prop from a change, as the event below is fired either way.
    lastSelectedProp = selectedProp;
    if (selectedProp != prop) {
        selectedProp = prop;
        CheckSelectedPropSE();
    }
    GameManager::Event->Fire(SelectedPropChangeEventArgs{});
}

void PropsManager::ShowSelectedBox(Vector2 worldPosition) {
    if (!selectedBox) return;
    selectedBox->GetTransform().SetPosition(worldPosition);
    selectedBox->Show();
}
void PropsManager::HideSelectedBox() {
    if (selectedBox) selectedBox->Hide();
}

void PropsManager::CheckSelectedPropSE() {
    // IsCookingOrCookingFinished covers both states, so the test after it leaves only an
    // instrument that is still at work.
    if (!selectedProp || !selectedProp->propData->IsCookingInstrument() ||
        !selectedProp->IsCookingOrCookingFinished() || selectedProp->CookingIsFinished())
        return;
    // playingMakerSEID holds one id. Overwriting it while a sound plays would leave no way to stop
    // that sound.
    StopSelectedPropSE();
    playingMakerSEID = SoundExtension::PlayAudio(selectedProp->propData->SoundOfWork());
}

void PropsManager::StopSelectedPropSE() {
    if (playingMakerSEID > 0 && GameManager::Sound) GameManager::Sound->StopSound(playingMakerSEID);
    playingMakerSEID = 0;
}

// ---- Selling

bool PropsManager::CanSell(const PropLogic& prop) const {
    // A generator storage material goes by its price alone, because the check by id can refuse it
    // on the main board.
    return prop.isGeneratorStorageMaterial ? prop.propData->SalePrice >= 0 : CanSell(prop.propId);
}

// A generator, or what becomes one, can go once the player has had a better one.
bool PropsManager::CanSell(int propID) const {
    const MergePropData* row = RowOf(propID);
    // A negative price marks what is not for sale. Zero passes, and such a prop goes for nothing.
    if (!row || row->SalePrice < 0) return false;
    if (isMainBoardPropsManager && MergeModel::Instance().IsGeneratorStorageMaterial(row))
        return false;
    const PropMergeData* route = GameManager::Merge->GetMergeRouteData(propID);
    const bool isGenerator = IsGeneratorOrInstrument(*row);
    if (!route || (!isGenerator && !route->IsGeneratorRoute)) return true;

    const auto& steps = route->MergeRoute();
    const auto own = std::ranges::find(steps, propID);
    // For a generator or instrument, any later step the player has had will do. For a prop that
    // only leads to one, that step must itself be a generator or instrument.
    const auto isBetter = [isGenerator](int id) {
        if (!GameManager::PlayerData->CheckPropHasGenerated(id)) return false;
        const MergePropData* better = isGenerator ? nullptr : RowOf(id);
        return isGenerator || (better && IsGeneratorOrInstrument(*better));
    };
    // Only the steps behind its own count. On a route of 10, 11, 12 the prop 11 can go once 12 has
    // been had, while 12 has nothing behind it and stays. A prop that is missing from its route is
    // held against all the steps.
    return std::any_of(own == steps.end() ? steps.begin() : own + 1, steps.end(), isBetter);
}

// Returns the price, which may be 0, or nothing when the sale is refused. CanSell is not asked
// here, so its rule about generators is up to the caller.
std::optional<int> PropsManager::SellProp(PropLogic& prop) {
    const int price = prop.propData->SalePrice;
    if (price < 0 || prop.IsPetrified() || !prop.GetSquare()) return std::nullopt;
    if (price > 0) GameManager::PlayerData->AddCoin(price, true);
    FirebaseExtension::RecordCoinGet("SellProp", price);
    // Petrified props are refused by this method and cannot be grabbed, so the prop cannot be sold
    // twice while it waits to be taken back.
    prop.SetPetrified(true);
    prop.OnSold(price);
    prop.ClearFilledSquare();
    GameManager::Merge->SavePropDistributedMap();
    // Without news of it: the player can still take the prop back.
    if (selectedProp == &prop) {
        // Set directly, since SetSelectedProp would fire the selection event.
        selectedProp = nullptr;
        HideSelectedBox();
    }
    TellNow(PropChangeEventArgs{PropChangeType::Sell, prop.propId, nullptr});
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
    return price;
}

bool PropsManager::CancelSellProp(PropLogic& prop, Square* lastSquare) {
    if (prop.GetSquare()) return false;  // it is back
    // The old square may have been filled since the sale, or may be null; then a random empty one
    // serves.
    Square* square = lastSquare && lastSquare->IsFree()
                         ? lastSquare
                         : GameManager::Merge->GetRandomEmptySquare();
    const int price = prop.propData->SalePrice;
    // The square is tested before the coins, so nothing is paid when the prop has nowhere to go. A
    // price of 0 skips the payment.
    if (!square || (price > 0 && !GameManager::PlayerData->UseCoin(price))) return false;
    FirebaseExtension::RecordCoinSpend("ResumePropSell", price);
    prop.SetPetrified(false);
    prop.SetNewSqaure(*square, PropMovementState::Static);
    GameManager::Merge->SavePropDistributedMap();
    // Whatever the player has selected since the sale stays selected.
    if (!selectedProp) {
        SetSelectedProp(&prop);
        ShowSelectedBox(square->GetTransform().GetPosition());
    }
    prop.OnCancelSold();
    TellNow(PropChangeEventArgs{PropChangeType::CancelSell, prop.propId, nullptr});
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
    return true;
}

// ---- Marks of locked parts

void PropsManager::InitLockLevelMark() {
    if (mergeType != MergeComponentType::MainBoard_1) return;
    for (const LockedPart& part : LockedParts) {
        // When GetAnimLevel gives 6, the parts of levels 4, 5 and 6 are open, and those of 7, 9
        // and 12 need a mark.
        const bool isOpen = GameManager::PlayerData->GetAnimLevel() >= part.level;
        if (auto* mark = levelLockMarkDic.Find(part.level)) {
            if (isOpen && *mark) (*mark)->GetObject().SetActive(false);
        } else if (!isOpen) {
            // The empty entry reserves the level before loading starts, so that another call in
            // the meantime does not request a second mark.
            levelLockMarkDic[part.level] = nullptr;  // on its way
            Assets::Instantiate("LevelLockMark",
                                lockMarkRoot ? &lockMarkRoot->GetObject() : &GetObject(),
                                On(this, [this, part](const AssetRequest& made) {
                                    if (made.GetObject())
                                        PlaceLockMark(*made.GetObject(), part.level, part.place);
                                }));
        }
    }
}

void PropsManager::PlaceLockMark(SceneObject& object, int level, Vector2 place) {
    object.GetTransform().SetLocalPosition(place);
    // Asked again because the level may have risen while the mark was loading, when there was no
    // mark yet to hide.
    object.SetActive(GameManager::PlayerData->GetAnimLevel() < level);
    if (auto* mark = object.Find<LevelLockMark>()) {
        mark->InitLevel(level);
        levelLockMarkDic[level] = mark;
    }
}

void PropsManager::NudgeLockMark(int level) {
    // Find adds nothing for an unknown level. The index operator would leave an empty entry, which
    // InitLockLevelMark takes for a mark that is on its way.
    const Ref<LevelLockMark>* mark = levelLockMarkDic.Find(level);
    if (!mark || !*mark) return;
    // A punch cut off halfway leaves its scale behind. Without the kill and the return to 1, quick
    // presses would start from a distorted mark.
    Motion::Kill((*mark)->GetObject());
    (*mark)->GetTransform().SetScale(1);
    Motion::PunchScale((*mark)->GetTransform(), {0.15f, 0.15f}, 0.4f, 6);
}

void PropsManager::SortAllLockLevelMark() {
    // Entries whose mark is still loading are null and are passed over.
    for (auto& [level, mark] : levelLockMarkDic)
        if (mark) mark->GetObject().SetLastSibling();
}
