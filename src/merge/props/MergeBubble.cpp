/*
 * Decides whether a merge brings a bubble and at what price, and puts it on the nearest empty
 * square. The constructor works out whether the new prop is owed or forced; Spawn then lets an ad
 * box go first, next the tutorial, next the rules of BubbleManager. An owed bubble that finds no
 * room is remembered, and SpawnDeferred tries it once more, so the same object must live through
 * both calls.
 */
#include "merge/props/MergeBubble.h"

#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"
#include "framework/util/Split.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/BoardOfferFronts.h"
#include "merge/fronts/BubbleSale.h"
#include "merge/inventory/BubbleManager.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "player/fronts/TutorialFront.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "tables/props/DTMergePropData.h"
#include "ui/MaskToken.h"

namespace {
void Report(const char* event) {
    if (GameManager::Firebase) GameManager::Firebase->RecordMessageByEvent(event);
}

bool IsOrderCurrentOrFinished(int order) {
    const MergeModel& model = MergeModel::Instance();
    const std::string current = model.GetCurrentMergeTaskIds();
    // Whole ids are compared, so order 1080 is not found in a list that holds only 10804.
    for (const std::string_view id : Split(current, ','))
        if (id == std::to_string(order)) return true;
    return model.IsOrderFinished(order);
}
}  // namespace

MergeBubble::MergeBubble(int newPropId) : propId(newPropId), owedPropId(newPropId) {
    const MergeModel& model = MergeModel::Instance();
    isOwed = model.IsMustDropBubbleProp(propId);
    int higher = 0;
    // A lower prop can stand in for the one that is owed. The debt then keeps the id of the higher
    // one, while the bubble itself holds the new prop.
    if (BubbleManager::Instance().IsDowngradedMustDropBubbleProp(propId, higher)) {
        isOwed = true;
        owedPropId = higher;
    }
    isForced = model.IsFroceProduceBubbleProp(propId);
}

void MergeBubble::Spawn(Square& mergeSquare) {
    if (SpawnAdsBox(mergeSquare)) return;
    const bool isForTutorial = IsForTutorial();
    if (!isForTutorial && !BubbleManager::Instance().CanProduceBubble(propId, isOwed, isForced))
        return;
    if (Square* free = GameManager::Merge->GetNearestEmptySquare(&mergeSquare)) {
        Put(*free, mergeSquare.GetTransform().GetPosition(), isForTutorial);
    } else {
        // Only an owed bubble gets a second try after the merge; any other is dropped when the
        // board is full.
        isDeferred = isOwed && !isForTutorial;
    }
}

void MergeBubble::SpawnDeferred(Square& mergeSquare) {
    // The flag is cleared before the attempt, so a further call does nothing, even if there was
    // still no room.
    if (!std::exchange(isDeferred, false)) return;
    if (Square* free = GameManager::Merge->GetNearestEmptySquare(&mergeSquare))
        Put(*free, mergeSquare.GetTransform().GetPosition(), false);
}

// True when it is the ad box's turn, whether there is room for it or not.
bool MergeBubble::SpawnAdsBox(Square& mergeSquare) const {
    BubbleManager& bubbles = BubbleManager::Instance();
    if (GameManager::Merge->RecentType != MergeComponentType::MainBoard_1 ||
        !ChoiceGiftsFront::Get().IsOn() || !bubbles.CanProduceAdsBoxBubble() || isOwed || isForced)
        return false;
    MergeComponent::NewProp prop;
    prop.propId = BubbleManager::ADSBOX_BUBBLE_PROPID;
    prop.square = GameManager::Merge->GetNearestEmptySquare(&mergeSquare);
    prop.position = mergeSquare.GetTransform().GetPosition();
    prop.movementState = PropMovementState::NewBouncing;
    // Without room nothing is recorded, yet no ordinary bubble follows for this merge.
    if (prop.square && GameManager::Merge->GenerateBubbleProp(prop, false, 0)) {
        bubbles.RecordAdsBoxBubbleGenerated();
        Report("Generate_Adpop");
    }
    return true;
}

bool MergeBubble::IsForTutorial() const {
    constexpr int FirstBubbleProp = 101615, ItsOrder = 10804;
    return propId == FirstBubbleProp &&
           !TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_36_1) &&
           IsOrderCurrentOrFinished(ItsOrder);
}

int MergeBubble::GetPrice() const {
    const auto* props = TableOf<DTMergePropData>();
    const MergePropData* row = props ? props->GetDataRow(propId) : nullptr;
    if (!row) return 0;
    const int price = row->DiaBuyPropBuy();
    constexpr float Slack = 0.001f;  // 0.3 is a little more than 0.3 in binary
    // Owed bubbles go by the fixed discount, even during a sale. At 0.3 a price of 15 gives 4.5,
    // which rounds up to 5; a price of 10 gives about 3, and the slack keeps it from becoming 4.
    if (isOwed)
        return static_cast<int>(
            std::ceil(static_cast<float>(price) * GameConfig::FixedBubbleDiscount - Slack));
    const int sale = row->DiaBuyPropSale();
    // 0 means that no sale price applies: no sale is running, or its price equals the ordinary
    // one.
    return BubbleSale::Get().IsRunning() && sale != price ? sale : 0;
}

void MergeBubble::Put(Square& on, Vector2 from, bool isForTutorial) const {
    MergeComponent::NewProp prop;
    prop.propId = propId;
    prop.square = &on;
    prop.position = from;
    prop.movementState = PropMovementState::NewBouncing;
    if (isForTutorial) {
        // Nothing may be touched until the tutorial points at it.
        const auto mask = std::make_shared<MaskToken>(GlobalMaskReason::Guide_36_1_Bubble);
        prop.onSpawnPropComplete = Always([mask](Prop& view) {
            mask->Drop();
            TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_36_1,
                                              {.prop = view.GetPropLogic()});
        });
    }
    const Ref<PropLogic> made =
        GameManager::Merge->GenerateBubbleProp(prop, isForTutorial, GetPrice());
    if (!made) return;
    made->isForceDiscountBubble = isOwed;
    MergeModel& model = MergeModel::Instance();
    // The debt is settled under the id that was owed, which may be above propId, and only once the
    // bubble exists.
    if (isOwed) model.RecordDiscountBubbleGenerated(owedPropId);
    if (isForced) model.RecordForceProduceBubbleGenerated(propId);
    BubbleManager::Instance().RecordBubbleGenerated();
    Report("Generate_Bubble");
}
