// Keeps a copy of the whole save in the cloud for a player who is signed in, and brings it back on
// another device. One document for each player; the one that was written last counts, unless
// another device wrote it: then the player chooses. An upload replaces only the copy that was
// compared before it, so two devices that save at once overwrite nothing unseen.
//
// Sources: FirebaseServiceUtil.cpp (the cloud), FirebaseServiceUtilChoice.cpp (what the player sees).
#pragma once

#include <optional>
#include <vector>

#include "account/cloud/CloudConflict.h"
#include "account/cloud/SyncAccountDataBriefData.h"
#include "engine/data/Json.h"
#include "engine/services/Stores.h"
#include "framework/core/Singleton.h"
#include "player/fronts/CloudSaveFront.h"

struct ServiceAnswer;

class FirebaseServiceUtil : public CloudSaveFront, public Singleton<FirebaseServiceUtil> {
public:
    // Uploads the save. One upload runs at a time: what is asked for meanwhile is one more, after
    // it.
    void SaveToServiceInOneDoc(Action<bool> finishAction = {});
    // Fetches the cloud's copy for AnalyzeServerSaveData. `onFinished` runs in any case.
    void GetDataFromServerAsync(Action<> onGetDataComplete, Action<> onFinished);
    // Uploads the save if the copy that was fetched is this device's own, or there was none. If not,
    // the player is asked, or with `manualSolveConflict` false left in peace. Who closes the question
    // without an answer has a day's rest from it, unless another save comes.
    void AnalyzeServerSaveData(bool manualSolveConflict, Action<> onFinished = {});
    // After a sign-in: fetches the copy and uploads or asks. `HideFormAction` runs once the cloud
    // has answered or failed to.
    void GetDataFromServerInOneDoc(Action<> HideFormAction);
    void DeleteServiceDataInOneDoc(Action<bool> finishAction);

    bool IsSignedIn() const override;
    void FetchAtStart(Action<> answered) override { GetDataFromServerAsync({}, answered); }
    void SyncInBackground() override;
    void SyncWithPlayer(Action<> answered) override { GetDataFromServerInOneDoc(answered); }
    void SyncBeforeLeaving() override;
    void SyncAfterAbsence() override;
    void DeleteCopy(Action<bool> answer) override { DeleteServiceDataInOneDoc(answer); }

private:
    // "AllUsers/" and the signed-in player's id; none without one.
    static std::optional<std::string> AllModelDocumentPath();
    static bool IsClockConfirmed();
    // A glance at the game is no play.
    bool IsJustBack() const;
    // Until when this device was played on: who has only just come back may have played on another
    // one since, and that save must not look like the older one.
    std::int64_t LastPlayed(const SyncAccountDataBriefData& own) const;
    bool WasLeftUndecided(const SyncAccountDataBriefData& cloud) const;

    void UploadForThoseWaiting();
    void OnUploaded(const ServiceAnswer& answer, std::int64_t newStamp, std::int64_t oldStamp);
    void TellUploaded(bool success);
    CloudDecision Decide(const SyncAccountDataBriefData& own, const SyncAccountDataBriefData& cloud,
                         CloudConflict::Moment moment) const;
    // Replaces all that the player has by the copy. False when that is damaged, or enciphered with
    // other values than this device's: nothing changed.
    bool Restore(const Json::Object& document);

    // With the player.
    void OnSignInCopy(const Json::Object& document);
    void AskPlayer(SyncAccountDataBriefData own, const Json::Object& document, Action<> onFinished);
    void UseCloudCopy(const Json::Object& document);
    // `onFinished` runs when the panel has been hidden, or could not be shown.
    static void ShowForceUpdate(const Action<>& onFinished);
    static void SaveSuccessAction(bool success);

    bool isUploading = false;
    std::vector<Action<bool>> uploading, waiting;  // who hears of this upload, and of the next
    // The copy that the next upload may replace: that which was compared or written last.
    std::optional<DocumentStore::Condition> replaceable;
    // The copy that the player was asked about last, until the question is answered, and when it was.
    std::int64_t undecidedStamp = 0, undecidedSince = 0;
    double playedBeforeLeaving = 0;  // game time, which stands still meanwhile
    bool isGettingDataAsync = false;
    std::optional<Json::Object> dictionaryGotCache;
};
