/*
 * Lists the secret bosses and words the button and the fee for the chosen one. Both texts come
 * from his table row each time the page is refreshed. The entry itself is left to enterSecretBoss,
 * so this page tests neither rank nor fee.
 */
#include "bosses/pages/secret_boss_panel.h"

#include "bosses/relay/new_boss_logic.h"
#include "bosses/secret_boss_entry.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "messages/SecretBoss.h"
#include "tables/SecretBossDB.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::NewBossLogic;

// Gives the button's words: none for an invalid rank, a general text if the rank is for all, else
// the rank's name. The level is added from 1 on.
static Text captionFor(const VipRank& free)
{
    if (!free.isValid)
        return {};
    if (free.isForAll())
        return Global::GetTip("Join_in_tip");
    return free.level < 1
               ? Global::GetTip("TIP_BOSSWINDOW_SECRETBOSSBTNTEXT2", free.name())
               : Global::GetTip("TIP_BOSSWINDOW_SECRETBOSSBTNTEXT1", free.name(), free.level);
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
    // A value below 1 means that there is no fee; the text is then emptied and its background
    // hidden.
    const bool hasFee = row->_items >= 1;
    btnOperate_lbl->setText(captionFor(VipRank(row->_vip_level)));
    enterLimitTip_lbl->setText(hasFee ? textForFee("TIP_BOSSWINDOW_SECRETBOSSTIP", row->_items)
                                      : "");
    limitLblTipBg_go->setActive(hasFee);
}

void SecretBossPanelData::ClickOperateBtn()
{
    BossPanelData::ClickOperateBtn();
    // Comes after the base has handled the click, and doesn't depend on the outcome.
    UIManager::Close("bqmenu");
}

void SecretBossPanelData::enter(const FieldBoss& boss)
{
    enterSecretBoss(*JsonDB::Get_SecretBossDB(boss.id));
}
