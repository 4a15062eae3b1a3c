/*
 * Sets the term of a prop's description and, for the term about merging, first fills in the
 * localized name of the next rank.
 */
#include "merge/ui/bottombar/PropDescription.h"

#include "merge/board/MergeComponent.h"
#include "services/language/LocalizationComponent.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

void ShowPropDescription(LocalizedText& text, int propId, const std::string& term) {
    if (term == "mergeable_des") {
        const int nextId = GameManager::Merge->GetNextRankPropID(propId);
        const MergePropData* next = TableOf<DTMergePropData>()->GetDataRow(nextId, true);
        text.SetParameterValue(
            "value", next ? GameManager::Localization->GetString(next->PropName) : "???", false);
    }
    if (term.empty()) {
        text.ClearTerm();
    } else {
        text.SetTerm(term);
    }
}
