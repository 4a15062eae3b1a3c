/*
 * Fills one row of the mailbox list and keeps its changeable parts up to date. ApplyInfo runs
 * first: it stores the letter and sets what stays the same, namely icon, title, date and click
 * handler. It then calls Refresh, which works out the remaining time and the red point and can be
 * called again later. Refresh reads the stored letter, so it must not run before ApplyInfo.
 */
#include "gifts/mail/MailBoxSingleMailEntry.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "framework/core/TimeUtil.h"
#include "gifts/mail/MailManager.h"
#include "services/language/LocalizationComponent.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(MailBoxSingleMailEntry, iconImg, titleLocalize, expireLocalize, sendTimeText, button,
          redPointGO)

void MailBoxSingleMailEntry::ApplyInfo(const MailData& mail, Action<> open) {
    mailDataCache = &mail;
    icon.Load(*iconImg, Format("UIMail[MailIcon_{0}]", mail.iconIndex));
    titleLocalize->SetTerm(mail.mailTitleTerm);

    const DateTime sent = TimeUtil::TimeStampInSecondsToUtcDateTime(mail.SendTimeStamp());
    // Without a send time the stamp is 0 and there is no real date to show, so the text is hidden.
    sendTimeText->GetObject().SetActive(mail.SendTimeStamp() >= 1);
    sendTimeText->SetText(Format("{0}/{1}/{2}", sent.Month(), sent.Day(), sent.Year()));

    button->OnInit(std::move(open));
    Refresh();
}

void MailBoxSingleMailEntry::Refresh() {
    SetExpireTime();
    UpdateRedPoint();
}

void MailBoxSingleMailEntry::SetExpireTime() {
    const std::int64_t end = mailDataCache->ExpireTimeStamp();
    expireLocalize->GetObject().SetActive(end != MailData::Never);
    if (end == MailData::Never) return;
    const std::int64_t left = end - TimeUtil::GetRecentTimeStampInSeconds();
    expireLocalize->SetParameterValue("0", "<#FF1010>" + TranslateDeltaTimeToExpireString(left));
}

void MailBoxSingleMailEntry::UpdateRedPoint() {
    const MailManager& post = MailManager::Instance();
    const int mailID = mailDataCache->mailID;
    const bool hasAttachment = !post.GetAttachment(*mailDataCache).empty();
    // An unclaimed attachment keeps the point on even after reading; a letter without one is done
    // once it is read.
    const bool isDone =
        post.IsMailIDClaimed(mailID) || (!hasAttachment && post.IsMailIDRead(mailID));
    redPointGO->SetActive(!isDone);
}

std::string MailBoxSingleMailEntry::TranslateDeltaTimeToExpireString(std::int64_t seconds) {
    using namespace TimeUtil;
    const auto inUnit = [](std::int64_t count, const char* term) {
        return std::to_string(count) + GameManager::Localization->GetString(term);
    };
    // The comparisons are strict and the divisions round down: 90000 seconds give 1 day, but
    // exactly 86400 still give 24 hours. Below a minute, or past the end, the count is held at 1.
    if (seconds > SECONDS_PER_DAY) return inUnit(seconds / SECONDS_PER_DAY, "game_Time_Day");
    if (seconds > SECONDS_PER_HOUR) return inUnit(seconds / SECONDS_PER_HOUR, "game_Time_Hour");
    return inUnit(std::max<std::int64_t>(seconds / SECONDS_PER_MINUTE, 1), "game_Time_minute");
}
