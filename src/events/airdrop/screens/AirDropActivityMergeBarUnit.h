// The air drop in the order bar: the next helicopter and the way to it. Spent energy flies in.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "events/kit/orderbar/ProgressBarUnit.h"
#include "framework/events/CommonEventType.h"

class SceneObject;
class Skeleton;
struct AirDropEventArgs;

class AirDropActivityMergeBarUnit : public ProgressBarUnit {
public:
    Ref<Skeleton> heliSkeleton;
    Ref<SceneObject> progressMaxGO;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;

protected:
    CommonEventType StatusEvent() const override { return CommonEventType::None; }
    bool IsRunning() const override;
    std::optional<std::int64_t> EndTime() const override;
    void Refresh(bool skipAnim) override;
    void OnButtonClick() override;
    std::string TokenIcon() const override;

private:
    void OnAirDropEvent(const AirDropEventArgs& event);

    int lastAppliedHeliSkinTier = -1;
};
