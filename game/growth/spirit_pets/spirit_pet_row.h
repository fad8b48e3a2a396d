#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "engine/widgets/label.h"

namespace spiritPet {
struct SpiritPetInfo;
}
struct spirit_petDB;

// The state of a spirit pet, as the server tells it.
enum class SpiritPetState { Unknown = -1, Locked, Active, Shown };
SpiritPetState stateOf(const Ref<spiritPet::SpiritPetInfo>& info);  // unknown without a record

// A row in the list of spirit pets.
class LingChongItemData : public Component {
public:
    // Whether the player holds enough cards to activate the spirit pet.
    static bool canBeActivated(const spirit_petDB& pet, SpiritPetState state);

    void SetDbData(const Ref<spirit_petDB>& row, SpiritPetState state);
    void Refreshhongdian();
    void SetSelect(bool isChosen);
    void Click();

    Ref<Label> _name;
    Ref<TextureWidget> IconTex;
    Ref<Node> _Hongdian, YiJiHuo_Tag, HuanHua_Tag, select_go;

    Ref<spirit_petDB> mDB;
    Callback<int32_t> chosen;  // gets the id of the tapped spirit pet

private:
    SpiritPetState state = SpiritPetState::Unknown;
};
