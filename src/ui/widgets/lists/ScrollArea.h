// A long list of tall rows, of which only those near the visible part have objects. Its form adds
// the rows, starts it in one of two ways and hands it every frame:
//
//   area->AddColumnLast(std::make_unique<PooledColumn>(*area, ...));
//   area->currentIndex = 12;
//   area->OnInit(parent);                       rows of one height, `recycleWidth`
//   area->OnUpdate(elapseSeconds, realElapseSeconds);
//
//   area->InitForVariableHeightColumns();       rows of different heights
//   area->RefreshVisibleColumnsByScrollOffset(300);
//
// For many equal cells that are made from a sample there is the simpler RecyclingList.
#pragma once

#include <memory>

#include "engine/base/Geometry.h"
#include "engine/base/Listeners.h"
#include "engine/data/Fields.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "ui/widgets/lists/ScrollColumn.h"

class ScrollView;

class ScrollArea : public Component {
public:
    Ref<ScrollView> scrollRect;
    Ref<Transform> viewport, content;  // those of the scroll view when a layout names none
    float AreaPaddingTop = 0, AreaPaddingBottom = 0;        // around the list in its parent
    float ContentPaddingTop = 0, ContentPaddingBottom = 0;  // around the rows
    float recycleWidth = 0;    // the height of every row; 0: all rows have objects
    int currentIndex = 0;      // in the middle at the start
    int columnCountDelta = 4;  // rows with objects beyond those that fit
    float centerVerticalDelta = 0;
    HAS_FIELDS
    // A row was placed; a row is outside the window, told at each refresh.
    Listeners<> OnSpawnAction, OnUnspawnAction;

    // The life of a list.
    void OnInit(const Transform& parent);
    void InitForVariableHeightColumns();
    void OnUpdate(float elapseSeconds, float realElapseSeconds);
    void OnReset();    // rows give their objects back and are forgotten
    void OnRelease();  // the same for good

    // Rows, from top to bottom.
    int Count() const { return static_cast<int>(scrollColumnList.size()); }
    ScrollColumn* GetColumn(int index) const;
    ScrollColumn* GetColumn(const std::string& columnName) const;  // the first of that asset
    std::vector<ScrollColumn*> GetColumns(const std::string& columnName) const;
    std::vector<ScrollColumn*> GetColumns() const;
    // With `refreshLayout` the change is seen at once, and the list follows a row added below.
    void AddColumnFirst(std::unique_ptr<ScrollColumn> column, bool refreshLayout = false);
    void AddColumnLast(std::unique_ptr<ScrollColumn> column, bool refreshLayout = false);
    bool AddColumnAfter(int index, std::unique_ptr<ScrollColumn> column,
                        bool refreshLayout = false);
    bool RemoveColumnByIndex(int index, bool refreshLayout = false);
    bool RemoveColumnByID(const std::string& id, bool refreshLayout = false);
    // Two rows change places, before the player's eyes when both have objects.
    void ExchangeTwoColumn(int startIndex, int targetIndex, float duration, EaseCurve ease = {});
    void RefreshScrollColumnIndex();
    void Refresh();                   // all rows show their present state
    bool CheckSpawnComplete() const;  // no object is on its way

    // Places.
    void AdjustScrollArea(const Transform& parent);
    void CheckContentHeight();
    Vector2 GetColumnLocalPosition(int index) const;
    float GetColumnTopFromContentTop(int index) const;
    int FindColumnIndexAtContentOffset(float offsetFromTop) const;
    int GetViewportCenterIndex() const;  // counts from 1

    // Scrolling. Returns the normalised position, 1 at the top.
    float CenterTheTargetColumn(int index, float duration, EaseCurve ease = {});
    void AutoMoveScrollRect(int index, float columnHeight, float duration);
    void SyncLastScrollPosition();

    // The window: rows from GetMinIndex to GetMaxIndex have objects.
    int GetMinIndex() const { return minIndex; }
    int GetMaxIndex() const { return maxIndex; }
    void RefreshMinMaxIndex();       // around `currentIndex`
    void RefreshScrollColumnList();  // gives and takes objects, and places them
    void RefreshVisibleColumnsByScrollOffset(float extraBuffer);

    void WhenCreated() override;

private:
    float GetPosition() const;
    void SetPosition(float position);
    float GetHiddenHeight() const;  // of the content; 0 when all of it fits
    float GetCenter(int index) const;
    void MoveTo(float position, float duration, EaseCurve ease);
    void Add(int at, std::unique_ptr<ScrollColumn> column, bool refreshLayout);
    void RefreshLayout();
    void Place(const ScrollColumn& column);

    std::vector<std::unique_ptr<ScrollColumn>> scrollColumnList;
    bool isInit = false;
    float recycleValue = 0;  // how far one row is in normalised positions
    float lastVerticalNormalizedPosition = 0;
    int minIndex = 0, maxIndex = -1;
    int minColumnCount = 0, maxColumnCount = 0;  // that fit; that have objects
};
