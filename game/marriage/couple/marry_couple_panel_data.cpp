/*
 * Shows the marriage page, or an invitation to marry if the hero has no mate. The page fills in
 * two steps: the marriage record brings date, love, rings and bonuses, and then the mate's details
 * are requested from the server. Their answer yields the record that showPartners needs for the
 * two figures. Until then coupleInterGhost is null, and the buttons that concern the mate do
 * nothing.
 */
#include "marriage/couple/marry_couple_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/date_text.h"
#include "core/text/parse.h"
#include "core/text/time_format.h"
#include "items/cells/item_cells.h"
#include "marriage/couple/couple_partner.h"
#include "marriage/couple/marry_system_logic.h"
#include "messages/MarrySystem.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/person.h"
#include "tables/love_value_addDB.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using LogicLibrary::MarrySystemLogic;

// The bonus is grey as long as the couple's love doesn't reach it.
void LoveBonusRow::show(const love_value_addDB& bonus, int32_t love)
{
    words_lbl->setText(fmt::format("{}：{}", bonus._min, bonus._client_ring_add));
    // Reaching the minimum is enough: with a minimum of 100, a love of 99 is grey and 100 is not.
    Global::SetGreyRecursively(node(), love < bonus._min);
}

void MarryCouplePanelData::onCreate()
{
    listen(MarrySystemLogic::UPDATE_MARRIAGE_DATA, &MarryCouplePanelData::UpdateMarriageData);
    listen(MarrySystemLogic::SET_MARRIAGE_STATUS, &MarryCouplePanelData::ShowMarriageData);
    listen(InterMsg::InterProtocol::cResInfoPlayer, &MarryCouplePanelData::cResInfoPlayer);
    ShowMarriageData();
}

void MarryCouplePanelData::ShowMarriageData()
{
    // Needs the hero to exist, also when called from onCreate.
    const bool isMarried = world::self()->GetMarriageStatus() == MarrySystemLogic::Married;
    nullCouple_go->setActive(!isMarried);
    couple_go->setActive(isMarried);
    petals.show(isMarried ? "zhenghun_huayu_effect" : "xunzhaojiayuan_effect",
                isMarried ? effect_spr : nullEffect_spr);
    condition_lbl->setText(Global::GetTip("TIP_MARRY_COUPLE_PREMISE"));
    if (isMarried)
        Global::SendLuaMsg("marrySystem", 100, nullptr);
}

void MarryCouplePanelData::UpdateMarriageData(const Ref<MarrySystem::S_C_MarriagePanel>& record)
{
    // Compared before the new record replaces the old one. After a change of mate, the copy of the
    // former one must not appear beside the new data.
    if (couple && couple->strTargetRoleId != record->strTargetRoleId)
        coupleInterGhost = nullptr;
    couple = record;
    // On the first record there is no copy yet, and the figures wait for cResInfoPlayer.
    if (coupleInterGhost)
        showPartners();
    showDate();
    loveValue_lbl->setText(Global::GetTip("M_C_P_D_11516", int32_t(couple->nLoveValue)));
    myRingLevel_lbl->setText(
        Global::GetTip("M_C_P_D_11517", "[cc3634]", int32_t(couple->nMyRingLevel)));
    coupleRingLevel_lbl->setText(
        Global::GetTip("M_C_P_D_11518", "[cc3634]", int32_t(couple->nMateRingLevel)));
    showItem(ring_tf, couple->nWingId);
    showBonuses();
    // Asked after each record, so the answer also renews a copy that is already there. The role id
    // comes as text and needs 64 bits.
    Global::mInterClient->InfoPlayer(StringExpand::BQToInt64(couple->strTargetRoleId), "");
}

// The server tells the day of the wedding in seconds of local time.
void MarryCouplePanelData::showDate()
{
    constexpr int64_t day = 24 * 60 * 60;
    const auto wedding = int64_t(couple->nMarryDay);
    // A day of 0 means that no date is known: the count of days is hidden and a tip stands in for
    // the date.
    loveDates->node()->setActive(wedding != 0);
    if (wedding == 0)
        return time_lbl->setText(Global::GetTip("M_C_P_D_11514"));
    time_lbl->setText(dateText(TimeFormatHelper::GetDateTimeFrom1970Ticks(wedding)));
    // Taken from the local clock to match the server's value, or the difference would be off by
    // the time zone.
    const int64_t now = TimeFormatHelper::ConvertDateTimeSecondInt(Clock::local());
    // Only full days count: 200000 seconds give 2. A local clock that is behind the wedding gives
    // 0 and no negative number.
    loveDates->setText(Global::GetTip("M_C_P_D_11515", std::max<int64_t>(now - wedding, 0) / day));
}

void MarryCouplePanelData::showBonuses()
{
    // One row for each entry of the table, reached or not. The rows read couple, so a record must
    // have arrived before.
    showRows(attriGrid, loveEvent_pref, JsonDB::love_value_addDBDict.values(),
             [this](LoveBonusRow& row, const Ref<love_value_addDB>& bonus) {
                 row.show(*bonus, couple->nLoveValue);
             });
}

// Keeps a copy of the mate's record, as the map's record may later be filled with another player
// who gets the same object id.
void MarryCouplePanelData::cResInfoPlayer(const ValueMap& details)
{
    // The same event answers questions about other players too, so only the mate's role id is let
    // through.
    if (!couple ||
        details.at("role_id").to<int64_t>() != StringExpand::BQToInt64(couple->strTargetRoleId))
        return;
    // The role id names the person, while this object id finds the record. If there is none, the
    // figures stay as they are.
    if (const auto mate = Global::GetMiniPlayer(details.at("player_id").to<uint32_t>())) {
        coupleInterGhost = make<InterMsg::InterGhost>(*mate);
        showPartners();
    }
}

void MarryCouplePanelData::showPartners()
{
    // Female follows as 201. With another value in the mate's record neither figure is updated.
    enum Sex : int32_t { Male = 200, Female };
    const Ref<InterMsg::InterGhost> self = world::self(), mate = coupleInterGhost;
    if (mate->mGhostGender != Male && mate->mGhostGender != Female)
        return;
    // The mate's sex alone settles both places: a mate with 200 goes to the husband's side and the
    // hero to the wife's. The hero is always passed as online.
    const bool isHusband = mate->mGhostGender == Male;
    (isHusband ? husband : wife)->show(mate, self->mName, couple->nMateOnlineState != 0);
    (isHusband ? wife : husband)->show(self, mate->mName, true);
}

void MarryCouplePanelData::HallClick()
{
    SystemOpenUtil::OpenPanel(1208);
}

void MarryCouplePanelData::GetLoveClick()
{
    SystemOpenUtil::OpenPanel(FunctionId::flowers);
}

void MarryCouplePanelData::FlowerClick()
{
    if (coupleInterGhost)
        Person::of(*coupleInterGhost).openFlowerGiving();
}

void MarryCouplePanelData::ContactClick()
{
    if (coupleInterGhost)
        Person::of(*coupleInterGhost).openPrivateChat();
}

void MarryCouplePanelData::FubenClick()
{
    SystemOpenUtil::OpenPanel(1174);
}

void MarryCouplePanelData::DivorceClick()
{
    openFeaturePanel("marrydivorcepanel");
}
