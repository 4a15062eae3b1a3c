/*
 * Answers questions about single rows of the letter table: their times as numbers, whether they
 * are left out, and which link they may open.
 */
#include "gifts/mail/DTMail.h"

#include <algorithm>

#include "framework/core/TimeUtil.h"

std::int64_t MailData::SendTimeStamp() const {
    return sendTime.empty() ? 0 : TimeUtil::ParseConfigTimeStringOfYMDHMS(sendTime);
}

std::int64_t MailData::ExpireTimeStamp() const {
    // Never is the largest 64-bit value, so the comparison in IsExpired cannot come true for a
    // letter without an end.
    return expireTime.empty() ? Never : TimeUtil::ParseConfigTimeStringOfYMDHMS(expireTime);
}

bool MailData::IsSkip() const {
    constexpr int otherPlatform = 2;
    return skip >= 1 || onlyForSpecificPlatform == otherPlatform;
}

// The table may have been downloaded, so it must not open just anything.
std::string MailData::Link() const {
    constexpr std::string_view command = "Jump|";
    if (!extraCommandWhenConfirm.starts_with(command)) return "";
    const std::string link = extraCommandWhenConfirm.substr(command.size());
    // Compared at the very start of the link and case-sensitively.
    for (const char* scheme : {"https://", "http://", "market://"})
        if (link.starts_with(scheme)) return link;
    return "";
}

const MailData* DTMail::GetSingleMail(int mailID) const {
    const auto found = std::ranges::find(mailData, mailID, &MailData::mailID);
    // Points into mailData, so the result holds only until that vector changes.
    return found == mailData.end() ? nullptr : &*found;
}
