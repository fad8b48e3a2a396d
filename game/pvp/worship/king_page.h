#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

namespace engine {
class TextureWidget;
}
class UI3DModel;
struct PlayerSculptParam;

// A page on which the player worships a king. It shows the king and his notice, and offers a free
// and a paid worship.
class KingPage : public CustomBehavior {
public:
    virtual void OnWorshipLeft() = 0;   // the free worship
    virtual void OnWorshipRight() = 0;  // the paid worship
    virtual void OnHelp() = 0;
    void OnEdit();  // only the king himself can edit his notice

    Ref<Sprite> modelTrans_spr;
    Ref<Node> objKongQue, kingOnly;  // shown while there is no king, or while there is one
    Ref<TextureWidget> textureTitle;
    Ref<Label> titleWords;  // the words on the picture of the title
    Ref<Label> labelName, Label_XianMeng, labelEffectLeft, labelEffectRight, labelRightButtonText;
    Ref<Label> labelTip, labelAnnouncement;
    Ref<Node> freeWorshipBtn, moneyWorshipBtn;

protected:
    struct King {
        bool isThere = false;
        int64_t role = 0;
        Text name, guild, notice;
        Text freeEffect, paidEffect;
        int32_t title = 0;
        int32_t freeLeft = 0, paidLeft = 0;
    };

    void onCreate() override;
    void show(const King& king);
    void showName(const Text& name, const Text& guild);
    void showFigure(const Ref<PlayerSculptParam>& look);
    virtual void showNotice(const Text& notice);
    virtual void editNotice(const Text& notice) = 0;
    // Returns the text for a player who tries to edit the notice without being the king.
    virtual const char* refusalKey() const = 0;
    bool isKing() const;

    King king;
    DeedSlot worshipping;

private:
    Ref<UI3DModel> ui3DModel;
};
