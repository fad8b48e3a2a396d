/*
 * Builds a two-level menu of team kinds from a config table and tells other panels which kind is
 * chosen. Binding copies the table rows into jsonDates, and from then on the place of a kind in
 * that list is its key: in mainMenus, in SubMenus and in choose. An init event gives the kind to
 * begin with and builds the widgets if there are none yet. Clicks go through the dispatcher and
 * are matched by node to find their place. Once a place is found, choose repaints the categories,
 * moves the mark and sends the kind out.
 */
#include "social/team/team_type_menu.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "social/player_card/player_widgets.h"
#include "tables/Group_configDB.h"
#include "ui/kit/tabs.h"

void TeamTypeMenuData::onCreate()
{
    pairWith("TeamTypeMenuLogic", "TeamTypeMenu_Awake");
}

void TeamTypeMenuData::Main_Click(const Ref<Node>& ground)
{
    // The click comes from the ground inside an entry, but mainMenus holds the whole entry, so the
    // parent is what the logic can match.
    MsgDispatch::SendMsg("TeamTypeMenu_Main_Click", ground->parent(), true);
}

void TeamTypeMenuData::Sub_Click(const Ref<Node>& ground)
{
    MsgDispatch::SendMsg("TeamTypeMenu_Sub_Click", ground->parent(), true);
}

