/*
 * Turns the server's data on awakening into one window and sends the player's requests back.
 * onStart and each cNotifyLevelChange ask for the data, and the handler of 77, 1 redraws from what
 * arrives. UpdateAwakePanelData finds the rows for the present and the next awakening, then sets
 * isMaxLvl and LevelEnough, which the show methods and AwakeClick read later. A challenge goes
 * from AwakeClick through a question to Send_C2S_ChallengeBoss, which closes the windows.
 */
#include "growth/awakening/awake_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/model_manager.h"
#include "engine/widgets/label.h"
#include "growth/awakening/awake_panel_item_data.h"
#include "guides/guide_to.h"
#include "messages/AwakeSysSpace.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/awakenDB.h"
#include "tables/mondefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

// An nLv below this means that the hero has no awakening yet, and this is then the level that
// comes next.
static constexpr int32_t firstLevel = 1;

void AwakePanelData::onCreate()
{
    listen(77, 1, &AwakePanelData::UpdateAwakePanelData);
    // LevelEnough is worked out only when data arrives, so a change of level asks again instead of
    // redrawing.
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &AwakePanelData::Send_C2S_Get_AwakeData);
}

void AwakePanelData::onStart()
{
    Send_C2S_Get_AwakeData();
    offerGuide();
}

void AwakePanelData::Send_C2S_Get_AwakeData()
{
    Global::SendLuaMsg("Awake", 100);
}

void AwakePanelData::SubmitClick()
{
    Send_C2S_SubmitItem();
}

void AwakePanelData::Send_C2S_SubmitItem()
{
    Global::SendLuaMsg("Awake", 105);
}

// If the table lacks the awakening that the server names or the next one, the window stays as it
// is.
void AwakePanelData::UpdateAwakePanelData(const Ref<AwakeSysSpace::AwakeData>& data)
{
    const bool hasAwakened = data->nLv >= firstLevel;
    const Ref<awakenDB> now = hasAwakened ? JsonDB::awakenDBDict.get(data->nLv) : nullptr;
    // Without this return, a missing row would pass for a hero who hasn't awakened, and the window
    // would offer level 1.
    if (hasAwakened && !now)
        return;
    // With nLv 0, now is null and the next level is 1. With nLv 3 and a _nextlevel of 4, row 4 is
    // next. A _nextlevel of 0 marks the last level, so next stays null.
    const int32_t nextLevel = now ? now->_nextlevel : firstLevel;
    const Ref<awakenDB> next = nextLevel != 0 ? JsonDB::awakenDBDict.get(nextLevel) : nullptr;
    if (nextLevel != 0 && !next)
        return;
    // Both flags must be set before the calls below, which read them.
    isMaxLvl = !next;
    LevelEnough = next && world::self()->mLevel >= next->_needlv;
    // next is null here only if now exists and has a _nextlevel of 0, so *now always has a row
    // behind it.
    showSteps(now, next ? *next : *now);
    maxLvTip_go->setActive(isMaxLvl);
    limit_go->setActive(!isMaxLvl);
    if (next)
        showGuardian(*next);
    // This comes last because an awakened state hides limit_go, which was shown a few lines above.
    showState(data->nFBState, data->nState);
}

