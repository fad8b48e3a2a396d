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
    int32_t subNum = 0;      // its kinds
};

}

// The kinds of team by their categories. It is built on "TeamTypeMenu_BQUIInit", with the kind to
// begin with, and tells each choice by "TeamTypeMenu_SelectType".
class TeamTypeMenuData : public BQBaseData {
public:
    void Main_Click(const Ref<Node>& ground);
    void Sub_Click(const Ref<Node>& ground);

    Ref<Node> MenuBlueprint, SubBlueprint;
    Ref<Node> mSelect;  // on the chosen kind of an unfolded category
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
    Map<int32_t, Ref<Node>> mainMenus, SubMenus;  // by their kind's place in that list

private:
    void bind() override;
    void choose(int32_t place);
    void showCategory(const InterMsg::TeamFunType& category, const Ref<Node>& entry, bool isChosen);
};

}
