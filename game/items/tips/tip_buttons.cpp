#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "guides/guide_identify.h"
#include "guides/guide_manager_logic.h"
#include "items/item_source.h"
#include "items/tips/mat_item_tip_logic.h"
#include "items/tips/mat_tip_button_data.h"
#include "items/tips/mat_tip_goto_item_data.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/checkpoints_copyDB.h"
#include "tables/itemdefDB.h"
#include "tables/system_openDB.h"
#include "tasks/storyline/storyline_manager.h"
#include "ui/kit/show_rows.h"

#include <fmt/format.h>

// A chapter is no source before the hero has come to it.
static bool isChapterReached(int32_t itemType, const Text& sectionText)
{
    if (!isFunctionOpen(ItemSource::storyline))
        return false;
    const Ref<checkpoints_copyDB> current = StorylineManager::sectionAhead();
    if (!current)
        return false;
    const Text item = "物品表id：" + std::to_string(itemType);
    const int32_t id = sectionText.empty() ? -1 : StringExpand::BQToInt(sectionText);
    if (id == -1) {
        LoggerHelper::Error(item + "物品来源字段格式错误！");
        return false;
    }
    if (id < 1)
        return true;
    const Ref<checkpoints_copyDB> section = JsonDB::Get_checkpoints_copyDB(id);
    if (!section)
        LoggerHelper::Error(item + "物品来源，关卡副本不存在章节：" + std::to_string(id));
    else if (section->_chapter > current->_chapter)
        LoggerHelper::Debug(item + "物品来源章节超出当前挑战章节！");
    return section && section->_chapter <= current->_chapter;
}

namespace LogicLibrary {

void MatItemTipLogic::MatItemTip_InitButtons(const ValueMap& data)
{
    ClearButton();
    Close_Goto();
    auto buttons = data.get("buttons", List<Ref<ButtonParam>>()).to<List<Ref<ButtonParam>>>();
    if (buttons.empty())
        buttons = ShowDragonGodRightBtn(data.get("interitem").to<Item>());
    if (!buttons.empty())
        showButtons(buttons);
    else if (!data.has("buttons") && !data.has("closeGoto"))
        ShowGotoItemPath();
    Data->mBlackBg->setActive(!data.has("closeBlackBg"));
    ReGridButton();
}

void MatItemTipLogic::showButtons(const List<Ref<ButtonParam>>& buttons)
{
    if (shownBody == Body::None)
        return;
    const Ref<Grid> grid = shownBody == Body::Material     ? Data->matBTGrid
                           : shownBody == Body::DragonBall ? Data->DragonGod_BtnGrid
                                                           : Data->equipBTGrid;
    const List<Ref<ButtonParam>> offered = buttons.clone();
    if (mainItemDef->DB->_can_remove == 0)
        offered.removeIf([remove = Global::GetTip("p_10171")](const Ref<ButtonParam>& button) {
            return button->ButtonFont == remove;
        });
    showRows(grid, Data->mBTBlueprint, offered,
             [&](MatTipButtonData& button, const Ref<ButtonParam>& param) {
                 button.node()->setName(
                     fmt::format("{}_{}", buttons.indexOf(param) - 1, param->ButtonFont));
                 button.mLogic->InitButton(param);
                 if (param->ButtonFont == Global::GetTip("p_10167"))
                     MsgDispatch::SendMsg("InitButton_OnDress");
             });
    AllButtons = shownRows<MatTipButtonData>(grid);
}

void MatItemTipLogic::InitGuide()
{
    const auto guide = ModelManager::Get<GuideManagerLogic>();
    if (!guide->CheckIsGuideInPanel(GuideIdentify::GuideAstrologyInItem))
        return;
    for (const Ref<MatTipButtonData>& button : AllButtons)
        if (button->mButtonFont->text().find(Global::GetTip("p_10167")) != Text::npos) {
            guide->AddGuideAllBtnDic(int32_t(GuideIdentify::GuideAstrologyInTipTakeOn),
                                     button->node(), {button, &MatTipButtonData::OnClick}, false);
            return guide->DoNextGuideStep();
        }
}

void MatItemTipLogic::Show_Goto()
{
    ClearButton();
    ShowGotoItemPath();
    ReGridButton();
}

void MatItemTipLogic::Close_Goto()
{
    Data->matTipObj->setActive(false);
    Data->mainTipObj->setActive(false);
}

void MatItemTipLogic::ShowGotoItemPath()
{
    if (shownBody != Body::Material && shownBody != Body::Equipment)
        return;
    const Text& sources = mainItemDef->DB->_button_name;
    const List<Text> entries = StringHelper::SplitString(sources, '|');
    entries.removeIf([this](const Text& entry) { return !isSourceShown(entry); });

    const bool isMaterial = shownBody == Body::Material;
    (isMaterial ? Data->matTipObj : Data->mainTipObj)
        ->setActive(!sources.empty() && sources != "0");
    const Ref<Grid> grid = isMaterial ? Data->matGTGrid : Data->equipGTGrid;
    showRows(grid, Data->mGTBlueprint, entries, [](MatTipGotoItemData& row, const Text& entry) {
        row.SetData(JsonDB::Get_system_openDB(ItemSource::parse(entry).function), entry);
    });
    AllGotoButtons = shownRows<MatTipGotoItemData>(grid);

    const Ref<Sprite> ground = isMaterial ? Data->matGTBg : Data->equipGTBg;
    ground->setSize(bgStartWidth, entries.size() * int32_t(grid->cellHeight) + bgStartHeight);
    ground->fitCollider();
}

bool MatItemTipLogic::isSourceShown(const Text& entry) const
{
    const ItemSource source = ItemSource::parse(entry);
    if (source.function < 1 || !JsonDB::Get_system_openDB(source.function))
        return false;
    return source.function != ItemSource::storyline ||
           isChapterReached(mainTypeID, source.param.value_or(""));
}

void MatItemTipLogic::ClearButton()
{
    for (const Ref<MatTipButtonData>& button : AllButtons)
        button->mLogic->ClearButton();
    for (const Ref<MatTipGotoItemData>& row : AllGotoButtons)
        row->node()->setActive(false);
    AllButtons.clear();
    AllGotoButtons.clear();
}

void MatItemTipLogic::ReGridButton()
{
    for (const Ref<Grid>& grid : {Data->matBTGrid, Data->matGTGrid, Data->equipBTGrid,
                                  Data->equipGTGrid, Data->DragonGod_BtnGrid})
        grid->reposition();
}

}
