#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

class UI3DModel;
struct sauna_boatDB;
namespace Sauna {
struct BoatInfo;
}

// A row of the list of boats. The player can buy the boat, or put it on if he has it.
class HotSpringBoatItemData : public Component {
public:
    void Init(int32_t fashion_id, const Ref<sauna_boatDB>& db);
    void SetBuyButton(const Ref<Sauna::BoatInfo>& info);  // none if the player never had this boat
    void BuyClick();

    Ref<Sprite> modelParent_tf, currencyIcon_spr;
    Ref<Label> boatName_lbl, boatTime_lbl, expAdd_lbl, buy_lbl, currencyValue_lbl;
    Ref<Node> buy_btn, price_go;

protected:
    void onCreate() override;

private:
    void Lapse();

    int32_t boatId = 0;  // 0 if the boat has no costume
    int32_t currencyId = 0, currencyNeedNum = 0;
    Ref<Sauna::BoatInfo> curInfo;
    Ref<UI3DModel> ui3DModel;
    CountdownSlot timeLeft{this};
};

class HotSpringBoatPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a Sauna::Msg_S2C_Sauna_Update_Main_Info
    void CloseClick();

    Ref<Grid> boatItemGrid_grid;
    Ref<HotSpringBoatItemData> hotSpringBoatItem_pref;

protected:
    void onCreate() override;
};
