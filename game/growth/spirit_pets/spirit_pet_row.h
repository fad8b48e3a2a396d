#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "engine/widgets/label.h"

namespace spiritPet {
struct SpiritPetInfo;
}
struct spirit_petDB;

// What the server says of a spirit pet.
enum class SpiritPetState { Unknown = -1, Locked, Active, Shown };
SpiritPetState stateOf(const Ref<spiritPet::SpiritPetInfo>& info);  // unknown without a record

// A spirit pet in the list.
class LingChongItemData : public Component {
public:
    static bool canBeActivated(const spirit_petDB& pet,
                               SpiritPetState state);  // its cards are held

    void SetDbData(const Ref<spirit_petDB>& row, SpiritPetState state);
    void Refreshhongdian();
    void SetSelect(bool isChosen);
    void Click();

    Ref<Label> _name;
    Ref<TextureWidget> IconTex;
    Ref<Node> _Hongdian, YiJiHuo_Tag, HuanHua_Tag, select_go;

    Ref<spirit_petDB> mDB;
    Callback<int32_t> chosen;  // gets its id

private:
    SpiritPetState state = SpiritPetState::Unknown;
};
