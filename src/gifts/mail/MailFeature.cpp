// The mailbox on the map: greetings, presents and amends.
#include "gifts/mail/MailBoxPanel.h"
#include "gifts/mail/MailBoxSingleMailEntry.h"
#include "gifts/mail/MailManager.h"
#include "gifts/mail/MailModel.h"
#include "gifts/mail/StorageExpansionMailPopUp.h"
#include "plugins/Feature.h"

void AddMail(Feature& mail) {
    mail.Table<DTMail>();
    mail.Model<MailModel>();
    mail.Classes<MailBoxPanel, MailBoxSingleMailEntry, StorageExpansionMailPopUp>();
    mail.Implements<MailOnMap, MailManager>();
    mail.Behaviours(StorageExpansionMailBehaviours::GetCustomContentBehaviour);
    mail.OnMapStart([] { MailManager::Instance().Init(); });
    // Does nothing on an ordinary start; after a save was loaded over a running mailbox it runs
    // Init again.
    mail.OnMapPreparation([](PendingWorks&) { MailManager::Instance().OnMapPreparation(); });
    mail.OnNewDay([] { MailManager::Instance().OnNewDay(); });
    // Clears the started state, so that the next Init checks the letters of the loaded save.
    mail.OnSaveLoaded([] { MailManager::Instance().OnReset(); });
}
