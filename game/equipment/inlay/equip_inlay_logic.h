#pragma once

#include "equipment/inlay/equip_inlay_data.h"

namespace StoneInlay {
struct Msg_S2C_StoneInlay_Answer_Dummy_Auto_Fusion_Result;
struct Msg_S2C_StoneInlay_Extract_Res;
}
class AttrButeTipData;
class PubPowerData;
struct ChangedItem;

// One step towards the best gems in all holes.
struct ReplaceGemInfo : Object {
    int32_t targetEquipPos = 0, targetGemPos = 0;
    int32_t nowDressGemTypeID = 0;  // 0: the hole is empty
    int32_t replaceGemTypeID = 0, replaceGemBagpackPos = 0;
};

namespace LogicLibrary {

class EquipInlayLogic : public ViewLogic<EquipInlayData> {
public:
    using Preview = StoneInlay::Msg_S2C_StoneInlay_Answer_Dummy_Auto_Fusion_Result;
    using Extraction = StoneInlay::Msg_S2C_StoneInlay_Extract_Res;

    static inline bool isOneKeySeting = false;  // the position can't change meanwhile

    EquipInlayLogic();

    void SendMsg(int32_t msgid, const Ref<Object>& data = {});
    void RequestInlay(int32_t pos, int32_t stonePos, int32_t bagPos);
    void RequestExtract(int32_t pos, int32_t stonePos);
    void OneKeyComposeMsg();
    void DontShowComposeTipToday(bool select);
    void ClearEquip();  // for scripts

private:
    // equip_inlay_logic.cpp
    void bind() override;
    void Init(const ValueMap& opening);
    void Start();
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
    Routine replaceAll(List<Ref<ReplaceGemInfo>> plan);
    void OnExtracted(const Ref<Extraction>& answer);
    void OnDisable();
    void AutoCompose_Click();
    void ShowPreview(const Ref<Preview>& preview);
    void AutoComposeDuiHao_Click();
    void AutoComposeOk_Click();
    void AutoComposeCancel_Click();

    Ref<gems::Record> mainInfo;
    int32_t mPos = gems::nowhere;
    int32_t clickPosParam = 0;  // the position that the opener asked for
    List<Ref<ReplaceGemInfo>> canOneKeyReplaceList;
    Ref<Extraction> msg_S2C_StoneInlay_Extract_Res;
    bool DonotShowTipToday = false;
    Ref<PubPowerData> mPubPowerData;
    Ref<AttrButeTipData> tip;
};

}
