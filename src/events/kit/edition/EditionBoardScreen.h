// The board of an event that runs in editions, with the generator below it. It opens only while the
// edition is open, and closes by itself at its end. Layout style: "edition-board".
#pragma once

#include "events/kit/board/EventBoardScreen.h"
#include "events/kit/edition/EditionManager.h"
#include "guide/hints/ActivityWeakHintManager.h"

class EditionPropGenerator;
struct CommonEventArgs;

class EditionBoardScreen : public EventBoardScreen {
public:
    Ref<EditionPropGenerator> newPropGenerator;
    HAS_FIELDS

    virtual EditionManager& Event() const = 0;
    // The last waiting prop was released.
    virtual void TryPopPack() {}
    virtual bool IsAnimating() const { return false; }

protected:
    bool CanOpen() override { return Event().ActivityIsNowOpen(); }
    std::int64_t EndTime() const override { return Event().EndTime(); }
    std::string TutorialName() const override;
    void OnBoardOpened() override;
    void OnBoardClosing() override;
    void OnTimeOver() override;
    virtual void OnCommonEvent(const CommonEventArgs& event);
};

// The finger that suggests a tap while the player idles on such a board.
class EditionWeakHintManager : public ActivityWeakHintManager {
public:
    void CheckWeakHint() override;

protected:
    bool IsAnimating() const override { return Board().IsAnimating(); }
    bool TutorialIsOn() const override { return Board().TutorialIsOn(); }

private:
    EditionBoardScreen& Board() const;
};
