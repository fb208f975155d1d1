#pragma once
// A list with one row for each element of its data. It creates rows when they are first needed, uses them again, and hides those that are
// left over. For example:
//     list->SetItemType<ShopRow>();
//     list->SetData(products);
#include <map>

#include "engine/tween/Tween.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class UGUIListAdapter : public Component {
    REFLECTED
public:
    using Items = std::vector<ItemValue>;
    Ref<GameObject> itemObj;       // the template for rows; may be a child of the list
    Callback<void()> OnCompelete;  // called once, after the next filling
    int CurrentSortLayer = -1;

    template <class T>
    void SetItemType() {
        make_ = [] () -> std::unique_ptr<BaseItemAdapter> { return std::make_unique<T>(); };
    }
    const Items& Data() const { return _data; }
    void SetData(Items data);
    void SetData_anim(Items data);  // one row every 0.15 s
    template <class T>
    void SetData(const std::vector<T>& data) {
        SetData(Items(data.begin(), data.end()));
    }
    // Like SetData(), but animated: rows move to their new places if these are near, others fade in. T must be derived from Tracked,
    // because rows are recognised by their objects.
    template <class T>
    void Rearrange(const std::vector<T*>& data) {
        Rearrange(Items(data.begin(), data.end()));
    }
    void Rearrange(Items data);
    template <class T>
    void SetData_anim(const std::vector<T>& data) {
        SetData_anim(Items(data.begin(), data.end()));
    }
    void StopUpdateView_Anim() { filling_.Stop(); }
    int SelectIndex() const { return _selectIndex; }  // -1: none
    void SetSelectIndex(int index);
    void AddData(const ItemValue& data, int index);
    // Scrolls to a row. With needTween, the row is selected only for a moment, so that it can flash.
    void MoveIndex(int index, bool needTween, bool needCenter, bool isSpecial = false);
    BaseItemAdapter* GetItem(int index) const { return itemPool.at(index).get(); }
    const std::map<int, std::unique_ptr<BaseItemAdapter>>& GetAllItems() const { return itemPool; }

    void Awake() override;
    void OnEnable() override;
    void OnDestroyRequested() override;
    void OnDestroy() override;

private:
    void FinishMoves();
    void KeepRows(const Items& data);
    void OrderRows();
    bool CanFill();
    bool HideIfEmpty();
    void HideFrom(size_t index);
    void Complete();
    void UpdateView();
    Routine Fill();
    BaseItemAdapter& ItemAt(int index);
    void Click(int index);
    void Select(int index);
    void Pulse(int index);
    Vector2 TargetOf(int index, bool needCenter, bool isSpecial) const;

    std::unique_ptr<BaseItemAdapter> (*make_)() = nullptr;
    Ref<GameObject> mask_;  // the visible part of the list
    Items _data;
    std::map<int, std::unique_ptr<BaseItemAdapter>> itemPool;
    int _selectIndex = -1;
    bool _isVertical = false, _inited = false;
    Routine filling_;
    Tween _moveTween;
    std::vector<Tween> moves_;  // running tweens of Rearrange()
};
