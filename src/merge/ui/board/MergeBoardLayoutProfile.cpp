/*
 * Turns the measured display into scales and positions for the board's screen. Calculate settles
 * on one width-to-height ratio and expresses it as CompactT and TallT, of which at most one is
 * above zero; sizes and heights are blended from these. Unusable measures are replaced before they
 * reach the arithmetic. Nothing is kept between calls.
 */
#include "merge/ui/board/MergeBoardLayoutProfile.h"

#include "engine/frame/Screen.h"
#include "ui/widgets/screen/SafeArea.h"

namespace {
using Profile = MergeBoardLayoutProfile;
constexpr float SmallestBoard = 0.92f, BoardGrowth = 0.08f;

float Clamp01(float value) {
    return std::clamp(value, 0.0f, 1.0f);
}
bool IsLength(float value) {
    return std::isfinite(value) && value > 0;
}
bool IsUsable(Vector2 size) {
    return IsLength(size.x) && IsLength(size.y);
}
bool IsUsable(Rect area) {
    return IsUsable(Vector2(area.width, area.height)) && std::isfinite(area.x) &&
           std::isfinite(area.Top());
}

// The safe area goes before the whole screen. The last test also catches a quotient that
// overflowed or sank to zero, so that callers can divide by the result.
float RatioOf(const Profile::Measures& measures) {
    float ratio = 0;
    if (IsUsable(measures.safeArea)) {
        ratio = measures.safeArea.width / measures.safeArea.height;
    } else if (IsUsable(measures.screenSize)) {
        ratio = measures.screenSize.x / measures.screenSize.y;
    }
    return IsLength(ratio) ? ratio : Profile::DesignRatio;
}

// Each axis falls back by itself. The assumed canvas keeps the design's height on wider displays
// and its width on the others: 0.5625 gives about 1164 x 2070, 0.5 gives 1080 x 2160.
Vector2 CanvasOf(Vector2 measured, float ratio) {
    const Vector2 assumed = ratio > Profile::DesignRatio
                                ? Vector2(ratio * Profile::DesignHeight, Profile::DesignHeight)
                                : Vector2(Profile::DesignWidth, Profile::DesignWidth / ratio);
    return {IsLength(measured.x) ? measured.x : assumed.x,
            IsLength(measured.y) ? measured.y : assumed.y};
}

float TopInsetOf(const Profile::Measures& measures) {
    const Rect safe = measures.safeArea;
    const float screen = measures.screenSize.y, background = measures.backgroundSize.y;
    if (!IsUsable(safe) || !IsUsable(measures.screenSize) || !IsLength(background)) return 0;
    // Turns pixels above the safe area into background units: 100 of 2400 pixels, on a background
    // 2160 high, make 90.
    return std::clamp(screen - safe.Top(), 0.0f, screen) * background /
           (measures.backgroundUsesSafeAreaHeight ? safe.height : screen);
}
}  // namespace

Profile Profile::Calculate(const Measures& measures) {
    Profile p;
    const float ratio = p.AspectRatio = RatioOf(measures);
    p.CanvasSize = CanvasOf(measures.canvasSize, ratio);
    p.BackgroundTopInset = TopInsetOf(measures);
    p.CompactT = Clamp01((ratio - DesignRatio) / (CompactRatio - DesignRatio));
    p.TallT = Clamp01((DesignRatio - ratio) / (DesignRatio - TallRatio));

    p.TopScale = 1 - 0.1f * p.CompactT;
    p.BottomInfoScale = 1 - 0.2f * p.CompactT;
    p.BottomButtonScale = 1 - 0.08f * p.CompactT;

    // The board has its full size from a height of 2000 on. Until the display is tall enough for
    // that, it grows upward and the order bar gives way.
    p.BoardScale = SmallestBoard + BoardGrowth * Clamp01((DesignWidth / ratio - 1920) / 80);
    // What the board has beyond its share for a tall display: 0.08 at the design ratio, nothing at
    // 9:16 or 1:2.
    const float excess = std::max(0.0f, p.BoardScale - (SmallestBoard + BoardGrowth * p.TallT));
    p.BoardExpansionT = std::min(1.0f, excess / BoardGrowth);
    // Moving up by half the growth keeps the lower edge where it was. At the design ratio this is
    // -25 + 53.84 = 28.84.
    p.BoardYOffset = 25 * p.CompactT - 25 + BoardHeight * excess * 0.5f;
    p.OrderScale = 1 - 0.2f * p.CompactT - 0.22f * p.BoardExpansionT;
    p.OrderLogicalWidth = p.CanvasSize.x / p.OrderScale;

    // At the design ratio both fractions are 0, so either branch yields the same start and nothing
    // jumps there.
    const bool isCompact = p.CompactT > 0;
    const float towardEnd = isCompact ? p.CompactT : p.TallT;
    const float lift = BoardHeight * excess - 40 * p.BoardExpansionT;
    const float home = measures.counterOriginalY;
    const float counter = (std::isfinite(home) ? home : DefaultCounterY) - 70;
    p.OrderCenterY = std::lerp(612.0f, isCompact ? 614.0f : 658.0f, towardEnd) + lift;
    p.CounterCenterY = std::lerp(counter, isCompact ? 502.0f : 526.0f, towardEnd) + lift;
    return p;
}

Profile Profile::Calculate(Vector2 canvasSize) {
    const Vector2Int pixels = Screen::Pixels();
    return Calculate(
        Measures{.safeArea = SafeArea::GetEffectiveSafeArea(),
                 .screenSize = {static_cast<float>(pixels.x), static_cast<float>(pixels.y)},
                 .canvasSize = canvasSize,
                 .backgroundSize = canvasSize});
}
