/*
 * Declares the panel that lists the players to invite and the row it repeats for each of them. The
 * panel only hands a player to the row, which sends the invitation itself.
 */
#pragma once

#include "core/events/event_bus.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace CommonSpace {
struct PlayerFacadeInfo;
}
namespace Sauna {
struct Msg_S2C_Sauna_Send_Can_Love_List;
struct Msg_S2C_Sauna_Update_Main_Info;
}

// A row of a player at the hot spring who can be invited into the boat.
class HotSpringSelectPlayerItemData : public Component {
public:
    void SetData(const Ref<CommonSpace::PlayerFacadeInfo>& info);
    void ClickBtn();

    Ref<Sprite> headBg_spr, head_spr;
    Ref<Label> level_lbl, name_lbl;
    Ref<Node> btn_go;

private:
    // None until SetData has run, and ClickBtn does nothing until then.
    Ref<CommonSpace::PlayerFacadeInfo> mInfo;
    // Belongs to the row, not to the player, so SetData must stop it when the player changes.
    CountdownSlot inviteTime{this};
};

class HotSpringSelectPlayerPanelData : public Component, public Listener {
public:
    void Close();

    Ref<Label> tip_lbl, noPlayerTip_lbl, title_lbl;
    Ref<Node> noTip_go;
    Ref<Grid> itemParent_grid;
    Ref<HotSpringSelectPlayerItemData> Go_HotSpringSelectPlayerItem;

protected:
    void onCreate() override;

private:
    void hearMainInfo(const Ref<Sauna::Msg_S2C_Sauna_Update_Main_Info>& info);
    void showPlayers(const Ref<Sauna::Msg_S2C_Sauna_Send_Can_Love_List>& players);
};
