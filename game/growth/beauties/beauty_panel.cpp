/*
 * Keeps the list of beauties and shows the chosen one in detail. The list comes whole under 126,
 * 1, and single records are replaced under 126, 2, which also answers the dialogs for presents and
 * fates. Nearly every change ends in refresh, which sorts the list, makes sure that somebody is
 * chosen, fills the rows and then calls showChosen. The choice is held as an id and not as a
 * position, so it survives sorting and new records.
 */
#include "growth/beauties/beauty_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/beauties/beauty_totals.h"
#include "messages/BeautySystem.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/BeautyDB.h"
#include "tables/Beauty_FateDB.h"
#include "tables/Beauty_UpGradeDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/named_picture.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

static constexpr const char* beautySystem = "BeautySystem";

void BeautyItemData::show(const BeautyInfo& beauty, bool isChosen)
{
    id = beauty->nBeautyId;
    const Ref<BeautyDB> row = beauties::rowOf(beauty);
    roleName_lbl->setText(row ? StringHelper::GetShortName(row->_name) : "");
    if (row)
        showNamedPicture(roleTx_spr, roleTex_tex, row->_Head_id);
    const bool isUnlocked = beauty->bActivation == beauties::Unlocked;
    unLock_go->setActive(!isUnlocked);
    levelNum_lbl->setText(isUnlocked ? beauties::levelText(beauty) : "");
    select_go->setActive(isChosen);
    // The red point marks a beauty who can be won now, or one already won who can take a present
    // or meet a fate.
    redPoint_spr->setActive(
        beauty->bActivation == beauties::Ready ||
        (isUnlocked && (beauties::canRise(beauty) || beauties::canMeetFate(beauty))));
}

void BeautyItemData::ClickItem()
{
    Global::OpenCloseSound();
    choose(id);
}

void BeautyPanelData::onCreate()
{
    listen(126, 1, &BeautyPanelData::Receive_BeautyDatas);
    listen(126, 2, &BeautyPanelData::Receive_AddIntimacy);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &BeautyPanelData::itemsChanged);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &BeautyPanelData::Ask);
    // The model must exist before the first refresh, since showModel loads into it.
    ui3DModel = UI3DModelMgr::instance()->Pool(mModTran->node());
    ui3DModel->SetRotateStatus(true);
}

void BeautyPanelData::onStart()
{
    // Draws what is at hand first; the list itself comes later as the answer to Ask.
    refresh();
    Ask();
}

void BeautyPanelData::Ask()
{
    Global::SendLuaMsg(beautySystem, 105);
}

void BeautyPanelData::Receive_BeautyDatas(const Ref<BeautySystem::S_C_OpenBeautyPanel>& list)
{
    // refresh sorts the list in place, so a clone is kept and the message's own list stays in its
    // order.
    beautyInfos = list->beautyList.clone();
    refresh();
}

// The server sends this reply to everything that is done for a beauty, in this window and in its
// dialogs.
void BeautyPanelData::Receive_AddIntimacy(const Ref<BeautySystem::S_C_reqBeautyMsg>& result)
{
    unlocking.answered();
    if (!result->bSuccess || !result->beautyList)
        return;
    bool isWon = false;
    for (BeautyInfo& beauty : beautyInfos)
        if (beauty->nBeautyId == result->beautyList->nBeautyId) {
            // The comparison must come before the next line, which overwrites the old record.
            isWon = beauty->bActivation != result->beautyList->bActivation;
            beauty = result->beautyList;
        }
    refresh();
    // This must follow refresh, because the new record can change her place and the rows have to
    // match the list again.
    showChosenRow();
    if (isWon)
        // Winning her has spent a token that other beauties may have needed too.
        Ask();
}

// Scrolls to the chosen beauty, who may have moved up in the list.
void BeautyPanelData::showChosenRow()
{
    const auto rows = shownRows(itemGrid_grid);
    // Row i belongs to beautyInfos[i], which holds only as long as the list hasn't changed since
    // refresh filled the rows.
    for (int32_t i = 0; i < rows.size(); ++i)
        if (beautyInfos[i]->nBeautyId == chosenId)
            itemsv_sv->setOffset({0, Global::GetScrollBarValue(itemGrid_grid, itemsv_sv, rows[i])});
}

void BeautyPanelData::itemsChanged()
{
    redraw.request();
}

void BeautyPanelData::choose(int32_t id)
{
    // exchange returns the former id, so the attributes go back to their start only for another
    // beauty. A second click on the same one leaves them where they are.
    if (std::exchange(chosenId, id) != id)
        returnToStart(attr_grid);
    refresh();
}

BeautyInfo BeautyPanelData::chosen() const
{
    for (const BeautyInfo& beauty : beautyInfos)
        if (beauty->nBeautyId == chosenId)
            return beauty;
    // Null means that the list is empty or no longer holds the chosen id, so callers have to test
    // it.
    return nullptr;
}

void BeautyPanelData::refresh()
{
    std::ranges::sort(beautyInfos.view(), {}, [](const BeautyInfo& beauty) {
        // The negated values put the largest first: Unlocked (2), Ready (1), Locked (-1), then the
        // higher nCe, then the lower id. With equal states, an nCe of 900 comes before 500.
        // Widening to 64 bits comes first, so that the negation can't overflow.
        return std::tuple(-int64_t(beauty->bActivation), -int64_t(beauty->nCe), beauty->nBeautyId);
    });
    // Falls back to the first in sorted order if the choice is gone or was never made, so this has
    // to come after the sort.
    if (!chosen() && !beautyInfos.empty())
        chosenId = beautyInfos[0]->nBeautyId;
    showRows(itemGrid_grid, BeautyItem_pre, beautyInfos,
             [this](BeautyItemData& row, const BeautyInfo& beauty) {
                 row.choose = {this, &BeautyPanelData::choose};
                 row.show(beauty, beauty->nBeautyId == chosenId);
             });
    if (chosen())
        showChosen();
}

