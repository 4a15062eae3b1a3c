// A player of level 7 in the middle of a season of the card album, on the main board.
#pragma once

#include "cards/CardCollectionManager.h"
#include "cards/CardCollectionModel.h"
#include "cards/tables/CardTables.h"
#include "engine/base/DateTime.h"
#include "tests/harness/Visitor.h"
#include "tests/merge/PlayTest.h"

struct Collector : PlayTest {
    static GameRun::Settings InSeason() {
        GameRun::Settings settings = OnTheMap();
        settings.start = DateTime::Of(2026, 5, 4, 12);
        return settings;
    }
    // The names have to be handed over before Restart, since they count for the next start only.
    explicit Collector(std::vector<std::string> awake = {"Cards"}) : PlayTest(InSeason()) {
        visitor.BecomePlayer(7, 3);
        game.WakeAtNextStart({.names = std::move(awake)});
        game.Restart();
        visitor.Settle();
    }

    static CardCollectionManager& Manager() { return CardCollectionManager::Instance(); }
    static CardCollectionModelData& Saved() { return CardCollectionModel::Instance().Data; }

    // Counts spare copies too, not just different cards.
    static int CountCopies() {
        int copies = 0;
        for (const auto& card : Saved().cardIDToInfoDictionary) copies += card.second.x;
        return copies;
    }
    // Adds one copy of each fitting card that is still missing; cards already owned keep their
    // number, so a second call changes nothing.
    template <class Test>
    static void GiveAll(Test fits) {
        for (const CardInfoData* card : Manager().GetPools().GetCards())
            if (fits(*card) && Manager().GetCardNum(card->ID) == 0)
                Manager().AddCardToCollection(card->ID);
    }

    // Built after the PlayTest base, which has game ready by then, and before the constructor body
    // uses it.
    Visitor visitor{game};
};
