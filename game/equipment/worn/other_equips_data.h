#pragma once

#include "engine/widgets/list.h"
#include "equipment/common/equip_pos.h"
#include "equipment/common/item_box.h"
#include "ui/kit/effect_slot.h"

namespace InterMsg {
struct InterGhost;
}
class EquipGemBar;
class UI3DModel;

// One slot of another player: his piece, or the slot's name.
class OtherEquipsItemData : public Component {
public:
    void InitPos(int32_t pos);
    void SetEquipInfo(const Ref<InterMsg::InterItem>& interItem, int32_t targetID);
    void ClickItem();

    Ref<Node> star_go, level_go;
    Ref<Sprite> effect_tf;
    Ref<Label> name_lbl, label_level_lbl;
    Ref<TextureWidget> tex_Icon_tex;
    Ref<Sprite> sprite_Qua_spr, sprite_Effect_spr, sprite_Frame_spr;

    int32_t mPosition = EquipPos::none;
    Ref<InterMsg::InterItem> mInterItem;
    int32_t mTargetID = -1;

protected:
    void onCreate() override;

private:
    void InitDefault();
    ItemBox box() const;

    EffectSlot spirit{this};
};

// Another player's figure among his twelve slots, as he was when his details came.
class OtherEquipsBlueprintData : public Component {
public:
    void Init(const Ref<InterMsg::InterGhost>& ig);

    Ref<Sprite> modelParent_tf;
    Ref<Grid> equip_go, gem_grid;
    Ref<OtherEquipsItemData> cellBlueprint;
    Ref<EquipGemBar> gemBarBlueprint;

    Ref<InterMsg::InterGhost> mIg;
    Map<int32_t, Ref<OtherEquipsItemData>> cacheEquips;  // by position

protected:
    void onCreate() override;

private:
    void CreateEquip();
    void ShowModel();

    Ref<UI3DModel> ui3DModel;
};
