// In the order bar while the coins pay for a decoration step: tells how many, and leads to the map
// and the next of them.
#pragma once

#include "merge/orders/units/MergeBarUnit.h"

class Button;
class CustomContentBehaviourCollection;
class Text;

namespace Merge {

class NewDecorationObjectUnit : public MergeBarUnit {
public:
    Ref<Button> m_Button;
    Ref<Text> canDecoNumText;
    HAS_FIELDS

    static void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);

    void OnSpawn(const Value& unitData) override;
    void OnRefresh() override;

private:
    void OnButtonClick();
};

}  // namespace Merge
