/*
 * Loads a pair of board pictures for a theme and swaps them in once both have answered. Refresh
 * starts a load when the theme changes, and OnAnswer counts the answers. The pair on show stays in
 * `active` while the next gathers in `pending`.
 */
#include "merge/ui/board/MergeBoardBackgroundLoader.h"

#include "framework/core/Log.h"
#include "merge/ui/board/MergeBoardComposedBackground.h"

namespace {
// The placeholder of a missing picture is no background.
bool HasArrived(const AssetRequest& request) {
    if (request.Succeeded() && Assets::Exists(request.GetAddress())) return true;
    Log::Error("Failed to load main board background: {0}", request.GetAddress());
    return false;
}
}  // namespace

MergeBoardBackgroundLoader::MergeBoardBackgroundLoader(Ref<MergeBoardComposedBackground> background,
                                                       Action<> onChanged)
    : background(background), onChanged(std::move(onChanged)) {}

std::string MergeBoardBackgroundLoader::GetTheme(DateTime local) {
    const DateTime thanksgiving = DateTime::Of(2026, 11, 26);
    const DateTime christmas = DateTime::Of(2026, 12, 11);
    const DateTime newYear = DateTime::Of(2027, 1, 1);
    // Each span includes its first day and excludes its last: 10 December is still Thanksgiving,
    // 11 December is Christmas, and from 1 January the hour decides.
    if (thanksgiving <= local && local < christmas) return Thanksgiving;
    if (christmas <= local && local < newYear) return Christmas;
    // Day lasts from 6:00 to 17:59.
    return local.Hour() < 6 || local.Hour() > 17 ? Night : Day;
}

void MergeBoardBackgroundLoader::Refresh(DateTime local) {
    const std::string theme = GetTheme(local);
    // This keeps the wanted theme even when Day's pictures replaced it, so a failed theme is not
    // tried again before the theme changes or Release clears it.
    if (std::exchange(requestedTheme, theme) != theme) BeginLoad(theme);
}

void MergeBoardBackgroundLoader::Release() {
    if (background) background->SetSprites(nullptr, nullptr);
    pending.Release();
    active.Release();
    isLoading = false;
    requestedTheme.clear();
}

void MergeBoardBackgroundLoader::Pair::Release() {
    top.Release();
    board.Release();
}

void MergeBoardBackgroundLoader::BeginLoad(const std::string& theme) {
    pending.Release();
    remaining = 2;
    isLoading = true;
    const Action<AssetRequest> answer = On(this, [=, this](AssetRequest) { OnAnswer(theme); });
    pending.top = Assets::Load(AssetKind::Picture, "board_bg1_" + theme, answer);
    pending.board = Assets::Load(AssetKind::Picture, "board_bg2_" + theme, answer);
}

void MergeBoardBackgroundLoader::OnAnswer(const std::string& theme) {
    if (--remaining > 0) return;
    isLoading = false;
    const bool hasTop = HasArrived(pending.top), hasBoard = HasArrived(pending.board);
    if (hasTop && hasBoard && background) {
        // The new pictures go in before the old pair is released, so the background does not lose
        // its pictures in between.
        background->SetSprites(pending.top.GetPicture(), pending.board.GetPicture());
        active.Release();
        active = std::exchange(pending, {});
        onChanged();
    } else if (theme != Day) {
        BeginLoad(Day);
    } else {
        pending.Release();
    }
}
