#pragma once

#include "core/custom_behavior.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Grid;
class Sprite;
}
namespace InterMsg {
struct InterStatus;
}
class BuffIconData;
class BuffItemData;

// A bar of buffs with the list of their details: the hero's, or his target's.
class BuffManagerData : public BQBaseData {
public:
    void Init(uint32_t paramID);  // shows the buffs of the object with this id
    void Clear();
    uint32_t GetTargetParam() const;
    void OnClickBuff();
    void OnHideItemPanel();

    static Ref<BuffManagerData> Instance, InstanceOther;

    bool isMainBuff = false;
    Ref<BuffIconData> iconBlueprint;
    Ref<Grid> iconGrid;
    Ref<Node> itemPanel;
    Ref<Sprite> ground;  // the panel's ground, which is as high as its rows
    Ref<BuffItemData> itemBlueprint;
    Ref<Grid> itemGrid;
    Ref<Node> allBuff, buffBtn;  // only the hero's bar has them

    Callback<uint32_t> LogicInit;
    Callback<bool> LogicOnClickBuff;  // true only hides the list
    DataCallLogic LogicClear, LogicOnHideItemPanel, LogicOnDisable, LogicOnDestroy;

protected:
    void onCreate() override;
    void onDisable() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class BuffManagerLogic : public ViewLogic<BuffManagerData> {
public:
    BuffManagerLogic();

    void LogicInit(uint32_t id);
    void LogicClear();
    void LogicOnClickBuff(bool hide);
    void LogicOnHideItemPanel();
    void LogicOnDestroy();
    void showItemPanel();

    uint32_t paramID = 0;
    int32_t buffNum = 0;  // how many icons are shown

private:
    void bind() override;
    void RefreshIconImpl();
    void RefreshItem();
    List<Ref<InterMsg::InterStatus>> shownBuffs() const;
};

}
