#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

class PubPlayerShowData;

// The page on which the player looks at himself.
class RoleMsgData : public CustomBehavior {
public:
    void OnStart() override;

    void ReName_Click();
    void OnClickIconEvent();  // the choice of portraits
    void OpenFashionHeadIconBg();
    void OnClickWorldLevelExpAdd();
    void OnClickGoGuild();
    void OnClickGoMate();
    void OnClickGoImmortal();
    void ReqFlowerValue();

    // For scripts: the first at each change of a red point, the others for buttons of their own.
    void FreshRedPoint();
    void ExpAddClick();
    void OnClickIcon();

    Ref<Label> nameLabel, levelLabel, expLabel, titleLabel, guildLabel, mateLabel, flowerValue_lbl;
    Ref<Sprite> expSpr, icon, iconBg;
    Ref<TextureWidget> iconBg_tex;
    Ref<Node> expAddSpr;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void UpdateAttribute();
    void FreshName();
    void showLevel();
    void showBonds();  // guild and mate
    void SetFashionIconBg();
    void SetIcon();
    void S_C_ChangeName(uint32_t object);
    void ChangeIcon(uint32_t object);
    void UpdateFlower(int32_t value);
    void noteDialog();

    DeedSlot openingDialog;  // for another name, by the card that he uses
    Ref<PubPlayerShowData> playerShowData;
};

// How far the hero is behind the world, and how much faster he learns for it.
class WorldLevelTipData : public CustomBehavior {
public:
    void Close();

    Ref<Label> worldLevelDespLabel, worldLevel, level, expAdd;

protected:
    void onStart() override;
};
