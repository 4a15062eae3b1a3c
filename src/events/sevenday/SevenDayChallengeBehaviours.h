// Plugs the village chores into the main board: the daily popup, the end of a week, and the unit
// in the order bar.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "events/kit/orderbar/ProgressBarUnit.h"
#include "framework/events/CommonEventType.h"

class CustomContentBehaviourCollection;
class Text;

namespace SevenDayChallengeBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
void GetMergeBarUnitCustomContentBehaviour(CustomContentBehaviourCollection& content);
// One skin has a layout of its own.
std::string ResolvePopUpAssetName(const std::string& baseName);
// The picture that the week's skin has under this name: "SDC_Back_{0}".
std::string SkinPicture(const char* name);
// Opens a week that is due, and brings its unit into the bar.
void RefreshMergeBarEntranceIfOnMergeBoard();
}  // namespace SevenDayChallengeBehaviours

class SevenDayChallengeEntranceUnit : public ProgressBarUnit {
public:
    Ref<Text> redPointNumText;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;

protected:
    CommonEventType StatusEvent() const override { return CommonEventType::None; }
    bool IsRunning() const override;
    std::optional<std::int64_t> EndTime() const override;
    void Refresh(bool skipAnim) override;
    std::string TokenIcon() const override;
    void OnButtonClick() override;
    void OnCountdownOver() override;
};
