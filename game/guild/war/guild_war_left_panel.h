#pragma once

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"

namespace GuildWar {
struct Msg_S2C_GuildWar_Answer_Score;
struct Msg_S2C_GuildWar_Send_Init;
struct Msg_S2C_GuildWar_Update_War_Info;
struct sGuildWarColumnInfo;
}

// One of the columns for which the guilds fight, with its owner and its health.
class GuildWarColumn : public Component {
public:
    void show(const Ref<GuildWar::sGuildWarColumnInfo>& column);
    void JumpClick();  // the hero walks to the column and fights

    Ref<Sprite> nameBG_spr, hp_spr;
    Ref<Label> campName_lbl, hpNum_lbl;
    Callback<int32_t> jump;  // called with the column's id

private:
    int32_t id = 0;  // 0 until the server has told of it
};

// The page of the side panel on the ground of the guild war. It shows the columns, and a ranking of
// the guilds.
class GuildWarLeftPanelData : public Component {
public:
    void SetStatusData(const Ref<GuildWar::Msg_S2C_GuildWar_Update_War_Info>& state);
    void SetScoreData(const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Score>& scores);
    void SetMonsterData(const Ref<GuildWar::Msg_S2C_GuildWar_Send_Init>& start);
    void RankClick();
    void CloseClick();
    void PreviewClick();

    Ref<GuildWarColumn> first, second, third;
    Ref<Node> integralPanel_go;  // the ranking
    List<Ref<Label>> rankNameList;

protected:
    void onCreate() override;

private:
    void Walk2Pos(int32_t monsterID);

    Ref<GuildWar::Msg_S2C_GuildWar_Send_Init> places;  // where the columns stand
};
