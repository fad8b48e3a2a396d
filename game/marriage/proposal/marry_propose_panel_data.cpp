/*
 * Lets the player put a proposal together: the beloved comes from the opening parameter, the ring
 * from a panel of its own and the words from an input. Init only asks for the beloved's details,
 * and until cResInfoPlayer has them, neither the icon nor the proposal button does anything. After
 * a proposal is sent, its result closes the panel or leaves it open for another try.
 */
#include "marriage/proposal/marry_propose_panel_data.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "items/cells/item_cells.h"
#include "marriage/couple/marry_system_logic.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/ghost.h"
#include "settings/functions/open_feature.h"
#include "social/friends/contacts.h"
#include "social/player_card/marry_propose_param.h"

using LogicLibrary::MarryProposeParam;
using LogicLibrary::MarrySystemLogic;

void MarryProposePanelData::onCreate()
{
    listen(MarrySystemLogic::CLICK_RING_ITEM, &MarryProposePanelData::OnRingItemSelect);
    listen(MarrySystemLogic::SET_PROPOSE_STATUS, &MarryProposePanelData::UpdateProposeStatus);
    listen(InterMsg::InterProtocol::cResInfoPlayer, &MarryProposePanelData::cResInfoPlayer);
}

void MarryProposePanelData::Init(const Value& param)
{
    if (!param.is<Ref<MarryProposeParam>>())
        return LoggerHelper::Debug("MarryProposePanelData.SetData，param为空");
    const auto wanted = param.exact<Ref<MarryProposeParam>>();
    // This text is also what ProposeClick sends if the input is left empty.
    editorInput->setDefaultText(Global::GetTip("TIP_MARRY_PROPOSE_DEFAULT_INFO"));
    // Set before the request, because cResInfoPlayer compares the answer with it.
    reqRoleID = wanted->rollID;
    Global::mInterClient->InfoPlayer(reqRoleID, wanted->name);
}

void MarryProposePanelData::cResInfoPlayer(const ValueMap& details)
{
    const auto player = Global::GetMiniPlayer(details.at("player_id").to<uint32_t>());
    // Details of another role are dropped, so an answer to some other question can't replace the
    // beloved.
    if (!player || details.at("role_id").to<int64_t>() != reqRoleID)
        return;
    beloved = Person::of(*player);
    beloved.role = reqRoleID;
    showPerson({icon_spr, iconQuality_spr, name_lbl, level_lbl}, beloved);
    const ValueMap known = Contacts::relations().get(reqRoleID);
    // A beloved without a known intimacy shows 0.
    intimacy_lbl->setText(std::to_string(Contacts::number(known, "intimacy").value_or(0)));
}

void MarryProposePanelData::IconClick()
{
    if (beloved.role)
        beloved.openCard();
}

void MarryProposePanelData::RingClick()
{
    openFeaturePanel("marryselectringpanel");
}

void MarryProposePanelData::OnRingItemSelect(int32_t itemType)
{
    ringItemID = itemType;
    // A type of 0 stands for no ring and brings select_go back. Clicking the icon opens the choice
    // again, so a ring can be exchanged before the proposal is sent.
    select_go->setActive(itemType == 0);
    showItem(ring_tf, itemType, 0, [this](ItemParam& icon) {
        icon.ShowItemName = true;
        icon.BgClick = {this, &MarryProposePanelData::RingClick};
    });
}

void MarryProposePanelData::ProposeClick()
{
    // ask() is tried only once there is a beloved, so that a press too early doesn't take the
    // slot. It also refuses a second press while a result is awaited.
    if (!beloved.role || !proposing.ask())
        return;
    const auto proposal = make<MarrySystem::ProposeInfo>();
    proposal->strLable =
        editorInput->value().empty() ? editorInput->defaultText() : editorInput->value();
    proposal->nRingID = ringItemID;
    proposal->PlayerInfo = make<CommonSpace::PlayerFacadeInfo>();
    // The message carries the role as text, while the panel keeps it as a number.
    proposal->PlayerInfo->strRoleID = std::to_string(beloved.role);
    proposal->PlayerInfo->strRoleName = beloved.name;
    const auto request = make<MarrySystem::C_S_SendPropose>();
    request->SendInfo = proposal;
    Global::SendLuaMsg("marrySystem", 103, request);
    hasProposed = true;
}

// A result that comes late may belong to an earlier panel, which sent a proposal too.
void MarryProposePanelData::UpdateProposeStatus(const Ref<MarrySystem::S_C_SendPropose>& result)
{
    if (!hasProposed)
        return;
    // Freed after a failure too, so that the player can change the ring or the words and propose
    // again.
    proposing.answered();
    if (result->bResult)
        CloseClick();
}

void MarryProposePanelData::CloseClick()
{
    UIManager::Close("marryproposepanel");
}
