#include "events/park/screens/AmusementParkFinalRewardPanel.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/contest/Racer.h"
#include "events/park/AmusementParkManager.h"
#include "player/profile/DTUserPortrait.h"
#include "services/language/LocalizedText.h"
#include "ui/bars/HeadPortrait.h"

FIELDS_OF_AFTER(AmusementParkFinalRewardPanel, ShopRewardPanel_IAP, otherPlayerLocalize,
                onlyOneWinText, headPortraits)

void AmusementParkFinalRewardPanel::OnInit(bool automatic) {
    ShopRewardPanel_IAP::OnInit(automatic);
    auto [faces, winners] = AmusementParkManager::Instance().finalWinners;
    onlyOneWinText->SetActive(winners == 1);
    otherPlayerLocalize->GetObject().SetActive(winners > 1);
    otherPlayerLocalize->SetParameterValue("0", std::to_string(winners - 1));

    // Strangers stand in for winners who were not seen on the path.
    const int slots = static_cast<int>(headPortraits.size());
    for (const RivalLook& stranger : RivalLook::Draw(slots)) faces.push_back(stranger.portraitID);
    headPortraits.front()->Refresh();
    for (int i = 1; i < slots; ++i) {
        headPortraits[i]->GetObject().GetParent()->SetActive(i < winners);
        headPortraits[i]->Refresh(faces[i - 1], DTUserPortrait::defaultPortriatFrame);
    }
}

void AmusementParkFinalRewardPanel::OnShow(RewardArea& rewardArea, Action<> onShowComplete) {
    ShopRewardPanel_IAP::OnShow(rewardArea, std::move(onShowComplete));
    float delay = 0.4f;
    const auto appear = [&](Transform& part) {
        part.SetScale(0);
        Motion::Scale(part, 1, 0.2f).Ease(Ease::OutBack).Delay(delay += 0.1f);
    };
    appear(onlyOneWinText->IsActiveSelf() ? onlyOneWinText->GetTransform()
                                          : otherPlayerLocalize->GetTransform());
    for (const auto& face : headPortraits) appear(face->GetTransform());
}
