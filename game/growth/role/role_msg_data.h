#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

class PubPlayerShowData;

// The page that tells the player about his own character: name, portrait, level, guild, mate and
// charm.
class RoleMsgData : public CustomBehavior {
public:
    void OnStart() override;

    void ReName_Click();
    void OnClickIconEvent();  // opens the choice of portraits
    void OpenFashionHeadIconBg();
    void OnClickWorldLevelExpAdd();
    void OnClickGoGuild();
    void OnClickGoMate();
    void OnClickGoImmortal();
    void ReqFlowerValue();

    // These three do nothing by themselves: scripts replace them. The first is called whenever a
    // red point changes, the others by buttons that scripts add.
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
    void showBonds();  // shows guild and mate
    void SetFashionIconBg();
    void SetIcon();
    void S_C_ChangeName(uint32_t object);
    void ChangeIcon(uint32_t object);
    void UpdateFlower(int32_t value);
    void noteDialog();

    DeedSlot openingDialog;  // until the used card has opened the dialog for the new name
    Ref<PubPlayerShowData> playerShowData;
};

// Compares the hero's level with the world level, and shows how much more or less experience he
// gains for the difference.
class WorldLevelTipData : public CustomBehavior {
public:
    void Close();

    Ref<Label> worldLevelDespLabel, worldLevel, level, expAdd;

protected:
    void onStart() override;
};
