/*
 * Loads a character's figure beneath this node and decides which clip it plays. Load brings it in,
 * SetMood and Thank play a clip and fall back to the waiting one, and PlayOut sends it off. The
 * mood is kept apart from the figure, so one set during loading still counts when the figure comes
 * to rest.
 */
#include "merge/orders/cards/parts/OrderCustomer.h"

#include <algorithm>

#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/steps/TaskComponent.h"
#include "services/device/SystemInfoManager.h"
#include "tables/DataTableComponent.h"
#include "tables/story/DTStoryCharacter.h"

std::string OrderCustomer::AssetOf(int characterID) {
    const auto* table = TableOf<DTStoryCharacter>();
    const auto* row = table ? table->GetStoryCharacterDataByCharacterID(characterID) : nullptr;
    return row ? row->skeletonName + "_Order" : "";
}

void OrderCustomer::Load(const std::string& asset, bool skipAnim, Action<> over) {
    // An empty asset leaves the present figure as it is. The same asset is loaded again only if
    // its figure is missing or has left.
    if (asset.empty() || (figure && !hasLeft && request.GetAddress() == asset)) return over();
    Release();
    request =
        Assets::Instantiate(asset, &GetObject(), On(this, [=, this](const AssetRequest& answer) {
                                if (answer.GetObject())
                                    figure = answer.GetObject()->FindBeneath<Skeleton>(true);
                                if (figure) {
                                    Enter(skipAnim);
                                } else {
                                    Log::Error("The customer {0} has no figure", asset);
                                }
                                over();
                            }));
}

void OrderCustomer::Enter(bool skipAnim) {
    if (skipAnim) {
        Rest();
    } else {
        PlayThenRest("in");
    }
    // Comes after the first pose. On a weak device CanPlay is false, so the figure has just been
    // put into idle and is frozen in that.
    figure->Freeze(SystemInfoManager::IsLowPerformanceMachine());
}

// By the clock and not by the clip's end, which never comes when another clip takes its place.
void OrderCustomer::PlayOut(Action<> over) {
    // When the clip cannot be played hasLeft stays false, so a later Load of the same asset keeps
    // the figure.
    if (!CanPlay("out")) return over();
    hasLeft = true;
    GameManager::Task->AddDelayTriggerTask(figure->PlayClip("out").GetDuration(),
                                           On(figure.Get(), [over] { over(); }));
}

void OrderCustomer::SetMood(bool isHappy, bool isSurprised) {
    this->isHappy = isHappy;
    if (figure) {
        if (isSurprised) {
            PlayThenRest("surprise");
        } else {
            Rest();
        }
    }
}

void OrderCustomer::Thank() {
    if (figure) PlayThenRest("thanks");
}

void OrderCustomer::DuckUnder(const Transform& cover) {
    constexpr float WholeFigure = 170, Shoulder = 80, AboveHead = 45, Way = 60;
    Transform& place = GetTransform();
    const Rect over = cover.GetRect();
    const Vector2 left = place.ToLocal(cover.ToWorld({over.x, over.y}));
    const Vector2 right = place.ToLocal(cover.ToWorld({over.Right(), over.y}));
    // Ducking lowers this node, which makes the cover appear higher in its coordinates. Adding
    // ducked makes up for that, or the figure would bob up and down from call to call.
    const bool reachesHead = over.height > 0 && left.y < place.GetRect().Top() - AboveHead + ducked;
    // How far the cover reaches past the nearer shoulder, 80 to either side of the origin. A cover
    // from x 50 to 200 gives min(30, 280) = 30, which is half of Way, so the figure goes down by
    // 85. From 60 on it is the full 170, and a cover wholly to one side clamps to 0.
    const float overlap = std::min(Shoulder - left.x, Shoulder + right.x);
    const float down = reachesHead ? WholeFigure * std::clamp(overlap / Way, 0.0f, 1.0f) : 0;
    if (down == ducked) return;
    // Moves by the difference only: from 85 to 170 it drops another 85, and back at 0 it stands
    // where it began.
    place.SetAnchoredPosition(place.GetAnchoredPosition() + Vector2(0, ducked - down));
    ducked = down;
}

bool OrderCustomer::CanPlay(const char* clip) const {
    return figure && figure->HasClip(clip) && !SystemInfoManager::IsLowPerformanceMachine();
}

void OrderCustomer::PlayThenRest(const char* clip) {
    // Rest uses the figure untested, so callers make sure first that there is one.
    if (!CanPlay(clip)) return Rest();
    figure->PlayClip(clip).OnComplete(On(this, &OrderCustomer::Rest));
    figure->UpdateNow();
}

void OrderCustomer::Rest() {
    // A happy customer without a "happy" clip, or on a weak device, waits in "idle".
    figure->PlayClip(isHappy && CanPlay("happy") ? "happy" : "idle", true);
    figure->UpdateNow();
}

Skeleton* OrderCustomer::GetFigure() const {
    return figure.Get();
}

void OrderCustomer::Release() {
    std::exchange(request, {}).Release();
    // ducked is kept, because the node stays lowered and the next DuckUnder reckons from there.
    figure = nullptr;
    hasLeft = false;
}
