#pragma once

#include "core/model_manager.h"
#include "equipment/window/paged_window.h"
#include "net/changed_item.h"

namespace EquipAppendSpirit {
struct S_C_AppendSpiritResult;
}

// The forge's first tab: strengthening, and the pages beside it.
class EquipSystem : public PagedWindow {
public:
    EquipSystem();

    void LuaCallGetEquipSystemData();  // empty, for scripts that add pages to the menu

protected:
    void onCreate() override;
};

namespace LogicLibrary {

// Knows which worn pieces can take more spirit, and passes the server's result on.
class EquipSystemLogic : public ModelBase {
public:
    static constexpr const char* APPEND_SPIRIT_RESULT = "EquipSystemLogic_APPEND_SPIRIT_RESULT";

    void Init() override;
    void Dipsose() override;

    // Checks for which worn pieces the player can pay. Without isCheckAll it stops at the first
    // one, which is enough for the page's red point.
    void CheckEquipAppendSpiritRedPoint(bool isCheckAll);
    void OnAppendSpiritResult(const Ref<EquipAppendSpirit::S_C_AppendSpiritResult>& result);
    Text SetNoEquipdata(int32_t pos);

    List<int32_t> playerEquipPosList;
    Map<int32_t, bool> equipAppendSpiritRedPointList;  // whether the player can pay, by position

private:
    void OnItemChange(const ChangedItem& change);
};

}
