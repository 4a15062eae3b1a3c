/*
 * Carries the boards through their life: loading the main one, updating the live board's props
 * each frame, and releasing boards. A board counts as loaded while its props are set; before that,
 * and after its release, queries see an empty list. Changes that wait for the end of the frame are
 * written before a save, when the game regains focus on the main board, and when a board is
 * released.
 */
#include "merge/board/MergeComponent.h"

#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "framework/core/Log.h"
#include "merge/board/ChessBoard.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/MergeTaskDataManager.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/saves/SaveDataUtil.h"

void MergeComponent::WhenCreated() {
    GameFrameworkComponent::WhenCreated();
    SaveDataUtil::BeforeSaving().Add(On(this, &MergeComponent::WritePendingBoards));
    App::focused.Add(On(this, &MergeComponent::OnFocus));
}

void MergeComponent::WhenDestroyed() {
    ClearCache();
}

void MergeComponent::EachFrame() {
    for (auto& prop : GetAllProps()) {
        // The list was taken before the loop, so an earlier prop's update may have released this
        // one.
        if (!prop) continue;
        Safely("a prop's frame", [&] { prop->Update(Clock::Delta(), Clock::UnscaledDelta()); });
    }
}

PropList MergeComponent::GetAllProps() const {
    return Live().props ? Live().props->All() : PropList();
}

void MergeComponent::LoadLevel() {
    PropsManager* input = PropsManager::Instance.Get();
    // Registered before the loading, so that the action already waits when the props finish.
    if (input) RegisterOnAllPropLoadedFinished(On(input, &PropsManager::SortAllLockLevelMark));
    LoadMainBoard();
    ApplyCachedFever();
    if (input) input->InitLockLevelMark();
}

void MergeComponent::ApplyCachedFever() {
    if (const auto fever = MergeModel::Instance().TakeFeverModeSpeedUp())
        ManipulateStartCookingTime_WhenExitFeverMode(fever->start, fever->end,
                                                     fever->instrumentIDs);
}

void MergeComponent::ReleaseActivityBoard(MergeComponentType type) {
    // The main board is left alone here; ReleaseMainBoard is its way out.
    if (type != MergeComponentType::MainBoard_1) ReleaseBoard(type);
}

void MergeComponent::ReleaseBoard(MergeComponentType type) {
    Board& board = Of(type);
    // Must come before the props are released, since the text is made from what stands on the
    // squares.
    if (board.needsSaving) Safely("saving a board that closes", [&] { WriteBoard(type); });
    ReleaseProps(board);
    board = Board();
}

void MergeComponent::ReleaseProps(Board& board) {
    if (!board.props) return;
    for (auto& prop : board.props->All())
        if (prop) Safely("releasing a prop", [&] { prop->Release(); });
    // From here on the board counts as not loaded, which differs from a loaded board without
    // props.
    board.props.reset();
}

void MergeComponent::ClearCache() {
    // Unlike ReleaseBoard this writes nothing: pending changes belong to the old save and must not
    // get into the new one.
    for (auto& board : boards) {
        ReleaseProps(board);
        board = Board();
    }
    bubbleIndicatorManager = nullptr;
    onAllPropLoadedFinished.Clear();
}

void MergeComponent::RegisterOnAllPropLoadedFinished(Action<> action) {
    onAllPropLoadedFinished.Append(std::move(action));
}

// More than a question: once all props are ready it also runs the waiting actions. A board that is
// not loaded gives false, a loaded one without props true.
bool MergeComponent::CheckAllPropLogicIsLoadedFinished() {
    if (!Live().props) return false;
    for (auto& prop : GetAllProps())
        if (!prop->IsLoadedFinished()) return false;
    onAllPropLoadedFinished.Run("all props of a board are loaded");
    return true;
}

void MergeComponent::Debug_CheckAllPropLogicIsLoadedFinished() const {
    if (!Live().props) return Log::Warning("AllProps == null");
    for (auto& prop : GetAllProps()) {
        if (prop->IsLoadedFinished()) continue;
        // A prop that has no square is logged as row -1, column -1.
        const Square* square = prop->GetSquare();
        return Log::Warning(
            "prop at row{0} column{1} load fail\n"
            "CheckAllPropLogicIsLoadedFinished false",
            square ? square->row : -1, square ? square->col : -1);
    }
    Log::Warning("CheckAllPropLogicIsLoadedFinished true");
}

// True for an empty list too, so also when no board is loaded.
bool MergeComponent::CheckAllPropStatic() const {
    return std::ranges::all_of(GetAllProps(), [](const Ref<PropLogic>& prop) {
        return prop->GetMovementState() == PropMovementState::Static && !prop->isInMergeAnim &&
               prop->IsLoadedFinished();
    });
}

void MergeComponent::InitRemoteConfig() {
    // The flag is set by the first call, and later ones return here.
    if (std::exchange(hasInitRemoteConfig, true)) return;
    // A negative value becomes 0. Values above 1 also drop the cached recipes and rewards; 0 and 1
    // change nothing.
    if (GetRemoteConfigValue_MainlineTask20250625() < 0)
        MergeModel::Instance().SetRemoteConfigValue_MainlineTask20250625(0);
    if (GetRemoteConfigValue_MainlineTask20250625() > 1)
        MergeTaskDataManager::Instance().Data().ClearRecipeAndRewardCache();
}

int MergeComponent::GetRemoteConfigValue_MainlineTask20250625() const {
    return MergeModel::Instance().GetRemoteConfigValue_MainlineTask20250625();
}

void MergeComponent::OnFocus(bool hasFocus) {
    // Losing focus does nothing, and neither does regaining it on an event's board: only the main
    // board is reloaded.
    if (!hasFocus || RecentType != MergeComponentType::MainBoard_1) return;
    // What changed in the last frame before the pause must not be undone by an older text.
    WritePendingBoards();
    ReloadPropSavedData();
}
