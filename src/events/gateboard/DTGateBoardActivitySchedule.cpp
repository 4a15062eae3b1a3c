/*
 * Turns the tables of the gate board into what one edition needs. GetLevelInitData picks the
 * layout for a board version and stage, and FirstCells copies it and moves its ids into the
 * edition's own range. The collection's rows are looked up by id and their prop lists parsed on
 * request.
 */
#include "events/gateboard/DTGateBoardActivitySchedule.h"

#include "framework/core/Log.h"
#include "tables/reading/Cells.h"

FIELDS_OF(GateboardActivityInfo, activityID, previewStartDay, startDay, endDay, mainPropSeriesID,
          basePropID, baseAttachmentIDOffset, storyID, perfabSuffix, propCollectionID,
          useBoardVersion, onePlusOneSalePackID, onePlusOneNormalPackID)
FIELDS_OF(GateBoardPropCollection, propCollectionID, rewardString, seriesContent, seriesLocale)
FIELDS_OF(DTGateBoardActivitySchedule, scheduleData, gateBoardPropCollectionDatas, gateBoardData1,
          gateBoardData2, gateBoardData3, gateBoardData4, gateBoardData1_2, gateBoardData2_2,
          gateBoardData3_2, gateBoardData4_2)

namespace {
using Table = DTGateBoardActivitySchedule;

// Layouts name the props of a chain that begins with this id, and gates, which all editions share.
constexpr int TemplateBasePropID = 501001;
// Both ends belong to the gates.
constexpr int FirstGate = 501500, LastGate = 501599;
}  // namespace

std::vector<int> GateBoardPropCollection::PropsToCollect() const {
    return Cells::Ints(seriesContent,
                       {"GateBoardPropCollection", propCollectionID, "seriesContent"});
}

std::vector<const GateBoardPropCollection*> Table::GetGateBoardPropCollections(
    int collectionID) const {
    // The pointers lead into the table's own vector and hold only as long as that is not changed.
    std::vector<const GateBoardPropCollection*> rows;
    for (const auto& row : gateBoardPropCollectionDatas)
        if (row.propCollectionID == collectionID) rows.push_back(&row);
    return rows;
}

const Table::Layout& Table::GetLevelInitData(int boardVersion, int stageID) const {
    if (boardVersion != 1 && boardVersion != 2)
        Log::Error("Unexpected boardVersion {0}", boardVersion);
    const std::array first{&gateBoardData1, &gateBoardData2, &gateBoardData3, &gateBoardData4};
    const std::array second{&gateBoardData1_2, &gateBoardData2_2, &gateBoardData3_2,
                            &gateBoardData4_2};
    // Stages count from 1, so stage 3 is index 2.
    if (stageID < 1 || stageID > std::ssize(first)) return gateBoardData1;
    return *(boardVersion == 2 ? second : first)[stageID - 1];
}

std::vector<ActivityBoardKind::Cell> Table::FirstCells(const GateboardActivityInfo& edition,
                                                       int stageID) const {
    auto cells = CellsOf(GetLevelInitData(edition.useBoardVersion, stageID));
    for (auto& cell : cells) {
        // With a basePropID of 502001, a layout's 501013 becomes 502013, while gate 501500 keeps
        // its id.
        if (cell.propId < FirstGate || cell.propId > LastGate)
            cell.propId += edition.basePropID - TemplateBasePropID;
        // An attachment id of 0 stays 0 rather than turning into the bare offset.
        if (cell.attachmentId > 0) cell.attachmentId += edition.baseAttachmentIDOffset;
    }
    return cells;
}
