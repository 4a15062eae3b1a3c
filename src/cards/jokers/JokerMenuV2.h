// Jokers that the player has: the panel that presents a new one, and the menu that leads to its use.
#pragma once

#include "cards/album/CardCollectionTutorial.h"
#include "ui/popups/Popup.h"

class LocalizedText;
class Skeleton;
class Text;

// The data of the joker menu when a new joker flies into it, from a point of the world.
struct JokerCardAcquiredAnimParameterV2 {
    Vector2 from;
};

class JokerCardAcquiredPanelV2 : public Popup {
public:
    Ref<Transform> star6JokerCard;
    HAS_FIELDS

    Action<> callback;  // the opener's; runs when the joker menu that follows has hidden

protected:
    void OnOpen(const Value&) override { callback = nullptr; }
    void OnCloseClicked() override;
};

// How many jokers there are, on their picture; none has a mark of its own.
class JokerCardNumUI : public Component {
public:
    Ref<Text> numText;
    Ref<SceneObject> zeroObj;
    HAS_FIELDS

    void SetNum(int count);
};

class JokerMenuV2 : public Popup {
public:
    Ref<DelayButton> helpButton, useJokerCardButton, noJokerCardModeOKButton;
    Ref<SceneObject> previewModeRoot, noJokerCardModeRoot;
    Ref<SceneObject> inSeasonRoot, expiredRoot;
    Ref<Transform> star6JokerCardObj;  // rests at its parent's origin
    Ref<JokerCardNumUI> star6JokerCardNum;
    Ref<LocalizedText> star6JokerCardTextLocalize;
    Ref<Skeleton> noJokerSkeleton;
    HAS_FIELDS

    // It came up by itself: it closes with the last joker, and after the season's end it stays until
    // those that can be used are.
    void SetOpenedByProcess();

    void OnShowInit() override;
    void OnReveal() override;
    void OnEscapeBtnClicked() override;

protected:
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override;

private:
    void RefreshJokerCardNum();
    void FlyIn(Vector2 from);

    std::optional<Vector2> newJokerFrom;  // until it has landed it is not counted
    bool openedByProcess = false;
    AlbumHelp help;
};

class JokerCardInfoMenu : public Popup {};
