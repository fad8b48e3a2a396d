/*
 * Fills the tabs, the ways and the parts of ways from their table rows, and turns taps into
 * messages or opened panels. Ways and parts share describe for picture and words, and leadTo for
 * the button and the function behind it. A row can be filled again with other data, so the setters
 * also clear what the new data lacks. For a way, SetDB comes first, then SetInfo with the server's
 * value, then unfold if it was open.
 */
#include "settings/stronger/change_stronger_rows.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/list.h"
#include "messages/ChangeStronger.h"
#include "settings/functions/system_open_util.h"
#include "settings/stronger/change_stronger_logic.h"
#include "tables/BecomeStrongInfoSubclassDB.h"
#include "tables/BecomeStrongTotalDB.h"
#include "tables/BecomeStrong_infoDB.h"
#include "tables/system_openDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/color_format_helper.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"

static constexpr int32_t shownAsProgress = 1;

// Returns an empty text for an unknown uid, a fixed tip for functions of type byTheServer, and
// otherwise a tip with the level that is needed.
static Text whenItOpens(int32_t uid)
{
    constexpr int32_t byTheServer = 2;
    const Ref<system_openDB> function = JsonDB::system_openDBDict.get(uid);
    if (!function)
        return {};
    if (function->_t_type == byTheServer)
        return Global::GetTip("TIP_CHANGESTRONG_OPENTIPS");
    return Global::GetTip("TIP_CHANGESTRONG_LEVELTIP",
                          Global::GetTotalLevelString(SystemOpenUtil::GetUIDOPenLevel(uid), true));
}

void ChangeStrongerTypeItemData::SetInfo(const Ref<BecomeStrongTotalDB>& db)
{
    mDB = db;
    name_lbl->setText(db->_name);
}

void ChangeStrongerTypeItemData::showSelected(bool isSelected)
{
    markTab(bg_spr, isSelected);
}

void ChangeStrongerTypeItemData::BgClick()
{
    MsgDispatch::SendMsg(clickEvent, Ref(this));
}

void StrongerWayRow::GotoClick()
{
    if (function)
        SystemOpenUtil::OpenPanel(*function);
}

void StrongerWayRow::describe(const Text& icon, const Text& name, const Text& description)
{
    name_lbl->setText(name);
    des_lbl->setText(description);
    // shownIcon holds the last picture asked for, so filling a row again with the same one does
    // not load it anew.
    if (std::exchange(shownIcon, icon) == icon)
        return;
    if (icon.empty())
        UITextureManager::Instance().ClearTexture(icon_tex);
    else
        showItemPicture(icon_tex, icon);
}

void StrongerWayRow::leadTo(std::optional<int32_t> function)
{
    this->function = function;
    // The function is looked up only if there is one. A row without a function thus counts as not
    // closed and shows no opening text.
    const bool isClosed = function && !isFunctionOpen(*function);
    goto_btn->node()->setActive(function.has_value());
    Global::SetGreyRecursively(goto_btn->node(), isClosed);
    openlvl_lbl->setText(isClosed ? whenItOpens(*function) : Text());
}

void ChangeStrongerSubItemData::SetDBKey(int32_t key)
{
    if (const auto part = JsonDB::Get_BecomeStrongInfoSubclassDB(key)) {
        describe(part->_icon, part->_name, part->_des);
        leadTo(part->_panel_id);
    } else {
        describe({}, {}, {});
        leadTo(std::nullopt);
    }
}

void ChangeStrongerItemData::SetDB(const Ref<BecomeStrong_infoDB>& db)
{
    mDB = db;
    describe(db->_icon, db->_name, db->_des);
    pro_go->setActive(db->_showtype == shownAsProgress);
    pro_spr->setFillAmount(0);
    state_lbl->setText({});
    star_go->setActive(db->_showtype != shownAsProgress);
    // With _star 3 and five sprites, the first three show. A _star beyond the list shows them all.
    for (int i = 0; i < list_Stars.size(); ++i)
        list_Stars[i]->node()->setActive(i < db->_star);
    if (!list_Stars.empty())
        list_Stars[0]->node()->parent()->component<Grid>()->reposition();

    const List<Text> parts = TableText::entries(db->_child_config, ';');
    // A way with parts has no button of its own; its parts lead on instead, and the arrow takes
    // its place.
    leadTo(parts.empty() ? std::optional(db->_panel_id) : std::nullopt);
    arrow_btn->node()->setActive(!parts.empty());
    showRows(subItemParent_grid, ChangeStrongerSubItem_pref, parts,
             [](ChangeStrongerSubItemData& row, const Text& key) {
                 row.SetDBKey(BQUtil::ParseInt(key));
             });
    unfold(false);
}

void ChangeStrongerItemData::SetInfo(const Ref<ChangeStronger::ChangeStrongerInfo>& info)
{
    // Without a value the row keeps what SetDB left: an empty bar and no text.
    if (!mDB || !info || mDB->_showtype != shownAsProgress)
        return;
    const auto logic = ModelManager::Get<LogicLibrary::ChangeStrongerLogic>();
    const int32_t most = logic->GetMaxPower(mDB);
    // 30 of 120 fills a quarter. When the full value is 0 there is nothing to divide by, so a
    // value above 0 fills the bar and any other leaves it empty.
    pro_spr->setFillAmount(most != 0 ? float(info->nValue) / float(most) : info->nValue > 0);
    state_lbl->setText(logic->GetStateStr(logic->percentOf(info->nValue, most)));
}

void ChangeStrongerItemData::ArrowClick()
{
    unfold(!subItemParent_grid->node()->active());
    // Sent after the fold, because the panel then lays out the table by the new height of the row.
    MsgDispatch::SendMsg(foldEvent);
}

// The grid's active flag is the only record of the fold; ArrowClick and the panel read it back. No
// message is sent here, so FreshPanel can restore folds without setting off OnArrowClick.
void ChangeStrongerItemData::unfold(bool isOpen)
{
    arrow_spr->node()->setLocalEuler({0, 0, isOpen ? -90.f : 90.f});
    subItemParent_grid->node()->setActive(isOpen);
    if (isOpen)
        subItemParent_grid->reposition();
}
