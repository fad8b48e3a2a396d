#pragma once

#include "core/events/event_bus.h"
#include "engine/widgets/label.h"

namespace DragonGod {
struct DragonGodData;
struct DragonGodPartData;
}

// The head of a dragon god in the list.
class DragonGodSkillItemData : public Component {
public:
    void show(const DragonGod::DragonGodData& god, bool isChosen, bool isRed);
    void BgClick();

    Ref<Sprite> icon_spr;
    Ref<Label> name_lbl;
    Ref<Node> ground, asleep_go, worn_go, select_go, redPoint_go;
    int32_t id = 0;  // the god's
};

// A part of a dragon god, with what its next star takes.
class DragonGodItemData : public Component {
public:
    // With `isChoice`, a tap chooses the part to see its stars. Otherwise a tap lights it.
    void InitShowInfo(const Ref<DragonGod::DragonGodPartData>& part,
                      const Ref<DragonGod::DragonGodData>& god, bool isChoice);
    void BgClick();         // only chooses the part
    void ActiveBtnClick();  // chooses or lights it

    Ref<Node> item_tf, select_go, redPoint_go;
    Ref<Sprite> bg_btn;
    Ref<Label> tip_lbl;
    Callback<int32_t> chosen;  // gets the part's id

private:
    int32_t id = 0;
    bool isChoice = false;
};