void AwakePanelData::showSteps(const Ref<awakenDB>& now, const awakenDB& shown)
{
    const int32_t level = now ? now->_level : 0;
    currentLevel_spr->setSpriteName(isMaxLvl ? "zhuanMax" : "zhuan" + std::to_string(level));
    // Level 2 shows zhuan2 and zhuan3, and a hero without an awakening shows zhuan0 and zhuan1.
    nextLevel_spr->setSpriteName("zhuan" + std::to_string(level + 1));
    nextLevel_spr->node()->setActive(!isMaxLvl);
    arrow_go->setActive(!isMaxLvl);
    if (isMaxLvl)  // the last level's picture stands alone in the middle
        currentLevel_spr->node()->setLocalPosition(arrow_go->localPosition());
    levelName_lbl->setText(now ? now->_name : "");
    constexpr int32_t mostAttributes = 8;
    // On the last level `shown` is the row of `now` itself, so the second column is left empty
    // instead of repeating the first.
    const List<AttributeLine> attributes = attributeLines(
        now ? now->_attributecolumn : Text(), isMaxLvl ? Text() : shown._attributecolumn);
    // Lines past the eighth are dropped, and a shorter list keeps its size.
    attributes.resize(std::min(attributes.size(), mostAttributes));
    showAttributes(attribute_grid, attribute_pref, attributes);

    title_go->SetInfo(AwakePanelItemData::ofTitle, shown._titleid, true);

    // The first entry belongs to the aura and the second to the hands, so their order in the table
    // matters.
    const List<Text> effects = TableText::entries(now ? now->_effect : "");
    aura.show(effects.size() > 0 ? effects[0] : "", aura_spr, effects.size() > 0);
    hands.show(effects.size() > 1 ? effects[1] : "", hands_spr, effects.size() > 1);
}

void AwakePanelData::showGuardian(const awakenDB& next)
{
    const Text levels = Global::GetTotalLevelString(world::self()->mLevel, true) + "/" +
                        Global::GetTotalLevelString(next._needlv, true);
    levelLimit_lbl->setText(ColorFormatHelper::GetEnoughColorHex(LevelEnough, true) + levels +
                            (LevelEnough ? Global::GetTip("A_P_D_11479") : ""));
    // Kept in a field because AwakeClick puts it into its question later.
    suggestPowerStr = next._need_power;
    suggestPower_lbl->setText(suggestPowerStr);
    const Ref<mondefDB> boss = JsonDB::Get_mondefDB(next._boss_id);
    bossName_lbl->setText(boss ? boss->_name : "");
}

// Sets the challenge button by the state of the guardian and of the awakening, as the server tells
// them. Unknown numbers change nothing.
void AwakePanelData::showState(int32_t bossState, int32_t state)
{
    // The order of the names fixes the numbers: 0 and 1 for the guardian, 0 to 2 for the
    // awakening.
    enum { Undefeated, Defeated };
    enum { NotYet, Ready, Awakened };
    if (bossState == Undefeated) {
        Global::SetGreyRecursively(awake_btn, !LevelEnough);
        // The red point and the colour of the button go together here. Once the guardian is
        // defeated, NotYet and Ready move only the red point, and the button keeps its last look.
        awakeRedPoint_go->setActive(LevelEnough);
    } else if (bossState == Defeated && (state == NotYet || state == Ready))
        awakeRedPoint_go->setActive(state == Ready);
    else if (bossState == Defeated && state == Awakened) {
        Global::SetGreyRecursively(awake_btn, isMaxLvl);
        awakeRedPoint_go->setActive(false);
        limit_go->setActive(false);
    }
}

void AwakePanelData::AwakeClick()
{
    // This test must come first: without a next level LevelEnough is false too, and the player
    // would be told that his level is too low.
    if (isMaxLvl)
        Global::Alert("TIP_REBORN_MAXLVLTIPS", true);
    else if (!LevelEnough)
        Global::Alert("TIP_CANNOTCHALLENGE_REBORNBOSS", true);
    else
        ask(Global::GetTip("TIP_REBORN_BOSSTIP", suggestPowerStr),
            {this, &AwakePanelData::Send_C2S_ChallengeBoss});
}

void AwakePanelData::Send_C2S_ChallengeBoss()
{
    Global::SendLuaMsg("Awake", 102);
    CloseClick();
    UIManager::CloseAll();
}

void AwakePanelData::CloseClick()
{
    SystemOpenUtil::ClosePanel(FunctionId::awakening);
}

void AwakePanelData::offerGuide()
{
    if (isLedHere({}, GuideIdentify::GuidePanelReborn))
        guideTo(GuideIdentify::GuideRebornInChallenge, awake_btn,
                {this, &AwakePanelData::AwakeClick}, After::Pause);
}
