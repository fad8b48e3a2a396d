/*
 * Handles replies that move the player: to another server, by a flight, or to a place linked in
 * the game. The table in travelReplies picks the function. Three of the rows skip decoded, because
 * their payload is plain text or isn't read at all. Details that a reply leaves out come from
 * state set before it arrived, such as mNpcMapFlyName for the flight and mGPSPosMsg for the link.
 */
#include "actors/hero/player3d_main.h"
#include "config/table_text.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/text/parse.h"
#include "engine/platform/device.h"
#include "main_screen/controller/replies/reply_rows.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/ServerInfoProto.h"
#include "messages/ServerOperBackClientSpace.h"
#include "net/inter_client.h"
#include "tasks/xml_data_parse.h"
#include "ui/dialog/system_dialog.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

namespace {

void crossOver(const ServerInfoProto::ServerCrossRequest& move)
{
    if (!Settings::has("lastserver_id"))
        return;
    // The event ID is kept before the request goes out, so it is already in place for whatever
    // follows from the crossing.
    Global::uiMsgReceive->mServerCrossRequestEventID = move.iRequestEventID;
    Global::mInterClient->ReqCrossPlay(move.iMasterServerID, move.iToServerID);
}

void takeCrossRequest(const Ref<ServerInfoProto::ServerCrossRequest>& move)
{
    constexpr int32_t withoutAsking = 0;
    UIManager::CloseAll();
    // Type 0 crosses over at once. Other types ask first, and only the right button has a
    // callback, so cancelling sends nothing to the server.
    if (move->iOptType == withoutAsking)
        return crossOver(*move);
    const auto question = make<TipParam>();
    question->Title = Global::GetTip("A_U_G_P_L_10119");
    question->Text =
        Global::GetTip(Global::IsInCrossServer() ? "TIP_CAOZUONEEDBACK" : "TIP_CAOZUONEEDKUAFU");
    question->LButtonFont = Global::GetTip("C_cancel2");
    question->RButtonFont = Global::GetTip("Sure_tip2");
    // The callback holds the message, which must live until the player answers.
    question->RCallBack = [move] { crossOver(*move); };
    showDialog(question);
}

void takeGrantedFlight(const Ref<ServerOperBackClientSpace::ServerOperBack>& answer)
{
    constexpr int32_t flight = 1, granted = 1;
    if (answer->nFunc != flight || answer->nSure != granted)
        return;
    // A walk that is under way is ended first, along with its destination, so that it doesn't go
    // on after the flight. The flight itself is requested with or without a target.
    if (DisplayMap::mTarget) {
        DisplayMap::mTarget->StopAutoMove();
        DisplayMap::DigDic = nullptr;
        DisplayMap::forgetDestination();
    }
    Global::mInterClient->Fly(Global::uiMsgReceive->mNpcMapFlyName, 0, 0, 0, "", 1);
}

template<int32_t event>
void takeFlightCheck(const Ref<Stream>& payload)
{
    // The payload is the text itself and no encoded message. "0" is passed on as true and "-1" as
    // false, while other texts send no event.
    const Text verdict(payload->bytes.begin(), payload->bytes.end());
    if (verdict == "0" || verdict == "-1")
        MsgDispatch::SendMsg(event, verdict == "0");
}

// Goes to the place of the link that the player has tapped. The link ends in "_map_x_y".
void goToLinkedPlace(const Ref<Stream>&)
{
    XmlDataParse& links = *XmlDataParse::mInstance;
    // The link has two parts before the map. For "a_b_12_100_200" the map is "12", x is 100 and y
    // is 200. The reply is only the signal to go.
    const List<Text> parts = TableText::entries(links.mGPSPosMsg, '_');
    links.mMapName = parts[2];
    links.mX = BQUtil::ParseInt(parts[3], links.mX);
    links.mY = BQUtil::ParseInt(parts[4], links.mY);
    links.mFlyLevel = 1;
    MsgDispatch::SendMsg(LocalMsgType::FLYSHOESTATE, 0);
    links.GotoGPSPos();
}

}

std::span<const ReplyRow> travelReplies()
{
    // clang-format off
    static constexpr ReplyRow rows[] = {
        {41,  100, decoded<takeCrossRequest>},
        {998, 1,   decoded<takeGrantedFlight>},
        {998, 2,   takeFlightCheck<LocalMsgType::FLY_BEFORE_CHECK_RESULT>},
        {998, 3,   takeFlightCheck<LocalMsgType::FLY_AFTER_CHECK_RESULT>},
        {998, 4,   goToLinkedPlace},
    };
    // clang-format on
    return rows;
}
