#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "ui/panels/view_logic.h"

namespace InterMsg {

// A kind of team in the menu. The first one of a category also stands for the category.
struct TeamFunType : Object {
    int32_t small_type = 0, big_type = 0, small_type_index = 0;
    Text big_type_name, name;
    int32_t min_level = 0, min_compat = 0, min_member = 0, max_member = 0, fb_index = 0;
    bool isShowSub = false;  // the category is unfolded
    int32_t subNum = 0;      // the number of kinds in the category
};

}

// A menu of the kinds of team, in their categories. "TeamTypeMenu_BQUIInit" fills it and tells the
// kind to begin with. Each choice is told by "TeamTypeMenu_SelectType".
class TeamTypeMenuData : public BQBaseData {
public:
    void Main_Click(const Ref<Node>& ground);
    void Sub_Click(const Ref<Node>& ground);

    Ref<Node> MenuBlueprint, SubBlueprint;
    Ref<Node> mSelect;  // marks the chosen kind if its category has several
    Ref<Table> table;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class TeamTypeMenuLogic : public ViewLogic<TeamTypeMenuData> {
public:
    using Kind = Ref<InterMsg::TeamFunType>;

    TeamTypeMenuLogic();

    void CheckJson();
    void BQUIInit(std::optional<int32_t> kind);
    void CreatMenus();
    void CreatSmallMenu(int32_t bigType, const Ref<Node>& entry);
    int32_t GetSubMenuNum(int32_t bigType) const;
    void Main_Click(const Ref<Node>& entry);
    void Sub_Click(const Ref<Node>& entry);

    int32_t selectType = 1;
    List<Kind> jsonDates;
    // The entries of the categories and of the kinds, by their place in jsonDates.
    Map<int32_t, Ref<Node>> mainMenus, SubMenus;

private:
    void bind() override;
    void choose(int32_t place);
    void showCategory(const InterMsg::TeamFunType& category, const Ref<Node>& entry, bool isChosen);
};

}
