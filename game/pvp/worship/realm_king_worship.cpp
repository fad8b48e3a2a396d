/*
 * Runs the worship page of the king of the war across servers on the crossfightwar messages.
 * UpdateTotalData fills the page and asks for the king's looks, and ShowKing then dresses his
 * figure from a table. Notices take another path than on the page of the server's king: an edit is
 * sent at once, and the page changes only when UpdateAnnouncementData brings the text back.
 */
#include "pvp/worship/realm_king_worship.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/new_day.h"
#include "messages/FuBenDisplayInfo.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "tables/cross_fightwar_king_panelDB.h"
#include "ui/panels/ui_manager.h"

using namespace FuBenDisplayInfo;

static constexpr const char* warSystem = "crossfightwar";

static void sendNotice(int32_t request, const Text& notice)
{
    const auto edit = make<C2S_Edit_Notice>();
    edit->strNotice = notice;
    Global::SendLuaMsg(warSystem, request, edit);
}

void ShenYuMoBaiData::onCreate()
{
    KingPage::onCreate();
    labelTip->setText(Global::GetTip("TIP_KINGWORSHIP_TIP"));
    listen(36, 22, &ShenYuMoBaiData::UpdateTotalData);
    listen(36, 23, &ShenYuMoBaiData::UpdateAnnouncementData);
    listen(InterMsg::InterProtocol::cResChartPlayerFacade, &ShenYuMoBaiData::ShowKing);
    listen("EditorShenYu", &ShenYuMoBaiData::QueDingButtonClick);
    requestEachDay(this, [] { Global::mInterClient->LuaMsg(warSystem, 500, ""); });
}

void ShenYuMoBaiData::UpdateTotalData(const Ref<MoBaiPanel>& panel)
{
    // An effect that the list lacks keeps its former text: with one entry, the free effect (0) is
    // renewed and the paid one (1) stays.
    const auto effect = [&](int32_t kind, const Text& former) {
        return kind < panel->listAwardDes.size() ? Text(panel->listAwardDes[kind]->strFreeAwardDes)
                                                 : former;
    };
    // The answer about the looks comes later and is dressed by this job, so the job must be stored
    // before the request goes out.
    job = panel->nJob;
    const Text name = panel->strName;
    // Here the name decides whether there is a king, not the role id. The panel may come without a
    // notice record, which then counts as an empty notice.
    show({.isThere = !name.empty(),
          .role = BQUtil::ParseInt64(panel->nKingRoleID),
          .name = name,
          .guild = panel->strGuildName,
          .notice = panel->strNotice ? Text(panel->strNotice->strNotice) : Text(),
          .freeEffect = effect(0, king.freeEffect),
          .paidEffect = effect(1, king.paidEffect),
          .title = panel->nTitleID,
          .freeLeft = panel->nFreeRemainTms,
          .paidLeft = panel->nDiamRemainTms});
    labelRightButtonText->setText(std::to_string(int32_t(panel->nNeedMoney)));
    // show() has just stored the new king, so these lines already read the new values.
    showName(king.name, king.guild);
    if (king.role != 0)
        Global::mInterClient->GetChartPlayerFacade(king.role);
}

void ShenYuMoBaiData::UpdateAnnouncementData(const Ref<NoticeInfo>& notice)
{
    king.notice = notice->strNotice;
    showNotice(king.notice);
}

// The king wears the robes of his job. Only his sex is taken from the answer about his looks.
void ShenYuMoBaiData::ShowKing(const ValueMap& looks)
{
    const auto gender = looks.at("gender").to<int32_t>();
    const Ref<cross_fightwar_king_panelDB> robes = JsonDB::cross_fightwar_king_panelDBDict.get(job);
    // An answer about someone else, one without a gender, or a job without robes in the table
    // leaves the figure as it is.
    if (looks.at("roleid").to<int64_t>() != king.role || gender == 0 || !robes)
        return;
    const auto look = make<PlayerSculptParam>();
    look->job = job;
    look->gender = gender;
    look->clothID = robes->_dress;
    look->lWeaponID = robes->_weapon;
    look->systemUId = UI3DModelMgr::Shenyumobai;
    showFigure(look);
}

void ShenYuMoBaiData::showNotice(const Text& notice)
{
    // Only the label gets the standard text. king.notice stays empty, so the editor doesn't offer
    // that text as the king's words.
    KingPage::showNotice(
        notice.empty() || !king.isThere ? Global::GetTip("DEFAULT_KINGANNOUNCE_TIP") : notice);
}

// The page shows the new notice once the server has told it to all players.
void ShenYuMoBaiData::editNotice(const Text& notice)
{
    sendNotice(600, notice);
}

void ShenYuMoBaiData::QueDingButtonClick(const Text& notice)
{
    // A notice from the EditorShenYu event goes out as request 200, while one from the page's own
    // editor goes out as 600.
    sendNotice(200, notice);
}

const char* ShenYuMoBaiData::refusalKey() const
{
    return "ALERT_ONLY_KINGCANEDIT";
}

void ShenYuMoBaiData::OnWorshipLeft()
{
    // The text names the kind of worship: "1" is free, "2" is paid. Both wait on the same slot,
    // which opens again when the next panel data reaches show().
    if (worshipping.ask())
        Global::mInterClient->LuaMsg(warSystem, 700, "1");
}

void ShenYuMoBaiData::OnWorshipRight()
{
    if (worshipping.ask())
        Global::mInterClient->LuaMsg(warSystem, 700, "2");
}

void ShenYuMoBaiData::OnHelp()
{
    Global::ShowHelp(106);
}

void ShenYuMoBaiData::ClosePanel()
{
    UIManager::Close("shenyumobaipanel");
}