void BeautyPanelData::showChosen()
{
    // Needs a chosen beauty; refresh checks that before it calls.
    const BeautyInfo beauty = chosen();
    power_lbl->setText(std::to_string(beauty->nCe));
    // If a row is missing, its labels and pictures keep what they showed before.
    if (const Ref<BeautyDB> row = beauties::rowOf(beauty)) {
        name_lbl->setText(row->_name);
        roleBrief_lbl->setText(row->_desc);
        lockCondition_lbl->setText(row->_unlock);
        showModel(BQUtil::ParseInt(row->_picture_id));
    }
    if (const Ref<Beauty_UpGradeDB> level = beauties::levelOf(beauty)) {
        showAttributes(attr_grid, attribute_pref, attributeLines(level->_attribute));
        showItemPicture(skillIcon_tex, level->_skillIcon);
        skillName_lbl->setText(level->_skillName);
    }
    skillLv_lbl->setText(beauties::levelText(beauty));
    showFates();
    showUnlocking();
}

void BeautyPanelData::showModel(int32_t model)
{
    mModTran->node()->setActive(model != 0);
    // Model 0 returns before the exchange, so shownModel still names the model loaded last. If
    // that one is wanted next, it is shown again without loading.
    if (model == 0 || std::exchange(shownModel, model) == model)
        return;
    constexpr int32_t ofBeauties = 1336;
    ui3DModel->LoadOtherModel(modelOn(mModTran, ofBeauties, model));
}

void BeautyPanelData::showFates()
{
    Text names;
    for (const Ref<Beauty_FateDB>& fate : beauties::fatesOf(chosen())) {
        const bool isMet = chosen()->friendId.contains(fate->_id);
        // Each name carries its own colour code, closed by [-], so the colour ends before the next
        // name.
        names += (isMet ? "[2a7138]" : "[6f5a38]") + fate->_name + "[-]　";
    }
    chenYuan_lbl->setText(names);
}

void BeautyPanelData::showUnlocking()
{
    const BeautyInfo beauty = chosen();
    const bool isUnlocked = beauty->bActivation == beauties::Unlocked;
    const bool isReady = beauty->bActivation == beauties::Ready;
    jiHuo_go->setActive(!isUnlocked);
    // The button is grey unless she is Ready, though jiHuo_go stays visible for a locked beauty as
    // well.
    Global::SetGrey(jihuoBtn_btn, !isReady);
    JiHuoPoint_spr->setActive(isReady);
    type_go->setActive(isUnlocked);
    FateRedPoint_spr->setActive(isUnlocked && beauties::canMeetFate(beauty));
    PeiYangRedPoint_spr->setActive(isUnlocked && beauties::canRise(beauty));

    zhongLvNum_lbl->setText(beauties::levelText(beauty));
    beauties::showProgress(beauty, jinduNum_lbl, jindu_spr);
    const Ref<Beauty_UpGradeDB> level = beauties::levelOf(beauty);
    // At the last level with a need of 500, an exp of 500 swaps the button for yiManJi_go, while
    // 499 keeps it. An exp of 0 doesn't count as the top, even if the need is 0.
    const bool isAtTheTop = level && !beauties::nextLevelOf(beauty) && beauty->exp > 0 &&
                            beauty->exp >= level->_need_exp;
    peiYang_btn->setActive(!isAtTheTop);
    yiManJi_go->setActive(isAtTheTop);
}

void BeautyPanelData::JihuoBtnClick()
{
    Global::OpenCloseSound();
    // The chosen beauty is tested first, so the slot isn't taken when there is nobody to unlock.
    if (!chosen() || !unlocking.ask())
        return;
    const auto request = make<BeautySystem::C_S_UnLockBeauty>();
    request->nBeautyId = chosenId;
    Global::SendLuaMsg(beautySystem, 101, request);
}

void BeautyPanelData::PeiYangClick()
{
    Global::OpenCloseSound();
    if (chosen())
        UIManager::Open("beautycultivatepanel", chosen());
}

void BeautyPanelData::ChenYuanClick()
{
    Global::OpenCloseSound();
    if (chosen())
        UIManager::Open("beautyfatepanel", chosen());
}

void BeautyPanelData::ClickSkill()
{
    // levelOf reads level 0 as level 1, so the skill has a description even before she has a
    // level, while the level passed on stays 0.
    if (const auto level = chosen() ? beauties::levelOf(chosen()) : nullptr)
        Global::OpenSkillTips(BQUtil::ParseInt(level->_skillIcon), 0, 0, chosen()->level, nullptr,
                              level->_skillName, level->_skillDesc);
}

void BeautyPanelData::ZonglanClick()
{
    Global::OpenCloseSound();
    ShuXingZong->node()->setActive(true);
}

void BeautyPanelData::RankClick()
{
    constexpr int32_t ranking = 1080;
    Global::OpenCloseSound();
    SystemOpenUtil::OpenPanel(ranking);
}

void BeautyPanelData::WenHaoClick()
{
    Global::OpenCloseSound();
    Global::ShowHelp(225);
}

void BeautyPanelData::CloseClick()
{
    UIManager::Close("beautypanel");
}
