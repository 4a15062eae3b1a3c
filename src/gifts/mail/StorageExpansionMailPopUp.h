// The one letter that is handed over in person: more room in the storage.
#pragma once

#include "gifts/kit/GiftPopup.h"

class CustomContentBehaviourCollection;
class LocalizedText;

class StorageExpansionMailPopUp : public GiftPopup {
public:
    Ref<LocalizedText> titleLocalize, contentLocalize;
    HAS_FIELDS

private:
    std::vector<MergeItemData> Rewards() const override;
    void WriteGreeting() override;
    void Claim(const std::vector<MergeItemData>& rewards, Action<> presented) override;
};

namespace StorageExpansionMailBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
bool ShouldOfferPopup();
}  // namespace StorageExpansionMailBehaviours
