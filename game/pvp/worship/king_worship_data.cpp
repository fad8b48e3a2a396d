/*
 * Runs the worship page of the server's king on the kingkneel messages. HandleMsg fills the page
 * and then asks for the king's record, which ShowKing turns into a name and a figure. An edited
 * notice stays on the page until onDestroy sends it.
 */
#include "pvp/worship/king_worship_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/new_day.h"
#include "messages/KingKneel.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/ghost.h"
#include "social/friends/contacts.h"
#include "tables/kingkneel_clientDB.h"
#include "ui/panels/ui_manager.h"

static void tell(int32_t request, const Text& words = {})
{
    Global::mInterClient->LuaMsg("kingkneel", request, words);
}

void KingWorshipData::onCreate()
{
    KingPage::onCreate();
    listen(72, 1, &KingWorshipData::HandleMsg);
    listen(InterMsg::InterProtocol::cResInfoPlayer, &KingWorshipData::ShowKing);
}

void KingWorshipData::onStart()
{
    if (const Ref<kingkneel_clientDB> page = JsonDB::Get_kingkneel_clientDB(1)) {
        labelTip->setText(page->_tip);
        labelRightButtonText->setText(page->_right_button);
    }
    ChageTitleTexPos();
    // The request is repeated for a new day, because the worships left are part of the answer.
    requestEachDay(this, [] { tell(100); });
}

void KingWorshipData::ChageTitleTexPos() {}

void KingWorshipData::HandleMsg(const Ref<KingKneel::KingKneelInfo>& info)
{
    const Ref<kingkneel_clientDB> page = JsonDB::Get_kingkneel_clientDB(1);
    const int64_t role = BQUtil::ParseInt64(info->sKingID);
    // Until the page closes, the server doesn't know an edited notice, so its text must not
    // replace the king's own. The old king is still in place while this record is built. The name
    // is left out and comes with ShowKing.
    show({.isThere = role != 0,
          .role = role,
          .notice = isEdited ? king.notice : Text(info->sNotice),
          .freeEffect = info->sComItem,
          .paidEffect = info->sDimItem,
          .title = page && role != 0 ? int32_t(page->_king_title) : 0,
          .freeLeft = info->nFreeRemainTms,
          .paidLeft = info->nDiamRemainTms});
    if (role != 0)
        Global::mInterClient->InfoPlayer(role, "");
}

void KingWorshipData::ShowKing(const ValueMap& details)
{
    // Details of other players can arrive through the same event; only those of the king shown now
    // may pass.
    if (king.role == 0 || details.at("role_id").to<int64_t>() != king.role)
        return;
    const Ref<InterMsg::InterGhost> record =
        Global::GetMiniPlayer(details.at("player_id").to<uint32_t>());
    if (!record)
        return;
    // show() has replaced king with a record that has no name, and OnLook needs it.
    king.name = record->mName;
    showName(record->mName, record->mGuildName);
    const auto look = make<PlayerSculptParam>();
    look->clothID = record->mCloth;
    look->lWeaponID = record->mWeapon;
    look->wingID = record->GetWingModelID();
    look->job = record->mGhostJob;
    look->gender = record->mGhostGender;
    look->systemUId = UI3DModelMgr::KingWorship;
    showFigure(look);
}

void KingWorshipData::showNotice(const Text& notice)
{
    // There are two standard texts: one for a server without a king, whatever notice came along,
    // and one for a king who has written none.
    const char* standard =
        king.role == 0 ? "TIP_KINGWORSHIP_DEFAULT_ANNOUNCE" : "KingWorship_Default_Notice";
    KingPage::showNotice(notice.empty() || king.role == 0 ? Global::GetTip(standard) : notice);
}

void KingWorshipData::editNotice(const Text& notice)
{
    // The flag is never taken back, so from here on the local text wins for as long as the page
    // lives.
    isEdited = true;
    king.notice = notice;
    showNotice(notice);
}

const char* KingWorshipData::refusalKey() const
{
    return "K_W_L_10814";
}

void KingWorshipData::OnLook()
{
    if (king.role == 0)
        return;
    if (isKing())
        return Global::Alert("M_H_I_D_1", true);
    Contacts::showDetails(king.role, king.name);
}

void KingWorshipData::OnWorshipLeft()
{
    // Both worships share one slot. It refuses a second request until show() has marked the first
    // as answered, so a quick double click sends only one.
    if (worshipping.ask())
        tell(200);
}

void KingWorshipData::OnWorshipRight()
{
    if (worshipping.ask())
        tell(300);
}

void KingWorshipData::OnHelp()
{
    Global::ShowHelp(78);
}

void KingWorshipData::Close()
{
    UIManager::Close("kingworship");
}

void KingWorshipData::onDestroy()
{
    MsgDispatch::SendMsg(LocalMsgType::DESTROY_MODE_UI, Text("kingworship"), true);
    // The client may be gone already when the page is destroyed. The king's notice is sent even if
    // he hasn't edited it.
    if (Global::mInterClient && isKing())
        tell(400, king.notice);
}
