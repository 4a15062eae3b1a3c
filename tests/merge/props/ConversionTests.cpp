/*
 * Checks the way back from a result to the prop that turns into it: the test fills the prop and
 * generator tables, and SourceOf asks the manager, answering 0 when there is no source.
 */
#include "merge/props/ConversionProps.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/BoardTest.h"

namespace {
struct Conversion : BoardTest {
    static int SourceOf(int propId) {
        auto* info =
            ConversionPropsInfoManager::Instance().GetConversionPropsInfoFromResultID(propId);
        return info ? info->propIDBeforeConversion : 0;
    }
};

TEST_F(Conversion, TellsWhatTurnsIntoAChain) {
    ExpectError("Not Found In DTMergePropData");
    props.mergePropData.push_back(Prop(401, 4, 1, PropType::ChangeToOtherProp_3));
    props.mergePropData.push_back(Prop(402, 4, 2, PropType::ChangeToOtherProp_3));
    GiveTable(props);
    MergePropGenerateData flourBag, secondBag, generator;
    flourBag.ID = 401, flourBag.ConversionPropString = "2|999|1;2|201|1";
    secondBag.ID = 402, secondBag.ConversionPropString = "2|202|1";
    generator.ID = 301, generator.ConversionPropString = "2|101|1";
    generators.mergePropGenerateData = {flourBag, secondBag, generator};
    GiveTable(generators);
    // 402 makes 202, yet 202 answers 401, whose result 201 begins that chain. 101 comes from 301,
    // which is not added as a ChangeToOtherProp_3, and 999 has no prop row, so both answer 0.
    EXPECT_EQ(SourceOf(201), 401);
    EXPECT_EQ(SourceOf(202), 401);
    EXPECT_EQ(SourceOf(101), 0);
    EXPECT_EQ(SourceOf(999), 0);
}
}  // namespace
