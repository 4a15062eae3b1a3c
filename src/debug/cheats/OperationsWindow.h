// The tab "Other/Operations": one long page of read-outs and cheats. It saves nothing itself; every
// change goes through the feature that owns it.
//
// Sources: OperationsWindow.cpp (clock, player, saves, device), OperationsWindowOffers.cpp (packs,
// passes, ads, cards), OperationsWindowEvents.cpp (live events), OperationsWindowTrials.cpp (why
// events choose what they choose, and their beginnings and ends).
#pragma once

#include "debug/frame/ScrollableDebuggerWindowBase.h"

class OperationsWindow : public ScrollableDebuggerWindowBase {
    void OnDrawScrollableWindow(DebugPage& page) override;

    static void DrawTime(DebugPage& page);
    static void DrawTools(DebugPage& page);
    static void DrawNotches(DebugPage& page);
    static void DrawCurrencies(DebugPage& page);
    static void DrawBoard(DebugPage& page);
    static void DrawChecks(DebugPage& page);
    void DrawSaves(DebugPage& page);
    void DrawVillage(DebugPage& page);
    void TellStory();
    static void DrawHaptics(DebugPage& page);

    static void DrawSpending(DebugPage& page);
    void DrawPacks(DebugPage& page);
    static void DrawAds(DebugPage& page);
    static void DrawPasses(DebugPage& page);
    static void DrawCards(DebugPage& page);

    static void DrawEventBoards(DebugPage& page);
    static void DrawBoosts(DebugPage& page);
    static void DrawMapEvents(DebugPage& page);

    static void DrawTrials(DebugPage& page);

    int currentDecorationAreaNum = 0;  // 0: not read yet
    std::string currentTestStoryIDString = "1010";
    std::string saveName = "exported";
    std::string matrixPackReopenResult, endedPackReopenResult;
};
