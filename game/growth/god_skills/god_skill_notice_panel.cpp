/*
 * Lists the steps towards the god skill, each with its dungeon and state, and lets the player
 * enter one. The list is requested when the panel starts and again when a level changes, and
 * showSteps() draws each answer anew. A click asks the server for the dungeon, and the panel
 * closes when a map is entered.
 */
#include "growth/god_skills/god_skill_notice_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "assets/cache/assets_manager.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/god_skills/god_skill_page.h"
#include "growth/god_skills/god_skill_panel_logic.h"
#include "messages/GodSkill.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/GodSkillAdvanceNoticeDB.h"
#include "tables/copy_common_configDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using GodSkills = LogicLibrary::GodSkillPanelLogic;

void GodSkillNoticeItemData::SetInfo(const Ref<GodSkill::sGodSkillAdvanceNotice>& step)
{
    constexpr int32_t finished = 1;
    const auto row = JsonDB::GodSkillAdvanceNoticeDBDict.get(step->nKey);
    // A step without a table row has no dungeon either. It then gets a wanted level of 0, an empty
    // name and step_ 0, which makes IconClick() send nothing.
    const auto dungeon = row ? JsonDB::copy_common_configDBDict.get(row->_copy_id) : nullptr;
    const int32_t wanted = dungeon ? dungeon->_limit_level : 0;
    const bool isDone = step->nState == finished;
    step_ = row ? row->_id : 0;
    // The wanted level itself is enough: at level 80 a dungeon for level 80 can be entered. A
    // finished step can't, whatever the level.
    canEnter_ = row && !isDone && Global::mInterClient->mMainCharacter->mLevel >= wanted;
    if (row)
        UITextureManager::Instance().show(picture_tex,
                                          AssetsManager::data_CommonTexPath + row->_icon);
    name_lbl->setText(dungeon ? dungeon->_copy_name : "");
    state_lbl->setText(isDone      ? "已完成"
                       : canEnter_ ? "可挑战"
                                   : std::to_string(wanted) + Global::GetTip("G_10437"));
    // Switched off in each row first; showSteps() then switches on one at most.
    finger_go->setActive(false);
}

void GodSkillNoticeItemData::IconClick()
{
    Global::OpenCloseSound();
    if (step_ > 0)
        godSkills()->Send_EnterNotifyCopy(step_);
}

void GodSkillNoticePanelData::onCreate()
{
    listen(GodSkills::NotifyAdvancePanel_Data, &GodSkillNoticePanelData::showSteps);
    // OnStart() just sends the request again, while onStart() also sets up the effect and the
    // figure. The two names differ by one capital letter, so take care which is bound here.
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &GodSkillNoticePanelData::OnStart);
    listen(InterMsg::InterProtocol::cNotifyMapEnter, &GodSkillNoticePanelData::CloseClick);
}

void GodSkillNoticePanelData::onStart()
{
    Global::LoadEffect("effect_godskilltext", textEffect_spr);
    showGodSkill();
    OnStart();
}

// Shows the god skill to which the steps lead.
void GodSkillNoticePanelData::showGodSkill()
{
    // A model number of 0 means that no figure is shown.
    const int32_t model = BQUtil::ParseInt(Global::GetGlobalConfig("GODSKILL_MODELID"));
    if (model == 0)
        return;
    figure_ = UI3DModelMgr::instance()->Pool(model_spr->node());
    figure_->LoadOtherModel(modelOn(model_spr, UI3DModelMgr::GodSkillNoticePanel, model));
}

void GodSkillNoticePanelData::OnStart()
{
    godSkills()->Send_Request_NotifyAdvancePanelData();
}

// Lists the steps. A finger points to the first one that the player can take now.
void GodSkillNoticePanelData::showSteps(
    const Ref<GodSkill::Msg_S2C_God_Notify_AdvanceNotice>& steps)
{
    // The sorting works in place, so it is done on a clone to leave the list of the message in its
    // own order.
    const auto list = steps->list.clone();
    std::ranges::sort(list.view(), {}, [](const auto& step) { return int32_t(step->nKey); });
    showRows(step_grid, step_pref, list, &GodSkillNoticeItemData::SetInfo);
    // Must follow showRows(), as SetInfo() decides canEnter(). The rows are sorted by key and the
    // loop returns at the first match: if steps 3 and 4 are both open, the finger points to 3.
    for (const auto& row : shownRows<GodSkillNoticeItemData>(step_grid))
        if (row->canEnter())
            return row->finger_go->setActive(true);
}

void GodSkillNoticePanelData::CloseClick()
{
    UIManager::Close("godskillnoticepanel");
}
