#include "bosses/pages/secret_boss_panel.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "messages/SecretBoss.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/SecretBossDB.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using LogicLibrary::NewBossLogic;

namespace {

// "2;5" is the tier 2 with the level 5 in it; "0;0" is everybody, and any other text is nobody.
struct VipRank {
    explicit VipRank(const Text& column)
    {
        const List<int32_t> numbers = TableText::numbers(column, ';');
        if (isValid = numbers.size() == 2; isValid) {
            tier = numbers[0];
            level = numbers[1];
        }
    }
    bool isForAll() const { return isValid && tier == 0 && level == 0; }
    bool isReached() const
    {
        const InterMsg::InterCharacter& self = *world::self();
        return isForAll() || (isValid && self.mVip >= tier && self.mVipLevel >= level);
    }
    Text name() const { return Global::GetVipName(tier, false); }

    bool isValid;
    int32_t tier = 0, level = 0;
};

// The setting chooses among texts for different kinds of money.
Text textForFee(const Text& key, int32_t fee)
{
    return Global::GetTip(key + Global::GetGlobalConfig("ENTER_SECRET_BOSS_COST"), fee);
}

Text captionFor(const VipRank& free)
{
    if (!free.isValid)
        return {};
    if (free.isForAll())
        return Global::GetTip("Join_in_tip");
    return free.level < 1
               ? Global::GetTip("TIP_BOSSWINDOW_SECRETBOSSBTNTEXT2", free.name())
               : Global::GetTip("TIP_BOSSWINDOW_SECRETBOSSBTNTEXT1", free.name(), free.level);
}

}

const BossPanelData::Kind& SecretBossPanelData::kind() const
{
    static constexpr Kind kind{"SecretBoss", NewBossLogic::TYPE_SecretBoss,
                               GuideIdentify::GuideSecretBoss,
                               GuideIdentify::GuideSecretBossChallengeBtn};
    return kind;
}

void SecretBossPanelData::onCreate()
{
    BossPanelData::onCreate();
    listen(NewBossLogic::Secret_Boss_Data, &SecretBossPanelData::UpdateSecretBossData);
}

void SecretBossPanelData::UpdateSecretBossData(
    const Ref<SecretBoss::Msg_S2C_SecretBoss_Notify_SecretBossInfo>& news)
{
    showBosses(fieldBosses(news->secretBossInfo));
}

void SecretBossPanelData::FreshPanel()
{
    BossPanelData::FreshPanel();
    const Ref<SecretBossDB> row = JsonDB::Get_SecretBossDB(chosen()->id);
    const bool hasFee = row->_items >= 1;
    btnOperate_lbl->setText(captionFor(VipRank(row->_vip_level)));
    enterLimitTip_lbl->setText(hasFee ? textForFee("TIP_BOSSWINDOW_SECRETBOSSTIP", row->_items)
                                      : "");
    limitLblTipBg_go->setActive(hasFee);
}

void SecretBossPanelData::ClickOperateBtn()
{
    BossPanelData::ClickOperateBtn();
    UIManager::Close("bqmenu");
}

void SecretBossPanelData::enter(const FieldBoss& boss)
{
    const Ref<SecretBossDB> row = JsonDB::Get_SecretBossDB(boss.id);
    if (!VipRank(row->_low_vip_level).isReached())
        return refuse(row->_low_vip_level);
    if (VipRank(row->_vip_level).isReached())
        return go(boss.id);
    askDaily("SecretBossEnterTip", textForFee("TIP_BOSSWINDOW_SECRETBOSSENTERTIPTEXT", row->_items),
             {this, [this, id = boss.id] { go(id); }});
}

void SecretBossPanelData::refuse(const Text& lowestVip)
{
    constexpr int32_t vipFunction = 1220;
    const VipRank rank(lowestVip);
    const Text words =
        rank.level < 1
            ? Global::GetTip("TIP_BOSSWINDOW_SECRETBOSSLOWTIP2", rank.name())
            : Global::GetTip("TIP_BOSSWINDOW_SECRETBOSSLOWTIP1", rank.name(), rank.level);
    ask(words, [] { SystemOpenUtil::OpenPanel(vipFunction); })->RButtonFont = Global::GetTip("s_3");
}

void SecretBossPanelData::go(int32_t boss)
{
    if (!entering.ask())
        return;
    mLogic->bossId = boss;  // another page may have had the last word
    mLogic->Send_SecretBoss_Notify_EnterScene(boss);
}
