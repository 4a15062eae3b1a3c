/*
 * Presents a new joker and then shows how many the player holds. Closing the acquired panel opens
 * the joker menu with the joker's position as data, and the menu flies its picture from there to
 * its resting place. While newJokerFrom is set, the displayed count leaves out the arriving joker.
 * The panel also passes its callback to the menu and marks the menu as opened by the process,
 * which makes it close itself when no joker is left.
 */
#include "cards/jokers/JokerMenuV2.h"

#include "cards/CardCollectionManager.h"
#include "cards/CardCollectionModel.h"
#include "cards/album/CardCollectionMainMenu.h"
#include "cards/exchange/ExchangeScreens.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "framework/core/TimeUtil.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(JokerCardAcquiredPanelV2, Popup, star6JokerCard)
FIELDS_OF(JokerCardNumUI, numText, zeroObj)
FIELDS_OF_AFTER(JokerMenuV2, Popup, helpButton, useJokerCardButton, noJokerCardModeOKButton,
                previewModeRoot, noJokerCardModeRoot, inSeasonRoot, expiredRoot, star6JokerCardObj,
                star6JokerCardNum, star6JokerCardTextLocalize, noJokerSkeleton)

namespace {
constexpr float FlySeconds = 0.75f, NewJokerScale = 1.4f;
constexpr Colour Calm = Colour::Hex(0x5b3a29), Urgent = Colour::Hex(0xee4b3a);

std::int64_t SeasonEnd() {
    const auto* season = CardCollectionManager::Instance().GetRecentScheduleInfo();
    return season ? season->EndMomentTimeStamp() : 0;
}
}  // namespace

void JokerCardAcquiredPanelV2::OnCloseClicked() {
    GameManager::UI->HideUIForm("CardCollectionJokerMenuV2");  // may lie beneath the stall
    // The exchange empties callback, so it is passed on once: to the menu if that opens, otherwise
    // to this panel's own hiding. SetOpenedByProcess has to come after the menu's OnOpen, which
    // resets the flag.
    const auto handOver = [this](UIForm& form) {
        form.onHideCompleteAction.Append(std::exchange(callback, nullptr));
        if (auto* menu = dynamic_cast<JokerMenuV2*>(&form)) menu->SetOpenedByProcess();
        GameManager::UI->HideUIForm(this);
    };
    GameManager::UI->ShowUIFormWithGlobalMask(
        "CardCollectionJokerMenuV2", On(Showing(), handOver),
        On(Showing(), [this] { HideThisForm(std::exchange(callback, nullptr)); }),
        JokerCardAcquiredAnimParameterV2{star6JokerCard->GetPosition()});
}

void JokerCardNumUI::SetNum(int count) {
    numText->SetText(std::to_string(count));
    numText->GetObject().SetActive(count != 0);
    zeroObj->SetActive(count == 0);
}

void JokerMenuV2::OnOpen(const Value& userData) {
    openedByProcess = false;
    newJokerFrom.reset();
    if (const auto* arrival = userData.As<JokerCardAcquiredAnimParameterV2>())
        newJokerFrom = arrival->from;
    Bind(helpButton, On(this, [this] { help.ShowJokerPage(*this); }));
    Bind(useJokerCardButton,
         [] { GameManager::UI->ShowUIFormWithGlobalMask("CardCollectionJokerSelectionMenuV2"); });
    Bind(noJokerCardModeOKButton,
         [] { GameManager::UI->ShowUIFormWithGlobalMask<CardCollectionExchangeMenuV2>(); });

    closeButton->GetObject().SetActive(true);
    inSeasonRoot->SetActive(true);
    expiredRoot->SetActive(false);
    // Starting from inactive lets RefreshJokerCardNum see a change, so the "appear" clip plays
    // again when the menu opens without jokers.
    noJokerCardModeRoot->SetActive(false);
    star6JokerCardObj->SetLocalPosition({});
    star6JokerCardObj->SetScale(1);
    CountDownTo(SeasonEnd());
    // Without a season the end is 0, so the time left is negative and the colour urgent. Exactly
    // one hour left still counts as calm.
    const std::int64_t left = SeasonEnd() - TimeUtil::GetRecentTimeStampInSeconds();
    countdownTimer->timeText->SetColour(left < TimeUtil::SECONDS_PER_HOUR ? Urgent : Calm);
    RefreshJokerCardNum();
}

void JokerMenuV2::OnShowInit() {
    Popup::OnShowInit();
    onHideCompleteAction.Append([] { CardCollectionMainMenu::RefreshIfOpen(); });
    if (newJokerFrom) FlyIn(*newJokerFrom);
}

void JokerMenuV2::FlyIn(Vector2 from) {
    // The start is a point of the world, while the jump ends at the local origin, so the picture
    // lands properly wherever its parent lies.
    star6JokerCardObj->SetPosition(from);
    star6JokerCardObj->SetScale(NewJokerScale);
    const auto land = [this] {
        // Clear this before the refresh, or the count stays one short after the landing.
        newJokerFrom.reset();
        RefreshJokerCardNum();
        Showing().Unmask(GlobalMaskReason::JokerCardAcquiredAnim);
    };
    Showing().Mask(GlobalMaskReason::JokerCardAcquiredAnim);
    Showing().Own(Sequence(*star6JokerCardObj)
                      .Append(Motion::JumpLocal(*star6JokerCardObj, {}, 120, 1, FlySeconds))
                      .Join(Motion::Scale(*star6JokerCardObj, 1, FlySeconds))
                      .Call(On(Showing(), land)));
}

void JokerMenuV2::SetOpenedByProcess() {
    openedByProcess = true;
    // Time may have run out while the flag was still false, so the close button has to be decided
    // again.
    if (expiredRoot->IsActiveSelf()) OnTimeOver();
}

void JokerMenuV2::OnReveal() {
    Popup::OnReveal();
    RefreshJokerCardNum();
    // Jokers may have been used in a form on top; once none can be exchanged, the close button
    // returns.
    if (expiredRoot->IsActiveSelf()) OnTimeOver();
}

void JokerMenuV2::RefreshJokerCardNum() {
    const int held = CardCollectionModel::Instance().GetJokerCardV2Num();
    // The model already counts the joker in flight: with 1 held, the badge shows 0 until it lands.
    const int landed = newJokerFrom ? held - 1 : held;
    star6JokerCardNum->SetNum(landed);
    star6JokerCardTextLocalize->SetParameterValue("{0}", std::to_string(landed));
    // The choice of view goes by held, not landed, so a first joker still in flight does not bring
    // up the view for none.
    if (held == 0 && openedByProcess) return HideThisForm();
    const bool wasWithout = noJokerCardModeRoot->IsActiveSelf();
    previewModeRoot->SetActive(held > 0);
    noJokerCardModeRoot->SetActive(held == 0);
    // Refreshes also come with each reveal; the clip starts only on the change to none.
    if (held == 0 && !wasWithout) PlayThenLoop(*noJokerSkeleton, "appear", "idle");
}

void JokerMenuV2::OnTimeOver() {
    inSeasonRoot->SetActive(false);
    expiredRoot->SetActive(true);
    // The button is hidden only if the menu was opened by the process and a joker can still be
    // exchanged. OnEscapeBtnClicked checks the same button, so escape is blocked along with it.
    closeButton->GetObject().SetActive(!openedByProcess ||
                                       !CardCollectionModel::Instance().CanExchangeNewCardV2());
}

void JokerMenuV2::OnEscapeBtnClicked() {
    if (!help.Close() && closeButton->GetObject().IsActiveSelf()) HideThisForm();
}
