/*
 * Shows a box that explains a token reward beside the button that was tapped. OnOpen must run for
 * each showing of the form, as it requests the box's picture, and taps do nothing until that has
 * arrived. Offer ties a button to the box, and ShowAt places it.
 */
#include "events/wheelv2/screens/WheelTokenPrompt.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/wheelv2/LotteryWheelV2Behaviours.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "services/language/LocalizedText.h"
#include "tables/items/MergeItemData.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/FormShowing.h"
#include "ui/widgets/prompts/PromptBox.h"

FIELDS_OF(WheelTokenPrompt, box, title, info)

namespace {
constexpr int ScreenPadding = 40;
}

void WheelTokenPrompt::OnOpen(FormShowing& showing) {
    box->HidePromptBox();
    hasPicture = false;
    showing.Own(LotteryWheelV2Behaviours::ApplyTokenTipsSprite(
        *box, On(this, [this] { hasPicture = true; })));
}

void WheelTokenPrompt::Offer(DelayButton& button, const MergeItemData& reward) {
    button.GetObject().SetActive(reward.IsLotteryWheelV2Token());
    // The handler keeps a reference to the button and reads its position at the tap, so a button
    // that has moved since still gets the box in the right place.
    button.OnInit(On(this, [this, &button] { ShowAt(button.GetTransform().GetPosition()); }));
}

void WheelTokenPrompt::ShowAt(Vector2 worldPosition) {
    if (!hasPicture) return;
    // While the event is inactive, the box opens with the texts it already has.
    if (LotteryWheelV2Model::Instance().Active()) {
        const std::string term =
            LotteryWheelV2Behaviours::AssetNamePredictor("lotterywheelv2token1");
        title->SetTerm(term);
        info->SetTerm(term + ".Info");
    }
    using enum PromptBoxShowDirection;
    // The box opens towards height 0: a reward at y 2 gets it below, one at y -2 or exactly 0
    // above.
    box->ShowPromptBox(worldPosition.y > 0 ? Down : Up, worldPosition);
    box->SetTriangleOffsetToMakeBoxInsideScreen(ScreenPadding);
}
