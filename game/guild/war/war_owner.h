#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"

class UI3DModel;
namespace CommonSpace {
struct PlayerFacadeInfo;
}
namespace GuildWar {
struct Msg_S2C_GuildWar_Answer_Main_Info;
}

// A member of a guild as a figure, or an empty place for one.
class WarMember : public Component {
public:
    void clear();
    void show(const Ref<CommonSpace::PlayerFacadeInfo>& member);  // none leaves the place empty

    Ref<Sprite> model_spr;
    Ref<Label> name_lbl;
    Ref<Node> wait_go;

protected:
    void onCreate() override;

private:
    Ref<UI3DModel> figure;
};

// The guild that holds the title of the war, with the figures of three members. Two pages show
// this.
class WarOwner : public Component {
public:
    void clear();  // shows nothing until the server has told who holds the title
    void show(const GuildWar::Msg_S2C_GuildWar_Answer_Main_Info& war);

    Ref<Label> unionName_lbl;
    Ref<WarMember> first, second, third;
};

void GotoFightClick();  // the hero walks to where the war begins
