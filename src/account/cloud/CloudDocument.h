// A player's document in the cloud: the whole save, enciphered, and beside it what tells it from
// another one, so that nobody has to decipher it for that.
#pragma once

#include <string>

#include "account/cloud/SyncAccountDataBriefData.h"
#include "engine/data/Json.h"
#include "engine/services/Stores.h"

namespace CloudDocument {
SyncAccountDataBriefData SummaryOfThisDevice();
// All fields, in their order.
Json::Object Make(std::int64_t timeStamp);

// Anybody may have written a document. No document is the summary of nothing; a field that is
// damaged reads as 0, and a damaged time as one that is nobody's.
SyncAccountDataBriefData ReadSummary(const Json::Object& document);
// Tells this state of the document from others; "" for none.
DocumentStore::Condition Stamp(const Json::Object& document);
// Deciphered, and still to be checked. Fails with an ordinary error when there is none to read.
std::string ReadSave(const Json::Object& document);
}  // namespace CloudDocument
