// Chooses the board's theme by date and hour, and brings its two pictures into the background:
// both at once or none. A theme whose pictures cannot be had gives way to the day's.
#pragma once

#include <string>

#include "engine/assets/Assets.h"
#include "engine/base/DateTime.h"

class MergeBoardComposedBackground;

class MergeBoardBackgroundLoader : public Living {
public:
    static constexpr const char* Day = "Day";
    static constexpr const char* Night = "Night";
    static constexpr const char* Thanksgiving = "Thanksgiving2026";
    static constexpr const char* Christmas = "Christmas2026";

    // `onChanged` runs when new pictures were put in.
    MergeBoardBackgroundLoader(Ref<MergeBoardComposedBackground> background, Action<> onChanged);

    static std::string GetTheme(DateTime local);
    // Loads the theme of that moment, unless it is the one that was asked for last.
    void Refresh(DateTime local);
    void Release();
    bool IsLoading() const { return isLoading; }

private:
    struct Pair {
        AssetRequest top, board;
        void Release();
    };
    void BeginLoad(const std::string& theme);
    void OnAnswer(const std::string& theme);

    Ref<MergeBoardComposedBackground> background;
    Action<> onChanged;
    Pair active, pending;
    std::string requestedTheme;
    int remaining = 0;  // answers to `pending`
    bool isLoading = false;
};
