#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "ui/panels/view_logic.h"

namespace guildpack {
struct S_C_Get_Create_Guild_Info_Res;
}

// The panel on which a player founds a guild.
class CreatUnionData : public CustomBehavior {
public:
    void Item_Click();  // shows the tip of diamonds, which it costs
    void Creat_Click();

    Ref<Node> mBG;
    Ref<Label> mNum;  // the price
    Ref<Label> TipLabel;
    Ref<TextInput> mInput;
    Ref<Node> TopParent;  // moves down if there is no tip

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class CreatUnionLogic : public ViewLogic<CreatUnionData> {
public:
    CreatUnionLogic();

    void ShowFreeCreations(const Ref<guildpack::S_C_Get_Create_Guild_Info_Res>& used);
    void Item_Click();
    void OnChange();
    void Creat_Click();
    void GuildStateChange(int32_t state);
    void Close();

private:
    void bind() override;

    DeedSlot founding;
};

}
