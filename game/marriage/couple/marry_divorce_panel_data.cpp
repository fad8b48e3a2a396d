/*
 * Tells the player what a divorce costs and sends the request once he has typed the confirming
 * phrase exactly. If the rules or the item of the price can't be found, the label keeps the text
 * it had. The window closes right after sending and waits for no reply.
 */
#include "marriage/couple/marry_divorce_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "messages/MarrySystem.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "tables/marriageDB.h"
#include "ui/panels/ui_manager.h"

void MarryDivorcePanelData::onStart()
{
    const Ref<marriageDB> rules = JsonDB::Get_marriageDB(1);
    const auto item = rules ? InterClient::mItemDesp2.get(rules->_divorce_need._key) : nullptr;
    if (!item)
        return;
    // Number and name are joined without a space: 5 of an item named Rose read "5Rose".
    const Text price = std::to_string(rules->_divorce_need._value) + item->DB->_name;
    tip1_lbl->setText(
        replaceAll(Global::GetTip("TIP_MARRY_DIVORCE_INFO", price), "[381414]", "[633a14]"));
}

// Refuses also if the text of the phrase is missing. Otherwise a tap without any input would end
// the marriage.
void MarryDivorcePanelData::ConfirmClick()
{
    const Text phrase = Global::GetTip("M_D_P_D_11520");
    if (phrase.empty() || editorInput->value() != phrase) {
        // A wrong phrase is wiped and the window stays open for another try.
        editorInput->setValue({});
        return Global::Alert("ALERT_MARRY_DIVORCE_CONFIRM", true);
    }
    const auto request = make<MarrySystem::C_S_Divorce>();
    request->bLeave = true;
    Global::SendLuaMsg("marrySystem", 112, request);
    Close();
}

void MarryDivorcePanelData::Close()
{
    UIManager::Close("marrydivorcepanel");
}
