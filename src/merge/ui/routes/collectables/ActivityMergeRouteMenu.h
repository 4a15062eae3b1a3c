// The page of a prop that brings an item when it is collected: its chain, and what each member of
// it would bring. Opened with PropRouteArguments.
#pragma once

#include "merge/ui/routes/GrowingPopup.h"

class DelayButton;
class LocalizedText;

class ActivityMergeRouteMenu : public GrowingPopup, public ICustomOnEscapeBtnClicked {
public:
    Ref<LocalizedText> titleText, levelText;
    Ref<Transform> m_Content;  // holds the slots
    Ref<DelayButton> m_CloseButton, blackButton;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnEscapeBtnClicked() override { Close(); }

    // All members of a chain of currency bear one name.
    static std::string TitleTermOf(const std::string& assetName);

protected:
    virtual void Fill(const Value& userData);
    void ShowProp(int propId);
    void Close(Action<> afterwards = {});

private:
    void ShowChain(const std::vector<int>& chain, int selectedId);
};
