// Tutorial, stories and decoration.
#include "player/PlayerDataComponent.h"
#include "player/behaviour/GuideModel.h"
#include "player/fronts/DecorationRecords.h"
#include "player/fronts/TutorialFront.h"

namespace {
// Fetched through Get on each call, so the methods below keep no reference to the front between
// calls.
TutorialFront& Guide() {
    return TutorialFront::Get();
}
DecorationRecords& Decoration() {
    return DecorationRecords::Get();
}
}  // namespace

bool PlayerDataComponent::GetTargetGuideIsFinished(int guideID) const {
    return Guide().GetTargetGuideIsFinished(guideID);
}
void PlayerDataComponent::SetTargetGuideFinished(int guideID) {
    Guide().SetTargetGuideFinished(guideID);
}
void PlayerDataComponent::RestartTargetGuide(int guideID) {
    Guide().RestartTargetGuide(guideID);
}
// Guides go to TutorialFront, but stories go to GuideModel directly. A guide ID and a story ID are
// thus answered by different objects and must not be swapped.
bool PlayerDataComponent::GetTargetStoryIsFinished(int storyID) const {
    return GuideModel::Instance().GetTargetStoryIsFinished(storyID);
}
void PlayerDataComponent::SetTargetStoryIDFinished(int storyID) {
    GuideModel::Instance().SetTargetStoryIDFinished(storyID);
}

int PlayerDataComponent::GetDecorationAreaID() const {
    return Decoration().DecorationAreaID();
}
// Completion and the area's reward are two separate questions: an area may be complete while
// GetTargetAreaGetReward still says false, so ask for the one you mean.
bool PlayerDataComponent::CheckTargetAreaIsComplete(int areaID) const {
    return Decoration().CheckTargetAreaIsComplete(areaID);
}
bool PlayerDataComponent::GetTargetAreaGetReward(int areaID) const {
    return Decoration().GetTargetAreaGetReward(areaID);
}
std::vector<std::string> PlayerDataComponent::GetNeedDownNameList(bool isContainNext,
                                                                  int addIndex) const {
    return Decoration().GetNeedDownNameList(isContainNext, addIndex);
}
std::vector<std::string> PlayerDataComponent::GetNeedDownloadByMenu() const {
    return Decoration().GetNeedDownloadByMenu();
}
bool PlayerDataComponent::GetInAreaCompleteAnim() const {
    return Decoration().GetInAreaCompleteAnim();
}
void PlayerDataComponent::SetInAreaCompleteAnim(bool on) {
    Decoration().SetInAreaCompleteAnim(on);
}

// The records have one setter for index and progress together, so the index is read and written
// back unchanged while the progress grows by one. Index 2 with progress 4 becomes index 2 with
// progress 5. No box is opened here, however far the progress has come.
void PlayerDataComponent::AddStarTreasureBoxProgress() {
    Decoration().SetStarTreasureBoxIndexAndProgress(Decoration().GetStarTreasureBoxIndex(),
                                                    Decoration().GetStarTreasureBoxProgress() + 1);
}
