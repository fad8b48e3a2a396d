#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

class PubPowerData;
class UI3DModel;
struct UnlockParam;
struct function_showDB;

// Announces what has just opened to the player: by an icon with buttons, or by a model.
class UnLockPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // an UnlockParam
    void LButtonClick();
    void RButtonClick();
    void MButtonClick();
    void BgClick();         // closes the panel once all is shown
    void LoadBoomEffect();  // for scripts, which may fill mBoomEffect

    Ref<Node> iconNode_go;
    Ref<TextureWidget> icon_tex;
    Ref<Label> iconName_lbl;
    Ref<Sprite> head_spr, bgKuang, iconEffectParent_tf;

    Ref<Node> buttonGroup_go;
    Ref<Sprite> lButton_btn, mButton_btn, rButton_btn;
    Ref<Label> lFont_lbl, rFont_lbl, tip_lbl;
    Ref<Label> lBtnTip_lbl, countTimetip_lbl, rBtnTip_lbl;  // the count-down of each button

    Ref<Node> modelNode_go, bg_go;
    Ref<Sprite> mModTran, unlockModelEffectParent_tf, unlockModelBoomEffectParent_tf;
    Ref<Label> modelName_lbl, extraDesc_lbl;
    Ref<Node> power_tf;
    Ref<PubPowerData> pubPower_pref;

    Ref<Node> mBoomEffect;  // flies with the icon, and bursts at the end

protected:
    void onDestroy() override;

private:
    enum Kind { Icon = 1, Model = 2 };

    Routine InitPanel();
    Routine revealIcon();
    Routine revealModel();
    void ShowModel(int32_t modelID);
    void showButtons();
    Routine StartCountdown();
    void press(int32_t button);
    bool isGuideStep() const;
    void fly(const Ref<Node>& flier);
    void land();
    static void close();

    Ref<UnlockParam> unlockParam;
    Ref<function_showDB> showDB;
    Ref<UI3DModel> ui3DModel;
    int32_t curType = 0;
    bool canClose = true;
    RoutineSlot reveal{this}, countdownTasklet{this};
    EffectSlot halo{this}, burst{this};
};