namespace LogicLibrary {

TeamTypeMenuLogic::TeamTypeMenuLogic() : ViewLogic("TeamTypeMenu_Awake") {}

void TeamTypeMenuLogic::bind()
{
    listen("TeamTypeMenu_BQUIInit", &TeamTypeMenuLogic::BQUIInit);
    listen("TeamTypeMenu_Main_Click", &TeamTypeMenuLogic::Main_Click);
    listen("TeamTypeMenu_Sub_Click", &TeamTypeMenuLogic::Sub_Click);
    // BQUIInit and CreatMenus read jsonDates, so it has to be filled before the first event
    // arrives.
    CheckJson();
}

void TeamTypeMenuLogic::CheckJson()
{
    constexpr int32_t notToBeChosen = 5;
    // The menu entries keep places in this list as their keys. A refill after CreatMenus would
    // also lose subNum and isShowSub, which live in the kinds themselves.
    jsonDates.clear();
    for (const Ref<Group_configDB>& row : JsonDB::Group_configDBDict.values()) {
        if (row->_big_type == notToBeChosen)
            continue;
        const auto kind = make<InterMsg::TeamFunType>();
        kind->small_type = row->_small_type;
        kind->big_type = row->_big_type;
        kind->small_type_index = row->_small_type_index;
        kind->big_type_name = row->_big_type_name;
        kind->name = row->_name;
        kind->min_level = row->_min_level;
        kind->min_compat = row->_min_compat;
        kind->min_member = row->_min_member;
        kind->max_member = row->_max_member;
        kind->fb_index = row->_fb_index;
        jsonDates.add(kind);
    }
}

void TeamTypeMenuLogic::BQUIInit(std::optional<int32_t> kind)
{
    if (Data->node()->dying())  // the event is for the menu that comes after this one
        return;
    // Without a kind, the one from the last init event holds, or 1 at first.
    selectType = kind.value_or(selectType);
    if (mainMenus.empty())
        CreatMenus();

    for (int32_t place = 0; place < jsonDates.size(); ++place)
        if (jsonDates[place]->small_type == selectType) {
            // Unfolds the category of the kind and folds the others. This comes before choose,
            // which draws the fold state but doesn't set it.
            for (const int32_t first : mainMenus.keys())
                jsonDates[first]->isShowSub =
                    jsonDates[first]->big_type == jsonDates[place]->big_type;
            return choose(place);
        }

    // If the menu doesn't offer the kind, nothing is marked.
    for (const auto& category : mainMenus)
        showCategory(*jsonDates[category.key], category.value, false);
    Data->mSelect->setActive(false);
}

// Makes one entry for each category, keyed by the place of its first kind. If the kinds at places
// 0, 1 and 2 have the big types 1, 1 and 2, the entries get the keys 0 and 2.
void TeamTypeMenuLogic::CreatMenus()
{
    const List<int32_t> categories;
    for (int32_t place = 0; place < jsonDates.size(); ++place) {
        InterMsg::TeamFunType& category = *jsonDates[place];
        if (categories.contains(category.big_type))
            continue;
        categories.add(category.big_type);

        const Ref<Node> entry = Global::AddWidget(Data->table->node(), Data->MenuBlueprint);
        entry->setName(std::to_string(category.big_type) + category.big_type_name);
        entry->setActive(true);
        rowLabel(entry, "1_MainType")->setText(category.big_type_name);
        mainMenus.set(place, entry);

        // Only the first kind of a category gets its subNum; the others keep 0. A category with a
        // single kind gets no list, and a click on it chooses that kind.
        category.subNum = GetSubMenuNum(category.big_type);
        if (category.subNum > 1)
            CreatSmallMenu(category.big_type, entry);
        showCategory(category, entry, false);
    }
    Data->table->repositionLater();
}

void TeamTypeMenuLogic::CreatSmallMenu(int32_t bigType, const Ref<Node>& entry)
{
    const Ref<Node> list = entry->find("1_SubTran");
    for (int32_t place = 0; place < jsonDates.size(); ++place) {
        // The first kind is listed here too, so its place can be a key in both maps.
        if (jsonDates[place]->big_type != bigType)
            continue;
        const Ref<Node> sub = Global::AddWidget(list, Data->SubBlueprint);
        sub->setName(jsonDates[place]->name);
        sub->setActive(true);
        rowLabel(sub, "3_SubType")->setText(jsonDates[place]->name);
        SubMenus.set(place, sub);
    }
    list->component<Grid>()->reposition();
}

int32_t TeamTypeMenuLogic::GetSubMenuNum(int32_t bigType) const
{
    return int32_t(std::ranges::count_if(
        jsonDates.view(), [&](const Kind& kind) { return kind->big_type == bigType; }));
}

void TeamTypeMenuLogic::Main_Click(const Ref<Node>& entry)
{
    for (const auto& category : mainMenus)
        if (category.value == entry) {
            // A click on a category folds or unfolds it and also chooses its first kind, even if
            // another kind of that category was chosen before. The state is flipped first because
            // choose draws the arrow and the list from it.
            jsonDates[category.key]->isShowSub = !jsonDates[category.key]->isShowSub;
            return choose(category.key);
        }
}

void TeamTypeMenuLogic::Sub_Click(const Ref<Node>& entry)
{
    for (const auto& sub : SubMenus)
        if (sub.value == entry)
            return choose(sub.key);
}

void TeamTypeMenuLogic::choose(int32_t place)
{
    const Kind kind = jsonDates[place];
    for (const auto& category : mainMenus)
        showCategory(*jsonDates[category.key], category.value,
                     jsonDates[category.key]->big_type == kind->big_type);

    // A kind that is alone in its category has no sub entry, so the mark is hidden and only the
    // category is highlighted.
    const Ref<Node> sub = SubMenus.get(place);
    Data->mSelect->setActive(bool(sub));
    if (sub) {
        Data->mSelect->setParent(sub);
        // The position is relative to the parent, so it is reset after the move to the new one.
        Data->mSelect->setLocalPosition({});
    }
    Data->table->repositionLater();
    // This is also sent for the kind to begin with, not just after a click.
    MsgDispatch::SendMsg("TeamTypeMenu_SelectType", kind->small_type, true);
}

// The category must be given as its first kind, the one that carries subNum and isShowSub.
void TeamTypeMenuLogic::showCategory(const InterMsg::TeamFunType& category, const Ref<Node>& entry,
                                     bool isChosen)
{
    markTab(entry->find("0_MainBG")->component<Sprite>(), isChosen);
    const Ref<Node> arrow = entry->find("2_Arrow");
    arrow->setActive(category.subNum > 1);
    arrow->component<Sprite>()->setFlip(category.isShowSub ? Flip::Vertical : Flip::None);
    entry->find("1_SubTran")->setActive(category.subNum > 1 && category.isShowSub);
}

}
