/*
 * Holds the state behind the inlay page and declares the handlers that change it. The record and
 * the chosen position together decide which piece is shown, and both stay between messages, so
 * that the page can be redrawn without asking the server again.
 */
#pragma once

#include "core/time/answer_slot.h"
#include "equipment/inlay/equip_inlay_data.h"
#include "equipment/inlay/gem_replacing.h"

namespace StoneInlay {
struct Msg_S2C_StoneInlay_Answer_Dummy_Auto_Fusion_Result;
}
class AttrButeTipData;
class PubPowerData;
struct ChangedItem;

namespace LogicLibrary {

class EquipInlayLogic : public ViewLogic<EquipInlayData> {
public:
    using Preview = StoneInlay::Msg_S2C_StoneInlay_Answer_Dummy_Auto_Fusion_Result;

    EquipInlayLogic();

    void SendMsg(int32_t msgid, const Ref<Object>& data = {});
    void OneKeyComposeMsg();
    void DontShowComposeTipToday(bool select);
    void LoadBgEffect();  // empty, for scripts that show an effect behind the page
    void ClearEquip();

private:
    // equip_inlay_logic.cpp
    void bind() override;
    void Init(const ValueMap& opening);
    void Start();
    void OnEnable();
    void askAgain();
    void ShowRecord(const Ref<gems::Record>& record);
    void Equip_Click(int32_t position);
    void Process_Item_Change(const ChangedItem& change);
    void showLevels();
    void showGems();
    void showReplaceHint();
    void showTargetRedPoint();
    void InlayTarget_Click();
    void Help_Click();

    // inlay_one_key.cpp
    void planReplacing(const gems::Piece& piece);
    void MallBuy_Click();
    void OnDisable();
    void AutoCompose_Click();
    void ShowPreview(const Ref<Preview>& preview);
    void AutoComposeDuiHao_Click();
    void AutoComposeOk_Click();
    void AutoComposeCancel_Click();

    // ShowRecord() swaps the whole record and may overwrite its nPos with the position that the
    // opener asked for.
    Ref<gems::Record> mainInfo;
    // Stays at nowhere until Equip_Click() first sets it. askAgain() then has no position to keep.
    int32_t mPos = gems::nowhere;
    int32_t clickPosParam = 0;  // the position that the opener asked for
    List<Ref<ReplaceGemInfo>> canOneKeyReplaceList;
    // The same object that ModelManager gives to the position tiles, which refuse clicks while it
    // is going on.
    Ref<GemReplacing> replacing;
    // The gems in the bag when the preview was made, by item type.
    Map<int32_t, int32_t> previewedGems;
    DeedSlot composing;
    bool DonotShowTipToday = false;
    Ref<PubPowerData> mPubPowerData;
    Ref<AttrButeTipData> tip;
};

}
