// The letters that the game sends.
#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct MailData {
    static constexpr std::int64_t Never = std::numeric_limits<std::int64_t>::max();

    int mailID = 0;
    int manualSend = 0;  // 0: it comes by itself when its time has come; 1: a feature sends it
    int iconIndex = 0;
    std::string mailTitleTerm{};
    std::string illustration{};  // a picture's address, or empty
    std::string mailContentTerm{};
    std::string attachmentRewardString{};
    std::string sendTime{}, expireTime{};   // "2026/12/31 18:00:00"; empty: at once, never
    std::string extraCommandWhenConfirm{};  // "Jump|" and a link
    int finishWhenClaim = 0;
    int levelRestrict = 0;
    int onlyForSpecificPlatform = 0;
    int skip = 0;
    FIELDS(MailData, mailID, manualSend, iconIndex, mailTitleTerm, illustration, mailContentTerm,
           attachmentRewardString, sendTime, expireTime, extraCommandWhenConfirm, finishWhenClaim,
           levelRestrict, onlyForSpecificPlatform, skip)

    std::int64_t SendTimeStamp() const;  // 0 without a time
    std::int64_t ExpireTimeStamp() const;
    bool IsExpired(std::int64_t now) const { return ExpireTimeStamp() < now; }
    bool IsSkip() const;
    // The web or store link of its confirm button; empty when it has none.
    std::string Link() const;
};

struct DTMail {
    std::vector<MailData> mailData;
    FIELDS(DTMail, mailData)

    const MailData* GetSingleMail(int mailID) const;
};
